import { EnumItem } from '../../src/services/def/ItemDef';
import { MatchTypeString } from '../../src/services/def/GameDef';
import type { MatchConfig } from '../lobby/matches';
import type { Fields } from '../transport/Connection';
import type { Prize } from './plans';

/** Hands in one coin room and what they are worth, as a multiple of the tax. After the last one the count begins again. */
const HAND_BONUSES = [
  { hands: 3, worth: 5 },
  { hands: 6, worth: 10 },
  { hands: 10, worth: 20 },
];
const LAST_LEVEL = HAND_BONUSES.at(-1)!.hands;

/** What the places at the one table of a wheel match get. */
export const WHEEL_PRIZES: readonly Prize[] = [
  { from: 1, to: 1, items: { [EnumItem.COIN]: 2500, [EnumItem.SYCEE]: 5 } },
  { from: 2, to: 2, items: { [EnumItem.COIN]: 1000 } },
];

const levelsOf = ({ tax }: MatchConfig) =>
  HAND_BONUSES.map(({ hands, worth }) => ({ cond: hands, bonus: { [EnumItem.COIN]: worth * tax } }));

/** The bonus of a coin room after that many hands, as the result window shows it: what was earned, or how far it is to the next. */
export function handBonus(match: MatchConfig, handsPlayed: number) {
  const levels = levelsOf(match);
  const cond = ((handsPlayed - 1) % LAST_LEVEL) + 1;
  const earned = levels.find(level => level.cond === cond);
  const next = levels.find(level => level.cond > cond) ?? levels[0]!;
  return { cond, bonus_type: 'fixed', bonus: earned?.bonus ?? {}, next_cond: next.cond, next_bonus: next.bonus, bonus_levels: levels };
}

/** All that can be won in a match, as the sign-up window shows it. */
export function bonusTable(match: MatchConfig): Fields {
  const prizes = match.tournament?.prizes ?? (match.type === MatchTypeString.wheel ? WHEEL_PRIZES : undefined);
  if (!prizes) return { bonus_type: 'fixed', bonus: levelsOf(match).map(({ cond, bonus }) => ({ cond, bonus_vals: bonus, cond_max: 0 })) };
  return {
    bonus_type: 'rank',
    bonus: prizes.map(({ from, to, items }) => ({ cond: from, bonus_vals: items, cond_max: to > from ? to : 0 })),
  };
}
