import { node, type Tree } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { time } from '../../framework/timer/ZorvTime';
import { BaseView } from '../../framework/ui/BaseView';
import { button, dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen, view } from '../../framework/ui/view';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { isMealOver, MEAL_COINS, MEAL_HOURS, type MealPeriod } from '../def/gameDay';
import type { MealCheckinPanel } from '../def/panels';
import { hasVideo, RewardWindow } from '../RewardWindow';
import { WelfareCfg } from '../WelfareCfg';
import { videoMark } from './videoMark';

type Meal = Exclude<MealPeriod, 'none'>;
type MealState = 'closed' | 'over' | 'open' | 'claiming' | 'done';

const TEXTS: Record<Meal, [name: string, done: string]> = {
  lunch: ['午餐打卡', '今日午间已打卡'],
  dinner: ['晚餐打卡', '今日晚间已打卡'],
};

const sectionTree = (meal: Meal) =>
  node('meal', { size: [370, 400] }, [
    picture('ground', 'row_ivory.png', { size: [370, 400] }),
    text('name', TEXTS[meal][0], { y: 166, family: 'title', fontSize: fontSize.lead, color: palette.goldInk }),
    text('time', MEAL_HOURS[meal].map(hour => `${hour}点`).join('~'), { y: 130, color: palette.inkSoft }),
    picture('shine', 'glow_soft.png', { size: [330, 250], y: 30, color: palette.gold, opacity: 150 }),
    picture('dish', `meal_${meal}.png`, { y: 44, scale: 0.9 }),
    picture('coin', 'icon_coin.png', { x: -34, y: -72, scale: 0.8 }),
    text('coinamount', `x${MEAL_COINS}`, { x: -6, y: -72, align: 'left', bold: true, fontSize: fontSize.lead, color: palette.goldInk }),
    button('btn_watch_ad', '打卡领取', { kind: 'red', size: [230, 74], y: -140, active: false }, [videoMark({ x: -84, y: 4 })]),
    text('text_not_open', '未到打卡时间', { y: -140, fontSize: fontSize.lead, color: palette.inkSoft, active: false }),
    text('lbl_tips', '已打卡', { y: -140, family: 'title', fontSize: fontSize.heading, color: palette.jadeDeep, active: false }),
  ]);

/** One meal. Emits 'checkIn' on its node. */
class MealSection extends BaseView<() => ReturnType<typeof sectionTree>, MealState> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn_watch_ad, () => this.node.emit('checkIn'));
  }

  override show(state: MealState | undefined): void {
    const { btn_watch_ad, text_not_open, lbl_tips, adMark } = this.parts;
    btn_watch_ad.node.active = state === 'open';
    text_not_open.node.active = state === 'closed' || state === 'over';
    text_not_open.string = state === 'over' ? '打卡时间已过' : '未到打卡时间';
    lbl_tips.node.active = state === 'done';
    adMark.node.active = hasVideo();
  }

  enter(state: MealState): void {
    this.setData(state);
    this.show(state);
  }
}

const section = <const M extends Meal>(meal: M, x: number) =>
  alive(MealSection, Object.assign(sectionTree(meal), { name: meal, x, y: -38 }) as Tree as Tree<M>);

const tree = () =>
  screen([dim(), sheet('sheet', { size: [860, 540], title: '饭点打卡' }, [section('lunch', -200), section('dinner', 200)])]);

/** Coins for who drops in at lunch and at dinner. */
class MealCheckinPopupView extends RewardWindow<typeof tree, MealCheckinPanel> {
  protected readonly activityId = ActivityId.MEAL_CHECKIN;
  protected override readonly thanks = '打卡成功';

  override addEvent(): void {
    super.addEvent();
    for (const meal of ['lunch', 'dinner'] as const) this.onPart(this.parts[meal], 'checkIn', () => this.checkIn(meal));
  }

  /** The other meal comes at its own time. */
  protected override get isSpent(): boolean {
    return true;
  }

  protected override showPanel(panel: MealCheckinPanel | null): void {
    const now = WelfareCfg.getCurrentMealPeriod();
    for (const meal of ['lunch', 'dinner'] as const) {
      const offered = this.isClaiming ? 'claiming' : 'open';
      const missed = isMealOver(meal, time.getCurrentServerTime()) ? 'over' : 'closed';
      if (panel) this.parts[meal].enter(panel[meal] === 1 ? 'done' : now === meal ? offered : missed);
    }
  }

  private checkIn(meal: Meal): void {
    const refusal = this.refusalOf(meal);
    if (refusal) return showToast(refusal);
    if (hasVideo()) this.claimByVideo(ApiMsgEnum.MealtimeReq, { action: meal }, '观看完整广告才能获得打卡奖励');
    else this.claim(ApiMsgEnum.MealtimeReq, { action: meal });
  }

  /** The button may have stood there for longer than the meal. */
  private refusalOf(meal: Meal): string | undefined {
    const { panel } = this;
    if (!panel) return '活动数据异常，请稍后重试';
    if (WelfareCfg.getCurrentMealPeriod() !== meal) return `当前不在饭点时间内，请在${MEAL_HOURS[meal].join('-')}点打卡`;
    if (panel[meal] === 1) return TEXTS[meal][1];
    const status = ActivityMgr.getInstance().getActivityData(this.activityId)?.status;
    return status === ActivityStatus.CAN_CLAIM_REWARD ? undefined : '当前无法打卡';
  }
}

export default view('welfare_meal_checkin', MealCheckinPopupView, tree);
