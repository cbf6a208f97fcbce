import { MahjongDef, tileId } from '../def/MahjongDef';
import type { Hand } from '../tiles/Hand';
import type { Tile } from '../tiles/Tile';
import type { MahjongData } from './MahjongData';

const { DRAW_KE, DRAW_BIANJIA, DRAW_GANG } = MahjongDef.LuckyTile;
const { ACTION_TYPE_GANG, ACTION_TYPE_WIN } = MahjongDef.Action;

/** What a draw was good for: `MahjongDef.LuckyTile` flags, and the tiles that make it so. */
export type LuckyDraw = readonly [flags: number, tiles: readonly Tile[]];

/** Ranks that a drawn one joins to a run, each held once, and ranks with which it would have been open at both ends. */
const GAPS: readonly (readonly [drawn: number, needed: readonly number[], absent: readonly number[]])[] = [
  [1, [0, 2], [3]],
  [2, [0, 1], [3]],
  [2, [1, 3], [0, 4]],
  [3, [2, 4], [1, 5]],
  [4, [3, 5], [2, 6]],
  [5, [4, 6], [3, 7]],
  [6, [7, 8], [5]],
  [6, [5, 7], [4, 8]],
  [7, [6, 8], [5]],
];

/** Judges the tile that the user has just drawn. Of several reasons the last one's tiles are told: a triplet, a run, a kong. */
export function judgeDraw(table: MahjongData): LuckyDraw {
  const player = table.getSelfPlayerInfo();
  const drawn = player?.getDrawTile();
  if (!player || !drawn) return [0, []];
  const hand = player.getHand();
  const copies = copiesOf(hand, drawn.id);
  // a hand that has won or was declared ready doesn't change any more
  const isBuilding = !player.isCalled() && !player.isWin();
  const isKong = table.hasActionPermission(ACTION_TYPE_GANG) && (copies.length === 4 || hand.hasPengMeld(drawn.id));
  const reasons: readonly LuckyDraw[] = [
    [DRAW_KE, isBuilding && makesTriplet(table, hand, drawn) ? copies : []],
    [DRAW_BIANJIA, isBuilding ? closedRun(hand, drawn) : []],
    [DRAW_GANG, isKong ? copies : []],
  ];
  const found = reasons.filter(([, tiles]) => tiles.length > 0);
  return [found.reduce((flags, [flag]) => flags | flag, 0), found.at(-1)?.[1] ?? []];
}

const copiesOf = (hand: Hand, id: number) => hand.getTiles().filter(tile => tile.isSameID(id));

function makesTriplet(table: MahjongData, hand: Hand, drawn: Tile): boolean {
  if (copiesOf(hand, drawn.id).length !== 3 || hasRunNear(hand, drawn)) return false;
  if (!table.hasActionPermission(ACTION_TYPE_WIN) || drawn.isLai()) return true;
  // the hand waited for either of two pairs to become a triplet: this is its win
  const waits = table.getMyCallData().getHuTilesByTingId(drawn.id) ?? [];
  return waits.length !== 2 || !waits.some(({ huId }) => huId !== drawn.id && copiesOf(hand, huId).length === 2);
}

/** Three ranks in a row, from three below the drawn one to the next above it. */
function hasRunNear(hand: Hand, drawn: Tile): boolean {
  const holds = (step: number) => hand.getTileById(tileId(drawn.getSuit(), drawn.getRank() + step)) !== undefined;
  return [-3, -2, -1].some(first => [first, first + 1, first + 2].every(holds));
}

/** The run that the tile has closed at its edge or in its middle. */
function closedRun(hand: Hand, drawn: Tile): readonly Tile[] {
  const suit = drawn.getSuit();
  if (suit > MahjongDef.TileSuit.TILE_SUIT_BING || copiesOf(hand, drawn.id).length > 1) return [];
  const held = (rank: number) => copiesOf(hand, tileId(suit, rank));
  const gap = GAPS.find(
    ([rank, needed, absent]) =>
      rank === drawn.getRank() && needed.every(each => held(each).length === 1) && absent.every(each => held(each).length === 0),
  );
  return gap ? [...gap[1].flatMap(held), drawn] : [];
}
