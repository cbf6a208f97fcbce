import { ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import type { Waits } from '../rules/GameRules';
import type { Hand } from './Hand';

/** The wall is empty, or all but one seat are out of coins: what is still owed is paid, and all hands are laid open. */
export function endHand(hand: Hand): void {
  const { state, tools } = hand;
  if (state.playing.length > 1) settleReadiness(hand);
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
}

const dearest = (waits: Waits = {}) => Math.max(0, ...Object.values(waits).map(win => win.multi));

/** Seats that are neither ready nor have won give back what their kongs earned, and pay those that are. */
function settleReadiness({ state, tools: { rules, ledger } }: Hand): void {
  const worth = new Map(state.playing.map(seat => [seat, dearest(rules.waits(state, seat))]));
  const idle = state.playing.filter(seat => seat.wins === 0 && worth.get(seat) === 0);
  const refunds = idle.flatMap(from => from.kongGains.flat().map(gain => ({ from, to: gain.from, coins: gain.coins })));
  ledger.pay(refunds, { reason: ScoreReason.REFUND });
  const debts = idle
    .filter(from => !from.bankrupt)
    .flatMap(from => [...worth].filter(([, multi]) => multi > 0).map(([to, multi]) => ({ from, to, coins: multi * state.scoreBase })));
  ledger.pay(debts, { reason: ScoreReason.READY_CHECK });
}
