import { Standing } from '../../src/services/def/Standing';
import type { Send } from '../answers';
import { type Clock, Timers } from '../clock';
import type { Log } from '../log';
import { type MatchConfig, startAnswer } from '../lobby/matches';
import type { Diploma } from '../lobby/Player';
import type { GameTable, TablePlayer, TableResult } from '../table/GameTable';
import { createTable } from '../table/ContainedTable';
import type { Fields } from '../transport/Connection';
import { prizeOf, type Round, type TournamentPlan } from './plans';

const SEATS = 4;
/** Every round begins with as many points for each, or fewer where running out of them ends it. */
const POINTS = 10_000;
const KNOCKOUT_POINTS = 4000;
/** Time to see how a table or a round went, in ms. */
const BETWEEN_HANDS = 6000;
const BETWEEN_TABLES = 9000;

export interface TournamentTools {
  clock: Clock;
  random: () => number;
  botDelay: () => number;
  nextTableId(): number;
  send: Send;
  handPlayed(uid: string, won: boolean): void;
  /** The player has his diploma, and the prize that goes with it. */
  reward(uid: string, items: Record<number, number>): void;
  log: Log;
  /** It is over for the player. `isThere`: he sits before it and has to hear it now. */
  ended(uid: string, diploma: Diploma, isThere: boolean): void;
  /** No person is left in it. */
  onOver(): void;
}

interface Entrant {
  readonly player: Omit<TablePlayer, 'coins'>;
  points: number;
  /** Place in the order in which players ran out of points, the same for all whom one win threw out; 0 with points left. */
  fallen: number;
  /** Goes on without playing this round. */
  hasBye: boolean;
  wins: number;
  losses: number;
  result: Standing;
  table?: GameTable;
  /** The player has the tournament before him, not the hall or another table. */
  isPresent: boolean;
  /** He has been there at least once. */
  hasCome: boolean;
  /** He has gone to the hall since: nobody calls him back, he comes when he likes. */
  hasLeft: boolean;
  /** He may not have heard that it has begun. */
  isToCall: boolean;
  diploma?: Diploma;
}

/** One tournament from its first table to the last diploma. All tables are really played, those without a person too. */
export class Tournament {
  /** Players of the round, from the best to the worst when it began. */
  private field: Entrant[];
  /** Out in earlier rounds, the best first. */
  private out: Entrant[] = [];
  private round = 0;
  /** Hands dealt in this round. */
  private dealt = 0;
  /** Times that somebody has run out of points in this round. */
  private falls = 0;
  private isCutOff = false;
  private readonly tables = new Set<GameTable>();
  private readonly timers: Timers;
  private isOver = false;

  constructor(
    readonly match: MatchConfig,
    private readonly plan: TournamentPlan,
    players: readonly Omit<TablePlayer, 'coins'>[],
    /** ms */
    readonly begunAt: number,
    private readonly tools: TournamentTools,
  ) {
    this.timers = new Timers(tools.clock);
    this.field = players.map(player => ({
      player,
      points: 0,
      fallen: 0,
      hasBye: false,
      wins: 0,
      losses: 0,
      result: Standing.PLAYING,
      isPresent: false,
      hasCome: false,
      hasLeft: false,
      isToCall: false,
    }));
  }

  begin(): void {
    this.startRound(0, this.field);
  }

  get playerCount(): number {
    return this.isOver ? 0 : this.field.filter(entrant => !entrant.diploma).length;
  }

  has(uid: string): boolean {
    return this.find(uid) !== undefined;
  }

  /** The player still has hands to play, or to wait for. */
  isIn(uid: string): boolean {
    const entrant = this.find(uid);
    return entrant !== undefined && !entrant.diploma;
  }

  /** Sends the player to where his tournament stands. */
  resume(uid: string): void {
    this.sendStart(this.find(uid)!);
  }

  /** The same after a sign-in. Who had gone to the hall stays there. */
  welcome(uid: string): void {
    if (!this.find(uid)!.hasLeft) this.resume(uid);
  }

