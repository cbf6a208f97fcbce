import { RoomWaits } from './RoomWaits';
import type { Send } from '../answers';
import { type Clock, Timers } from '../clock';
import type { Log } from '../log';
import type { RoomOptions } from '../rules/values';
import { rulesFor } from '../rules/games';
import type { Fields, GameTable, ScriptedDeal, TablePlayer, TableResult } from '../table/GameTable';
import { createTable } from '../table/ContainedTable';
import { type TableMessage, wrapped } from '../table/Announcer';
import { greeting, seated } from '../table/greeting';
import type { EndedRoom } from './EndedRooms';
import { type MatchConfig, startAnswer } from './matches';
import { FACES, serverPlayers } from './opponents';
import { Refusal, RefusalCode } from './Refusal';
import { RoomScores } from './RoomScores';

const VOTE_TIME = 120_000;
/** How soon somebody whose wish to close the room was refused may ask again, in ms. */
const ASK_AGAIN_AFTER = 120_000;
/** How soon the others hear again whether the same player is there, in ms: a script comes and goes by the thousand. */
const PRESENCE_PAUSE = 500;
/** How long a room stays open at most, in ms. */
const OPEN_TIME = 4 * 3_600_000;

/** What a room's maker has set up. */
export interface RoomPlan {
  match: MatchConfig;
  hands: number;
  playerCount: number;
  rules: RoomOptions;
  /** The rules in words. */
  desn: string;
}

export interface RoomTools {
  clock: Clock;
  random: () => number;
  /** How long the server's players think, in ms; a person's pace when left out. */
  botDelay?: () => number;
  /** A fixed course of the first hand instead of a shuffled wall, by the maker's seat. */
  deal?: (seat: number) => ScriptedDeal;
  send: Send;
  log: Log;
  /** Somebody who was there has played a hand to its end. */
  handPlayed(uid: string, won: boolean): void;
  /** A hand is over: how the room would be found if it ended now. */
  onHand(room: EndedRoom): void;
  /** Nobody plays here any more. Without `room` it has never begun. */
  onOver(room?: EndedRoom): void;
}

type RoomPlayer = Omit<TablePlayer, 'coins'>;

interface Occupant {
  readonly player: RoomPlayer;
  ready: boolean;
  /** The player has the room's table before him. */
  isPresent: boolean;
  /** He is back, or gone for good. */
  stopWaiting: () => void;
  /** When he may ask for the room's end again, in ms. */
  mayAskAt: number;
  /** He has chosen another table, and comes back by the room's number. */
  isElsewhere?: boolean;
  /** The others have just been told whether he is there; `waits` when that has changed since. */
  presence?: 'told' | 'waits';
}

interface Vote {
  /** In seconds. */
  starttime: number;
  endtime: number;
  /** Who asked for it. */
  seat: number;
  /** By seat; who hasn't voted is missing. */
  agreed: Record<number, boolean>;
}

/** One room of friends, from its making to the total result. The table comes with the first hand and plays all of them. */
export class FriendRoom {
  private readonly seats: (Occupant | undefined)[];
  private readonly timers: Timers;
  /** When the room closes at the latest, in seconds. */
  private readonly endtime: number;
  private table?: GameTable;
  private scores = new RoomScores([]);
  private vote?: Vote;
  private stopVote = () => {};
  private stopFilling = () => {};
  private isOver = false;

  constructor(
    readonly number: number,
    readonly plan: RoomPlan,
    private readonly maker: RoomPlayer,
    private readonly tools: RoomTools,
  ) {
    this.seats = Array.from({ length: plan.playerCount }, () => undefined);
    this.timers = new Timers(tools.clock);
    this.endtime = Math.floor((tools.clock.now() + OPEN_TIME) / 1000);
    this.timers.after(OPEN_TIME, () => (this.hasBegun ? this.endVote(true) : this.disband()));
    this.sit(maker);
  }

  get hasBegun(): boolean {
    return this.table !== undefined;
  }

  get isFull(): boolean {
    return !this.seats.includes(undefined);
  }

  has(uid: string): boolean {
    return this.find(uid) !== undefined;
  }

  /** The player has the room's table before him. */
  isPresent(uid: string): boolean {
    return this.find(uid)?.isPresent ?? false;
  }

