import { EnumItem } from '../../src/services/def/ItemDef';
import type { Activities } from '../activity/Activities';
import type { Send } from '../answers';
import { humanDelay } from '../bots/pace';
import type { Clock } from '../clock';
import type { Player } from '../lobby/Player';
import type { Log } from '../log';
import type { MatchConfig } from '../lobby/matches';
import { serverPlayers } from '../lobby/opponents';
import { Refusal, RefusalCode } from '../lobby/Refusal';
import type { TablePlayer } from '../table/GameTable';
import type { ClientRequest, Fields } from '../transport/Connection';
import type { TournamentPlan } from './plans';
import { giveBackStake, settleStake, stake } from './stakes';
import { Tournament } from './Tournament';

/** What tournaments need of the lobby. */
export interface TournamentLobby {
  readonly log: Log;
  send: Send;
  addCoins(player: Player, delta: number): number;
  save(player: Player): void;
  /** He is online, and has neither a table nor a result before him. */
  isFree(uid: string): boolean;
  readonly activities: Pick<Activities, 'handPlayed' | 'give'>;
}

export interface TournamentOptions {
  clock: Clock;
  random: () => number;
  /** How long the server's players think, in ms; brisk people when left out. */
  botDelay?: () => number;
  games: ReadonlySet<string>;
  nextTableId(): number;
}

/** Who has signed up for the next start of a match. */
interface Gathering {
  match: MatchConfig;
  plan: TournamentPlan;
  openedAt: number;
  startsAt: number;
  people: Map<string, Player>;
  timers: (() => void)[];
}

/** A tournament's players think this part of the usual time, so that it can be played through in ten minutes. */
const BRISK = 0.6;
/** How long an elimination tournament takes to fill, in ms. */
const FILL_TIME = 15_000;
/** When those who signed up are reminded, in seconds before the start. */
const REMINDERS = [60, 10];
/** How long the ranking of a tournament that is over can be looked at, in ms. */
const KEPT = 120_000;

/** Sign-ups and the tournaments that come of them. Places that no person takes are filled with the server's players. */
export class Tournaments {
  private readonly gatherings = new Map<number, Gathering>();
  private readonly running = new Set<Tournament>();
  private readonly timers = new Set<() => void>();
  private lobby!: TournamentLobby;

  constructor(private readonly options: TournamentOptions) {}

  attach(lobby: TournamentLobby): void {
    this.lobby = lobby;
  }

  /** Everybody in the match's running tournaments and in the next one, the server's players included. */
  playersIn(match: MatchConfig): number {
    let count = this.signedUp(match);
    for (const tournament of this.running) if (tournament.match === match) count += tournament.playerCount;
    return count;
  }

  /** In seconds of the server's clock; 0 for a match that begins when it is full. */
  nextStart(match: MatchConfig): number {
    const { period } = match.tournament!;
    if (!period) return 0;
    return (Math.floor(this.options.clock.now() / 1000 / period) + 1) * period;
  }

  checkSignUp(player: Player, match: MatchConfig): void {
    if (!this.options.games.has(match.game)) throw new Refusal(RefusalCode.notOpen, '该玩法暂未开放，先试试红中血流吧');
    const own = this.tournamentOf(player.uid);
    if (own?.match === match) return;
    if (own) throw new Refusal(RefusalCode.notOpen, `您正在参加${own.match.name}，结束后再来报名吧`);
    const { fee, name } = match;
    if ((player.items[EnumItem.COIN] ?? 0) < fee)
      throw new Refusal(RefusalCode.tooPoor, `金币不足${fee}，无法报名${name}`, '可以去商城补充金币，或者到福利中心免费领');
  }

  checkFree(uid: string): void {
    const own = this.tournamentOf(uid);
    if (own) throw new Refusal(RefusalCode.notOpen, `您正在参加${own.match.name}，结束后再来吧`);
  }

  isIn(player: Player, match: MatchConfig): boolean {
    return this.find(player.uid, match) !== undefined;
  }

  /** The player has a tournament before him. */
  isPresent(uid: string): boolean {
    return [...this.running].some(tournament => tournament.isPresent(uid));
  }

  /** A player whose tournament still runs is led back to it. */
  signUp(player: Player, match: MatchConfig): void {
    const own = this.tournamentOf(player.uid);
    if (own) own.resume(player.uid);
    else (this.gatherings.get(match.id) ?? this.gather(match)).people.set(player.uid, player);
  }

