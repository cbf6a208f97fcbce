import { tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { FLOWER_PIG, ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import type { EndStep } from '../rules/GameRules';
import type { Waits } from '../rules/values';
import type { Hand } from './Hand';
import { NO_SUIT, type Seat } from './Seat';

/** What a seat pays for its missing suit where wins have no cap. */
const UNCAPPED_PIG = 16;

const END_STEPS: Record<EndStep, (hand: Hand) => void> = { flowerPigs, refunds, readyCheck };

/** Nobody goes on: what is still owed is paid, and all hands are laid open. */
export function endHand(hand: Hand): void {
  const { state, tools } = hand;
  if (state.playing.length > 1) for (const step of tools.rules.endSteps) END_STEPS[step](hand);
  tools.rules.beforeResult(hand, () => {
    tools.announcer.tellAll(state.seats, 'pbmj.MJResultAck', {
      liuju: state.seats.every(seat => seat.wins === 0),
      player_results: state.seats.map(seat => ({
        seat: seat.index,
        cur_score: String(seat.coins),
        win_score: String(seat.change),
        tiles: [...seat.standing],
      })),
    });
    tools.onEnd();
  });
}

const dearest = (waits: Waits = {}) => Math.max(0, ...Object.values(waits).map(win => win.multi));

const isPig = ({ missingSuit, standing }: Seat) => missingSuit !== NO_SUIT && standing.some(tile => tileSuit(tile) === missingSuit);

/** Seats still in play that are neither ready nor have won. */
const unready = ({ state, tools }: Hand) => state.playing.filter(seat => seat.wins === 0 && dearest(tools.rules.waits(state, seat)) === 0);

function flowerPigs({ state, tools }: Hand): void {
  const multi = Number.isFinite(state.maxMulti) ? state.maxMulti : UNCAPPED_PIG;
  const others = state.playing.filter(seat => !isPig(seat));
  const pigs = state.playing.filter(isPig);
  const debts = pigs.flatMap(from => others.map(to => ({ from, to, coins: multi * state.scoreBase })));
  const marks = pigs.map(({ index }) => ({ seat: index, gen: 0, multi, hu_types: [FLOWER_PIG], tiles: [] }));
  tools.ledger.pay(debts, { reason: ScoreReason.READY_CHECK, wins: () => marks });
}

function refunds(hand: Hand): void {
  const gains = unready(hand).flatMap(from => from.kongGains.flat().map(gain => ({ from, to: gain.from, coins: gain.coins })));
  const debts = gains.filter(({ to }) => !to.hasLeftPlay);
  hand.tools.ledger.pay(debts, { reason: ScoreReason.REFUND });
}

function readyCheck(hand: Hand): void {
  const { state, tools } = hand;
  const havePaid = tools.rules.endSteps.includes('flowerPigs') ? isPig : () => false;
  const worth = state.playing.map(to => ({ to, coins: dearest(tools.rules.waits(state, to)) * state.scoreBase }));
  const ready = worth.filter(({ coins }) => coins > 0);
  const debts = unready(hand).flatMap(from => (havePaid(from) ? [] : ready.map(debt => ({ from, ...debt }))));
  tools.ledger.pay(debts, { reason: ScoreReason.READY_CHECK });
}
