import { ActivityId } from './def/ActivityDef';

/** An activity that has a window of its own. */
export interface ActivityCfgEntry {
  id: ActivityId;
  name: string;
  prefabName: string;
  /** Has a tab in the activity centre. */
  showInActivityList: boolean;
  /** Has a row on the welfare centre's page of free coins. */
  showInWelfare: boolean;
  /** Nothing is left of it once it has been collected. */
  isOnce?: boolean;
  /** What follows its window leads the player away: no other popup comes after it. */
  leadsOn?: boolean;
}

const CENTRE = { showInActivityList: true, showInWelfare: false };
const WELFARE = { showInActivityList: false, showInWelfare: true };
const BOTH = { showInActivityList: true, showInWelfare: true };
const ALONE = { showInActivityList: false, showInWelfare: false };

/** In the order in which their popups come. */
const ENTRIES: readonly ActivityCfgEntry[] = [
  { id: ActivityId.NEW_USER_GIFT, name: '新手礼包', prefabName: 'newUserGiftView.prefab', leadsOn: true, isOnce: true, ...WELFARE },
  { id: ActivityId.BANKRUPT_GIFT, name: '破产礼包', prefabName: 'activity_bankrupt_gift.prefab', ...CENTRE },
  { id: ActivityId.SHARE_RED_PACKET, name: '分享红包', prefabName: 'welfare_red_pocket.prefab', ...WELFARE },
  { id: ActivityId.NEW_USER_LOGIN, name: '新手登录礼', prefabName: 'activity_new_user_login.prefab', ...WELFARE },
  { id: ActivityId.WEEKLY_CHECKIN, name: '七日签到', prefabName: 'welfare_seven_day_sign.prefab', ...WELFARE },
  { id: ActivityId.LUCKY_SIGN, name: '幸运抽签', prefabName: 'welfare_lucky_sign.prefab', ...WELFARE },
  { id: ActivityId.MEAL_CHECKIN, name: '饭点打卡', prefabName: 'welfare_meal_checkin.prefab', ...WELFARE },
  { id: ActivityId.PIGGY_BANK, name: '存钱罐', prefabName: 'activity_piggy_bank.prefab', ...ALONE },
  { id: ActivityId.DAILY_TASK, name: '每日任务', prefabName: 'activity_dailytask_view.prefab', ...BOTH },
  { id: ActivityId.LUCKY_WHEEL, name: '幸运转盘', prefabName: 'activity_lucky_wheel.prefab', ...BOTH },
  { id: ActivityId.INVITE_GIFT, name: '邀请有礼', prefabName: 'activity_invite_gift.prefab', ...CENTRE },
  { id: ActivityId.SPECIAL_GIFTPACK, name: '特惠礼包', prefabName: 'activity_special_giftpack.prefab', ...CENTRE },
  { id: ActivityId.ICE_BREAKER, name: '一元礼包', prefabName: 'activity_ice_break_view.prefab', ...ALONE },
];

export const ActivityCfg = {
  getAllEnabledActivities: (): readonly ActivityCfgEntry[] => ENTRIES,
  getActivityCfgById: (id: ActivityId): ActivityCfgEntry | undefined => ENTRIES.find(entry => entry.id === id),
};
