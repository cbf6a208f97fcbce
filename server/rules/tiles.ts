import { tileId, tileRank } from '../../src/mahjong/model/def/MahjongDef';

/** Kinds of tiles in the three number suits, each numbered suit × 9 + rank. */
export const SUITED_KINDS = 27;

const RANK_STEP = tileId(0, 1) - tileId(0, 0);

export const idOfKind = (kind: number): number => tileId(Math.floor(kind / 9), kind % 9);

export function countOf(tiles: readonly number[], id: number): number {
  let count = 0;
  for (const tile of tiles) if (tile === id) count++;
  return count;
}

/** Takes one tile out of the list; false when it isn't there. */
export function removeTile(tiles: number[], id: number): boolean {
  const index = tiles.indexOf(id);
  if (index < 0) return false;
  tiles.splice(index, 1);
  return true;
}

/** Lowest tiles of the runs that these tiles could make with one more. */
export function runsWith(tiles: readonly number[], claimed: number): number[] {
  const lowest = [2, 1, 0].filter(steps => tileRank(claimed) >= steps).map(steps => claimed - steps * RANK_STEP);
  return lowest.filter(low => tileRank(low) <= 6 && ownOfRun(low, claimed).every(tile => tiles.includes(tile)));
}

export const runOf = (lowest: number): number[] => [lowest, lowest + RANK_STEP, lowest + 2 * RANK_STEP];

/** The tiles of a run that the claimed one doesn't bring. */
export const ownOfRun = (lowest: number, claimed: number): number[] => runOf(lowest).filter(tile => tile !== claimed);

/** Four copies of every tile of the number suits. */
export function suitedTiles(): number[] {
  const tiles: number[] = [];
  for (let kind = 0; kind < SUITED_KINDS; kind++) for (let copy = 0; copy < 4; copy++) tiles.push(idOfKind(kind));
  return tiles;
}
