/** The server's numbers of the activities. There is no 12. */
export enum ActivityId {
  BANKRUPT_GIFT = 1,
  SPECIAL_GIFTPACK = 2,
  ICE_BREAKER = 3,
  INVITE_GIFT = 4,
  NEW_USER_LOGIN = 5,
  LUCKY_WHEEL = 6,
  SHARE_RED_PACKET = 7,
  LUCKY_SIGN = 8,
  MEAL_CHECKIN = 9,
  WEEKLY_CHECKIN = 10,
  PIGGY_BANK = 11,
  DAILY_TASK = 13,
  NEW_USER_GIFT = 14,
  NEWBIE_BONUS = 15,
  SUPER_MEMBER = 104,
  GREEN_NOTICE = 105,
}

/** How an activity stands in the server's list. */
export enum ActivityStatus {
  NOT_ACTIVATED = 0,
  /** Something waits to be collected: lights a red dot. */
  CAN_CLAIM_REWARD = 1,
  /** Under way, or on sale, with nothing to collect at the moment. */
  PARTIALLY_CLAIMED = 2,
  FULLY_CLAIMED = 3,
}

/** Event of "cproto.ActEventReq": the player has shared the game, or is back from doing so. */
export const SHARED_EVENT = 106;

/** How long the gift packs for a bankrupt player stay on sale, in ms. */
export const BANKRUPT_GIFT_DURATION = 2 * 3_600_000;

/** Raised after a reward of an activity has been applied to the player. */
export const ACTIVITY_REWARD_CLAIMED = 'ActivityRewardClaimed';
