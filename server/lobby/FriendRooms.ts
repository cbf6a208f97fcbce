import { MatchTypeString } from '../../src/services/def/GameDef';
import type { Activities } from '../activity/Activities';
import { Timers } from '../clock';
import type { Records } from '../store/Database';
import type { ClientRequest } from '../transport/Connection';
import type { Player } from './Player';
import { type EndedRoom, EndedRooms } from './EndedRooms';
import { FriendRoom, type RoomPlan, type RoomTools, startOf } from './FriendRoom';
import { findMatch } from './matches';
import { Refusal, RefusalCode } from './Refusal';

/** Rooms have six digits, drawn by chance: nobody finds one by counting. */
const FIRST_NUMBER = 100_000;
const NUMBERS = 900_000;
/** So many wrong numbers may be tried in a while, and so many seats taken: everybody in the room hears of each. */
const WRONG_NUMBERS = 10;
const SEATS_TAKEN = 10;
/** How long that is, in ms. */
const FORGOTTEN_AFTER = 60_000;

/** What the rooms need of the lobby. */
interface RoomLobby extends Pick<RoomTools, 'send' | 'log'> {
  saveFor(uids: readonly string[]): void;
  find(uid: string): Player | undefined;
  activities: Pick<Activities, 'handPlayed'>;
}

/** The friend rooms by their numbers, and who sits where. They live as long as this server runs, their results a little longer. */
export class FriendRooms {
  private readonly rooms = new Map<number, FriendRoom>();
  private readonly ended: EndedRooms;
  private readonly timers: Timers;
  /** Wrong numbers tried lately, by player and by address. */
  private readonly wrong = new Map<string, number>();
  /** Seats taken lately, by player. */
  private readonly taken = new Map<string, number>();
  private lobby!: RoomLobby;

  constructor(
    private readonly options: Omit<RoomTools, 'send' | 'log' | 'handPlayed' | 'onHand' | 'onOver'>,
    records: Pick<Records<EndedRoom>, 'changed' | 'removed'>,
  ) {
    this.timers = new Timers(options.clock);
    this.ended = new EndedRooms(options.clock, records, uids => this.lobby.saveFor(uids));
  }

  /** `earlier`: the rooms that ended with the server when it ran last, or shortly before. */
  attach(lobby: RoomLobby, earlier: readonly EndedRoom[]): void {
    this.lobby = lobby;
    this.ended.restore(earlier);
  }

  /** Who sits in a room has no other seat. */
  checkFree(uid: string): void {
    const room = this.openRoomOf(uid);
    if (room) throw new Refusal(RefusalCode.notOpen, `您还在${room.number}号房间里`, `输入房间号${room.number}即可回到房间`);
  }

  create(player: Player, plan: RoomPlan): FriendRoom {
    this.checkFree(player.uid);
    this.ended.seen(player.uid);
    const number = this.freeNumber();
    const room = new FriendRoom(number, plan, roomPlayer(player), {
      ...this.options,
      send: (uid, name, fields) => this.lobby.send(uid, name, fields),
      log: (area, text) => this.lobby.log(area, text),
      handPlayed: (uid, won) => this.lobby.activities.handPlayed(this.lobby.find(uid)!, { won, isBroke: false }),
      onHand: ended => this.ended.write(ended),
      onOver: ended => {
        this.rooms.delete(number);
        if (ended) this.ended.add(ended);
      },
    });
    this.rooms.set(number, room);
    return room;
  }

  /** The room that a player may join by this number: one with a free seat, or his own. */
  find(player: Player, number: number, address: string): FriendRoom {
    const { uid } = player;
    const room = this.rooms.get(number);
    if (room?.has(uid)) return room;
    this.checkGuesses(player, address, room !== undefined);
    if (!room) throw new Refusal(RefusalCode.noSuchMatch, '房间不存在或已解散');
    this.checkFree(uid);
    if (room.hasBegun) throw new Refusal(RefusalCode.notOpen, '这个房间已经开始游戏了');
    if (room.isFull) throw new Refusal(RefusalCode.notOpen, '这个房间已经坐满了');
    return room;
  }

