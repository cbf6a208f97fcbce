/** Codes of "cproto.ErrorAck" that the client reacts to by itself. */
export enum ErrorCode {
  ERROR_CODE_ACTIVITY = 2,
  LOGIN_INVALID = 1000,
  LOGIN_FREQUENTLY = 1006,
  LOGIN_TOKEN_INVALID = 1008,
  InsufficientBalance = 2003,
  PlayerBalanceHigh = 2019,
}
