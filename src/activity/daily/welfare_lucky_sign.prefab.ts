import { tween } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { button, dim, picture, setCaption, setKind, setUsable, sheet, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityId } from '../def/ActivityDef';
import type { LuckySignState } from '../def/panels';
import { hasVideo, RewardWindow } from '../RewardWindow';
import { videoMark } from './videoMark';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [620, 580], title: '幸运抽签' }, [
      picture('shine', 'glow_soft.png', { size: [460, 400], y: 40, color: palette.gold, opacity: 190 }),
      picture('tube', 'lucky_sign_tube.png', { y: 40 }),
      text('left', '', { y: -138, color: palette.inkSoft }),
      button('btn_cq', '抽签', { kind: 'red', size: [280, 84], fontSize: 34, y: -210 }, [
        videoMark({ x: -82, y: 4, color: palette.goldInk }),
      ]),
    ]),
  ]);

/** A few draws a day, each with a win of coins; some follow a video. */
class LuckySignPopupView extends RewardWindow<typeof tree, LuckySignState> {
  protected readonly activityId = ActivityId.LUCKY_SIGN;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn_cq, this.draw);
  }

  override onDisable(): void {
    super.onDisable();
    this.rest();
  }

  protected override get isSpent(): boolean {
    return !canDraw(this.panel);
  }

  protected override showPanel(panel: LuckySignState | null): void {
    const { left, btn_cq, adMark } = this.parts;
    const count = panel?.left_count ?? 0;
    const isFree = panel?.next_action === 'free';
    const isOpen = canDraw(panel);
    adMark.node.active = isOpen && !isFree;
    setCaption(btn_cq, !panel ? '抽签' : !isOpen ? '明天再来' : isFree ? '免费抽签' : '再抽一次');
    setKind(btn_cq, isFree || !panel ? 'red' : 'gold');
    setUsable(btn_cq, isOpen && !this.isClaiming);
    left.string = !panel ? '' : !isOpen ? '今日抽签已完成' : hasVideo() ? `今日还可抽签${count}次` : '今日还可以抽签';
    if (this.isClaiming) this.shake();
    else this.rest();
  }

  private draw(): void {
    const { panel } = this;
    if (!panel || !(panel.left_count > 0)) return showToast('今日抽签次数已用完');
    if (panel.next_action === 'free') this.claim(ApiMsgEnum.LuckyReq, { action: 'free' });
    else this.claimByVideo(ApiMsgEnum.LuckyReq, { action: 'video' }, '观看完整广告才能抽签哦');
  }

  private shake(): void {
    const { node } = this.parts.tube;
    node.stopAllActions();
    const swing = tween(node).to(0.07, { angle: 9 }).to(0.14, { angle: -9 }).to(0.07, { angle: 0 });
    swing.repeatForever().start();
  }

  private rest(): void {
    const { node } = this.parts.tube;
    node.stopAllActions();
    node.angle = 0;
  }
}

/** Some draws follow a video. How many of those that are left is not known. */
const canDraw = (panel: LuckySignState | null): boolean =>
  panel !== null && panel.left_count > 0 && (panel.next_action === 'free' || hasVideo());

export default view('welfare_lucky_sign', LuckySignPopupView, tree);
