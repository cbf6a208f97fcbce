import { MahjongDef, tileId } from '../def/MahjongDef';
import type { Hand } from '../tiles/Hand';
import type { Tile } from '../tiles/Tile';
import type { CallHuResult } from './MyCallData';

const { DRAW_KE, DRAW_BIANJIA, DRAW_GANG } = MahjongDef.LuckyTile;

/** `MahjongDef.LuckyTile` flags with the tiles that make the draw a lucky one. */
export type LuckyDraw = readonly [flags: number, tiles: Tile[]];

export interface LuckyDrawQuestion {
  hand: Hand;
  drawn: Tile;
  /** The user has neither declared ting nor won: a tile may still improve his hand. */
  isBuilding: boolean;
  mayGang: boolean;
  mayWin: boolean;
  /** What the hand waited for before the draw. */
  waits: readonly CallHuResult[];
}

/** Ranks needed exactly once and ranks that must be absent, by the drawn tile's rank: it closes a run at its edge or in its middle. */
const GAPS: Readonly<Record<number, readonly (readonly [needed: number[], absent: number[]])[]>> = {
  1: [[[0, 2], [3]]],
  2: [
    [[0, 1], [3]],
    [
      [1, 3],
      [0, 4],
    ],
  ],
  3: [
    [
      [2, 4],
      [1, 5],
    ],
  ],
  4: [
    [
      [3, 5],
      [2, 6],
    ],
  ],
  5: [
    [
      [4, 6],
      [3, 7],
    ],
  ],
  6: [
    [[7, 8], [5]],
    [
      [5, 7],
      [4, 8],
    ],
  ],
  7: [[[6, 8], [5]]],
};

/** What the tile just drawn is good for. Of a triplet and a closed run, the run's tiles are shown. */
export function judgeDraw(question: LuckyDrawQuestion): LuckyDraw {
  const { hand, drawn, isBuilding, mayGang } = question;
  const triplet = isBuilding && makesTriplet(question) ? copiesOf(hand, drawn.id) : [];
  const run = isBuilding ? closedRun(hand, drawn) : [];
  const kong = mayGang && makesKong(hand, drawn.id) ? copiesOf(hand, drawn.id) : [];
  const flags = (triplet.length ? DRAW_KE : 0) | (run.length ? DRAW_BIANJIA : 0) | (kong.length ? DRAW_GANG : 0);
  return [flags, [kong, run, triplet].find(tiles => tiles.length > 0) ?? []];
}

const copiesOf = (hand: Hand, id: number) => hand.getTiles().filter(tile => tile.isSameID(id));

const makesKong = (hand: Hand, id: number) => copiesOf(hand, id).length === 4 || hand.hasPengMeld(id);

function makesTriplet({ hand, drawn, mayWin, waits }: LuckyDrawQuestion): boolean {
  const [suit, rank] = [drawn.getSuit(), drawn.getRank()];
  if (copiesOf(hand, drawn.id).length !== 3 || hasRun(hand, suit, rank - 3, rank + 1)) return false;
  if (!mayWin || drawn.isLai()) return true;
  // waiting for either of two pairs: the third tile wins, but no more than that
  const other = waits.find(({ huId }) => huId !== drawn.id);
  return waits.length !== 2 || !other || copiesOf(hand, other.huId).length !== 2;
}

function hasRun(hand: Hand, suit: number, from: number, to: number): boolean {
  let length = 0;
  for (let rank = from; rank <= to; rank++) {
    length = rank >= 0 && hand.getTileById(tileId(suit, rank)) ? length + 1 : 0;
    if (length === 3) return true;
  }
  return false;
}

function closedRun(hand: Hand, drawn: Tile): Tile[] {
  const [suit, rank] = [drawn.getSuit(), drawn.getRank()];
  if (suit > MahjongDef.TileSuit.TILE_SUIT_BING || copiesOf(hand, drawn.id).length > 1) return [];
  const held = (other: number) => copiesOf(hand, tileId(suit, other));
  const gap = GAPS[rank]?.find(([needed, absent]) => needed.every(r => held(r).length === 1) && absent.every(r => held(r).length === 0));
  return gap ? [...gap[0].flatMap(held), drawn] : [];
}
