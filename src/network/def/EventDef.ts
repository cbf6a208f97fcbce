/**
 * Events of the app on the event bus. Most of the table's life is told as view events: under `convertMsg2ViewMsg` of the id.
 */
export const EventId = {
  /** with `NetStateChange` */
  NET_STATE_CHANGE: 'wssstatechange',
  /** with `LoadingStateChange` */
  LOADING_STATE_CHANGE: 'loadingstatechange',
  HANDSHAKE_SUCCESS: 'handshake_success',
  /** A match to enter has been stored. */
  START_CLIENT_ACK: 'startclientex_ack_msg',
  /** Ahead of that, when the match before was another one. */
  MATCH_CHANGED: 'match_changed',
  /** The table to enter can't be shown. */
  TABLE_GIVEN_UP: 'table_given_up',
  SIGNUP_COND_ACK_MSG: 'signcond_ack_msg',
  PLAYER_BALANCE_HIGH_MSG: 'player_balance_high_msg',
  INSUFFICIENT_BALANCE_MSG: 'insufficient_balance_msg',
  EMOTE_ACK_MSG: 'emote_ack_msg',

  // view events
  ENTER_MATCH_ACK: 'entermatch_ack_msg',
  BEGIN_HAND_ACK: 'beginhand_ack_msg',
  HAND_OVER_ACK: 'handover_ack_msg',
  REST_ACK: 'rest_ack_msg',
  CONTINUE_ACK: 'continue_ack_msg',
  HISTORY_BEGIN_ACK: 'historymsgbegin_ack_msg',
  HISTORY_END_ACK: 'historymsgend_ack_msg',
  TIP_MSG_ACK: 'tipmsg_ack_msg',
} as const;

/** What has become of the socket. */
export enum WssState {
  OPEN = 1,
  CLOSE = 2,
  RECONNECT = 3,
  NEED_MANUL_FIX = 4,
  ERROR = 5,
  SLOW = 6,
  CALL_WSS_CLOSE = 7,
  DISCONNECT = 8,
}

export interface NetStateChange {
  param: WssState;
  /** What the socket told, for an error. */
  data?: unknown;
}

/** How far a channel's login has come. */
export enum LoadingState {
  LOGIN_SUCCESS = 1,
  LOGIN_FAIL = 2,
  REQUIRE_PRIVACY_AUTHORIZE_SUCCESS = 3,
  REQUIRE_PRIVACY_AUTHORIZE_FAIL = 4,
  GET_SETTING_USER_INFO_SUCCESS = 5,
  GET_SETTING_USER_INFO_FAIL = 6,
  GET_USER_INFO_SUCCESS = 7,
  GET_USER_INFO_FAIL = 8,
  CLICK_GET_USER_INFO_TIPS = 9,
}

export interface LoadingStateChange {
  state: LoadingState;
  /** What a platform tells of a player who lets the game see his profile. */
  userInfo?: { nickName?: string; avatarUrl?: string };
  /** Of a failure: where it happened, and what the store said. */
  stage?: string;
  detail?: string;
  code?: number;
}
