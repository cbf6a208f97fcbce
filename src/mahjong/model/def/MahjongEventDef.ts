import { TableTip } from './TableNumbers';

/**
 * Events that the table's views hear and raise on the event bus; `MahjongEventPayloads` tells what they carry. Unless said otherwise the
 * game system raises them right after the table's state has taken over the server's answer.
 */
export const MahjongEventDef = {
  // --- the hand

  MJE_GAME_BEGIN: 'mje_game_begin',
  MJE_INIT_DEALER: 'mje_init_dealer',
  MJE_TIDY_TILES: 'mje_tidy_tiles',
  MJE_ACTION_DRAWING: 'mje_action_drawing',
  MJE_ACTION_DISCARD: 'mje_action_discard',
  MJE_ACTION_CHI: 'mje_action_chi',
  MJE_ACTION_PENG: 'mje_action_peng',
  MJE_ACTION_GANG: 'mje_action_gang',
  MJE_ACTION_TING: 'mje_action_ting',
  MJE_ACTION_WIN: 'mje_action_win',
  MJE_SERVER_REQUEST_ACTION: 'mje_server_request_action',
  MJE_SCORE_CHANGE: 'mje_score_change',
  MJE_PLAYER_REFRESH_SCORE: 'mje_player_refresh_score',
  MJE_TRUST_PLAY: 'mje_trust_play',
  MJE_RESULT: 'mje_result',
  MJE_BANKRUPT_RESULT: 'mje_bankrupt_result',
  MJE_CALLDATA_NOTIFY: 'mje_calldata_notify',
  REFRESH_SUGGEST_FAN: 'refresh_suggest_fan',
  MJE_MESSAGE_NOTIFY: 'mje_message_notify',

  // --- tile exchange and missing suit

  /** the dealer is to choose how many tiles are exchanged, and has chosen */
  MJE_EXCHANGECOUNT_CONFIRM: 'mje_exchangecount_confirm',
  MJE_EXCHANGECOUNT_RESULT: 'mje_exchangecount_result',
  MJE_EXCHANGE_SELECTE: 'mje_exchange_selecte',
  MJE_EXCHANGE_SELECTE_OVER: 'mje_exchange_selecte_over',
  MJE_EXCHANGE_RESULT: 'mje_exchange_result',
  /** by the exchange animation */
  MJE_VIEW_EXCHANGE_ANIM_END: 'mje_view_exchange_anim_end',
  MJE_VIEW_UNSELECT_EXCHANGE: 'mje_view_unselect_exchange',
  MJE_FIXMISSING: 'mje_fixmissing',
  MJE_FIXMISSING_RESULT: 'mje_fixmissing_result',
  /** by the play view after each discard */
  MJE_DISCARD_RESULT: 'mje_discard_result',

  // --- between the views and the play view

  MJE_CLIENT_REQUEST_ACTION: 'mje_client_request_action',
  GAME_REQUEST_DISCARD: 'game_request_discard',
  REQUEST_ACTION_END: 'request_action_end',
  GAME_CLEAN_HINT: 'game_clean_hint',
  GAME_CLEAN_OPERATION: 'game_clean_operation',
  GAME_DEAL_MELD_OPERATION: 'game_deal_meld_operation',
  CLAEN_PLAYERCARD_NOTIFY: 'claen_playercard_notify',
  /** by the own hand: the drawn tile is covered, and the user peeks at it */
  GAME_MIYAN_ACTION: 'game_miyan_action',
  GAME_MIYAN_ACTION_END: 'game_miyan_action_end',
  END_GAME_DOUBLECLICK_TIP: 'end_game_doubleclick_tip',
  GAME_TINGPAITIP_STATE: 'game_tingpaitip_state',
  REFRESH_TINGVIEW: 'refresh_tingview',

  // --- how the table looks

  GAME_HINT_MSG: 'game_hint_msg',
  GAME_JIPAIQI_STATE: 'game_jipaiqi_state',
  MJE_SHOW_TOTAL_SCORE: 'mje_show_total_score',
  REFRESH_MAHJONG_TILE: 'refresh_mahjong_tile',
  REFRESH_PLAYVIEW: 'refresh_playview',
  MJE_UPDATE_TABLE_BACKGROUND: 'mje_update_table_background',
  UPDATE_HEAD: 'update_head',
  GAME_REFRESH_TILE_START: 'game_refresh_tile_start',
  CUSTOM_MATCH_CLEAR: 'custom_match_clear',
  GAME_SEND_EMOJI: 'game_send_emoji',
  HIDE_EMOTIONSEND: 'hide_emotionsend',

  // --- results

  GAME_LAND_RESULT_OPEN: 'game_land_result_open',
  GAME_SETTLEMENT_DISPLAY_READY: 'game_settlement_display_ready',
  HIDE_MATCH_WAIT: 'hide_match_wait',
  SHOW_EXIT_BTN: 'show_exit_btn',
  START_RELIVE_PANEL: 'start_relive_panel',
  RELIVE_RESULT: 'relive_result',

  // --- two more client request ids

  MJE_REQ_EXCHANGE_SELECT: 'mje_req_exchange_select',
  MJE_REQ_FIX_MISSING: 'mje_req_fix_missing',
} as const;

