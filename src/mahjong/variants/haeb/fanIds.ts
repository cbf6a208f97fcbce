/** `hu_types` of Harbin: the ways of winning. */
export const HarbinWay = {
  PLAIN: 201,
  /** Beside another way: the only tile waited for is the middle of a run. */
  MIDDLE: 202,
  SELF_DRAWN: 203,
  BAO: 204,
  /** The fourth of a triplet in the hand. */
  GREAT_WIND: 205,
  /** The bao is a tile that was waited for. */
  BAO_IN_BAO: 206,
  /** The bao is waited for when it becomes known. */
  TAKEN_BAO: 207,
} as const;
