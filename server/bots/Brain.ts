import type { CallData, Win } from '../rules/values';
import type { Seat } from '../table/Seat';

/** What a player may know besides his own seat. */
export interface TableView {
  /** Copies of a tile that lie open on the table. */
  shownOf(tile: number): number;
  wallCount: number;
}

export interface TurnOptions {
  discards: readonly number[];
  kongs: readonly number[];
  win?: Win;
  /** The seat may declare with the discards in `callData`. */
  mayDeclare?: boolean;
  callData: CallData;
}

export interface ClaimOptions {
  tile: number;
  win?: Win;
  peng: boolean;
  kong: boolean;
  /** Lowest tiles of the runs that may be made. */
  runs: readonly number[];
}

/** A request-type bit and the tile it concerns, -1 without one. */
export interface Action {
  type: number;
  tile: number;
}

/** Makes a seat's decisions when no person does. */
export interface Brain {
  /** So many tiles of one suit to give away. */
  exchange(seat: Seat, count: number): number[];
  missingSuit(seat: Seat): number;
  turn(view: TableView, seat: Seat, options: TurnOptions): Action;
  claim(view: TableView, seat: Seat, options: ClaimOptions): Action;
}
