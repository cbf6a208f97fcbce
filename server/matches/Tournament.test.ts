import { describe, expect, it, vi } from 'vitest';
import { Standing } from '../../src/services/def/Standing';
import { MATCHES } from '../lobby/matches';
import { Ledger } from '../table/Ledger';
import { Questions } from '../table/Questions';
import { seededRandom } from '../table/random';
import { ManualClock } from '../testing/ManualClock';
import type { Fields } from '../transport/Connection';
import { describePlan, ELIMINATION, SCHEDULED, type TournamentPlan } from './plans';
import { Tournament } from './Tournament';

interface Stage {
  rank: number;
  round: number;
  result: number;
  remain_tables: number;
  player_count: number;
}
interface Told {
  name: string;
  fields: Fields & { stage_info?: Stage; rank?: number; bonus?: object };
}

const PEOPLE = ['p0', 'p5', 'p10'];

/** A tournament with three people, who come to every table and leave the play to the server. */
class Run {
  readonly clock = new ManualClock();
  readonly told = new Map<string, Told[]>(PEOPLE.map(uid => [uid, []]));
  readonly rewards = new Map<string, object>();
  readonly tournament: Tournament;
  isOver = false;

  constructor(
    readonly plan: TournamentPlan,
    seed: number,
    private readonly onTold = (_run: Run, _uid: string, _told: Told) => {},
  ) {
    const match = MATCHES.find(({ tournament, game }) => tournament === plan && game === 'mjhzxl')!;
    const players = Array.from({ length: plan.players }, (_, index) => `p${index}`).map(uid => ({
      uid,
      nickname: uid,
      avatar: '1',
      bot: !PEOPLE.includes(uid),
    }));
    let lastTable = 0;
    this.tournament = new Tournament(match, plan, players, 0, {
      clock: this.clock,
      random: seededRandom(seed),
      botDelay: () => 10,
      nextTableId: () => ++lastTable,
      send: (uid, name, fields) => this.hear(uid, { name, fields }),
      handPlayed: () => {},
      reward: (uid, items) => this.rewards.set(uid, items),
      ended: (uid, diploma) => this.hear(uid, { name: 'cproto.StageOverAck', fields: { ...diploma } }),
      log: (_area, text) => expect(text).toContain('Error: broken by a test'),
      onOver: () => (this.isOver = true),
    });
    this.tournament.begin();
  }

  play(): this {
    while (!this.isOver) if (!this.clock.runNext()) throw new Error('the tournament stands still');
    return this;
  }

  of(uid: string, name: string): Told['fields'][] {
    return this.told.get(uid)!.filter(told => told.name === `cproto.${name}`).map(told => told.fields); // prettier-ignore
  }

  private hear(uid: string, told: Told): void {
    this.told.get(uid)!.push(told);
    if (told.name === 'cproto.StartClientAck') {
      const tableId = Number(told.fields.table_id);
      this.clock.after(0, () => this.tournament.enter(uid, tableId));
    }
    this.onTold(this, uid, told);
  }
}

/** With the last one somebody runs out of points late in a knockout. */
const SEEDS = [1, 2, 3, 4, 5, 6, 7, 8, 3007];
/** These, and further ones until chance has shown what a test waits for. */
function* seedsUntil(isSeen: () => boolean): Generator<number> {
  yield* SEEDS;
  for (let seed = 100; seed < 200 && !isSeen(); seed++) yield seed;
}

