import { ScoreReason } from '../../mahjong/model/def/TableNumbers';
import type { MahjongData } from '../../mahjong/model/state/MahjongData';
import type { ScoreFlowRecord } from '../../mahjong/model/state/records';
import { isFlowerPig } from '../../mahjong/model/state/scoreFlows';
import type { Hand } from '../../mahjong/model/tiles/Hand';
import { HIDDEN_TILE } from '../../mahjong/model/tiles/Tile';

/** A hand by tile ids, from left to right. */
export interface ShownHand {
  melds: readonly (readonly number[])[];
  standing: readonly number[];
  /** The tile it was won with; none for a hand that hasn't won. */
  won?: number;
}

/** Standing tiles of a seat without melds. */
const STANDING = 13;

/** The hand that brought or cost this money; null for what no hand was won with, and for one that nobody has laid open. */
export function winningHand({ score_reason, hu_info: win, tile }: ScoreFlowRecord, table: MahjongData): ShownHand | null {
  if (score_reason !== ScoreReason.WIN || isFlowerPig(win)) return null;
  const hand = win && table.getPlayerInfo(win.seat)?.getHand();
  if (!hand) return null;
  // the server tells of the own wins as they were; others' hands are known once they lie open at the end
  const standing = win.tiles.length > 0 ? withoutMelds(win.tiles, hand) : hand.getTiles().map(({ id }) => id);
  if (standing.length % 3 === 2) standing.splice(standing.lastIndexOf(tile), 1);
  return standing.length === 0 || standing.includes(HIDDEN_TILE) ? null : { ...laidOut(hand, standing, table), won: tile };
}

/** The standing tiles of a hand, also where the server tells its melds among them. */
function withoutMelds(told: readonly number[], hand: Hand): number[] {
  let standing = [...told];
  if (told.length < STANDING) return standing;
  for (const meld of hand.getMeldList()) {
    const rest = [...standing];
    for (const { id } of meld.getTiles()) if (rest.includes(id)) rest.splice(rest.indexOf(id), 1);
    if (rest.length === standing.length - meld.getSize()) standing = rest;
  }
  return standing;
}

/** The user's hand at the end. */
export function lastHand(table: MahjongData): ShownHand {
  const hand = table.getSelfPlayerInfo()!.getHand();
  return laidOut(
    hand,
    hand.getTiles().map(({ id }) => id),
    table,
  );
}

function laidOut(hand: Hand, standing: readonly number[], table: MahjongData): ShownHand {
  const wild = table.getHunTileId();
  // where winners play on, later kongs are no part of an earlier win
  const melds = hand.getMeldList().slice(0, Math.floor((STANDING + 1 - standing.length) / 3));
  return {
    melds: melds.map(meld => meld.getTiles().map(({ id }) => id)),
    standing: [...standing].sort((a, b) => Number(b === wild) - Number(a === wild) || a - b),
  };
}
