import { isOwnUser, isSameUser, isUser, normalizeUid } from '../../framework/utils/users';
import type { Answers } from '../../network/def/answers';
import type { PlayerRecord } from '../data/GameData';
import { GameType, RoomPlayerState } from '../def/GameDef';

/** One player of the room around a table. */
export class RoomPlayerInfo {
  uid = '';
  nickName: string | null = null;
  figureid = 0;
  ready = false;
  state: RoomPlayerState | -1 = -1;
  buyScore = 0;
  winScore = 0;
  totalScore = 0;
  score = 0;
  avatar = '';
  diamond = 0;
  vip = 0;
  items: Record<string, number> = {};
  seat = 0;
  equipped: Record<string, number> = {};
}

export interface OneMoreGameInfo {
  hostId: number;
  hostNickName: string;
  tableId: number;
}

type Uid = number | string | null | undefined;

/** The room around a table: who sits there, who opened it, how many hands it plays. */
export class RoomData {
  gameType = GameType.UNKNOWN;
  /** The seated players in the order they came. */
  readonly sitPlayerList: RoomPlayerInfo[] = [];
  readonly roomPlayerList: string[] = [];
  roomId = 0;
  /** User id of the host; empty or 0 without one. */
  hostUid = '';
  hostNickName: string | null = null;
  curGameCount = 0;
  totalGameCount = 1;
  createTime = 0;
  initScore = 0;
  /** Own seat while this client's player was the last to sit down, else -1. */
  selfSeat = -1;
  isGetFdScore = false;
  /** How the last hand ended, until the next one begins. Who comes in after it may not be told. */
  round: Answers['cproto.FDRoundResultAck'] | null = null;
  /** The way to the next hand is open: the player has come in, or the last one is over for him. */
  isBetweenHands = true;
  /** The room's whole result is on show. */
  fdWholeResult = false;
  activityId = 0;

  private activeMinutes = 0;
  private totalMinutes = 0;
  /** Everyone who ever sat here; null once he has left. */
  private readonly players = new Map<string, RoomPlayerInfo | null>();
  private leavingPlayer: RoomPlayerInfo | null = null;
  private oneMoreGame: OneMoreGameInfo | null = null;

  beginHand(): void {
    this.round = null;
    this.isBetweenHands = false;
  }

  openNextHand(round = this.round): void {
    this.round = round;
    this.isBetweenHands = true;
  }

  /** Set in seconds, read in minutes. */
  get activeTime(): number {
    return this.activeMinutes;
  }

  set activeTime(seconds: number) {
    this.activeMinutes = seconds / 60;
  }

  /** Set in seconds, read in minutes. */
  get totalTime(): number {
    return this.totalMinutes;
  }

  set totalTime(seconds: number) {
    this.totalMinutes = seconds / 60;
  }

  onInit(): void {}

  reset(): void {
    this.clearOnMoreGameInfo();
  }

  /** Seats a player; who sits already is left as he is. */
  addPlayerInfo(record: PlayerRecord & { ready?: boolean }): void {
    const uid = normalizeUid(record.uid);
    if (this.seated(uid)) return;
    let player = this.getPlayerInfo(uid);
    if (!player) {
      player = new RoomPlayerInfo();
      player.uid = uid;
      this.players.set(uid, player);
    }
    player.score = 0;
    player.nickName = record.nickname ?? null;
    player.avatar = record.avatar ?? '';
    player.diamond = record.diamond ?? 0;
    player.vip = record.vip ?? 0;
    player.items = record.items ?? {};
    player.ready = record.ready ?? false;
    player.seat = Number(record.seat ?? 0);
    player.equipped = record.equipped ?? {};
    player.state = RoomPlayerState.STATE_SIT_DOWM;
    this.sitPlayerList.push(player);
    this.selfSeat = isOwnUser(uid) ? player.seat : -1;
  }

  removePlayerInfo(record: { uid?: Uid }): void {
    const uid = normalizeUid(record.uid);
    if (!this.players.get(uid)) return;
    const index = this.sitPlayerList.findIndex(player => player.uid === uid);
    if (index >= 0) this.sitPlayerList.splice(index, 1);
    this.players.set(uid, null);
  }

  refreshPlayerinfoByLeaveUid(uid: Uid): void {
    const id = normalizeUid(uid);
    const index = this.roomPlayerList.indexOf(id);
    if (index >= 0) this.roomPlayerList.splice(index, 1);
    this.leavingPlayer = this.players.get(id) ?? null;
    this.players.set(id, null);
  }

  setPlayerReady(uid: Uid, ready: boolean): void {
    const id = normalizeUid(uid);
    if (!isUser(id)) return;
    const seated = this.seated(id);
    if (seated) seated.ready = ready;
    const player = this.players.get(id);
    if (!player) return;
    player.ready = ready;
    player.state = ready ? RoomPlayerState.STATE_SIT_DOWM : RoomPlayerState.STATE_STAND_UP;
  }

  getPlayerInfo(uid: Uid): RoomPlayerInfo | null {
    const id = normalizeUid(uid);
    return isUser(id) ? (this.players.get(id) ?? null) : null;
  }

  getPlayerInfoBySeat(seat: number): RoomPlayerInfo | null {
    return this.sitPlayerList.find(player => player.seat === seat) ?? null;
  }

  /** By user id, with null for those who left. */
  getAllPlayerInfo(): ReadonlyMap<string, RoomPlayerInfo | null> {
    return this.players;
  }

  getLeavePlayerInfo(): RoomPlayerInfo | null {
    return this.leavingPlayer;
  }

  isInSitPlayerReadyList(uid: Uid): boolean {
    const id = normalizeUid(uid);
    return isUser(id) && (this.seated(id)?.ready ?? false);
  }

  isHost(uid: Uid): boolean {
    return isSameUser(uid, this.hostUid);
  }

  isInRoom(uid: Uid): boolean {
    return this.roomPlayerList.includes(normalizeUid(uid));
  }

  setOneMoreGameInfo(hostId: number, hostNickName: string, tableId: number): void {
    this.oneMoreGame = { hostId, hostNickName, tableId };
  }

  clearOnMoreGameInfo(): void {
    this.oneMoreGame = null;
  }

  getOneMoreGameInfo(): OneMoreGameInfo | null {
    return this.oneMoreGame;
  }

  private seated(uid: string): RoomPlayerInfo | undefined {
    return this.sitPlayerList.find(player => player.uid === uid);
  }
}
