import { Label, type Node } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseWindow } from '../../../framework/ui/BaseView';
import { bindPath, useBind } from '../../../framework/ui/CustomDecorators';
import { popIn } from '../../../framework/ui/transitions';
import { UILayerType } from '../../../framework/ui/UIEnum';
import type { MatchInfo } from '../../data/MatchInfo';
import { GameTypeDesc } from '../../def/GameDef';

/** Another match has a table for the player while he still sits at one: he chooses. */
@useBind
export class SwitchMatchView extends BaseWindow {
  @bindPath('sheet') private readonly sheet!: Node;
  @bindPath('sheet/stayBtn') private readonly stayBtn!: Node;
  @bindPath('sheet/goBtn') private readonly goBtn!: Node;
  @bindPath(Label, 'sheet/tips') private readonly label!: Label;

  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_5;
  }

  private get match(): MatchInfo | undefined {
    return (this._data as { matchInfo?: MatchInfo } | null)?.matchInfo;
  }

  override onLoad(): void {
    this.stayBtn.on('click', this.hide, this);
    this.goBtn.on('click', this.go, this);
  }

  override onEnable(): void {
    super.onEnable();
    this._updateUIData();
    popIn(this.sheet);
  }

  override _updateUIData(): void {
    const game = GameTypeDesc[this.match?.gameTypeString ?? ''] ?? '';
    this.label.string = `您报名的${game}比赛已经开始，\n是否离开这一桌前往比赛？`;
  }

  private go(): void {
    const { match } = this;
    this.hide();
    if (match) sdkconst.matchSystem.enterMatch(match);
  }
}
