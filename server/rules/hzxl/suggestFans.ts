import { MahjongDef, tileRank, tileSuit } from '../../../src/mahjong/model/def/MahjongDef';
import { HZXLFan as Fan, WIN_TYPE_PRIORITY } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import type { Meld } from '../GameRules';
import { countOf } from '../tiles';

const MOST = 2;
/** So many of a hand's 13 tiles must already fit a fan of certain tiles. */
const FITTING_TILES = 10;

const OF_TILES: readonly (readonly [fan: number, fits: (rank: number, suit: number) => boolean])[] = [
  [Fan.WIN_TYPE_LV_YI_SE, (rank, suit) => suit === MahjongDef.TileSuit.TILE_SUIT_TIAO && [2, 3, 4, 6, 8].includes(rank)],
  [Fan.WIN_TYPE_JIANG_DUI, rank => rank % 3 === 2],
  [Fan.WIN_TYPE_QUAN_XIAO, rank => rank <= 3],
  [Fan.WIN_TYPE_QUAN_ZHONG, rank => rank >= 4 && rank <= 6],
  [Fan.WIN_TYPE_QUAN_DA, rank => rank >= 7],
  [Fan.WIN_TYPE_DA_YU_WU, rank => rank > 5],
  [Fan.WIN_TYPE_XIAO_YU_WU, rank => rank < 5],
  [Fan.WIN_TYPE_QUAN_DAN, rank => rank % 2 === 1],
  [Fan.WIN_TYPE_QUAN_SHUANG, rank => rank % 2 === 0],
  [Fan.WIN_TYPE_QIN_YI_SE, (_, suit) => suit === MahjongDef.TileSuit.TILE_SUIT_WAN],
  [Fan.WIN_TYPE_QIN_YI_SE, (_, suit) => suit === MahjongDef.TileSuit.TILE_SUIT_TIAO],
  [Fan.WIN_TYPE_QIN_YI_SE, (_, suit) => suit === MahjongDef.TileSuit.TILE_SUIT_BING],
];

/** Fans a hand is already close to, the dearest first: only such as the client has an example of. */
export function suggestFans(standing: readonly number[], melds: readonly Meld[], missing: number): number[] {
  const wilds = countOf(standing, MahjongDef.HONGZHONGHUN_TILE_ID);
  const kept = standing.filter(tile => tileSuit(tile) < 3 && tileSuit(tile) !== missing);
  const tiles = [...kept, ...melds.flatMap(meld => [meld.tile, meld.tile, meld.tile])];
  const fitting = OF_TILES.filter(
    ([, fits]) => tiles.filter(tile => fits(tileRank(tile) + 1, tileSuit(tile))).length + wilds >= FITTING_TILES,
  );

  const counts = [...new Set(kept)].map(tile => countOf(kept, tile));
  const pairs = counts.reduce((sum, count) => sum + Math.floor(count / 2), 0);
  const triplets = counts.filter(count => count >= 3).length;
  const fans = new Set(fitting.map(([fan]) => fan));
  if (melds.length === 0 && pairs + wilds >= 5) fans.add(counts.includes(4) ? Fan.WIN_TYPE_LONG_QI_DUI : Fan.WIN_TYPE_QI_DUI);
  if (triplets + wilds >= 3 && melds.length === 0) fans.add(Fan.WIN_TYPE_SAN_AN_KE);
  return [...fans].sort((a, b) => WIN_TYPE_PRIORITY[b]! - WIN_TYPE_PRIORITY[a]!).slice(0, MOST);
}
