import { time } from '../../framework/timer/ZorvTime';
import { LocalStorageUtil } from '../../framework/utils/LocalStorageUtil';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { dayOf } from '../def/gameDay';
import { isBankruptGiftPending, markBankruptGiftShown } from '../bankrupt/pending';
import { type ActBrief, type ActivityDataRecord, BaseActivityRule } from './BaseActivityRule';

/** Opens once a day while something waits to be collected. */
abstract class DailyPopupRule extends BaseActivityRule {
  override shouldShowPopup(record?: ActivityDataRecord): boolean {
    return record?.status === ActivityStatus.CAN_CLAIM_REWARD && LocalStorageUtil.getWithUID(this.key, '') !== this.today;
  }

  override onPopupShown(): void {
    LocalStorageUtil.setWithUID(this.key, this.today);
  }

  private get key(): string {
    return `activity_popup_day_${this.activityId}`;
  }

  private get today(): string {
    return String(dayOf(time.getCurrentServerTime()));
  }
}

export class BankruptGiftRule extends BaseActivityRule {
  readonly activityId = ActivityId.BANKRUPT_GIFT;

  override shouldShowPopup(_record: ActivityDataRecord | undefined, brief: ActBrief | undefined): boolean {
    return isBankruptGiftPending(brief);
  }

  override onPopupShown(): void {
    markBankruptGiftShown();
  }
}

export class SpecialGiftpackRule extends BaseActivityRule {
  readonly activityId = ActivityId.SPECIAL_GIFTPACK;
}

export class IcebreakerRule extends BaseActivityRule {
  readonly activityId = ActivityId.ICE_BREAKER;
}

export class InviteGiftRule extends BaseActivityRule {
  readonly activityId = ActivityId.INVITE_GIFT;
}

export class NewUserLoginRule extends DailyPopupRule {
  readonly activityId = ActivityId.NEW_USER_LOGIN;
}

export class LuckyWheelRule extends BaseActivityRule {
  readonly activityId = ActivityId.LUCKY_WHEEL;
}

export class ShareRedPacketRule extends BaseActivityRule {
  readonly activityId = ActivityId.SHARE_RED_PACKET;
}

export class LuckySignRule extends DailyPopupRule {
  readonly activityId = ActivityId.LUCKY_SIGN;
}

export class MealCheckinRule extends DailyPopupRule {
  readonly activityId = ActivityId.MEAL_CHECKIN;
}

export class WelfareSevenDayRule extends DailyPopupRule {
  readonly activityId = ActivityId.WEEKLY_CHECKIN;
}

export class PiggyBankRule extends BaseActivityRule {
  readonly activityId = ActivityId.PIGGY_BANK;

  /** The bank is full and can be opened. */
  override shouldShowPopup(record?: ActivityDataRecord): boolean {
    return record?.status === ActivityStatus.PARTIALLY_CLAIMED;
  }
}

export class activityDailyTaskRule extends BaseActivityRule {
  readonly activityId = ActivityId.DAILY_TASK;
}

export class NewUserGiftRule extends DailyPopupRule {
  readonly activityId = ActivityId.NEW_USER_GIFT;
}

/** Memberships have no entry in the activity list; their window only needs the keys of its tabs. */
export class SuperMemberRule {
  static readonly REWARD_KEYS = { MONTHLY: 1, QUARTERLY: 2, YEARLY: 3 } as const;
}
