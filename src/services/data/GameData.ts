import { sdkconst } from '../../framework/sdkconst';
import { normalizeUid } from '../../framework/utils/users';
import type { GameType } from '../def/GameDef';
import type { RoomData } from '../fdroom/RoomData';
import type { GamePlayer } from './GamePlayer';

export enum GameState {
  None = 0,
  InGame = 1,
  GameOver = 2,
  MatchOver = 3,
}

enum HandState {
  None = 0,
  BeginHand = 1,
  HandOver = 2,
}

/** Emotion id to its price in coins. */
export type EmotionCosts = Record<string, number>;

export interface EmotionCostInfo {
  enabled: boolean;
  /** Prices on the own player card and on another player's. */
  self: EmotionCosts;
  other: EmotionCosts;
  /** Both together; `other` wins. */
  flat: EmotionCosts;
}

export const noEmotionCosts = (): EmotionCostInfo => ({ enabled: false, self: {}, other: {}, flat: {} });

/** A player as the server's answers describe him; they use two spellings. */
export interface PlayerRecord {
  uid?: string | number | null;
  userid?: string | number | null;
  seat?: number | string | null;
  seatorder?: number | string | null;
  nickname?: string;
  avatar?: string;
  diamond?: number;
  vip?: number;
  items?: Record<string, number>;
  equipped?: Record<string, number>;
}

/** The state of one running table, as far as every game shares it. Created on entering the table, dropped on leaving it. */
export class GameData<P extends GamePlayer = GamePlayer> {
  readonly gameType: GameType;

  matchId: number;
  /** Table id; tells a new table of the same match from this one. */
  productId = -1;
  tourneyId = -1;
  /** True once a hand is played, live or from the history; false right after entering. */
  isNormalState = false;
  /** The server replays the running hand after a reconnect. */
  isInHistory = false;
  scoreBase = 0;
  gameState = GameState.None;
  handState = HandState.None;
  isPlaying = false;
  emotionCostInfo: EmotionCostInfo = noEmotionCosts();
  gameStart = false;
  /** The last bonus answer of this table. */
  bonusRewards: Record<string, unknown> | null = null;

  /** Who sits at the table. Exists at every table with players; `FdSystem` tells whether it is a friend room. */
  roomData: RoomData | null = null;
  /** The friend room's last hand has been played. */
  flagFdFinal = false;

  private ownSeat = -1;
  private players: (P | undefined)[] = [];

  constructor(matchId: number, gameType: GameType) {
    this.matchId = matchId;
    this.gameType = gameType;
  }

  /** Seat of this client's player; -1 until he is seated. */
  get selfSeat(): number {
    return this.ownSeat;
  }

  set selfSeat(seat: number) {
    this.ownSeat = seat;
  }

  /** The players present, by seat. */
  get playerInfoMap(): P[] {
    return this.players.filter(player => player !== undefined);
  }

  reset(): void {
    this.isInHistory = false;
    this.isPlaying = false;
    this.selfSeat = -1;
    this.bonusRewards = null;
  }

  clear(): void {
    this.reset();
    this.tourneyId = -1;
    this.matchId = -1;
  }

  resetRound(): void {
    this.resetGame();
  }

  resetGame(): void {
    this.resetPlayerInfo();
    this.gameState = GameState.None;
    this.handState = HandState.None;
    this.bonusRewards = null;
  }

  clearPlayer(): void {
    this.players = [];
  }

  resetPlayerInfo(): void {
    for (const player of this.playerInfoMap) player.reset();
  }

  /** Seats a player or refreshes his record. A player who moves keeps it and his score, and whoever sat there before him has left. */
  setPlayerInfo(record: PlayerRecord): P {
    const uid = this.parseUidForStore(record.uid ?? record.userid);
    const seat = Number(record.seat ?? record.seatorder ?? 0);
    const known = uid === null ? this.getPlayerInfo(seat) : this.getPlayerInfoById(uid);
    const player = known ?? (sdkconst.gameSystemMgr.curGameSystem!.createPlayerInfo() as P);
    if (known) this.players[known.seat] = undefined;
    this.players[seat] = player;
    player.seat = seat;
    if (uid !== null) player.userId = uid;
    if (!known) player.setScore(0);
    player.nickName = record.nickname || '';
    player.avatar = record.avatar || '';
    player.diamond = record.diamond || 0;
    player.vip = record.vip || 0;
    player.items = record.items ?? {};
    player.equipped = record.equipped ?? {};
    return player;
  }

  getPlayerInfo(seat: number): P | undefined {
    return this.playerInfoMap.find(player => player.seat === seat);
  }

  getSelfPlayerInfo(): P | undefined {
    return this.getPlayerInfo(this.selfSeat);
  }

  getPlayerCount(): number {
    return this.playerInfoMap.length;
  }

  getPlayerInfoById(uid: string | number | null | undefined): P | undefined {
    const wanted = this.normalizeUid(uid);
    return this.playerInfoMap.find(player => this.normalizeUid(player.userId) === wanted);
  }

  /** From 1, by score; players with the same score rank in the order of their seats. -1 for an empty seat. */
  getPlayerRankBySeat(seat: number): number {
    const ranked = this.playerInfoMap.sort((a, b) => (b.getScore() ?? 0) - (a.getScore() ?? 0));
    return ranked.findIndex(player => player.seat === seat) + 1 || -1;
  }

  /** User ids come as texts and as numbers; compare them in this form. */
  normalizeUid(value: unknown): string {
    return normalizeUid(value);
  }

  parseUidForStore(value: unknown): number | string | null {
    const text = this.normalizeUid(value);
    if (text === '') return null;
    return Number.isSafeInteger(Number(text)) ? Number(text) : text;
  }

  setRulerInfoEX(_text: string): void {}

  /** Prices on the own card (true), on another's (false), or on any. Empty when emotions cost nothing. */
  getEmotionCost(isSelf?: boolean): EmotionCosts {
    const info = this.emotionCostInfo;
    if (info?.enabled !== true) return {};
    if (isSelf === undefined) return info.flat ?? {};
    return (isSelf ? info.self : info.other) ?? {};
  }

  // What the table's own state adds; a game without it answers as below.

  setPlayerCnt(_count: number): void {}

  /** Keeps the running vote on closing the friend room. */
  setDissolveInfo(_answer: unknown): void {}

  clearDissolve(): void {}

  /** The result of the hand is there. */
  isResultDataStage(): boolean {
    return false;
  }
}
