import { MahjongDef, tileId, tileRank, tileSuit } from '../def/MahjongDef';

const { TILE_SUIT_BING, TILE_SUIT_JIAN, TILE_SUIT_HORSE } = MahjongDef.TileSuit;

/** Reckoning with tile ids. */
export const MahjongUtil = {
  TileId: tileId,
  TileColor: tileSuit,
  tileColor: tileSuit,
  TileValue: tileRank,

  /** Number of the face's picture "mahjong_<n>.png". */
  tileId2Type: (id: number): number => 16 * tileSuit(id) + tileRank(id) + 1,

  getRealColorAndValue: (id: number): { color: number; value: number } => ({ color: tileSuit(id), value: tileRank(id) }),

  /** False for hidden tiles and for ids that no tile has. */
  isValidTileId(id: number): boolean {
    const [suit, rank] = [tileSuit(id), tileRank(id)];
    if (id !== tileId(suit, rank)) return false;
    return suit >= 0 && suit <= TILE_SUIT_BING ? rank <= 8 : (suit === TILE_SUIT_JIAN || suit === TILE_SUIT_HORSE) && rank === 0;
  },
};
