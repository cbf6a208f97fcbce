import type { Answers } from '../../../network/def/answers';

/** One winner as the server describes him. */
export type HuData = Answers['pbmj.MJHuAck']['hu_data'][number];

export type ScoreChangeAnswer = Answers['pbmj.MJScoreChangeAck'];

/** One win of a seat. */
export interface SeatWinInfo {
  winTileId: number;
  /** Seat that dealt in, -1 for a self-drawn win. */
  paoSeat: number;
  /** Everybody who won on the same tile. */
  winSeats: number[];
  huData: HuData;
}

/** Money that came to a seat or left it. */
export interface ScoreFlowRecord {
  /** A `ScoreReason`. */
  score_reason: number;
  score: number;
  tile: number;
  pao_seat: number;
  /** The server told of wins with it. */
  ismultpao: boolean;
  /** Sides on the other end. */
  side: number[];
  /** The win behind it; of a seat that pays for its missing suit, the mark in place of a fan. */
  hu_info?: HuData;
  /** What else that win was multiplied by, and whether a cap held it back, in words. Of several payers, the same goes for all. */
  terms: readonly string[];
}
