import { MahjongDef, tileRank } from '../../../src/mahjong/model/def/MahjongDef';
import { heldOf, type Holding } from '../completion';
import type { Win } from '../GameRules';

/** Only drawn, then set aside at once. */
export const HORSE_TILE = 2049;

const MOST_HORSES = 18;
const HIT_RANKS = [0, 4, 8];

/** A peng of such a tile brings one more horse, as every kong does. */
export const addsHorse = (tile: number): boolean => HIT_RANKS.includes(tileRank(tile));

/** The tiles turned over after a win in push-down-win. */
export const horsesOf = (wall: readonly number[], bought: number, extra: number): number[] =>
  wall.slice(0, Math.min(MOST_HORSES, bought + extra));

const isHit = (tile: number) => tile === HORSE_TILE || tile === MahjongDef.HONGZHONGHUN_TILE_ID || addsHorse(tile);

/** Horses that multiply the win, whoever won. */
export const horseHits = (horses: readonly number[]): number[] => horses.filter(isHit);

const HIT_TILES = 5;
const MOST_HIT_TILES = 20;

/** The tiles turned over after a win in Dazhong: more for each kong of the first winner. */
export const hitTilesOf = (wall: readonly number[], { melds }: Holding): number[] =>
  wall.slice(0, Math.min(MOST_HIT_TILES, HIT_TILES + melds.filter(meld => meld.type === 'kong').length));

/** Those of which the winner has one; his hand includes the winning tile. */
export const heldHits = (tiles: readonly number[], winner: Holding): number[] => tiles.filter(tile => heldOf(winner, tile) > 0);

const ROBBED_PAYS = 3;

/** Multiple that each payer owes for a win with so many hits. Whose kong was robbed pays for all three. */
export const owedFor = ({ multi }: Win, hits: number, robbed = false): number => multi * (1 + hits) * (robbed ? ROBBED_PAYS : 1);
