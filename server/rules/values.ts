import type { KonType, ScoreReason } from '../../src/mahjong/model/def/TableNumbers';

export interface Meld {
  type: 'chi' | 'peng' | 'kong';
  /** Tile id; the lowest one of a run. */
  tile: number;
  /** Only its owner's tiles, none claimed. */
  concealed: boolean;
  /** Seat the claimed tile came from, the owner's own without one. */
  from: number;
  kon?: KonType;
}

/** What a win is worth. */
export interface Win {
  /** Multiple of the score base, capped. */
  multi: number;
  /** Fan ids and one win mode, as the client shows them. */
  types: number[];
  mode: number;
  /** Kinds held four times. */
  gen: number;
}

export interface KongMoney {
  reason: ScoreReason;
  /** Multiple of the score base that each payer owes. */
  multi: number;
  payers: 'everybody' | 'discarder';
  /** Multiple that all others owe where the discarder pays. */
  others?: number;
}

/** Tiles that would win, by their id. */
export type Waits = Record<string, { multi: number; hu_types: readonly number[] }>;

/** For every discard that leaves a ready hand the tiles it then waits for, in the form of the wire. */
export type CallData = Record<string, { call_tiles: Waits }>;

/** What the maker of a friend room chose, by the names of its options. Coin rooms name none and play the game's defaults. */
export type RoomOptions = Readonly<Record<string, number | undefined>>;
