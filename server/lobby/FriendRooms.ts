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
/** Wrong numbers that may be tried in a while, and how long that is, in ms. */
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
  /** Wrong numbers tried lately, by player and by address. */
  private readonly wrong = new Map<string, number>();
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

  /** The room that a player may join by this number: one with a free seat, or his own. */
  find(player: Player, number: number, address: string): FriendRoom {
    const { uid } = player;
    const room = this.entries.get(number)?.room;
    if (room && !room.isOver && room.has(uid)) return room;
    this.checkGuesses(player, address, room !== undefined && !room.isOver);
    if (!room || room.isOver) throw new Refusal(RefusalCode.noSuchMatch, '房间不存在或已解散');
    this.checkFree(uid);
    if (room.hasBegun) throw new Refusal(RefusalCode.notOpen, '这个房间已经开始游戏了');
    if (room.isFull) throw new Refusal(RefusalCode.notOpen, '这个房间已经坐满了');
    return room;
  }

  /** Seats the player. With the number of a room that they have played to its end, its players meet in another one like it. */
  join(player: Player, number: number, address: string): FriendRoom {
    const entry = this.entries.get(number);
    if (entry?.room.isOver && entry.room.hasBegun && entry.room.has(player.uid)) return this.oneMore(player, entry, address);
    const room = this.find(player, number, address);
    if (!room.has(player.uid)) room.sit(roomPlayer(player));
    return room;
  }

  leave(uid: string): void {
    (this.openRoomOf(uid) ?? this.rooms.find(room => room.awaits(uid)))?.leave(uid);
  }

  /** After a sign-in: leads the player to his room or its result, if there is one. */
  resume(uid: string): boolean {
    const room = this.openRoomOf(uid) ?? this.rooms.find(other => other.awaits(uid));
    if (!room || room.isLeftAside(uid)) return false;
    room.sendStart(uid);
    return true;
  }

  stepAway(uid: string): void {
    for (const room of this.rooms) room.stepAway(uid);
  }

  /** The player has chosen another table. He keeps his seat, and comes back by the room's number. */
  goElsewhere(uid: string): void {
    for (const room of this.rooms) room.leaveAside(uid);
  }

  /** A request on a game's own route; false when it isn't about a friend room. */
  handle({ uid }: Player, { name, fields, matchid, serverid, tableid = 0 }: ClientRequest): boolean {
    if (findMatch(matchid, serverid)?.type !== MatchTypeString.fdtable) return false;
    const room = this.entries.get(tableid)?.room;
    if (name !== 'cproto.EnterGameReq') {
      room?.onMessage(uid, name, fields);
      return true;
    }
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

  /**
   * Whoever tries numbers has to wait, with a right one, too. New guests from one address are counted together; who has played a hand
   * stands for himself, so that a stranger behind the same address can't shut him out.
   */
  private checkGuesses({ uid, handsPlayed }: Player, address: string, isRight: boolean): void {
    const guessers = handsPlayed ? [uid] : [uid, address];
    if (guessers.some(guesser => (this.wrong.get(guesser) ?? 0) >= WRONG_NUMBERS))
      throw new Refusal(RefusalCode.tooManyTries, '房间号错误次数过多，请稍后再试');
    if (isRight) return;
    for (const guesser of guessers) {
      if (!this.wrong.has(guesser)) this.timers.after(WRONG_FORGOTTEN, () => this.wrong.delete(guesser));
      this.wrong.set(guesser, (this.wrong.get(guesser) ?? 0) + 1);
    }
  }

  private oneMore(player: Player, entry: Entry, address: string): FriendRoom {
    const next = this.entries.get(entry.next ?? 0)?.room;
    if (next && !next.isOver) return this.join(player, next.number, address);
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
