import { fairPlayer } from '../../bots/fairPlayer';
import type { Seat } from '../../table/Seat';
import { commonRules, kongMoney, ruleText, winnerDeals } from '../commonRules';
import { callDataOf, type Holding, isComplete, waitsOf, withTile } from '../completion';
import type { WinForm } from '../distance';
import type { GameRules, RoomOptions, Waits } from '../GameRules';
import { tilePlay } from '../tilePlay';
import { runsWith, suitedTiles } from '../tiles';

const FORM: WinForm = { wild: -1, sevenPairs: false };
const RULE_SLOTS = 20;
const PLAIN = 201;

const bot = fairPlayer({ ...FORM, wildCopies: 0 });
const play = tilePlay(FORM.wild, holding => waitsOf(holding, FORM));

const isClosed = ({ melds }: Seat) => melds.length === 0;

function winsOf(holding: Holding): Waits | undefined {
  const waits = waitsOf(holding, FORM);
  return waits.length > 0 ? Object.fromEntries(waits.map(tile => [tile, { multi: 1, hu_types: [PLAIN] }])) : undefined;
}

/** Harbin: the first win ends the hand and all others pay for it. */
export function harbinRules({ fengding = 64, mobao = 1, baozhongbao = 1, guadafeng = 1 }: RoomOptions = {}): GameRules {
  const maxMulti = fengding || Infinity;
  return {
    ...commonRules,
    ...play,
    gameType: 'mjhaeb',
    bot,
    stake: 12,
    maxMulti,
    opening: [],
    afterWin: 'ends',
    ting: 'must',
    transfersKong: false,
    endSteps: [],
    nextDealer: winnerDeals,
    property: () => ruleText({ 5: fengding, 6: mobao, 7: baozhongbao, 8: guadafeng }, RULE_SLOTS),
    tiles: suitedTiles,
    runs: (seat, tile) => (seat.isLocked ? [] : runsWith(seat.standing, tile)),

    win(_hand, seat, { tile, from }) {
      const isWin = isComplete(from ? withTile(seat, tile) : seat, FORM);
      return isWin ? { multi: from ? 1 : 2, types: [PLAIN], mode: 0, gen: 0 } : undefined;
    },
    callData: (_hand, seat) => callDataOf(seat, play.discards(seat), winsOf),
    waits: (_hand, seat) => winsOf(seat),
    kongMoney: kon => kongMoney(kon, 3),

    /** Everybody pays; who dealt in, sits against the dealer or has nothing on the table pays double for each. */
    owes({ dealer }, payer, winner, { multi }, { from }) {
      const doubles = [payer === from, payer === dealer || winner === dealer, isClosed(payer)].filter(Boolean).length;
      return Math.min(maxMulti, multi * 2 ** doubles);
    },
  };
}
