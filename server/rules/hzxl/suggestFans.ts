import { MahjongDef, tileRank, tileSuit } from '../../../src/mahjong/model/def/MahjongDef';
import { HZXLFan as Fan, WIN_TYPE_PRIORITY } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import type { Meld } from '../values';
import { countOf } from '../tiles';
import { ARRANGED } from './fans';
import { fansWithin } from './suitFans';

const MOST = 2;
/** So many of a hand's 13 tiles must already fit a fan of certain tiles. */
const FITTING_TILES = 10;

/** Fans whose tiles all have certain ranks. */
const OF_RANKS = [
  Fan.WIN_TYPE_LV_YI_SE,
  Fan.WIN_TYPE_JIANG_DUI,
  Fan.WIN_TYPE_QUAN_XIAO,
  Fan.WIN_TYPE_QUAN_ZHONG,
  Fan.WIN_TYPE_QUAN_DA,
  Fan.WIN_TYPE_DA_YU_WU,
  Fan.WIN_TYPE_XIAO_YU_WU,
  Fan.WIN_TYPE_QUAN_DAN,
  Fan.WIN_TYPE_QUAN_SHUANG,
] as const;

/** Fans a hand is already close to, the dearest first: only such as the client has an example of. */
export function suggestFans(standing: readonly number[], melds: readonly Meld[], missing: number): number[] {
  const wilds = countOf(standing, MahjongDef.HONGZHONGHUN_TILE_ID);
  const kept = standing.filter(tile => tileSuit(tile) < 3 && tileSuit(tile) !== missing);
  const tiles = [...kept, ...melds.flatMap(meld => [meld.tile, meld.tile, meld.tile])];
  const isNear = (fits: (tile: number) => boolean) => tiles.filter(fits).length + wilds >= FITTING_TILES;
  const fans = new Set<number>(
    OF_RANKS.filter(fan => isNear(tile => (fansWithin(tileSuit(tile), 1 << tileRank(tile)) & ARRANGED[fan]) !== 0)),
  );
  if ([0, 1, 2].some(suit => isNear(tile => tileSuit(tile) === suit))) fans.add(Fan.WIN_TYPE_QIN_YI_SE);

  const counts = [...new Set(kept)].map(tile => countOf(kept, tile));
  const pairs = counts.reduce((sum, count) => sum + Math.floor(count / 2), 0);
  const triplets = counts.filter(count => count >= 3).length;
  if (melds.length === 0 && pairs + wilds >= 5) fans.add(counts.includes(4) ? Fan.WIN_TYPE_LONG_QI_DUI : Fan.WIN_TYPE_QI_DUI);
  if (triplets + wilds >= 3 && melds.length === 0) fans.add(Fan.WIN_TYPE_SAN_AN_KE);
  return [...fans].sort((a, b) => WIN_TYPE_PRIORITY[b]! - WIN_TYPE_PRIORITY[a]!).slice(0, MOST);
}
