import { util } from '../../../framework/utils/goldAmount';
import { sdkconst } from '../../../framework/sdkconst';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import type { CallHuResult } from '../../model/state/MyCallData';

/** Copies of the tile that the user hasn't seen. */
export const unseenOf = ({ huId }: CallHuResult): number => currentTable()?.getRemainTileNum(huId) ?? 0;

/** Highest fan that counts. */
const cap = (): number => currentTable()?.getMyCallData().getFanCapNum() || Infinity;

export const isCapped = ({ fan }: CallHuResult): boolean => fan >= cap();

/** A hand without any fan still wins once. */
export const formatFan = (win: CallHuResult): string => (isCapped(win) ? `封顶${cap()}` : `${win.fan || 1}倍`);

/** The fans of all copies that are still to be had, together. */
export function getTotalTimes(wins: readonly CallHuResult[], withRedDragon = true): number {
  const counted = wins.filter(({ huId }) => withRedDragon || huId !== MahjongDef.HONGZHONGHUN_TILE_ID);
  return counted.reduce((sum, win) => sum + unseenOf(win) * Math.min(win.fan, cap()), 0);
}

/** What one fan is worth. */
function getScoreBase(): number {
  const { matchinfo, startMatchinfo } = sdkconst.userMatch;
  return (matchinfo ?? startMatchinfo)?.scoreBase || currentTable()?.scoreBase || 1;
}

export const formatGain = (wins: readonly CallHuResult[]): string => util.formatGoldAmount(getTotalTimes(wins) * getScoreBase());
