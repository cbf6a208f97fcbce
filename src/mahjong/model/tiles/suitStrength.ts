import { tileRank, tileSuit } from '../def/MahjongDef';

const SUITS = [0, 1, 2];

export const ofSuit = (tiles: readonly number[], suit: number): number[] => tiles.filter(tile => tileSuit(tile) === suit);

/** Tiles of its suit that go together with this one: its twins count double, neighbours once. */
function company(tiles: readonly number[], tile: number): number {
  const near = tiles.filter(other => other !== tile && Math.abs(tileRank(other) - tileRank(tile)) <= 2).length;
  return near + 2 * (tiles.filter(other => other === tile).length - 1);
}

/** The tiles of one suit, those of least use first. */
export const leastUsefulFirst = (tiles: readonly number[]): number[] => [...tiles].sort((a, b) => company(tiles, a) - company(tiles, b));

/** What a suit is good for: many tiles, and such as go together. */
export const strength = (tiles: readonly number[]): number => tiles.reduce((sum, tile) => sum + 3 + company(tiles, tile), 0);

/** The suit to do without. The client advises it, and the server names it for who is silent. */
export const weakestSuit = (tiles: readonly number[]): number =>
  SUITS.reduce((a, b) => (strength(ofSuit(tiles, b)) < strength(ofSuit(tiles, a)) ? b : a));
