import { ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import type { Win, WinningTile } from '../rules/GameRules';
import { removeTile } from '../rules/tiles';
import type { Hand } from './Hand';
import { NO_TILE, type Seat } from './Seat';

/** Announces the wins on one tile, pays them and lets the seat after the last winner go on. */
export function settleWins(hand: Hand, wins: ReadonlyMap<Seat, Win>, { tile, from, robbed }: WinningTile): void {
  const { state } = hand;
  const { announcer, ledger } = hand.tools;
  const winners = [...wins.keys()];
  const paoSeat = from?.index ?? -1;
  takeWinningTile(hand, winners[0]!, { tile, from, robbed });
  for (const seat of winners) seat.wins++;
  if (from) from.dealtIn += winners.length;

  const huData = (viewer: Seat) =>
    [...wins].map(([seat, { gen, multi, types }]) => ({
      seat: seat.index,
      gen,
      multi,
      hu_types: types,
      tiles: viewer === seat ? [...seat.standing, tile] : [],
    }));
  announcer.tellAll(state.seats, 'pbmj.MJHuAck', viewer => ({ pao_seat: paoSeat, tile, hu_data: huData(viewer) }));

  const debts = winners.flatMap(to => {
    const payers = from ? [from] : state.othersAfter(to);
    return payers.map(payer => ({ from: payer, to, coins: wins.get(to)!.multi * state.scoreBase }));
  });
  ledger.pay(debts, { reason: ScoreReason.WIN, tile, paoSeat, wins: huData });
  if (from && !robbed) passOnKong(hand, winners, from, tile);
  state.openKong = undefined;
  hand.whenShown(() => hand.nextAfter(winners.at(-1)!));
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
