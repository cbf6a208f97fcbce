import type { KonType } from '../../src/mahjong/model/def/TableNumbers';
import type { Brain } from '../bots/Brain';
import type { Hand } from '../table/Hand';
import type { HandState } from '../table/HandState';
import type { Seat } from '../table/Seat';
import type { CallData, KongMoney, Meld, Waits, Win } from './values';

/** How a tile comes to the hand that it completes. */
export interface WinningTile {
  tile: number;
  /** Discarder, or owner of the robbed kong; undefined for a self-drawn tile. */
  from?: Seat;
  robbed?: boolean;
}

/** Steps between the deal and the first turn. A game that plays with all suits and an exchange says so after it. */
export type OpeningStep = 'exchange' | 'missingSuit' | 'noMissingSuit';

/**
 * What is still owed when the wall is empty: by seats that hold their missing suit; kong money given back by seats that aren't ready;
 * the dearest possible win, paid by those to the ready ones.
 */
export type EndStep = 'flowerPigs' | 'refunds' | 'readyCheck';

/** Several seats may win on one tile; in turn order. */
export type Wins = ReadonlyMap<Seat, Win>;

/**
 * What one game plays differently; `commonRules` has the usual answers. Rules are made anew for every hand, so that a game may keep in
 * them what only it knows of the hand. The turn engine asks them; all but the moments at the end answer from the state they are given
 * and change nothing.
 */
export interface GameRules {
  readonly gameType: string;
  /** How the server's own players judge this game. */
  readonly bot: Brain;
  /** Seconds a seat has to discard (and for the choices before play), and to answer a claim. */
  readonly discardSeconds: number;
  readonly claimSeconds: number;
  /** Seconds after which nobody waits any longer for those who still watch a win. */
  readonly winSeconds: number;
  /** Highest multiple of a win, `Infinity` without one. */
  readonly maxMulti: number;
  /** Factor on the score base of coin rooms and contests: how little a hand of this game moves. */
  readonly baseFactor: number;
  readonly opening: readonly OpeningStep[];
  /** How many tiles each seat gives away in the exchange. */
  readonly exchanged: number;
  /** Tiles at the wall's end that nobody draws. A game may change the number in the hand's state. */
  readonly reserved: number;
  /** The winner plays on with a locked hand, leaves play, or ends the hand. */
  readonly afterWin: 'playsOn' | 'leaves' | 'ends';
  /** Whether a seat may say that it waits, or must do so before it can win. */
  readonly ting: 'never' | 'may' | 'must';
  /** Whether it may say so with a peng, and not only with a run or a plain discard. */
  readonly pengDeclares: boolean;
  /** Who deals in with the discard after his kong hands the kong's money to the winners. */
  readonly transfersKong: boolean;
  readonly endSteps: readonly EndStep[];
  /** The game's own answers after which a client has forgotten what it was asked. */
  readonly endsRequest: readonly string[];

  /** The rule text that opens a hand. */
  property(scoreBase: number): string;
  /** All tiles of the game, unshuffled. */
  tiles(): number[];
  /** Others are never dealt, only drawn, and `afterDraw` takes them away. */
  staysInHand(tile: number): boolean;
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
  /** Multiple of the score base that a seat in play owes the winner. */
  owes(hand: HandState, payer: Seat, winner: Seat, win: Win, winning: WinningTile): number;
  /** The seat that deals after this hand, by its place. */
  nextDealer(hand: HandState): number;
  /** Fans worth aiming for, the best first. */
  suggestFans(seat: Seat): number[];
  /** Announces a discard in place of the common answer. */
  discardAnswer?(hand: HandState, seat: Seat, tile: number): { name: string; fields: Record<string, unknown> } | undefined;
  /** The name of the answer that announces a peng, and what it says beside the common fields. */
  pengAnswer?(seat: Seat, tile: number): { name: string; fields: Record<string, unknown> };

  // Moments at which a game may tell, ask and change something of its own. The hand stands still until it calls `next`.
  /** The seat has drawn, and everybody has been told. A game may take the tile away again and let the seat draw another. */
  afterDraw(hand: Hand, seat: Seat, next: () => void): void;
  /** A discard lies on the table; nobody has been offered it. */
  afterDiscard(hand: Hand, seat: Seat, tile: number, next: () => void): void;
  /** The seat's meld stands and is paid: before its discard, or before a kong's replacement. */
  afterMeld(hand: Hand, seat: Seat, meld: Meld, next: () => void): void;
  /** Wins have been announced; no money has moved. */
  beforePay(hand: Hand, wins: Wins, winning: WinningTile, next: () => void): void;
  /** The hand is over and all is paid; nobody has heard the result. */
  beforeResult(hand: Hand, next: () => void): void;
}
