import { heldOf, type Holding } from '../completion';

const MOST_HORSES = 18;
/** The tiles turned over after a win in push-down-win. */
export const horsesOf = (wall: readonly number[], bought: number, extra: number): number[] =>
  wall.slice(0, Math.min(MOST_HORSES, bought + extra));

const HIT_TILES = 5;
const MOST_HIT_TILES = 20;

/** The tiles turned over after a win in Dazhong: more for each kong of the first winner. */
export const hitTilesOf = (wall: readonly number[], { melds }: Holding): number[] =>
  wall.slice(0, Math.min(MOST_HIT_TILES, HIT_TILES + melds.filter(meld => meld.type === 'kong').length));

/** Those of which the winner has one; his hand includes the winning tile. */
export const heldHits = (tiles: readonly number[], winner: Holding): number[] => tiles.filter(tile => heldOf(winner, tile) > 0);
