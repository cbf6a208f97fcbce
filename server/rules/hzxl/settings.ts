import { BloodRuleSlot as Slot } from '../../../src/mahjong/model/games/ruleSlots';
import { HZXLWinMode as Mode } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';

/** The red-dragon table's own numbers. `server/README.md` tells what they mean in play. */

export const MAX_MULTI = 512;

/**
 * A win's fans are added up, then multiplied by the way it was won. A self-drawn tile multiplies nothing: all others pay for it, and
 * the win button shows what the hand was said to be worth while it waited.
 */
export const MODE_MULTIPLIER: Readonly<Record<number, number>> = {
  [Mode.WIN_MODE_DIANPAO]: 1,
  [Mode.WIN_MODE_ZIMO]: 1,
  [Mode.WIN_MODE_GANGHUA]: 2,
  [Mode.WIN_MODE_GANGPAO]: 2,
  [Mode.WIN_MODE_QIANGGANG]: 2,
  [Mode.WIN_MODE_HAIDILAO]: 2,
  [Mode.WIN_MODE_HAIDIPAO]: 2,
  [Mode.WIN_MODE_TIANHU]: 1,
  [Mode.WIN_MODE_DIHU]: 1,
};

/** The heavenly win has no fan of its own; it counts like one of this multiplier. */
export const HEAVENLY_WORTH = 32;
/** Every wild tile a seat has thrown multiplies its later wins. */
export const WILD_DISCARD_MULTIPLIER = 2;

/** What stands in the rule text beside the common slots. */
export const RULE_SLOTS: Readonly<Record<number, number>> = {
  [Slot.RuleMaxMulti]: MAX_MULTI,
  [Slot.RuleSwapTile]: 3,
  [Slot.RuleTianDiHu]: 1,
  [Slot.RuleMQZ]: 1,
  [Slot.RuleYiTiaoLong]: 1,
  [Slot.RuleKaBianZhang]: 1,
  [Slot.RuleZhuanYu]: 1,
  [Slot.RuleChaJiao]: 1,
  [Slot.RuleTuiYu]: 1,
  [Slot.RuleHaiDi]: 1,
};
