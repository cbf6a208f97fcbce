import { button, dim, picture, setUsable, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { videoMark } from '../daily/videoMark';
import { ActivityId } from '../def/ActivityDef';
import type { NewUserLoginPanel } from '../def/panels';
import { prizeText, toRewards } from '../rewards';
import { hasVideo, RewardWindow } from '../RewardWindow';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [680, 540], title: '新手登录礼' }, [
      text('day', '', { y: 152, fontSize: fontSize.lead, color: palette.ink }),
      picture('shine', 'glow_soft.png', { size: [520, 360], y: 16, color: palette.gold, opacity: 190 }),
      picture('gift', 'gift_pile.png', { y: 34, scale: 0.86 }),
      text('amount', '', {
        y: -84,
        family: 'title',
        fontSize: fontSize.title,
        color: palette.redDeep,
        outline: { color: palette.ivory, width: 8 },
      }),
      row('buttons', { y: -174, gap: 30 }, [
        button('btn_lq', '领取', { kind: 'red', size: [240, 80], fontSize: 34 }),
        button('btn_double', '双 倍 领 取', { kind: 'gold', size: [280, 80] }, [videoMark({ x: -96, y: 4, color: palette.goldInk })]),
      ]),
    ]),
  ]);

/** A gift on each of a player's first days. */
class NewUserLoginPopupView extends RewardWindow<typeof tree, NewUserLoginPanel> {
  protected readonly activityId = ActivityId.NEW_USER_LOGIN;

  override addEvent(): void {
    super.addEvent();
    const { btn_lq, btn_double } = this.parts;
    this.tap(btn_lq, () => this.claim(ApiMsgEnum.NewUserLoginReq, { action: 'base' }));
    this.tap(btn_double, () => this.claimByVideo(ApiMsgEnum.NewUserLoginReq, { action: 'video' }));
  }

  protected override panelAfter(answer: NewUserLoginPanel): NewUserLoginPanel {
    return { ...this.panel, ...answer, claimed: true };
  }

  protected override showPanel(panel: NewUserLoginPanel | null): void {
    const { day, amount, btn_lq, btn_double } = this.parts;
    const canClaim = panel !== null && !panel.claimed && !this.isClaiming;
    day.string = panel?.day ? `新手第${panel.day}天，今天的礼物是` : '';
    amount.string = toRewards(panel?.rewards).map(prizeText).join(' ');
    btn_double.node.active = hasVideo();
    setUsable(btn_lq, canClaim);
    setUsable(btn_double, canClaim);
  }

  protected override onCollected(): void {
    this._clickToHide();
  }
}

export default view('activity_new_user_login', NewUserLoginPopupView, tree);