  signOut(player: Player, match: MatchConfig): void {
    const gathering = this.gatherings.get(match.id);
    if (!gathering?.people.delete(player.uid)) {
      const own = this.find(player.uid, match);
      // called to it, he has chosen to stay where he is
      if (own?.isUntouched(player.uid)) return this.giveUp(player, own);
      const hasBegun = own !== undefined;
      throw new Refusal(RefusalCode.notOpen, hasBegun ? '比赛已经开始，无法取消报名' : '您还没有报名这场比赛');
    }
    if (gathering.people.size === 0) this.disband(gathering);
  }

  /** The matches the player waits for, and the one he is in: its start has passed. */
  signUpsOf(uid: string): Fields[] {
    const own = [...this.gatherings.values()].filter(({ people }) => people.has(uid));
    const waiting = own.map(({ match, plan, startsAt }) => signUpEntry(match, plan.period ? startsAt : 0));
    return [...this.tournamentsOf(uid).map(({ match, begunAt }) => signUpEntry(match, begunAt)), ...waiting];
  }

  /** The player gives up, and his fee with it. */
  leave(player: Player, match: MatchConfig): void {
    const own = this.find(player.uid, match);
    if (!own) return;
    own.leave(player.uid);
    settleStake(player, match.id);
    this.lobby.save(player);
  }

  /** After a sign-in: sends the player to his tournament, if he has one. Of two he keeps the one that he has seen. */
  resume(player: Player): void {
    const { uid, diploma } = player;
    if (diploma) diploma.isTold = false;
    const all = this.tournamentsOf(uid);
    const own = all.find(tournament => tournament.hasSeen(uid)) ?? all[0];
    for (const other of all) if (other !== own) this.giveUp(player, other);
    own?.welcome(uid);
  }

  /** After a sign-in that leads to a table elsewhere: what a tournament has called meanwhile went down with the line. */
  callLater(uid: string): void {
    for (const tournament of this.tournamentsOf(uid)) tournament.callLater(uid);
  }

  /** The player is at that table and can be asked. */
  callAgain(uid: string): void {
    for (const tournament of this.tournamentsOf(uid)) tournament.callAgain(uid);
  }

  /** The player has gone elsewhere, or his line is lost. */
  stepAway(uid: string): void {
    for (const tournament of this.running) tournament.stepAway(uid);
  }

  /** The player sees the hall, where he hears how a tournament ended without him. */
  goneToHall(player: Player): void {
    for (const tournament of this.running) tournament.goneToHall(player.uid);
    const { diploma } = player;
    if (!diploma) return;
    if (diploma.isTold) {
      delete player.diploma;
      this.lobby.save(player);
    } else this.tellDiploma(player);
  }

  /** A request on a game's own route; false when it isn't about a tournament's table. */
  handle(player: Player, { name, tableid, fields, matchid }: ClientRequest): boolean {
    const { uid } = player;
    for (const tournament of this.running) {
      if (tournament.match.id !== matchid) continue;
      if (name !== 'cproto.EnterGameReq') {
        if (tournament.onMessage(uid, tableid, name, fields)) return true;
      } else if (tournament.enter(uid, tableid ?? 0)) {
        // one tournament a player
        for (const other of this.tournamentsOf(uid)) if (other !== tournament) this.giveUp(player, other);
        return true;
      } else if (player.diploma && tournament.has(uid)) {
        // on the way to a table he has missed it; the hall tells him
        player.diploma.isTold = false;
      }
    }
    return false;
  }

  ranking(uid: string, match: MatchConfig): Fields {
    const own = [...this.running].findLast(tournament => tournament.match === match && tournament.has(uid));
    return own?.ranking(uid) ?? { players: [] };
  }

  close(): void {
    for (const gathering of this.gatherings.values()) this.disband(gathering);
    for (const cancel of this.timers) cancel();
    for (const tournament of this.running) tournament.close();
    this.running.clear();
  }

  private tournamentOf(uid: string): Tournament | undefined {
    return this.tournamentsOf(uid)[0];
  }

  /** More than one only while the player is being called to a second. */
  private tournamentsOf(uid: string): Tournament[] {
    return [...this.running].filter(tournament => tournament.isIn(uid));
  }

  private find(uid: string, match: MatchConfig): Tournament | undefined {
    return this.tournamentsOf(uid).find(tournament => tournament.match === match);
  }

  /** Another tournament takes its place. Who hasn't come to this one yet gets his fee back. */
  private giveUp(player: Player, tournament: Tournament): void {
    if (tournament.isUntouched(player.uid)) {
      giveBackStake(player, tournament.match.id);
      this.lobby.activities.give(player, {});
    }
    this.leave(player, tournament.match);
  }

  private tellDiploma({ uid, diploma }: Player): void {
    diploma!.isTold = true;
    this.lobby.send(uid, 'cproto.StageOverAck', { ...diploma!.answer });
  }

