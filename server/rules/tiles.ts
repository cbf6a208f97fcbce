import { tileId } from '../../src/mahjong/model/def/MahjongDef';

/** Kinds of tiles in the three number suits, each numbered suit × 9 + rank. */
export const SUITED_KINDS = 27;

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

/** Four copies of every tile of the number suits. */
export function suitedTiles(): number[] {
  const tiles: number[] = [];
  for (let kind = 0; kind < SUITED_KINDS; kind++) for (let copy = 0; copy < 4; copy++) tiles.push(idOfKind(kind));
  return tiles;
}
