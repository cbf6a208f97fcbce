import { DissolutionVote, KonType, ScoreReason, SwapType } from './TableNumbers';

const INITIAL = {
  NO_INITIAL_GOOD_TILE: 0,
  INITIAL_ANGANG: 1 << 0,
  INITIAL_SHUANGKE: 1 << 1,
  INITIAL_SANKE: 1 << 2,
  INITIAL_SIKE: 1 << 3,
  INITIAL_TIANTING: 1 << 4,
  INITIAL_YISHANGYITING: 1 << 5,
  INITIAL_YI_SE_SI_DUI: 1 << 6,
  INITIAL_YI_SE_WU_DUI: 1 << 7,
  INITIAL_YI_SE_LIU_DUI: 1 << 8,
  INITIAL_YI_SE_QI_DUI: 1 << 9,
  INITIAL_DZYS: 1 << 10,
} as const;

/** Constants of the table that every game shares. */
export const MahjongDef = {
  /** Screen positions; the user always sits at the bottom. */
  Side: {
    SIDE_LEFT: 0,
    SIDE_OPPOSITE: 1,
    SIDE_RIGHT: 2,
    SIDE_BOTTOM: 3,
    SIDE_MIN: 0,
    SIDE_MAX: 3,
    SIDE_UNKNOW: -1,
  },

  TileSuit: {
    TILE_SUIT_WAN: 0,
    TILE_SUIT_TIAO: 1,
    TILE_SUIT_BING: 2,
    TILE_SUIT_FENG: 3,
    TILE_SUIT_JIAN: 4,
    TILE_SUIT_FLOWER: 5,
    TILE_SUIT_SEASON: 6,
    TILE_SUIT_LAI: 7,
    TILE_SUIT_HORSE: 8,
  },
  TILE_COLOR_UNKONWN: -1,
  HONGZHONGHUN_TILE_ID: 1025,

  /** Bits of `request_type`, in the server's offer and in the answer to it. */
  REQUEST_TYPE_GIVEUP: 1,
  REQUEST_TYPE_CHI: 2,
  REQUEST_TYPE_PENG: 4,
  REQUEST_TYPE_GANG: 8,
  REQUEST_TYPE_TING: 16,
  REQUEST_TYPE_WIN: 32,
  REQUEST_TYPE_DISCARD_TILE: 64,
  REQUEST_TYPE_EXCHANGE: 128,
  REQUEST_TYPE_DRAW: 256,
  REQUEST_TYPE_TIANTING: 512,
  REQUEST_TYPE_FLOWER: 1024,
  REQUEST_TYPE_CHITING: 2048,
  REQUEST_TYPE_PENGTING: 4096,

  /** Keys of the permission map of a pending request. */
  Action: {
    ACTION_TYPE_NULL: 0,
    ACTION_TYPE_DISCARD: 1,
    ACTION_TYPE_DRAW: 2,
    ACTION_TYPE_CHI: 3,
    ACTION_TYPE_PENG: 4,
    ACTION_TYPE_GANG: 5,
    ACTION_TYPE_WIN: 6,
    ACTION_TYPE_CALL: 7,
    ACTION_TYPE_CHITING: 8,
    ACTION_TYPE_PENGTING: 9,
  },

  /** Bits that stop the game-message queue while an animation runs. Bit 20 is the queue's own, see `services/def/HoldMsg.ts`. */
  HoldMsg: {
    HOLD_BIT_GAME_START: 1 << 0,
    HOLD_BIT_DRAW_TILE: 1 << 1,
    HOLD_BIT_DISCARD_TILE: 1 << 2,
    HOLD_BIT_GANG_TILE: 1 << 3,
    HOLD_BIT_CALL_TILE: 1 << 4,
    HOLD_BIT_MIYAN: 1 << 5,
    HOLD_BIT_WIN: 1 << 6,
    HOLD_BIT_SCORE_CHANGE: 1 << 7,
    HOLD_BIT_RESULT: 1 << 8,
    HOLD_BIT_EXCHANGE_RESULT: 1 << 9,
    /** While players pay because they weren't ready. */
    HOLD_BIT_NOT_READY: 1 << 10,
    /** While the words that open a coin match are on show. */
    HOLD_BIT_MATCH_BEGIN: 1 << 11,
    HOLD_BIT_PAOMA: 1 << 13,
    /** While the missing suits are shown. */
    HOLD_BIT_UNIVERSAL: 1 << 15,
  },

  /** Mark on a hand tile whose discard leaves a ready hand. */
  TING_SIGN: {
    TING_SIGN_TYPE_NONE: 0,
    TING_SIGN_TYPE_NORMAL: 1,
    TING_SIGN_TYPE_SUGGEST: 2,
    TING_SIGN_TYPE_MAX_NUM: 3,
    TING_SIGN_TYPE_MAX_FAN: 4,
  },

  HandViewType: { HAND_VIEW_STANDED: 0, HAND_VIEW_LAID: 1, HAND_VIEW_COVERED: 2 },
  OfflineType: { UNTRUST: 0, TRUST_OVERTIME: 1, OFFLINE: 2, OFFLINE_BACK: 3 },

  EXCHANGE_TYPE_CLOCKWISE: SwapType.CLOCKWISE,
  EXCHANGE_TYPE_UNTI_CLOCKWISE: SwapType.ANTICLOCKWISE,
  EXCHANGE_TYPE_OPPOSITE: SwapType.OPPOSITE,
  EXCHANGE_TYPE_SYSTEM: SwapType.SYSTEM,

  GangType: {
    GANG_TYPE_AN: KonType.AN,
    GANG_TYPE_BU: KonType.BU,
    GANG_TYPE_ZHI: KonType.ZHI,
    GANG_TYPE_AFTER_BU: KonType.AFTER_BU,
  },
  GangType_ZhuoJ_Hanbaodou: KonType.BAO,

  /** What is special about the dealt hand; flags are OR-ed. */
  Initial: {
    ...INITIAL,
    INITIAL_MULTIKE: INITIAL.INITIAL_SHUANGKE | INITIAL.INITIAL_SANKE | INITIAL.INITIAL_SIKE,
    INITIAL_NO_TIANTING_YISHANGYITING: ~(INITIAL.INITIAL_TIANTING | INITIAL.INITIAL_YISHANGYITING),
  },
  Highlight: { HIGHLIGHT_GANG: 1, HIGHLIGHT_KE: 2, HIGHLIGHT_DUI: 3, HIGHLIGHT_DZYS: 4 },
  /** What a draw makes of the tiles in the hand; flags are OR-ed. `BIANJIA` is a run, closed at its edge or in its middle. */
  LuckyTile: { DRAW_KE: 1, DRAW_BIANJIA: 2, DRAW_GANG: 4 },

  /** `WIND_EAST` is chosen so that the dealer's wind is 0 at every table size. */
  Wind: { WIND_EAST: 1, WIND_UNKNOW: -1 },

  WIN_MODE_QIANGGANG: 5,

  FLOW_TYPE_HU: ScoreReason.WIN,
  FLOW_TYPE_CHAJIAO: ScoreReason.READY_CHECK,

  DISSOLUTION_TYPE: DissolutionVote,

  /** Lift of a hand tile chosen for the exchange, in design units. */
  TILE_OFFSET_EXCHANGE_SELECT: 30,
  DISCARD_RES: 'discard_marker.json',
  PAIXING_RES: 'module_mahjongcdxl_fanxing.png',
  MAHJONT_EFFECT_FEN_SPINE: 'score_effect.json',
  /** Kong kind of a score entry that records a revive. */
  Relive_Flow_Flag: 9999,
} as const;

/** Bits of the table's status word. */
export const MahjongStateDef = {
  STATUS_NONE: 0,
  STATUS_GAMEBEGIN: 1 << 0,
  STATUS_CONFIRM_DEALER: 1 << 1,
  STATUS_OPENDOOR: 1 << 2,
  STATUS_HANDOVER: 1 << 3,
  STATUS_RESULT: 1 << 4,
  STATUS_RESULT_DATA: 1 << 5,
  STATUS_CHECK_TING: 1 << 6,
  STATUS_CHECK_BAIPAI: 1 << 7,
  STATUS_FIXED_MISSING: 1 << 8,
  STATUS_EXCHANGED_TILE: 1 << 9,
} as const;

/** Tile id of a suit and a rank from 0; the copies of a kind share it. Ranks outside 0 to 8 give ids no tile has. */
export function tileId(suit: number, rank: number): number {
  return suit * 256 + rank * 16 + 1;
}

export function tileSuit(id: number): number {
  return id >> 8;
}

/** Rank from 0. */
export function tileRank(id: number): number {
  return (id >> 4) & 15;
}