  /** The player has signed in anew and is led to a table elsewhere first. */
  callLater(uid: string): void {
    this.find(uid)!.isToCall = true;
  }

  /** Once: who stays elsewhere isn't asked again at every table. */
  callAgain(uid: string): void {
    const entrant = this.find(uid)!;
    if (entrant.isToCall && !entrant.hasCome) this.sendStart(entrant);
    entrant.isToCall = false;
  }

  /** The player has sat at one of its tables. */
  hasSeen(uid: string): boolean {
    return this.find(uid)?.hasCome ?? false;
  }

  /** The player has the tournament before him, or its result. */
  isPresent(uid: string): boolean {
    return this.find(uid)?.isPresent ?? false;
  }

  /** The player's table scene is open. */
  enter(uid: string, tableId: number): boolean {
    const entrant = this.find(uid);
    if (!entrant || entrant.diploma) return false;
    entrant.isPresent = entrant.hasCome = true;
    entrant.hasLeft = false;
    if (entrant.table?.tableId === tableId) entrant.table.enter(uid);
    else if (entrant.table) this.sendStart(entrant);
    else this.tell(entrant);
    return true;
  }

  /** A message to the table; false when the player doesn't sit there. */
  onMessage(uid: string, tableId: number | undefined, name: string, fields: Fields): boolean {
    const table = this.find(uid)?.table;
    if (!table || table.tableId !== tableId) return false;
    table.onMessage(uid, name, fields);
    return true;
  }

  /** The player is elsewhere or has lost his line; the server plays for him until he comes back. */
  stepAway(uid: string): void {
    const entrant = this.find(uid);
    if (!entrant) return;
    entrant.isPresent = false;
    entrant.table?.connectionLost(uid);
  }

  /** The player sees the hall, so that he has left his table. */
  goneToHall(uid: string): void {
    const entrant = this.find(uid);
    if (!entrant?.isPresent) return;
    entrant.hasLeft = true;
    this.stepAway(uid);
  }

  /** The first hand is still being played, without the player: he has missed nothing if he doesn't come. */
  isUntouched(uid: string): boolean {
    const entrant = this.find(uid);
    return entrant?.table !== undefined && !entrant.hasCome && this.round === 0 && this.dealt === 1;
  }

  /** The player gives up, and one of the server's takes his place. */
  leave(uid: string): void {
    const entrant = this.find(uid);
    if (!entrant) return;
    entrant.table?.leave(uid);
    entrant.player.bot = true;
    this.endWithoutPeople();
  }

  ranking(uid: string): Fields {
    const rows = this.everybody().map(entrant => ({
      rank: this.placeOf(entrant),
      uid: entrant.player.uid,
      nickname: entrant.player.nickname,
      score: entrant.points,
      result: entrant.result,
    }));
    return { players: rows, self: rows.find(row => row.uid === uid) };
  }

  close(): void {
    this.isOver = true;
    this.timers.stop();
    for (const table of this.tables) table.close();
    this.tables.clear();
  }

  private get rules(): Round {
    return this.plan.rounds[this.round]!;
  }

  private get isKnockout(): boolean {
    return this.rules.format === 'knockout';
  }

  private startRound(round: number, field: Entrant[]): void {
    this.out.unshift(...this.standings().filter(entrant => !field.includes(entrant)));
    this.field = field;
    this.round = round;
    this.dealt = this.falls = 0;
    this.isCutOff = false;
    for (const entrant of field) {
      entrant.points = this.isKnockout ? KNOCKOUT_POINTS : POINTS;
      entrant.fallen = 0;
      entrant.hasBye = false;
    }
    this.seatAll();
  }

