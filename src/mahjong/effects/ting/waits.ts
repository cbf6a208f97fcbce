import { formatCoins } from '../../../framework/helpers/amounts';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { getScoreBase } from '../../model/scoreBase';
import type { CallHuResult } from '../../model/state/MyCallData';

/** Copies of the tile that the user hasn't seen. */
export const unseenOf = ({ huId }: CallHuResult): number => currentTable()?.getRemainTileNum(huId) ?? 0;

/** Highest fan that counts. */
const cap = (): number => currentTable()?.getMyCallData().getFanCapNum() || Infinity;

/** A hand without any fan still wins once. */
const countedFan = ({ fan }: CallHuResult): number => Math.min(currentTable()?.getWaitMulti(fan || 1) ?? 0, cap());

export const isCapped = (win: CallHuResult): boolean => countedFan(win) >= cap();

/** A capped win says so in a second line. */
export const formatFan = (win: CallHuResult): string => `${countedFan(win)} 倍${isCapped(win) ? '\n(封顶)' : ''}`;

/** The fans of all copies that are still to be had, together. */
export function getTotalTimes(wins: readonly CallHuResult[], withRedDragon = true): number {
  const counted = wins.filter(({ huId }) => withRedDragon || huId !== MahjongDef.HONGZHONGHUN_TILE_ID);
  return counted.reduce((sum, win) => sum + unseenOf(win) * countedFan(win), 0);
}

/** What all copies that are still to be had would bring. */
export function formatGain(wins: readonly CallHuResult[]): string {
  const table = currentTable();
  const times = wins.reduce((sum, win) => sum + unseenOf(win) * (table?.getPaidMulti(countedFan(win)) ?? 0), 0);
  return formatCoins(times * getScoreBase());
}
