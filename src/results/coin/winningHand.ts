import { ScoreReason } from '../../mahjong/model/def/TableNumbers';
import type { MahjongData } from '../../mahjong/model/state/MahjongData';
import type { ScoreFlowRecord } from '../../mahjong/model/state/records';
import { isFlowerPig } from '../../mahjong/model/state/scoreFlows';
import { HIDDEN_TILE } from '../../mahjong/model/tiles/Tile';

/** A hand as it lay when it won, by tile ids from left to right. */
export interface WinningHand {
  melds: readonly (readonly number[])[];
  standing: readonly number[];
  /** The tile it was won with. */
  won: number;
}

/** Standing tiles of a seat without melds. */
const STANDING = 13;

/** The hand that brought or cost this money; null for what no hand was won with, and for one that nobody has laid open. */
export function winningHand({ score_reason, hu_info: win, tile }: ScoreFlowRecord, table: MahjongData): WinningHand | null {
  if (score_reason !== ScoreReason.WIN || isFlowerPig(win)) return null;
  const hand = win && table.getPlayerInfo(win.seat)?.getHand();
  if (!hand) return null;
  // the server tells of the own wins as they were; others' hands are known once they lie open at the end
  const told = win.tiles.length > 0 ? win.tiles : hand.getTiles().map(({ id }) => id);
  const standing = [...told];
  if (standing.length % 3 === 2) standing.splice(standing.lastIndexOf(tile), 1);
  if (standing.length === 0 || standing.includes(HIDDEN_TILE)) return null;
  const wild = table.getHunTileId();
  standing.sort((a, b) => Number(b === wild) - Number(a === wild) || a - b);
  // where winners play on, later kongs are no part of an earlier win
  const melds = hand.getMeldList().slice(0, (STANDING - standing.length) / 3);
  return { melds: melds.map(meld => meld.getTiles().map(({ id }) => id)), standing, won: tile };
}
