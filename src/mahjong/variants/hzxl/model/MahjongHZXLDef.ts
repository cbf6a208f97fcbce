import { HZXLNoWin, WIN_MODE_PRIORITY, WIN_TYPE_MULTIPLIER, WIN_TYPE_PRIORITY, WINNAMES } from '../def/HZXLFanDef';

type Priorities = Readonly<Record<number, number | undefined>>;

/** The id with the highest priority; ids without one never lead. */
function leading(ids: readonly number[], priorities: Priorities): number | undefined {
  const ranked = ids.filter(id => priorities[id] !== undefined);
  return ranked.length > 0 ? ranked.reduce((best, id) => (priorities[id]! > priorities[best]! ? id : best)) : undefined;
}

/** Picks and names what to show of a win. `hu_types` mixes fans with the way the hand was won. */
export const MahjongHZXLDef = {
  getWinMode: (ids: readonly number[]): number | undefined => leading(ids, WIN_MODE_PRIORITY),

  getWinType: (ids: readonly number[]): number | undefined => leading(ids, WIN_TYPE_PRIORITY),

  getFanMultiplier: (fan: number): number => WIN_TYPE_MULTIPLIER[fan] ?? 0,

  /** Names of the ids that have one. */
  getRecommondDesc: (ids: readonly number[]): string =>
    ids
      .map(id => WINNAMES[id])
      .filter(name => name)
      .join(','),

  /** The dearer of the fan shown so far and those of a new win. A fan that was suggested to the player wins over its equals. */
  getResultShowFantype(current: number, ids: readonly number[], suggested?: number): number {
    const next = leading(ids, WIN_TYPE_PRIORITY);
    const isFirst = current === HZXLNoWin.WIN_TYPE_WEIHU;
    const isBetter = next !== undefined && (isFirst || WIN_TYPE_PRIORITY[next]! > (WIN_TYPE_PRIORITY[current] ?? 0));
    const shown = isBetter ? next : current;
    const multiplier = MahjongHZXLDef.getFanMultiplier(shown);
    return suggested !== undefined && multiplier > 0 && multiplier === MahjongHZXLDef.getFanMultiplier(suggested) ? suggested : shown;
  },
};
