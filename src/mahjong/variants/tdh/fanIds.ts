/** `hu_types` of push-down-win. */
export const PushDownFan = {
  PLAIN: 0,
  NO_WILD: 1,
  ANY_TILE: 2,
  ONE_SUIT: 3,
  PAIRS: 4,
  TRIPLETS: 5,
  AFTER_KONG: 6,
  ROBBED_KONG: 7,
  FOUR_KONGS: 8,
} as const;