/** What a tap asks for: `requestId` of `MJE_CLIENT_REQUEST_ACTION`. */
export const MahjongClientReqDef = {
  MJE_REQ_HU: 'mje_req_hu',
  MJE_REQ_PASS_ACTION: 'mje_req_pass_action',
  /** `tileId`, else the discard on offer */
  MJE_REQ_PENG: 'mje_req_peng',
  /** `gangId`, `gangtype` */
  MJE_REQ_GANG: 'mje_req_gang',
  /** `chiId` */
  MJE_REQ_CHI: 'mje_req_chi',
  /** `chiId` */
  MJE_REQ_CHITING: 'mje_req_chiting',
  MJE_REQ_PENGTNG: 'mje_req_pengtng',
  /** ends a discard request; never raised itself */
  MJE_REQ_DISCARD: 'mje_req_discard',
  /** `tingTileId`, `noAction`, `isTing`, `singleDeadHu` */
  MJE_REQ_CHECK_TING: 'mje_req_check_ting',
  MJE_REQ_CANCEL_CHECK_TING: 'mje_req_cancel_check_ting',
  MJE_REQ_CANCEL: 'mje_req_cancel',
  MJE_REQ_REFRESH_VISUAL_TILE_POOL: 'mje_req_refresh_visual_tile_pool',
  MJE_REQ_CLEAR_TILE_POOL: 'mje_req_clear_tile_pool',
} as const;

export interface ClientRequestPayload {
  /** Of `MahjongClientReqDef`, or one of the two in `MahjongEventDef`; games add numbers of their own. */
  requestId: string | number;
  tileId?: number;
  gangId?: number;
  gangtype?: number;
  chiId?: number;
  color?: number;
  step?: number;
  tingTileId?: number;
  noAction?: boolean;
  isTing?: boolean;
  singleDeadHu?: boolean;
}

export interface DiscardPayload {
  seat: number;
  tileId: number;
  /** The tile the user's hand had thrown before the server answered; absent when the table doesn't show the discard yet. */
  takenOutTileId?: number;
  /** A red dragon thrown away at the red-dragon table. */
  isOutZhong?: boolean;
}

export interface DiscardRequestPayload {
  tileId: number;
  /** Wins over the tile that the user is looking at. */
  foeceId?: number;
}

export const MahjongHintDef = {
  /** the user deals */
  HINT_TYPE_BANKER: 1,
  HINT_TYPE_GUOSHOUHU: TableTip.PASSED_WIN,
  HINT_TYPE_GUOSHOUPENG: TableTip.PASSED_PENG,
} as const;