  sit(newcomer: RoomPlayer): void {
    const seat = this.seats.indexOf(undefined);
    const player = { ...newcomer, avatar: this.faceFor(newcomer) };
    const occupant = { player, ready: false, isPresent: false, stopWaiting: () => {}, mayAskAt: 0 };
    this.seats[seat] = occupant;
    const { name, fields } = seated(player, seat);
    this.tellAll(name, fields);
    this.stopFilling();
    this.waitForReturn(occupant);
  }

  /** Built-in pictures are given by chance: in a room nobody wears the same as another. */
  private faceFor({ avatar }: RoomPlayer): string {
    const worn = new Set(this.occupants.map(({ player }) => player.avatar));
    let face = avatar;
    while (worn.has(face) && Number(face) > 0) face = String((Number(face) % FACES) + 1);
    return face;
  }

  /** Leads the player to the room's table. */
  sendStart(uid: string): void {
    this.tools.send(uid, 'cproto.StartClientAck', startOf(this));
  }

  /** The player's table scene is open: he hears how the room stands. */
  enter(uid: string): void {
    const occupant = this.find(uid);
    if (!occupant) return;
    occupant.isPresent = true;
    occupant.stopWaiting();
    occupant.isElsewhere = false;
    const tell = (name: string, fields: Fields) => this.tools.send(uid, name, fields);
    if (this.table) this.table.enter(uid);
    else for (const { name, fields } of this.greeting()) tell(name, fields);
    // a fault of the table has just ended it
    if (this.isOver) return;
    if (!this.table?.playing) {
      if (this.scores.hands > 0) tell('cproto.FDRoundResultAck', this.scores.round());
      for (const [seat, other] of this.seats.entries()) {
        if (other?.ready) tell('cproto.GameReadyAck', { seat, ready: true });
        if (other && other !== occupant && !other.player.bot) tell('cproto.TableMsgAck', this.presence(other));
      }
    }
    this.tellPresence(occupant);
    if (this.vote) tell('cproto.GameDissolveAck', { ...this.vote });
  }

  onMessage(uid: string, name: string, fields: Fields): void {
    const occupant = this.find(uid);
    if (!occupant || this.isOver) return;
    if (name === 'cproto.GameReadyReq') this.makeReady(occupant);
    else if (name === 'cproto.GameDissolveReq') this.takeVote(occupant, fields.agree === true);
    else this.table?.onMessage(uid, name, fields);
  }

  /** The player is elsewhere or has lost his line. His seat stays his. */
  stepAway(uid: string): void {
    const occupant = this.find(uid);
    if (!occupant?.isPresent) return;
    occupant.isPresent = false;
    this.table?.connectionLost(uid);
    this.tellPresence(occupant);
    this.waitForReturn(occupant);
  }

  /** The same, and he isn't to be led back here. */
  leaveAside(uid: string): void {
    this.stepAway(uid);
    const occupant = this.find(uid);
    if (occupant) occupant.isElsewhere = true;
  }

  isLeftAside(uid: string): boolean {
    return this.find(uid)?.isElsewhere ?? false;
  }

  /** Only its maker may close the room. */
  checkCancel(uid: string): void {
    if (uid !== this.maker.uid) throw new Refusal(RefusalCode.notOpen, '只有房主可以解散房间');
    this.checkNotBegun();
  }

  /** Before the first hand anybody may go, and with the maker goes the room. Later only a vote ends it. */
  leave(uid: string): void {
    const occupant = this.find(uid);
    if (!occupant) return;
    this.checkNotBegun();
    this.tools.send(uid, 'cproto.GameExitAck', { uid });
    this.free(occupant);
  }

  private free(occupant: Occupant): void {
    const { uid } = occupant.player;
    occupant.stopWaiting();
    this.seats[this.seats.indexOf(occupant)] = undefined;
    if (uid === this.maker.uid) return this.disband();
    this.tellAll('cproto.GameExitAck', { uid });
    this.goOn();
  }

  close(): void {
    this.isOver = true;
    this.timers.stop();
    this.table?.close();
  }

  private checkNotBegun(): void {
    if (this.hasBegun) throw new Refusal(RefusalCode.notOpen, '牌局已经开始，想结束请发起解散投票');
  }

  private get occupants(): Occupant[] {
    return this.seats.filter(occupant => occupant !== undefined);
  }

  /** The person with that id; the server's players have none of their own. */
  private find(uid: string): Occupant | undefined {
    return this.occupants.find(({ player }) => player.uid === uid && !player.bot);
  }

