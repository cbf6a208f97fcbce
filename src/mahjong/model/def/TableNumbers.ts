/** Numbers that client and server exchange and both must read alike. */

/** `kon_type` of a kong. */
export const KonType = {
  /** four tiles of the own hand */
  AN: 1,
  /** the fourth tile, just drawn, joins an own peng */
  BU: 2,
  /** another seat's discard joins three tiles of the own hand */
  ZHI: 3,
  /** a tile kept from an earlier turn joins an own peng; pays nothing */
  AFTER_BU: 4,
  /** a kong whose discarder answers for the whole hand; taken from the hand like `BU` */
  BAO: 5,
} as const;
export type KonType = (typeof KonType)[keyof typeof KonType];

/** `swap_type`: the way the three exchanged tiles travel. */
export const SwapType = {
  /** each seat gives to the next seat */
  ANTICLOCKWISE: 1,
  OPPOSITE: 2,
  /** each seat gives to the previous seat */
  CLOCKWISE: 3,
  /** partners chosen by the server */
  SYSTEM: 4,
} as const;
export type SwapType = (typeof SwapType)[keyof typeof SwapType];

/** A seat's vote on dissolving a friend room. */
export const DissolutionVote = { NONE: 0, LAUNCH: 1, AGREE: 2, REFUSE: 3 } as const;

/** `score_reason` of a score change. */
export const ScoreReason = {
  WIN: 0,
  CONCEALED_KONG: 1,
  ADDED_KONG: 2,
  EXPOSED_KONG: 3,
  /** kong money given back at the end by a seat that isn't ready */
  REFUND: 4,
  /** paid at the end by a seat that isn't ready to those that are */
  READY_CHECK: 5,
  /** kong money that goes on to the winner of the discard after the kong */
  TRANSFER: 6,
} as const;
/** In `hu_types` of a payment before the ready check: the seat still holds its missing suit. */
export const FLOWER_PIG = -3;
export type ScoreReason = (typeof ScoreReason)[keyof typeof ScoreReason];

/** `tip`: why a seat isn't offered what a discard would give it. */
export const TableTip = {
  /** it let a win pass and hasn't drawn since */
  PASSED_WIN: 2,
  PASSED_PENG: 3,
} as const;

/** How a hand was won, in games that show it beside the fans. */
export const WinMode = {
  DISCARD: 1,
  SELF_DRAWN: 2,
  AFTER_KONG: 3,
  DISCARD_AFTER_KONG: 4,
  ROBBED_KONG: 5,
  LAST_DRAW: 6,
  LAST_DISCARD: 7,
  HEAVENLY: 8,
  EARTHLY: 9,
} as const;