describe.each([
  ['scheduled', SCHEDULED],
  ['elimination', ELIMINATION],
])('the %s tournament', (_name, plan) => {
  it('promotes by rank, keeps its word, and ends with one diploma for everybody', () => {
    const codes = new Set<number>();
    const special = plan === SCHEDULED ? Standing.BYE : Standing.NEXT_TABLE;
    const wanted = [Standing.ADVANCES, Standing.PENDING, Standing.OUT, Standing.ENDED, special];
    for (const seed of seedsUntil(() => wanted.every(code => codes.has(code)))) {
      const run = new Run(plan, seed).play();
      const ranks = new Set<number>();
      for (const uid of PEOPLE) {
        const stages = run.of(uid, 'StageResultAck').map(({ stage_info }) => stage_info!);
        for (const { round, result, rank, remain_tables } of stages) {
          codes.add(result);
          const { count } = plan.rounds[round]!;
          if (result === Standing.ADVANCES) expect(rank).toBeLessThanOrEqual(count);
          if (result === Standing.OUT) expect(rank).toBeGreaterThan(count);
          if (result === Standing.PENDING) expect(remain_tables).toBeGreaterThan(0);
        }
        const diplomas = run.of(uid, 'StageOverAck');
        expect(diplomas).toHaveLength(1);
        expect(diplomas[0]!.rank).toBe(stages.at(-1)!.rank);
        expect(run.rewards.get(uid) ?? {}).toEqual(diplomas[0]!.bonus);
        ranks.add(diplomas[0]!.rank!);
        const reached = Math.max(...run.of(uid, 'StartClientAck').map(({ stage_info }) => stage_info!.round));
        const promoted = new Set(stages.filter(({ result }) => result === Standing.ADVANCES).map(({ round }) => round));
        expect(promoted.size).toBe(reached);
      }
      expect(ranks.size).toBe(PEOPLE.length);
    }
    expect([...codes]).toEqual(expect.arrayContaining(wanted));
  });

  it('goes on for everybody when a table fails in the middle of a hand', () => {
    const run = new Run(plan, 1);
    run.clock.advance(5000);
    vi.spyOn(Questions.prototype, 'ask').mockImplementationOnce(() => {
      throw new Error('broken by a test');
    });
    run.play();
    expect(PEOPLE.map(uid => run.of(uid, 'StageOverAck').length)).toEqual([1, 1, 1]);
  });

  it('tells a player who comes back what he would have heard without leaving', () => {
    let returns = 0;
    for (const seed of SEEDS) {
      const isBack = new Set<string>();
      const leaveOnce = ({ clock, tournament }: Run, uid: string, { name, fields }: Told) => {
        const result = fields.stage_info?.result;
        const key = `${uid} ${result}`;
        if (name !== 'cproto.StageResultAck' || result === Standing.BYE || isBack.has(key)) return;
        isBack.add(key);
        clock.after(0, () => {
          if (!tournament.isIn(uid)) return;
          tournament.stepAway(uid);
          tournament.resume(uid);
        });
      };
      const run = new Run(plan, seed, leaveOnce).play();
      for (const uid of PEOPLE) {
        const told = run.told.get(uid)!;
        for (const [index, { name, fields }] of told.entries()) {
          if (name !== 'cproto.StartClientAck' || fields.table_id !== 0) continue;
          returns++;
          const before = told.slice(0, index).findLast(other => other.name === 'cproto.StageResultAck')!;
          // who is out comes back while the others' tables end
          const { remain_tables } = fields.stage_info!;
          expect(fields.stage_info).toEqual({ ...before.fields.stage_info, remain_tables });
        }
      }
    }
    expect(returns).toBeGreaterThan(5);
  });
});

it('ranks equals as they stood before, as its rules say', () => {
  expect(describePlan(SCHEDULED)).toContain('积分相同时，此前名次高者在前');
  vi.spyOn(Ledger.prototype, 'pay').mockReturnValue([]);
  const run = new Run(SCHEDULED, 1).play();
  vi.restoreAllMocks();
  expect(PEOPLE.map(uid => run.of(uid, 'StageOverAck')[0]!.rank)).toEqual([1, 6, 11]);
});

it('ranks two whom one win throws out in the same way', () => {
  const fallen: string[] = [];
  const pay = vi.spyOn(Ledger.prototype, 'pay').mockReturnValue([]);
  pay.mockImplementationOnce(function (this: Ledger) {
    for (const { player, coins } of this['hand'].seats.slice(0, 2)) {
      fallen.push(player.uid);
      this['onCoins'](player.uid, -coins, 'win');
    }
    return [];
  });
  const { tournament } = new Run(ELIMINATION, 1).play();
  vi.restoreAllMocks();
  const { players } = tournament.ranking('p0') as { players: { rank: number; uid: string }[] };
  expect(fallen.map(uid => players.find(player => player.uid === uid)!.rank)).toEqual([11, 12]);
});

it('goes on without a player who gives up, and stops when nobody is left', () => {
  const run = new Run(SCHEDULED, 1);
  run.clock.advance(1000);
  run.tournament.leave('p0');
  expect(run.tournament.isIn('p0')).toBe(false);
  run.clock.advance(1000);
  expect(run.isOver).toBe(false);
  run.tournament.leave('p5');
  run.tournament.leave('p10');
  expect(run.isOver).toBe(true);
  expect(run.clock.runNext()).toBe(false);
});

it('calls a player who stays where he is only once', () => {
  const calls = { p0: 0, p5: 0 };
  let runs = 0;
  for (const seed of seedsUntil(() => calls.p0 > runs)) {
    runs++;
    const run = new Run(ELIMINATION, seed);
    const { tournament } = run;
    const enter = tournament.enter.bind(tournament);
    vi.spyOn(tournament, 'enter').mockImplementation((uid, tableId) => uid === 'p5' || enter(uid, tableId));
    run.play();
    for (const uid of ['p0', 'p5'] as const) calls[uid] += run.of(uid, 'StartClientAck').length;
  }
  expect(calls.p5).toBe(runs);
  expect(calls.p0).toBeGreaterThan(runs);
});
