/** Places in the rule text that opens a hand: numbers joined by commas. */
export const RuleSlot = {
  /** Seconds to discard, and for the choices before play. */
  RULE_DISCARDTIME: 0,
  /** Seconds to answer an offer. */
  RULE_WAITTIME: 1,
} as const;

/** In the red-dragon game and both Sichuan games. */
export const BloodRuleSlot = {
  ...RuleSlot,
  RuleScoreType: 2,
  RuleSwapTile: 3,
  RuleZiMoJiaDi: 4,
  /** The highest multiple that a win counts, 0 without a bound. */
  RuleMaxMulti: 5,
  RuleTianDiHu: 6,
  RuleJiangDui19: 7,
  RuleMQZ: 8,
  RuleYiTiaoLong: 9,
  RuleJiaXinHu: 10,
  RuleKaBianZhang: 11,
  RuleZhuanYu: 12,
  RuleChaJiao: 13,
  RuleTuiYu: 14,
  RuleHaiDi: 15,
  /** 1 leaves the characters out. */
  RuleLiangMen: 16,
  RuleSiBSJ: 17,
  RuleChaGua: 18,
  RuleDianHuaKHSD: 19,
  RuleEnd: 20,
} as const;

/** In both games with horses. */
export const HorseRuleSlot = {
  ...RuleSlot,
  RuleDifen: 10,
  /** Push-down-win: horses that are bought, from 4 to 6. */
  RuleMaima: 20,
  /** Dazhong: 0 turns no tiles over after a win. */
  RuleZhongPai: 20,
  /** Push-down-win: 1 lets the dealer stay when nobody has won. */
  RuleHuangZhuangLianZhuang: 21,
  RuleEnd: 32,
} as const;

/** Dazhong, behind the others: how often a declared hand's waits count. A server that leaves it out tells what they are worth. */
export const RULE_DECLARED_TIMES = HorseRuleSlot.RuleEnd;

/** At Harbin. */
export const HarbinRuleSlot = {
  ...RuleSlot,
  /** The most that one player pays, 0 without a bound. */
  RULE_FENGDING: 5,
  RuleMoBao: 6,
  RuleBaoZhongBao: 7,
  RuleGuaDaFeng: 8,
  RuleEnd: 20,
} as const;
