import { node } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { button, dim, picture, pictureButton, redDot, richText, setUsable, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { scroller } from '../../framework/ui/widgets/list';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityDataService } from '../ActivityDataService';
import { ActivityId } from '../def/ActivityDef';
import type { LuckyWheelPanel } from '../def/panels';
import { ActivityPopupMgr } from '../popups/ActivityPopupMgr';
import { type AwardTipReward, prizeText, toRewards, wonOf } from '../rewards';
import { hasVideo, RewardWindow } from '../RewardWindow';
import { videoMark } from './videoMark';
import { wheel } from './wheel';

const GOAL = 5;
const RECORDS: [number, number] = [380, 150];

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [1000, 600], title: '幸运转盘' }, [
      node('machine', { x: -240, y: -38, scale: 0.94 }, [
        picture('shine', 'glow_soft.png', { size: [620, 620], color: palette.gold, opacity: 130 }),
        wheel('content'),
        picture('rim', 'lucky_wheel_rim.png'),
        picture('arrow', 'lucky_wheel_arrow.png', { scale: 0.86 }),
      ]),
      pictureButton('btn_tips', 'btn_round_jade.png', { x: 436, y: 186, scale: 0.6 }, [picture('sign', 'sign_help.png', { y: 4 })]),
      text('text', '', { x: 236, y: 186, size: [330, 34], shrink: true, fontSize: fontSize.lead, color: palette.ink }),
      text('lbl_match_count', '', { x: 236, y: 142, family: 'title', fontSize: fontSize.heading, color: palette.redDeep }),
      button('btn_lottery_draw', '抽奖', { kind: 'red', size: [280, 84], fontSize: 36, x: 236, y: 66 }, [
        redDot({ x: 108, y: 24 }, 'flag'),
      ]),
      button('btn_lottery_draw_ad', '再抽一次', { kind: 'gold', size: [280, 84], fontSize: 34, x: 236, y: 66, active: false }, [
        videoMark({ x: -82, y: 4, color: palette.goldInk }),
      ]),
      text('drawdisabled', '抽奖机会已用完', { x: 236, y: 66, fontSize: fontSize.lead, color: palette.inkSoft, active: false }),
      picture('recordbg', 'row_ivory.png', { size: [410, 216], x: 236, y: -126 }, [
        text('recordTitle', '中奖记录', { y: 86, fontSize: fontSize.body, color: palette.inkSoft }),
        scroller(
          'scrollView',
          RECORDS,
          richText('lbl_records', { maxWidth: RECORDS[0], horizontalAlign: 'center', lineHeight: 30 }, { color: palette.ink }),
          {
            y: -12,
          },
        ),
      ]),
    ]),
  ]);

/** A wheel of prizes for who has played enough, and once more after a video. */
class LuckyWheelView extends RewardWindow<typeof tree, LuckyWheelPanel> {
  protected readonly activityId = ActivityId.LUCKY_WHEEL;
  /** What the wheel is turning to. */
  private prize: AwardTipReward[] | null = null;

  override addEvent(): void {
    super.addEvent();
    const { btn_lottery_draw, btn_lottery_draw_ad, btn_tips } = this.parts;
    this.tap(btn_lottery_draw, this.drawForMatches);
    this.tap(btn_lottery_draw_ad, this.drawForVideo);
    this.tap(btn_tips, () => openWindow('luckyWheelTipsView.prefab'));
  }

  /** What was won is shown, even to a player who doesn't wait for the wheel. */
  override onDisable(): void {
    super.onDisable();
    releasePurse();
    if (!this.prize) return;
    this.parts.content.stop();
    const { prize } = this;
    this.prize = null;
    if (ActivityPopupMgr.getInstance().isPlayerFree()) super.celebrate(prize);
  }

  protected override showPanel(panel: LuckyWheelPanel | null): void {
    if (this.isClaiming || this.prize) sdkconst.userinfo.hold();
    else releasePurse();
    const { content, lbl_records, text: goalText, lbl_match_count } = this.parts;
    const goal = panel?.goal || GOAL;
    if (Array.isArray(panel?.wheel)) content.fill(panel.wheel);
    if (Array.isArray(panel?.prize_records))
      lbl_records.string = panel.prize_records.map(recordLine).join('') || '还没有人中奖，快来试试手气';
    goalText.string = `完成${goal}局对局获得1次抽奖机会`;
    lbl_match_count.string = `(${Math.min(panel?.cur_count ?? 0, goal)}/${goal})`;
    this.offer(panel, goal);
  }

  protected override panelAfter(answer: LuckyWheelPanel): LuckyWheelPanel | null {
    const { match_rem = 0, video_rem = 0 } = answer;
    this.prize = toRewards(wonOf(answer));
    return this.panel && { ...this.panel, match_rem, video_rem };
  }

  protected override celebrate(rewards: AwardTipReward[]): void {
    const arrive = () => {
      this.prize = null;
      super.celebrate(rewards);
      this.showPanel(this.panel);
      // the record has a new line
      ActivityDataService.getInstance().fetchActivityDetail(this.activityId);
    };
    if (!rewards[0] || !this.parts.content.turnTo(rewards[0], arrive)) arrive();
  }

  private offer(panel: LuckyWheelPanel | null, goal: number): void {
    const { btn_lottery_draw, btn_lottery_draw_ad, flag, drawdisabled } = this.parts;
    const isReached = (panel?.cur_count ?? 0) >= goal;
    const canPress = isReached && !this.isClaiming && !this.prize;
    setUsable(btn_lottery_draw, canPress);
    setUsable(btn_lottery_draw_ad, canPress);
    flag.node.active = isReached && !this.prize;
    // what is left is told when the wheel stands still
    if (this.prize) return;
    const isTaken = !!panel?.match_rem;
    const hasMore = !panel?.video_rem && hasVideo();
    btn_lottery_draw.node.active = !isTaken;
    btn_lottery_draw_ad.node.active = isTaken && hasMore;
    drawdisabled.node.active = isTaken && !hasMore;
  }

  private drawForMatches(): void {
    if (this.prize) return;
    if (this.panel?.match_rem) showToast('没有可用的抽奖机会');
    else this.claim(ApiMsgEnum.EngageRewardReq, { action: 'wheel' });
  }

  private drawForVideo(): void {
    if (this.prize) return;
    if (this.panel?.video_rem) showToast('没有可用的抽奖机会');
    else this.claimByVideo(ApiMsgEnum.EngageRewardReq, { action: 'video' }, '观看完整广告才能获得抽奖机会');
  }
}

/** What was won is in the purse when the wheel stands still. */
function releasePurse(): void {
  if (sdkconst.userinfo.release()) sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.ItemsAck));
}

/** Names are other players' own words and must not count as markup. */
function recordLine({ nickname, items }: LuckyWheelPanel['prize_records'][number]): string {
  const [prize] = toRewards(items);
  const name = String(nickname ?? '').replace(/[<>]/g, '');
  return `<color=#35270B>${name}</color>抽中<color=#8B313C>${prize ? prizeText(prize) : ''}</color>\n`;
}

export default view('activity_lucky_wheel', LuckyWheelView, tree);