  /** Players of like strength meet; the best have a bye when the others fill the tables. */
  private seatAll(): void {
    this.field = this.standings();
    this.dealt++;
    const seated = this.field.filter(entrant => entrant.fallen === 0);
    const byes = seated.splice(0, seated.length % SEATS);
    for (const entrant of this.field) entrant.hasBye = !this.isKnockout && byes.includes(entrant);
    for (const entrant of seated) entrant.result = Standing.PLAYING;
    while (seated.length > 0) this.openTable(seated.splice(0, SEATS));
    for (const entrant of byes) {
      entrant.result = Standing.BYE;
      this.tell(entrant);
      entrant.result = entrant.hasBye ? Standing.ADVANCES : Standing.PENDING;
      this.tell(entrant);
    }
  }

  private openTable(seated: Entrant[]): void {
    const { match, tools, rules } = this;
    const entrantOf = (uid: string) => seated.find(({ player }) => player.uid === uid)!;
    const table = createTable({
      gameType: match.game,
      matchId: match.id,
      serverId: match.serverId,
      tableId: tools.nextTableId(),
      scoreBase: this.scoreBase,
      players: seated.map(({ player, points }) => ({ ...player, coins: points })),
      mayOwe: !this.isKnockout,
      room: this.isKnockout ? { desn: `第${this.dealt}局，底分${this.scoreBase}` } : { game_count: rules.games },
      clock: tools.clock,
      random: tools.random,
      botDelay: tools.botDelay,
      send: tools.send,
      onCoins: (uid, delta) => this.book(entrantOf(uid), delta),
      onFinished: result => this.handOver(table, seated, result),
      onFault: error => {
        tools.log('table', `closed after a fault: ${error.stack}`);
        this.tableOver(table, seated);
      },
    });
    this.tables.add(table);
    const isFirst = this.round === 0 && this.dealt === 1;
    for (const entrant of seated) {
      entrant.table = table;
      // who was called and has stayed elsewhere isn't asked again
      if (!entrant.player.bot && (isFirst || entrant.isPresent)) this.sendStart(entrant);
    }
  }

  /** Higher with every hand of a knockout, so that it comes to an end. */
  private get scoreBase(): number {
    return this.match.scoreBase * (this.isKnockout ? this.dealt : 1);
  }

  private book(entrant: Entrant, delta: number): void {
    entrant.points += delta;
    if (!this.isKnockout || entrant.points > 0 || entrant.fallen > 0) return;
    entrant.fallen = this.falls + 1;
    entrant.losses++;
    // the table tells of the loss first
    this.timers.after(0, () => this.settleFalls());
  }

  /** Who fell while enough others were in play is out for good. The rest is decided by the hands that are still being played. */
  private settleFalls(): void {
    this.falls = Math.max(...this.field.map(({ fallen }) => fallen));
    const left = this.field.filter(entrant => entrant.fallen === 0).length;
    const { count } = this.rules;
    if (left >= count) {
      for (const entrant of this.field) if (entrant.fallen > 0 && !entrant.diploma) this.finish(entrant);
    }
    const cutoff_count = Math.ceil(count * 1.5);
    if (this.isCutOff || left > cutoff_count) return;
    this.isCutOff = true;
    const told = { cutoff_count, player_count: left, remain_tables: this.tables.size, stage_id: this.round + 1 };
    for (const { player, table, isPresent } of this.field) {
      if (table && isPresent) this.tools.send(player.uid, 'cproto.KnockoutCutoffAck', told);
    }
  }

  private handOver(table: GameTable, seated: Entrant[], { hand, seats }: TableResult): void {
    for (const { seat, change, wins } of seats) {
      const entrant = seated[seat]!;
      if (change > 0) entrant.wins++;
      if (change < 0 && entrant.fallen === 0) entrant.losses++;
      if (entrant.isPresent) this.tools.handPlayed(entrant.player.uid, wins > 0);
    }
    if (!this.isKnockout && hand < this.rules.games) return void this.timers.after(BETWEEN_HANDS, () => table.nextHand());
    table.close();
    this.tableOver(table, seated);
  }

