/** How a tile is drawn, the masks it can wear, and how many tiles a row holds. */
export const MahjongLayoutDef = {
  TILE_STATE_STAND: 0,
  TILE_STATE_LAY: 1,
  TILE_STATE_COVERED: 2,
  TILE_STATE_SHOWGROUP: 3,
  TILE_STATE_DISCARD: 4,
  TILE_STATE_WALL: 5,
  TILE_STATE_TING: 6,
  TILE_STATE_HU: 7,
  /** the only tile that the user has won, beside his hand */
  TILE_STATE_WON: 8,

  MASK_TYPE_ENABLE: 1,
  MASK_TYPE_DISCARD: 2,
  MASK_TYPE_YIPAOSHUANGXIANG: 3,
  MASK_TYPE_HUN: 4,
  MASK_HANDSELECT_SAME: 5,

  MAX_HAND_TILE_COUNT: 13,
  /** Tiles in a row of the bottom and the opposite discards. */
  MAX_DISCARD_TILE_FACE: 9,
  /** Tiles in a row of the left and the right discards. */
  MAX_DISCARD_TILE_SIDE: 8,
  /** Tiles in a line of a winning row; the next line lies on top of it. */
  MAX_HU_TILE_COUNT_LINE: 10,
} as const;