  /** Seats the player. With the number of a room that they have played to its end, its players meet in another one like it. */
  join(player: Player, number: number, address: string): FriendRoom {
    const ended = this.ended.find(number);
    if (ended?.players.includes(player.uid)) return this.oneMore(player, ended, address);
    const room = this.find(player, number, address);
    if (!room.has(player.uid)) {
      if (lately(this.taken, player.uid) >= SEATS_TAKEN) throw new Refusal(RefusalCode.tooManyTries, '操作过于频繁，请稍后再试');
      this.count(this.taken, player.uid);
      this.ended.seen(player.uid);
      room.sit(roomPlayer(player));
    }
    return room;
  }

  leave(uid: string): void {
    const room = this.openRoomOf(uid);
    if (room) return room.leave(uid);
    if (!this.ended.awaiting(uid)) return;
    this.ended.seen(uid);
    this.lobby.send(uid, 'cproto.GameExitAck', { uid });
  }

  /** After a sign-in: leads the player to his room or its result, if there is one. */
  resume(uid: string): boolean {
    const open = this.openRoomOf(uid);
    const room = open ?? this.ended.awaiting(uid);
    if (!room || open?.isLeftAside(uid)) return false;
    this.lobby.send(uid, 'cproto.StartClientAck', startOf(room));
    return true;
  }

  /** The player has a room's table before him, or its result. */
  isPresent(uid: string): boolean {
    return this.openRoomOf(uid)?.isPresent(uid) ?? this.ended.awaiting(uid) !== undefined;
  }

  stepAway(uid: string): void {
    for (const room of this.rooms.values()) room.stepAway(uid);
  }

  /** The player has chosen another table. He keeps his seat, and comes back by the room's number. */
  goElsewhere(uid: string): void {
    for (const room of this.rooms.values()) room.leaveAside(uid);
    this.ended.seen(uid);
  }

  /** A request on a game's own route; false when it isn't about a friend room. */
  handle({ uid }: Player, { name, fields, matchid, serverid, tableid = 0 }: ClientRequest): boolean {
    if (findMatch(matchid, serverid)?.type !== MatchTypeString.fdtable) return false;
    const room = this.rooms.get(tableid);
    if (name !== 'cproto.EnterGameReq') {
      room?.onMessage(uid, name, fields);
      return true;
    }
    const ended = this.ended.find(tableid);
    if (room?.has(uid)) room.enter(uid);
    else if (ended?.awaited.includes(uid)) for (const message of ended.story) this.lobby.send(uid, message.name, message.fields);
    // a scene of a room that is gone closes when it hears that its own player has left
    else this.lobby.send(uid, 'cproto.GameExitAck', { uid });
    return true;
  }

  close(): void {
    this.timers.stop();
    this.ended.close();
    for (const room of this.rooms.values()) room.close();
    this.rooms.clear();
  }

  private openRoomOf(uid: string): FriendRoom | undefined {
    return [...this.rooms.values()].find(room => room.has(uid));
  }

  /**
   * Whoever tries numbers has to wait, with a right one, too. New guests from one address are counted together; who has played a hand
   * stands for himself, so that a stranger behind the same address can't shut him out.
   */
  private checkGuesses({ uid, handsPlayed }: Player, address: string, isRight: boolean): void {
    const guessers = handsPlayed ? [uid] : [uid, address];
    if (guessers.some(guesser => lately(this.wrong, guesser) >= WRONG_NUMBERS))
      throw new Refusal(RefusalCode.tooManyTries, '房间号错误次数过多，请稍后再试');
    if (isRight) return;
    for (const guesser of guessers) this.count(this.wrong, guesser);
  }

  private count(counts: Map<string, number>, who: string): void {
    if (!counts.has(who)) this.timers.after(FORGOTTEN_AFTER, () => counts.delete(who));
    counts.set(who, lately(counts, who) + 1);
  }

  private oneMore(player: Player, ended: EndedRoom, address: string): FriendRoom {
    const next = this.rooms.get(ended.next ?? 0);
    if (next) return this.join(player, next.number, address);
    const room = this.create(player, ended.plan);
    ended.next = room.number;
    return room;
  }

  private freeNumber(): number {
    for (;;) {
      const number = FIRST_NUMBER + Math.floor(this.options.random() * NUMBERS);
      if (!this.rooms.has(number) && !this.ended.find(number)) return number;
    }
  }
}

const roomPlayer = ({ uid, nickname, avatar, items, equipped }: Player) => ({ uid, nickname, avatar, items, equipped });
const lately = (counts: ReadonlyMap<string, number>, who: string) => counts.get(who) ?? 0;