  private gather(match: MatchConfig): Gathering {
    const { clock } = this.options;
    const openedAt = clock.now();
    const startsAt = match.tournament!.period ? this.nextStart(match) * 1000 : openedAt + FILL_TIME;
    const gathering: Gathering = { match, plan: match.tournament!, openedAt, startsAt, people: new Map(), timers: [] };
    gathering.timers.push(clock.after(startsAt - openedAt, () => this.start(gathering)));
    for (const remain_sec of match.tournament!.period ? REMINDERS : []) {
      const wait = startsAt - openedAt - remain_sec * 1000;
      if (wait > 0) gathering.timers.push(clock.after(wait, () => this.remind(gathering, remain_sec)));
    }
    this.gatherings.set(match.id, gathering);
    return gathering;
  }

  private remind({ people }: Gathering, remain_sec: number): void {
    for (const uid of people.keys()) this.lobby.send(uid, 'cproto.SignupRemindAck', { remain_sec });
  }

  private disband(gathering: Gathering): void {
    for (const cancel of gathering.timers) cancel();
    this.gatherings.delete(gathering.match.id);
  }

  /** The server's players come one after the other, the last of them at the start. */
  private signedUp(match: MatchConfig): number {
    const { players, period } = match.tournament!;
    const gathering = this.gatherings.get(match.id);
    const now = this.options.clock.now();
    const opened = period ? (this.nextStart(match) - period) * 1000 : (gathering?.openedAt ?? now);
    const passed = (now - opened) / (period ? period * 1000 : FILL_TIME);
    return Math.max(gathering?.people.size ?? 0, Math.floor(players * Math.min(1, passed)));
  }

  private start(gathering: Gathering): void {
    const { match, plan, people } = gathering;
    this.disband(gathering);
    const entrants = [...people.values()].filter(player => this.payFee(player, match));
    // for more than one has places there are several: nobody shuts the others out by signing up guests
    while (entrants.length > 0) this.begin(match, plan, new Map(entrants.splice(0, plan.players).map(player => [player.uid, player])));
  }

  private begin(match: MatchConfig, plan: TournamentPlan, people: ReadonlyMap<string, Player>): void {
    const { clock, random, nextTableId, botDelay = () => BRISK * humanDelay(random) } = this.options;
    const entrants: Omit<TablePlayer, 'coins'>[] = serverPlayers(plan.players - people.size, random);
    for (const { uid, nickname, avatar, items, equipped } of people.values()) {
      entrants.splice(Math.floor(random() * (entrants.length + 1)), 0, { uid, nickname, avatar, items, equipped });
    }
    const tournament = new Tournament(match, plan, entrants, clock.now(), {
      clock,
      random,
      botDelay,
      nextTableId,
      send: (uid, name, fields) => this.lobby.send(uid, name, fields),
      handPlayed: (uid, won) => this.lobby.activities.handPlayed(people.get(uid)!, { won, isBroke: false }),
      reward: (uid, items) => {
        const player = people.get(uid)!;
        settleStake(player, match.id);
        this.lobby.activities.give(player, items);
      },
      ended: (uid, answer, isThere) => {
        const player = people.get(uid)!;
        player.diploma = { answer, isTold: false };
        if (isThere || this.lobby.isFree(uid)) this.tellDiploma(player);
        this.lobby.save(player);
      },
      log: this.lobby.log,
      onOver: () => this.keepForAWhile(tournament),
    });
    this.running.add(tournament);
    tournament.begin();
  }

  private payFee(player: Player, { id, fee, name }: MatchConfig): boolean {
    const { uid, items } = player;
    const canPay = (items[EnumItem.COIN] ?? 0) >= fee;
    if (canPay && fee > 0) {
      stake(player, id, fee);
      this.lobby.addCoins(player, -fee);
      this.lobby.save(player);
      this.lobby.send(uid, 'cproto.ItemsAck', { items });
    } else if (!canPay) {
      this.lobby.send(uid, 'cproto.ErrorAck', { code: RefusalCode.tooPoor, message: `金币不足，${name}的报名已取消`, detail: '' });
    }
    return canPay;
  }

  private keepForAWhile(tournament: Tournament): void {
    const cancel = this.options.clock.after(KEPT, () => {
      this.timers.delete(cancel);
      this.running.delete(tournament);
    });
    this.timers.add(cancel);
  }
}

const signUpEntry = (match: MatchConfig, start: number): Fields => ({
  server_type: match.type,
  server_id: match.serverId,
  match_id: match.id,
  game_type: match.game,
  next_start_ts: Math.floor(start / 1000),
});
