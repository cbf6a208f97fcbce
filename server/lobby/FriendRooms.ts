import { MatchTypeString } from '../../src/services/def/GameDef';
import { Timers } from '../clock';
import type { ClientRequest } from '../transport/Connection';
import type { Player } from './Player';
import { FriendRoom, type RoomPlan, type RoomTools } from './FriendRoom';
import { findMatch } from './matches';
import { Refusal, RefusalCode } from './Refusal';

/** Rooms have six digits, drawn by chance: nobody finds one by counting. */
const FIRST_NUMBER = 100_000;
const NUMBERS = 900_000;
/** How long the players of a room that has ended may open the next one, in ms. */
const ONE_MORE = 600_000;
/** Wrong numbers a player may try in this time, in ms. */
const WRONG_NUMBERS = 10;
const WRONG_FORGOTTEN = 60_000;

interface Entry {
  room: FriendRoom;
  /** The room that its players went on to. */
  next?: number;
}

/** The friend rooms by their numbers, and who sits where. They live as long as this server runs. */
export class FriendRooms {
  private readonly entries = new Map<number, Entry>();
  private readonly timers: Timers;
  private readonly wrong = new Map<string, number>();
  /** Players who were called from their room to another table. */
  private readonly elsewhere = new Set<string>();
  private lobby!: Pick<RoomTools, 'send' | 'log'>;

  constructor(private readonly options: Omit<RoomTools, 'send' | 'log' | 'onOver'>) {
    this.timers = new Timers(options.clock);
  }

  attach(lobby: Pick<RoomTools, 'send' | 'log'>): void {
    this.lobby = lobby;
  }

  /** Who sits in a room has no other seat. */
  checkFree(uid: string): void {
    const room = this.openRoomOf(uid);
    if (room) throw new Refusal(RefusalCode.notOpen, `您还在${room.number}号房间里`, `输入房间号${room.number}即可回到房间`);
  }

  create(player: Player, plan: RoomPlan): FriendRoom {
    this.checkFree(player.uid);
    const number = this.freeNumber();
    const room = new FriendRoom(number, plan, roomPlayer(player), {
      ...this.options,
      send: (uid, name, fields) => this.lobby.send(uid, name, fields),
      log: (area, text) => this.lobby.log(area, text),
      onOver: () => {
        if (room.hasBegun) this.timers.after(ONE_MORE, () => this.entries.delete(number));
        else this.entries.delete(number);
      },
    });
    this.entries.set(number, { room });
    return room;
  }

  /** Whoever tries numbers has to wait. */
  private countWrong(uid: string): void {
    const tries = this.wrong.get(uid) ?? 0;
    if (tries >= WRONG_NUMBERS) throw new Refusal(RefusalCode.tooManyTries, '房间号错误次数过多，请稍后再试');
    if (tries === 0) this.timers.after(WRONG_FORGOTTEN, () => this.wrong.delete(uid));
    this.wrong.set(uid, tries + 1);
  }

  /** The room that a player may join by this number: one with a free seat, or his own. */
  find(uid: string, number: number): FriendRoom {
    const room = this.entries.get(number)?.room;
    if (!room?.has(uid) && (this.wrong.get(uid) ?? 0) >= WRONG_NUMBERS) this.countWrong(uid);
    if (!room || room.isOver) this.countWrong(uid);
    if (!room || room.isOver) throw new Refusal(RefusalCode.noSuchMatch, '房间不存在或已解散');
    if (room.has(uid)) return room;
    this.checkFree(uid);
    if (room.hasBegun) throw new Refusal(RefusalCode.notOpen, '这个房间已经开始游戏了');
    if (room.isFull) throw new Refusal(RefusalCode.notOpen, '这个房间已经坐满了');
    return room;
  }

  /** Seats the player. With the number of a room that they have played to its end, its players meet in another one like it. */
  join(player: Player, number: number): FriendRoom {
    const entry = this.entries.get(number);
    if (entry?.room.isOver && entry.room.hasBegun && entry.room.has(player.uid)) return this.oneMore(player, entry);
    const room = this.find(player.uid, number);
    if (!room.has(player.uid)) room.sit(roomPlayer(player));
    return room;
  }

  leave(uid: string): void {
    (this.openRoomOf(uid) ?? this.rooms.find(room => room.awaits(uid)))?.leave(uid);
  }

  /** After a sign-in: leads the player to his room or its result, if there is one. */
  resume(uid: string): boolean {
    if (this.elsewhere.has(uid)) return false;
    const room = this.openRoomOf(uid) ?? this.rooms.find(other => other.awaits(uid));
    room?.sendStart(uid);
    return room !== undefined;
  }

  stepAway(uid: string): void {
    for (const room of this.rooms) room.stepAway(uid);
  }

  /** The player has chosen another table. He keeps his seat, and comes back by the room's number. */
  goElsewhere(uid: string): void {
    this.stepAway(uid);
    this.elsewhere.add(uid);
  }

  /** A request on a game's own route; false when it isn't about a friend room. */
  handle({ uid }: Player, { name, fields, matchid, serverid, tableid = 0 }: ClientRequest): boolean {
    if (findMatch(matchid, serverid)?.type !== MatchTypeString.fdtable) return false;
    const room = this.entries.get(tableid)?.room;
    if (name !== 'cproto.EnterGameReq') {
      room?.onMessage(uid, name, fields);
      return true;
    }
    this.elsewhere.delete(uid);
    if (room?.awaits(uid)) room.enter(uid);
    // a scene of a room that is gone closes when it hears that its own player has left
    else this.lobby.send(uid, 'cproto.GameExitAck', { uid });
    return true;
  }

  close(): void {
    this.timers.stop();
    for (const room of this.rooms) room.close();
    this.entries.clear();
  }

  private get rooms(): FriendRoom[] {
    return [...this.entries.values()].map(({ room }) => room);
  }

  private openRoomOf(uid: string): FriendRoom | undefined {
    return this.rooms.find(room => !room.isOver && room.has(uid));
  }

  private oneMore(player: Player, entry: Entry): FriendRoom {
    const next = this.entries.get(entry.next ?? 0)?.room;
    if (next && !next.isOver) return this.join(player, next.number);
    const room = this.create(player, entry.room.plan);
    entry.next = room.number;
    return room;
  }

  private freeNumber(): number {
    for (;;) {
      const number = FIRST_NUMBER + Math.floor(this.options.random() * NUMBERS);
      if (!this.entries.has(number)) return number;
    }
  }
}

const roomPlayer = ({ uid, nickname, avatar, items, equipped }: Player) => ({ uid, nickname, avatar, items, equipped });