  private tableOver(table: GameTable, seated: Entrant[]): void {
    this.tables.delete(table);
    for (const entrant of seated) {
      entrant.table = undefined;
      if (!entrant.diploma) entrant.result = Standing.PENDING;
    }
    if (this.isKnockout) this.settleFalls();
    if (this.isOver) return;
    if (this.tables.size > 0) this.tellWaiting();
    else this.allTablesOver();
  }

  private allTablesOver(): void {
    this.field = this.standings();
    if (this.isKnockout && !this.isCutOff && this.dealt < this.rules.games) {
      for (const entrant of this.field) if (!entrant.diploma) entrant.result = Standing.NEXT_TABLE;
      this.tellWaiting();
      return void this.timers.after(BETWEEN_TABLES, () => this.seatAll());
    }
    const isLast = this.round === this.plan.rounds.length - 1;
    const best = isLast ? [] : this.field.slice(0, this.rules.count);
    for (const entrant of best) entrant.result = Standing.ADVANCES;
    this.tellWaiting(best);
    // the timer first: the last person's diploma ends the tournament
    if (!isLast) this.timers.after(BETWEEN_TABLES, () => this.startRound(this.round + 1, best));
    for (const entrant of this.field) if (!best.includes(entrant) && !entrant.diploma) this.finish(entrant);
  }

  private finish(entrant: Entrant): void {
    const { player } = entrant;
    const rank = this.standings().indexOf(entrant) + 1;
    const bonus = prizeOf(this.plan.prizes, rank);
    entrant.result = this.round === this.plan.rounds.length - 1 ? Standing.ENDED : Standing.OUT;
    entrant.diploma = { rank, score: entrant.points, bonus, name: this.match.name };
    if (player.bot) return;
    this.tools.reward(player.uid, bonus);
    this.tell(entrant);
    this.tools.ended(player.uid, entrant.diploma, entrant.isPresent);
    entrant.table?.leave(player.uid);
    entrant.table = undefined;
    this.endWithoutPeople();
  }

  private endWithoutPeople(): void {
    if (this.isOver || this.field.some(({ player, diploma }) => !player.bot && !diploma)) return;
    this.close();
    this.tools.onOver();
  }

  private tellWaiting(entrants = this.field): void {
    for (const entrant of entrants) if (!entrant.table && !entrant.diploma) this.tell(entrant);
  }

  private tell(entrant: Entrant): void {
    if (entrant.player.bot || !entrant.isPresent) return;
    this.tools.send(entrant.player.uid, 'cproto.StageResultAck', { stage_info: this.stageInfo(entrant) });
  }

  private sendStart(entrant: Entrant): void {
    const start = startAnswer(this.match, entrant.table?.tableId ?? 0, this.scoreBase);
    this.tools.send(entrant.player.uid, 'cproto.StartClientAck', { ...start, stage_info: this.stageInfo(entrant) });
  }

  private stageInfo(entrant: Entrant): Fields {
    return {
      rank: this.placeOf(entrant),
      player_count: this.field.length,
      round: this.round,
      rounds: this.plan.rounds,
      group: '',
      result: entrant.result,
      remain_tables: this.tables.size,
      win_count: entrant.wins,
      lose_count: entrant.losses,
      name: this.match.name,
    };
  }

  /** The round's players, the best first; equals keep their order. */
  private standings(): Entrant[] {
    return [...this.field].sort((a, b) => this.compare(a, b));
  }

  /** Equals share the better place as long as nothing depends on it. */
  private placeOf(entrant: Entrant): number {
    return entrant.diploma?.rank ?? this.field.filter(other => this.compare(other, entrant) < 0).length + 1;
  }

  private compare(a: Entrant, b: Entrant): number {
    const lasted = ({ fallen }: Entrant) => fallen || this.field.length + 1;
    return Number(b.hasBye) - Number(a.hasBye) || lasted(b) - lasted(a) || b.points - a.points;
  }

  private everybody(): Entrant[] {
    return [...this.standings(), ...this.out];
  }

  private find(uid: string): Entrant | undefined {
    return this.everybody().find(({ player }) => player.uid === uid && !player.bot);
  }
}
