/** Codes of "cproto.ErrorAck" that the client reacts to by itself. */
export enum ErrorCode {
  /** The client's own: without a connection the request wasn't sent. */
  NotSent = -1,
  ERROR_CODE_ACTIVITY = 2,
  LOGIN_INVALID = 1000,
  LOGIN_FREQUENTLY = 1006,
  LOGIN_TOKEN_INVALID = 1008,
  InsufficientBalance = 2003,
  /** The match can't be continued. */
  CannotContinue = 2013,
  PlayerBalanceHigh = 2019,
  /** The server wants to know whether the player is sure. */
  ConfirmContinue = 2031,
}
