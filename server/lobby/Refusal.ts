import { ErrorCode } from '../../src/network/def/ErrorCode';

/** A request that the server turns down: the code and the text that the player reads. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    message: string,
    readonly detail = '',
  ) {
    super(message);
  }
}

/** To the codes of `ErrorCode` the client reacts by itself; of the others it shows the text. */
export const RefusalCode = {
  notSignedIn: ErrorCode.LOGIN_INVALID,
  wrongPassword: 1001,
  accountTaken: 1002,
  badAccount: 1003,
  tooManyTries: 1004,
  tokenInvalid: ErrorCode.LOGIN_TOKEN_INVALID,
  tooPoor: ErrorCode.InsufficientBalance,
  cannotContinue: ErrorCode.CannotContinue,
  tooRich: ErrorCode.PlayerBalanceHigh,
  confirmContinue: ErrorCode.ConfirmContinue,
  unknownRequest: 9001,
  badRequest: 9002,
  noSuchMatch: 9003,
  notOpen: 9004,
  notAtTable: 9005,
  serverFault: 9006,
  nothingToClaim: 9007,
  payment: 9008,
} as const;
