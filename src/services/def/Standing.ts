/** `result` of a player's standing in a tournament's stage. */
export enum Standing {
  PLAYING = 0,
  ADVANCES = 1,
  /** Other tables still play. */
  PENDING = 2,
  OUT = 3,
  /** No opponent in this round. */
  BYE = 4,
  /** The whole tournament is over. */
  ENDED = 5,
  /** The next table of the same round is being put together. */
  NEXT_TABLE = 6,
}
