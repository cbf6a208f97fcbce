import type { Send } from '../answers';
import type { Clock } from '../clock';
import type { RoomOptions } from '../rules/values';

export type Fields = Record<string, unknown>;

/** Who sits down at a table. The seat is the place in the list. */
export interface TablePlayer {
  uid: string;
  nickname: string;
  avatar: string;
  /** What he can lose in a hand; his score at the start. */
  coins: number;
  items?: Record<string, number>;
  equipped?: Record<string, number>;
  /** Played by the server. */
  bot?: boolean;
}

export type CoinReason = 'tax' | 'win' | 'kong' | 'refund' | 'readyCheck' | 'transfer';

interface SeatResult {
  uid: string;
  seat: number;
  /** Coins after the hand. */
  coins: number;
  /** Won or lost in the hand, the tax aside. */
  change: number;
  wins: number;
  selfDrawn: number;
  /** Tiles of this seat that others won on. */
  dealtIn: number;
  /** Those made a kong later are among them. */
  pengs: number;
  kongs: number;
  bankrupt: boolean;
}

export interface TableResult {
  tableId: number;
  /** Hands played at this table, this one included. */
  hand: number;
  /** Nobody won. */
  drawn: boolean;
  seats: SeatResult[];
}

export interface TableOptions {
  /** Text form, such as "mjhzxl". */
  gameType: string;
  matchId: number;
  serverId: string;
  tableId: number;
  scoreBase: number;
  /** Coins every seat pays for a hand before it begins. */
  tax?: number;
  /** The rules that a friend room's maker chose; the game's defaults when left out. */
  rules?: RoomOptions;
  players: TablePlayer[];
  /** Scores may fall below 0 and nobody goes bankrupt, as in friend rooms. */
  mayOwe?: boolean;
  /** More of "cproto.EnterGameAck", such as the rounds and rules of a friend room. */
  room?: Fields;
  /** Players who have this table before them already and needn't be greeted. */
  present?: readonly string[];
  /** Whom the server plays for until he is back: who lets his time pass, or only who isn't there, as among friends. */
  standsInFor?: 'silent' | 'away';
  clock: Clock;
  /** Numbers from 0 up to 1, unpredictable ones when left out. Decides walls, dealer and exchange. */
  random?: () => number;
  /** A fixed course of the first hand instead of a shuffled wall, for tests. The walls of all hands are cut to its length. */
  deal?: ScriptedDeal;
  /** How long a bot thinks, in ms; a person's pace when left out. */
  botDelay?: () => number;
  /** Never called for bots. */
  send: Send;
  /** The hand is over and everybody has been told; money is booked. Rest answers, item totals and a next table are the caller's. */
  onFinished(result: TableResult): void;
  /** The table failed and has closed itself in the middle of a hand. Telling its players and clearing up are the caller's. */
  onFault(error: Error): void;
  /** Books coins won (above 0) or lost; by then the table knows who is out because of it. It never takes more than the seat has. */
  onCoins(uid: string, delta: number, reason: CoinReason): void;
}

/** Tiles in the order they leave the wall; what is left out is filled up from a shuffled rest. */
export interface ScriptedDeal {
  dealer?: number;
  /** Dealt tiles by seat; the dealer's first one counts as drawn. */
  hands?: number[][];
  /** Next tiles of the wall, first to be drawn first. */
  draws?: number[];
  /** Tiles left after the deal; the wall is cut to it. */
  wallCount?: number;
  /** `swap_type` of the exchange. */
  swapType?: number;
}

export interface GameTable {
  readonly tableId: number;
  /** A hand is being played. */
  readonly playing: boolean;
  /** The player takes no further part in the hand: he is out of coins, or has won where that is the end of it. */
  isOut(uid: string): boolean;
  /** A player opened the table scene, for the first time or again: he hears who sits here, and the hand so far. */
  enter(uid: string): void;
  /** The player goes elsewhere for good: he hears nothing more, and the server plays on for him. */
  leave(uid: string): void;
  connectionLost(uid: string): void;
  /** "cproto.TableMsgReq" and "cproto.EmoteSendReq" of a seated player. Whatever isn't allowed changes nothing. */
  onMessage(uid: string, name: string, fields: Fields): void;
  /** The hand stands still: nobody's time runs out, and the server plays for nobody. Answers are still taken. */
  stopClocks(): void;
  /** Goes on with the time that was left. */
  startClocks(): void;
  /** Deals another hand at the same table, as friend rooms do. */
  nextHand(): void;
  /** Stops all timers; nothing is sent any more. */
  close(): void;
}
