import { tween } from '../../engine';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { UIEventIds } from '../../mahjong/model/def/MahjongUIEvent';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { EventId } from '../../network/def/EventDef';
import type { tree } from './reviveView.prefab';

/** Above the screen, and in its place. */
const AWAY = 870;
const IN_PLACE = 56;
/** The hand's end is seen first, in seconds. */
const PAUSE = 2.2;

/** Offers a player who is out to come back into his match. What it costs and what its buttons do is for the match that offers it. */
export class ReviveView extends BaseView<typeof tree, unknown> {
  override get usePool(): boolean {
    return false;
  }

  override onEnable(): void {
    tell(UIEventIds.ON_SHOW_REVIVE_PANEL, true);
    tell(MahjongEventDef.HIDE_MATCH_WAIT);
    UIUtil.hideZuzhuoView();
    super.onEnable();
    this.setAdMask();
    this.onStartTvAnimation();
  }

  override onDisable(): void {
    this.parts.bubble.node.stopAllActions();
    super.onDisable();
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.cancelBtn, this.cancelBtnOnClicked);
    this.tap(this.parts.reviveBtn, this.reviveBtnOnClicked);
    this.listen(convertMsg2ViewMsg(EventId.TIP_MSG_ACK), this._reviveMsgBack);
  }

  override show(): void {
    this.refreshView();
  }

  /** Fills in rank, score and price. */
  protected refreshView(): void {}

  protected cancelBtnOnClicked(): void {
    this.onStartPopTvAnimation();
  }

  protected reviveBtnOnClicked(): void {}

  /** The server's answer to a revive. */
  protected _reviveMsgBack(): void {}

  /** Covers the panel while an advertisement plays. */
  setAdMask(isShown = false): void {
    this.parts.adMask.node.active = isShown;
  }

  /** The panel leaves and closes. */
  onStartPopTvAnimation(): void {
    const { contant, mask } = this.parts;
    tween(mask.node).to(0.2, { opacity: 0 }).start();
    tween(contant.node)
      .to(0.2, { y: AWAY })
      .call(() => this.hide())
      .start();
  }

  private onStartTvAnimation(): void {
    const { contant, mask } = this.parts;
    contant.node.y = AWAY;
    mask.node.opacity = 0;
    tween(contant.node).delay(PAUSE).to(0.3, { y: IN_PLACE }).start();
    tween(mask.node).delay(PAUSE).to(0.3, { opacity: 165 }).start();
  }
}
