import { moveTo, repeatForever, sequence, Sprite, type Node } from '../../engine';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { BaseView } from '../../framework/ui/BaseView';
import { bindPath, useBind } from '../../framework/ui/CustomDecorators';
import { chooseTileLayout, type TileLayout } from '../GameNodeData';

/** Leaves a new player only one way: into the match list of his game. */
@useBind
export class NewUserForceGuideView extends BaseView {
  @bindPath('frame/column/GameNode/BtnLarge') private readonly tile!: Node;
  @bindPath('frame/column/GameNode/finger') private readonly finger!: Node;
  private gameNodeData!: TileLayout;

  override onLoad(): void {
    this.gameNodeData = chooseTileLayout();
    this.tile.getComponent(Sprite)!.file = this.gameNodeData.largeImage;
  }

  override onEnable(): void {
    super.onEnable();
    this.finger.stopAllActions();
    this.finger.runAction(repeatForever(sequence(moveTo(0.6, 42, -42), moveTo(0.6, 72, -72))));
  }

  override onDisable(): void {
    super.onDisable();
    this.finger.stopAllActions();
  }

  override addEvent(): void {
    super.addEvent();
    this.tile.on('click', this.onBtnLargeClick, this);
  }

  override removeEvent(): void {
    super.removeEvent();
    this.tile.off('click', this.onBtnLargeClick, this);
  }

  private onBtnLargeClick(): void {
    UIUtil.showProductView(this.gameNodeData.large);
    this.hide();
  }
}
