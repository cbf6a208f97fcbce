/** `hu_types` of Dazhong. */
export const DazhongFan = {
  PLAIN: 0,
  TRIPLETS: 1,
  ONE_SUIT: 2,
  PAIRS: 3,
} as const;

/** Slot of the rule text with how often a declared hand's waits count. A server that leaves it out tells what they are worth. */
export const RULE_DECLARED_TIMES = 32;
