import type { KonType, ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import type { Brain } from '../bots/Brain';
import type { HandState } from '../table/HandState';
import type { Seat } from '../table/Seat';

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

/** How a tile comes to the hand that it completes. */
export interface WinningTile {
  tile: number;
  /** Discarder, or owner of the robbed kong; undefined for a self-drawn tile. */
  from?: Seat;
  robbed?: boolean;
}

/** Tiles that would win, by their id. */
export type Waits = Record<string, { multi: number; hu_types: readonly number[] }>;

/** For every discard that leaves a ready hand the tiles it then waits for, in the form of the wire. */
export type CallData = Record<string, { call_tiles: Waits }>;

export interface KongMoney {
  reason: ScoreReason;
  /** Multiple of the score base that each payer owes. */
  multi: number;
  payers: 'everybody' | 'discarder';
}

/** A choice that every seat makes between the deal and the first turn. */
export type OpeningStep = 'exchange' | 'missingSuit';

/**
 * What one game plays differently. The turn engine asks; rules answer from the state they are given and change nothing.
 */
export interface GameRules {
  readonly gameType: string;
  /** How the server's own players judge this game. */
  readonly bot: Brain;
  /** Seconds a seat has to discard (and for the choices before play), and to answer a claim. */
  readonly discardSeconds: number;
  readonly claimSeconds: number;
  readonly maxMulti: number;
  readonly opening: readonly OpeningStep[];
  /** The rule text that opens a hand. */
  property(maxMulti: number): string;
  /** All tiles of the game, unshuffled. */
  tiles(): number[];
  /** Tiles the seat may throw now. */
  discards(seat: Seat): number[];
  /** Tiles the seat may make a kong of on its own turn. */
  kongs(hand: HandState, seat: Seat): number[];
  mayPeng(seat: Seat, tile: number): boolean;
  /** Runs that the seat after the discarder may make with its tile, by their lowest tile. Left out in games without runs. */
  runs?(seat: Seat, tile: number): number[];
  mayKong(hand: HandState, seat: Seat, tile: number): boolean;
  /** Nobody may take this discard, not even for a win. */
  isUnclaimable(tile: number): boolean;
  /** The win this tile would give, none when it doesn't complete the hand. A self-drawn tile is already in the hand. */
  win(hand: HandState, seat: Seat, winning: WinningTile): Win | undefined;
  callData(hand: HandState, seat: Seat): CallData;
  /** What the seat waits for between its turns, none when it isn't ready. */
  waits(hand: HandState, seat: Seat): Waits | undefined;
  kongMoney(kon: KonType): KongMoney | undefined;
  /** Fans worth aiming for, the best first. */
  suggestFans(seat: Seat): number[];
  /** Announces a discard in place of the common answer. */
  discardAnswer?(hand: HandState, seat: Seat, tile: number): { name: string; fields: Record<string, unknown> } | undefined;
}