  /** What everybody is told of the room who comes to its table. */
  private get notice(): Fields {
    const { hands, rules, desn } = this.plan;
    const { friends, firstFriend, seat, nextHand } = RoomWaits;
    const waits = { wait_friends: friends, wait_first_friend: firstFriend, wait_seat: seat, wait_next_hand: nextHand };
    return { game_count: hands, creator: this.maker.uid, desn, fdproperty: { ...rules, ...waits, endtime: this.endtime } };
  }

  private greeting(): TableMessage[] {
    const { match, rules, playerCount } = this.plan;
    const property = rulesFor(match.game, rules).property(scoreBaseOf(rules));
    const table = { tableid: this.number, cur_game_count: this.scores.hands, player_count: playerCount, property, ...this.notice };
    const players = this.seats.map(occupant => occupant?.player);
    return greeting(table, players);
  }

  private makeReady(occupant: Occupant): void {
    if (occupant.ready || this.table?.playing) return;
    occupant.ready = true;
    this.tellAll('cproto.GameReadyAck', { seat: this.seats.indexOf(occupant), ready: true });
    this.goOn();
  }

  /** Deals the next hand once everybody is ready and no vote runs. Free places are left to friends for a while. */
  private goOn(): void {
    this.stopFilling();
    if (this.isOver || this.vote || this.table?.playing || this.occupants.some(({ ready }) => !ready)) return;
    if (this.isFull) return this.nextHand();
    const seconds = this.occupants.length > 1 ? RoomWaits.friends : RoomWaits.firstFriend;
    this.stopFilling = this.timers.after(1000 * seconds, () => this.fill());
  }

  private fill(): void {
    const free = this.seats.filter(occupant => !occupant).length;
    for (const player of serverPlayers(free, this.tools.random)) this.sit(player);
    this.makeBotsReady();
  }

  private makeBotsReady(): void {
    for (const occupant of this.occupants) if (occupant.player.bot) this.makeReady(occupant);
  }

  private nextHand(): void {
    for (const occupant of this.occupants) occupant.ready = false;
    this.table ??= this.openTable();
    this.table.nextHand();
  }

  private openTable(): GameTable {
    const { match, rules } = this.plan;
    const { clock, random, botDelay, deal, send, log } = this.tools;
    const players = this.occupants.map(({ player }) => ({ ...player, coins: 0 }));
    this.scores = new RoomScores(players.map(({ uid }) => uid));
    return createTable({
      gameType: match.game,
      matchId: match.id,
      serverId: match.serverId,
      tableId: this.number,
      scoreBase: scoreBaseOf(rules),
      rules,
      players,
      mayOwe: true,
      room: this.notice,
      present: this.occupants.filter(({ isPresent }) => isPresent).map(({ player }) => player.uid),
      standsInFor: 'away',
      clock,
      random,
      deal: { dealer: 0, ...deal?.(0) },
      botDelay,
      send,
      onCoins: () => {},
      onFinished: result => this.handOver(result),
      onFault: error => {
        log('table', `friend room closed after a fault: ${error.stack}`);
        this.endVote(true);
      },
    });
  }

  private handOver(result: TableResult): void {
    this.scores.add(result);
    this.tools.onHand(this.ended());
    for (const { uid, wins } of result.seats) if (this.isPresent(uid)) this.tools.handPlayed(uid, wins > 0);
    this.tellAll('cproto.FDRoundResultAck', this.scores.round());
    if (this.scores.hands === this.plan.hands) {
      if (this.vote) this.endVote(false);
      return this.end();
    }
    for (const occupant of this.occupants) this.waitForReturn(occupant);
    this.makeBotsReady();
    this.limitPause();
  }

  /** Only a vote ends a room that has begun: somebody who never gets ready, and refuses, would hold the others there for hours. */
  private limitPause(): void {
    const { hands } = this.scores;
    this.timers.after(1000 * RoomWaits.silent, () => {
      if (this.scores.hands === hands) for (const occupant of this.occupants) this.makeReady(occupant);
    });
  }

  /** Nobody waits long for somebody who is away: before the first hand he loses his seat, between two hands he counts as ready. */
  private waitForReturn(occupant: Occupant): void {
    if (this.isOver || occupant.isPresent || occupant.player.bot) return;
    occupant.stopWaiting();
    const seatKept = occupant.player.uid === this.maker.uid ? RoomWaits.makersSeat : RoomWaits.seat;
    occupant.stopWaiting = this.hasBegun
      ? this.timers.after(1000 * RoomWaits.nextHand, () => this.makeReady(occupant))
      : this.timers.after(1000 * seatKept, () => !this.hasBegun && this.free(occupant));
  }

