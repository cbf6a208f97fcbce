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

/** The codes the client knows by number (1000 to 2031) and the ones only a person reads. */
export const RefusalCode = {
  notSignedIn: 1000,
  wrongPassword: 1001,
  accountTaken: 1002,
  badAccount: 1003,
  tokenInvalid: 1008,
  tooPoor: 2003,
  cannotContinue: 2013,
  tooRich: 2019,
  confirmContinue: 2031,
  unknownRequest: 9001,
  badRequest: 9002,
  noSuchMatch: 9003,
  notOpen: 9004,
  notAtTable: 9005,
  serverFault: 9006,
} as const;
