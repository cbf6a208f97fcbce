import { MahjongDef, tileRank } from '../../model/def/MahjongDef';

/** Only drawn, then set aside at once. */
export const HORSE_TILE = 2049;

const HIT_RANKS = [0, 4, 8];

/** A peng of such a tile brings one more horse, as every kong does. */
export const addsHorse = (tile: number): boolean => HIT_RANKS.includes(tileRank(tile));

const isHit = (tile: number) => tile === HORSE_TILE || tile === MahjongDef.HONGZHONGHUN_TILE_ID || addsHorse(tile);

/** Horses that multiply the win, whoever won. */
export const horseHits = (horses: readonly number[]): number[] => horses.filter(isHit);
