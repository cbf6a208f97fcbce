import { rulesFor } from '../rules/games';
import type { GameRules } from '../rules/GameRules';
import { Announcer } from '../table/Announcer';
import { dealHand } from '../table/deal';
import { Hand } from '../table/Hand';
import { Ledger } from '../table/Ledger';
import { Questions } from '../table/Questions';
import { seededRandom } from '../table/random';
import { Seat } from '../table/Seat';
import type { TablePlayer } from '../table/GameTable';
import { ManualClock } from './ManualClock';

export interface Simulation {
  handsPerSecond: number;
  /** What a seat wins or loses in a hand on average, in score bases. */
  meanChange: number;
}

const SCORE_BASE = 100;
/** In score bases: what players usually bring to such a table. */
const PURSE = 300;

/** Lets four bots play hands as fast as the machine can, without anybody who is told of them. */
export function simulate(gameType: string, hands: number, seed = 1): Simulation {
  const changes: number[] = [];
  const started = performance.now();
  for (let i = 0; i < hands; i++) changes.push(...playHand(rulesFor(gameType), seededRandom(seed + i)));
  const seconds = (performance.now() - started) / 1000;
  const meanChange = changes.reduce((sum, change) => sum + Math.abs(change), 0) / changes.length / SCORE_BASE;
  return { handsPerSecond: hands / seconds, meanChange };
}

/** Plays one hand and answers what each seat won or lost. */
function playHand(rules: GameRules, random: () => number): number[] {
  const clock = new ManualClock();
  const announcer = new Announcer(PLAYERS, () => {});
  const seats = PLAYERS.map((player, index) => new Seat(index, player, PURSE * SCORE_BASE));
  const dealer = seats[Math.floor(random() * seats.length)]!;
  const state = dealHand(rules, seats, dealer, SCORE_BASE, random);
  const ledger = new Ledger(state, announcer, () => {}, false);
  const questions = new Questions(
    clock,
    () => 0,
    () => {},
    () => {},
  );
  new Hand(state, { rules, questions, announcer, ledger, random, brainOf: () => rules.bot, onEnd: () => {} }).begin();
  while (clock.runNext());
  return seats.map(seat => seat.change);
}

const PLAYERS: TablePlayer[] = [0, 1, 2, 3].map(seat => ({ uid: String(seat), nickname: '', avatar: '', coins: 0, bot: true }));