  /** At the table itself the same message tells for whom the server plays. */
  private presence(occupant: Occupant): Fields {
    return wrapped('pbbase.TrustAck', { seat: this.seats.indexOf(occupant), trust: !occupant.isPresent });
  }

  /** Of many changes in a row the others hear the first and the last. A hand may begin or end between the two. */
  private tellPresence(occupant: Occupant): void {
    if (occupant.presence) return void (occupant.presence = 'waits');
    occupant.presence = 'told';
    this.timers.after(PRESENCE_PAUSE, () => {
      const hasNews = occupant.presence === 'waits';
      occupant.presence = undefined;
      if (hasNews && this.seats.includes(occupant)) this.tellPresence(occupant);
    });
    for (const other of this.occupants) {
      if (other !== occupant && other.isPresent) this.tools.send(other.player.uid, 'cproto.TableMsgAck', this.presence(occupant));
    }
  }

  /** Closing a room that has begun takes everybody's word. The server's players give theirs at once, silence counts as yes. */
  private takeVote(occupant: Occupant, agrees: boolean): void {
    const seat = this.seats.indexOf(occupant);
    if (!this.hasBegun || (this.vote ? seat in this.vote.agreed : !agrees)) return;
    if (!this.vote) this.checkMayAsk(occupant);
    this.vote ??= this.openVote(seat);
    this.vote.agreed[seat] = agrees;
    this.tellAll('cproto.GameDissolveAck', { ...this.vote });
    if (!agrees) this.seats[this.vote.seat]!.mayAskAt = this.tools.clock.now() + ASK_AGAIN_AFTER;
    if (!agrees || Object.keys(this.vote.agreed).length === this.seats.length) this.endVote(agrees);
  }

  private checkMayAsk({ mayAskAt }: Occupant): void {
    const seconds = Math.ceil((mayAskAt - this.tools.clock.now()) / 1000);
    if (seconds > 0) throw new Refusal(RefusalCode.notOpen, `刚才有人拒绝了解散，${seconds}秒后可以再次申请`);
  }

  private openVote(seat: number): Vote {
    const starttime = Math.floor(this.tools.clock.now() / 1000);
    this.table!.stopClocks();
    const bots = [...this.seats.keys()].filter(other => this.seats[other]!.player.bot);
    this.stopVote = this.timers.after(VOTE_TIME, () => this.endVote(true));
    return { starttime, endtime: starttime + VOTE_TIME / 1000, seat, agreed: Object.fromEntries(bots.map(bot => [bot, true])) };
  }

  private endVote(isPassed: boolean): void {
    this.stopVote();
    this.vote = undefined;
    this.tellAll('cproto.GameDissolveResultAck', { dissovle: isPassed });
    if (isPassed) return this.end();
    this.table!.startClocks();
    this.goOn();
  }

  /** A hand that is cut off counts for nothing. */
  private end(): void {
    this.close();
    this.tellAll('cproto.FDResultAck', this.result());
    this.tools.onOver(this.ended());
  }

  /** Who has chosen another table isn't to be led back here. */
  private ended(): EndedRoom {
    const { number, plan, endtime } = this;
    const players = this.occupants.filter(({ player }) => !player.bot).map(({ player }) => player.uid);
    const awaited = players.filter(uid => !this.isLeftAside(uid));
    const story = [...this.greeting(), { name: 'cproto.FDResultAck', fields: this.result() }];
    return { number, plan, endtime, players, awaited, story };
  }

  /** The room closes before its first hand. */
  private disband(): void {
    this.tellAll('cproto.GameDissolveResultAck', { dissovle: true });
    this.close();
    this.tools.onOver();
  }

  private result(): Fields {
    const { desn } = this.plan;
    return { tableid: this.number, owner_id: this.maker.uid, desn, ...this.scores.total() };
  }

  private tellAll(name: string, fields: Fields): void {
    for (const { player, isPresent } of this.occupants) if (isPresent) this.tools.send(player.uid, name, fields);
  }
}

const scoreBaseOf = ({ difen = 1 }: RoomOptions) => difen;

/** What leads a player to a room's table. */
export const startOf = ({ number, plan: { match, rules } }: { number: number; plan: RoomPlan }) =>
  startAnswer(match, number, scoreBaseOf(rules));
