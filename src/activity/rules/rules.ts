import { sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { LocalStorageUtil } from '../../framework/utils/LocalStorageUtil';
import { ActivityCfg } from '../ActivityCfg';
import { isBankruptGiftPending, markBankruptGiftShown } from '../bankrupt/pending';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { dayOf } from '../def/gameDay';
import { WelfareCfg } from '../WelfareCfg';
import type { ActBrief, ActivityRule } from './ActivityRule';

/** Opens once a day, or once for each of a day's occasions, while something waits to be collected. */
class DailyPopupRule implements ActivityRule {
  constructor(
    readonly activityId: ActivityId,
    /** In this status something waits. */
    private readonly due = ActivityStatus.CAN_CLAIM_REWARD,
    private readonly occasion = () => '',
  ) {}

  shouldShowPopup(status?: ActivityStatus): boolean {
    return status === this.due && LocalStorageUtil.getWithUID(this.key, '') !== this.today;
  }

  onPopupShown(): void {
    LocalStorageUtil.setWithUID(this.key, this.today);
  }

  protected get wasShown(): boolean {
    return LocalStorageUtil.getWithUID(this.key, '') !== '';
  }

  private get key(): string {
    return `activity_popup_day_${this.activityId}`;
  }

  private get today(): string {
    return dayOf(time.getCurrentServerTime()) + this.occasion();
  }
}

/** The way to a first hand follows this gift. Whoever has seen it and played finds it in the welfare centre. */
class NewUserGiftRule extends DailyPopupRule {
  override shouldShowPopup(status?: ActivityStatus): boolean {
    return !(sdkconst.userinfo.exp && this.wasShown) && super.shouldShowPopup(status);
  }
}

/** Offered once for each bankruptcy. */
const bankruptGift: ActivityRule = {
  activityId: ActivityId.BANKRUPT_GIFT,
  shouldShowPopup: (_status: ActivityStatus | undefined, brief: ActBrief | undefined) => isBankruptGiftPending(brief),
  onPopupShown: markBankruptGiftShown,
};

/** The bank is full and can be opened. */
const piggyBank = new DailyPopupRule(ActivityId.PIGGY_BANK, ActivityStatus.PARTIALLY_CLAIMED);

const DAILY = [ActivityId.NEW_USER_LOGIN, ActivityId.LUCKY_SIGN, ActivityId.WEEKLY_CHECKIN];

const popups: readonly ActivityRule[] = [
  bankruptGift,
  piggyBank,
  new NewUserGiftRule(ActivityId.NEW_USER_GIFT),
  new DailyPopupRule(ActivityId.MEAL_CHECKIN, ActivityStatus.CAN_CLAIM_REWARD, WelfareCfg.getCurrentMealPeriod),
  ...DAILY.map(id => new DailyPopupRule(id)),
];

/** One for each activity that has a window. Most windows open only when the player asks for them. */
export const activityRules: readonly ActivityRule[] = ActivityCfg.getAllEnabledActivities().map(
  ({ id }) => popups.find(({ activityId }) => activityId === id) ?? { activityId: id },
);
