/** `hu_types` of Dazhong. */
export const DazhongFan = {
  PLAIN: 0,
  TRIPLETS: 1,
  ONE_SUIT: 2,
  PAIRS: 3,
} as const;
