import { node } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, redDot, setCaption, setKind, setUsable, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { emptyNote, PAGE } from '../../framework/ui/pageScreen';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityCfg, type ActivityCfgEntry } from '../ActivityCfg';
import { ActivityDataService, type ActivityPanelEventData } from '../ActivityDataService';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { nextMealHour } from '../def/gameDay';
import type { LuckyWheelPanel } from '../def/panels';
import { hasVideo } from '../RewardWindow';

/** Icon, its scale, and what there is to get. */
const LOOKS: Partial<Record<ActivityId, [icon: string, scale: number, promise: string]>> = {
  [ActivityId.NEW_USER_GIFT]: ['icon_new_user.png', 1, '欢迎来到牌桌，见面礼在这里领'],
  [ActivityId.NEW_USER_LOGIN]: ['icon_new_user.png', 1, '新手登录有礼，今天的在这里领'],
  [ActivityId.SHARE_RED_PACKET]: ['red_packet.png', 0.42, '分享到微信群，拆50-200金币红包'],
  [ActivityId.WEEKLY_CHECKIN]: ['icon_sign.png', 1, '天天签到领金币，累计签到开宝箱'],
  [ActivityId.LUCKY_SIGN]: ['icon_welfare.png', 1, '每天来抽签，好运金币带回家'],
  [ActivityId.MEAL_CHECKIN]: ['meal_lunch.png', 0.42, '午餐、晚餐时间打卡领金币'],
  [ActivityId.DAILY_TASK]: ['icon_task.png', 1, '完成每日任务，领取奖励'],
  [ActivityId.LUCKY_WHEEL]: ['icon_wheel.png', 1, '完成对局转一转，好礼等您拿'],
};

interface Chance extends ActivityCfgEntry {
  status: ActivityStatus;
}

/** Of these only videos are left once the day's own share has been collected, and the next day brings another one. */
const ENDS_IN_VIDEOS = [ActivityId.LUCKY_SIGN, ActivityId.WEEKLY_CHECKIN];

/** When there is something again; undefined while there still is. */
function pauseOf({ id, status }: Chance): string | undefined {
  if (status === ActivityStatus.FULLY_CLAIMED) return '已完成';
  if (status === ActivityStatus.CAN_CLAIM_REWARD) return undefined;
  if (id === ActivityId.MEAL_CHECKIN) {
    const hour = nextMealHour(time.getCurrentServerTime());
    return hour ? `${hour}点再来` : '明天再来';
  }
  if (hasVideo()) return undefined;
  if (ENDS_IN_VIDEOS.includes(id)) return '明天再来';
  const wheel = ActivityMgr.getInstance().getActivityData(ActivityId.LUCKY_WHEEL)?.data as Partial<LuckyWheelPanel> | null | undefined;
  return id === ActivityId.LUCKY_WHEEL && wheel?.match_rem ? '已完成' : undefined;
}

const rowTree = () =>
  node('freeCoin', { size: [960, 112] }, [
    picture('ground', 'row_ivory.png', { size: [960, 112] }),
    sprite('icon', {}, { x: -410 }),
    text('name', '', { x: -346, y: 20, align: 'left', family: 'title', fontSize: fontSize.lead, color: palette.goldInk }),
    text('promise', '', { x: -346, y: -20, align: 'left', color: palette.inkSoft }),
    button('goBtn', '', { x: 366, size: [180, 66], fontSize: fontSize.lead }, [redDot({ x: 84, y: 26 })]),
  ]);

/** One way to free coins. */
class FreeCoinRow extends BaseView<typeof rowTree, Chance> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.goBtn, () => openWindow(this._data.prefabName, { fromWelfareCenter: true }));
  }

  override show(chance: Chance): void {
    const { id, name, status } = chance;
    const pause = pauseOf(chance);
    const { icon, name: title, promise, goBtn, redDot: dot } = this.parts;
    const [file, scale, words] = LOOKS[id] ?? ['icon_welfare.png', 1, ''];
    const waits = status === ActivityStatus.CAN_CLAIM_REWARD;
    icon.setSFAsyncEx(file);
    icon.node.scale = scale;
    title.string = name;
    promise.string = words;
    dot.node.active = waits;
    setCaption(goBtn, pause ?? (waits ? '领取' : '去看看'));
    setKind(goBtn, waits ? 'gold' : 'jade');
    setUsable(goBtn, !pause);
  }
}

const tree = () =>
  node('mfljb', { size: PAGE }, [
    list('chances', { size: PAGE, row: () => alive(FreeCoinRow, rowTree()), lanes: 1, gap: 12 }),
    emptyNote('empty', '现在没有可以领的免费金币', { active: false }),
  ]);

const RANKS = [ActivityStatus.CAN_CLAIM_REWARD, ActivityStatus.PARTIALLY_CLAIMED, ActivityStatus.FULLY_CLAIMED];

/** All ways to free coins, those that wait to be collected first. */
export const freeCoinChances = (): Chance[] =>
  ActivityCfg.getAllEnabledActivities()
    .filter(({ showInWelfare, prefabName }) => showInWelfare && sdkconst.assetManager.has(prefabName))
    .map(entry => ({ ...entry, status: ActivityMgr.getInstance().statusOf(entry.id) }))
    .filter(({ status, isOnce }) => status !== ActivityStatus.NOT_ACTIVATED && !(isOnce && status === ActivityStatus.FULLY_CLAIMED))
    .sort((a, b) => RANKS.indexOf(a.status) - RANKS.indexOf(b.status));

class WelfareFreeCoinView extends BaseView<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this.show);
    this.listen(ActivityDataService.getActPanelAckEventForActivity(ActivityId.LUCKY_WHEEL), this.onWheel);
  }

  override onEnable(): void {
    super.onEnable();
    ActivityDataService.getInstance().fetchActivityDetail(ActivityId.LUCKY_WHEEL);
  }

  override show(): void {
    const chances = freeCoinChances();
    this.parts.chances.setRecords(chances);
    this.parts.empty.active = chances.length === 0;
  }

  private onWheel({ panelPayload }: ActivityPanelEventData): void {
    ActivityMgr.getInstance().setActivityData(ActivityId.LUCKY_WHEEL, { data: panelPayload });
    this.show();
  }
}

export const freeCoinPage = () => alive(WelfareFreeCoinView, tree());
