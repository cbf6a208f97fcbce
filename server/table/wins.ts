import { ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import type { WinningTile, Wins } from '../rules/GameRules';
import { removeTile } from '../rules/tiles';
import { endHand } from './ending';
import type { Fields } from './GameTable';
import type { Hand } from './Hand';
import { NO_TILE, type Seat } from './Seat';

/** From this win on everybody may see the winner's hand. */
const OPEN_FROM_WIN = 3;

/** Announces the wins on one tile, pays them and goes on as the game does after a win. */
export function settleWins(hand: Hand, wins: Wins, winning: WinningTile): void {
  const { state } = hand;
  const { announcer, rules } = hand.tools;
  const { tile, from } = winning;
  const winners = [...wins.keys()];
  takeWinningTile(hand, winners[0]!, winning);
  state.firstWin ??= { winners, from };
  for (const seat of winners) seat.wins++;
  if (from) from.dealtIn++;
  else winners[0]!.selfDrawn++;

  const huData = (viewer: Seat) =>
    [...wins].map(([seat, { gen, multi, types }]) => ({
      seat: seat.index,
      gen,
      multi,
      hu_types: types,
      tiles: viewer === seat || seat.wins >= OPEN_FROM_WIN ? [...seat.standing, tile] : [],
    }));
  announcer.tellAll(state.seats, 'pbmj.MJHuAck', viewer => ({ pao_seat: from?.index ?? -1, tile, hu_data: huData(viewer) }));

  rules.beforePay(hand, wins, winning, () => {
    if (rules.afterWin === 'leaves') for (const seat of winners) seat.hasLeftPlay = true;
    payWins(hand, wins, winning, huData);
    const isLast = rules.afterWin === 'ends';
    hand.whenShown(() => (isLast ? endHand(hand) : hand.nextAfter(winners.at(-1)!)), rules.winSeconds, isLast);
  });
}

function payWins(hand: Hand, wins: Wins, winning: WinningTile, huData: (viewer: Seat) => Fields[]): void {
  const { state, tools } = hand;
  const { tile, from, robbed } = winning;
  const debts = [...wins].flatMap(([to, win]) => {
    const payers = state.othersAfter(to).filter(payer => !wins.has(payer));
    return payers.map(payer => ({ from: payer, to, coins: tools.rules.owes(state, payer, to, win, winning) * state.scoreBase }));
  });
  tools.ledger.pay(debts, { reason: ScoreReason.WIN, tile, paoSeat: from?.index, wins: huData });
  if (from && !robbed && tools.rules.transfersKong) passOnKong(hand, [...wins.keys()], from, tile);
  state.openKong = undefined;
}

function takeWinningTile({ state }: Hand, winner: Seat, { tile, from, robbed }: WinningTile): void {
  if (!from) {
    removeTile(winner.standing, tile);
    winner.drawn = NO_TILE;
    state.show(tile);
  } else if (robbed) {
    const kong = from.melds.find(meld => meld.type === 'kong' && meld.tile === tile)!;
    Object.assign(kong, { type: 'peng', kon: undefined });
  } else {
    from.river.pop();
  }
}

/** Whoever deals in right after a kong hands its money over to the winners. */
function passOnKong({ state, tools }: Hand, winners: readonly Seat[], from: Seat, tile: number): void {
  const { openKong } = state;
  if (openKong?.seat !== from || openKong.gain < 0) return;
  const coins = from.kongGains[openKong.gain]!.reduce((sum, gain) => sum + gain.coins, 0);
  from.kongGains[openKong.gain] = [];
  const share = Math.floor(coins / winners.length);
  const debts = winners.map((to, i) => ({ from, to, coins: i === 0 ? coins - share * (winners.length - 1) : share }));
  tools.ledger.pay(debts, { reason: ScoreReason.TRANSFER, tile });
}
