import { ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import type { Announcer } from './Announcer';
import type { HandState } from './HandState';
import { NO_TILE, type Seat } from './Seat';
import type { CoinReason, Fields, TableOptions } from './GameTable';

export interface Debt {
  from: Seat;
  to: Seat;
  coins: number;
}

export interface Occasion {
  reason: ScoreReason;
  tile?: number;
  /** Seat that dealt in, -1 for a self-drawn win. */
  paoSeat?: number;
  /** The wins behind it, as each seat may see them; of those who pay for a missing suit, the mark that says so. */
  wins?(viewer: Seat): Fields[];
}

const COIN_REASONS: Record<ScoreReason, CoinReason> = {
  [ScoreReason.WIN]: 'win',
  [ScoreReason.CONCEALED_KONG]: 'kong',
  [ScoreReason.ADDED_KONG]: 'kong',
  [ScoreReason.EXPOSED_KONG]: 'kong',
  [ScoreReason.REFUND]: 'refund',
  [ScoreReason.READY_CHECK]: 'readyCheck',
  [ScoreReason.TRANSFER]: 'transfer',
};

/** Moves coins between the seats. What one wins, others lose, and nobody pays more than he has. */
export class Ledger {
  constructor(
    private readonly hand: HandState,
    private readonly announcer: Announcer,
    private readonly onCoins: TableOptions['onCoins'],
    private readonly mayOwe: boolean,
  ) {}

  /** Pays all debts in one go and answers what was really paid, debt by debt. */
  pay(debts: readonly Debt[], occasion: Occasion): Debt[] {
    const paid = this.mayOwe ? [...debts] : this.withinMeans(debts);
    const changes = this.hand.seats.map(() => 0);
    for (const { from, to, coins } of paid) {
      changes[from.index]! -= coins;
      changes[to.index]! += coins;
    }
    if (changes.every(change => change === 0)) return paid;
    for (const seat of this.hand.seats) seat.coins += changes[seat.index]!;
    this.announcer.tellAll(this.hand.seats, 'pbmj.MJScoreChangeAck', viewer => ({
      score_reason: occasion.reason,
      scores: changes,
      tile: occasion.tile ?? NO_TILE,
      pao_seat: occasion.paoSeat ?? -1,
      hu_data: occasion.wins?.(viewer) ?? [],
    }));
    this.dropBankrupt();
    for (const seat of this.hand.seats) {
      const change = changes[seat.index]!;
      if (change !== 0) this.onCoins(seat.player.uid, change, COIN_REASONS[occasion.reason]);
    }
    return paid;
  }

  /** Who owes more than he has pays everybody the same part of it; what can't be divided goes to the first. */
  private withinMeans(debts: readonly Debt[]): Debt[] {
    const paid = debts.map(debt => ({ ...debt }));
    for (const seat of this.hand.seats) {
      const own = paid.filter(debt => debt.from === seat);
      const owed = own.reduce((sum, debt) => sum + debt.coins, 0);
      if (owed <= seat.coins) continue;
      for (const debt of own) debt.coins = Math.floor((debt.coins * seat.coins) / owed);
      own[0]!.coins += seat.coins - own.reduce((sum, debt) => sum + debt.coins, 0);
    }
    return paid;
  }

  private dropBankrupt(): void {
    if (this.mayOwe) return;
    for (const seat of this.hand.playing) {
      if (seat.coins > 0) continue;
      seat.bankrupt = true;
      this.announcer.tellAll(this.hand.seats, 'pbbase.BankruptAck', { seat: seat.index, score: String(seat.change) });
    }
  }
}
