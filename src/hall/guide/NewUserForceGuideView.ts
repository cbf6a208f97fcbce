import { moveTo, repeatForever, sequence, Sprite } from '../../engine';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { BaseView } from '../../framework/ui/BaseView';
import { chooseTileLayout } from '../GameNodeData';
import type { tree } from './newUserForceGuideView.prefab';

/** Leaves a new player only one way: into the match list of his game. */
export class NewUserForceGuideView extends BaseView<typeof tree, void> {
  private readonly gameNodeData = chooseTileLayout();

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.BtnLarge, this.onBtnLargeClick);
  }

  override show(): void {
    const { BtnLarge, finger } = this.parts;
    BtnLarge.getComponent(Sprite)!.file = this.gameNodeData.largeImage;
    finger.stopAllActions();
    finger.runAction(repeatForever(sequence(moveTo(0.6, 42, -42), moveTo(0.6, 72, -72))));
  }

  override onDisable(): void {
    super.onDisable();
    this.parts.finger.stopAllActions();
  }

  private onBtnLargeClick(): void {
    UIUtil.showProductView(this.gameNodeData.large);
    this.hide();
  }
}
