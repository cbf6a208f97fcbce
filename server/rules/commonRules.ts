import { KonType, ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import { RuleSlot } from '../../src/mahjong/model/games/ruleSlots';
import type { HandState } from '../table/HandState';
import type { GameRules } from './GameRules';
import type { KongMoney } from './values';

/** What a kong earns in score bases; one made with a discard differs from game to game. */
export function kongMoney(kon: KonType, exposed = 2, others = 0): KongMoney | undefined {
  if (kon === KonType.AN) return { reason: ScoreReason.CONCEALED_KONG, multi: 2, payers: 'everybody' };
  if (kon === KonType.BU) return { reason: ScoreReason.ADDED_KONG, multi: 1, payers: 'everybody' };
  return kon === KonType.ZHI ? { reason: ScoreReason.EXPOSED_KONG, multi: exposed, payers: 'discarder', others } : undefined;
}

/** What most games share. A game spreads it and says where it differs. */
export const commonRules = {
  discardSeconds: 15,
  claimSeconds: 10,
  winSeconds: 8,
  baseFactor: 1,
  opening: ['exchange', 'missingSuit'],
  exchanged: 3,
  reserved: 0,
  afterWin: 'playsOn',
  ting: 'never',
  pengDeclares: false,
  transfersKong: true,
  endSteps: ['refunds', 'readyCheck'],
  endsRequest: [],

  staysInHand: () => true,
  isUnclaimable: () => false,
  suggestFans: () => [],
  kongMoney: kon => kongMoney(kon),
  /** The discarder pays alone, or everybody else for a self-drawn tile. */
  owes: (_hand, payer, _winner, { multi }, { from }) => (!from || from === payer ? multi : 0),
  nextDealer: ({ dealer, seats }) => (dealer.index + 1) % seats.length,

  afterDraw: (_hand, _seat, next) => next(),
  afterDiscard: (_hand, _seat, _tile, next) => next(),
  afterMeld: (_hand, _seat, _meld, next) => next(),
  beforePay: (_hand, _wins, _winning, next) => next(),
  beforeResult: (_hand, next) => next(),
} satisfies Partial<GameRules>;

/** The rule text: the clocks, then what the game names; all other slots are 0. */
export function ruleText(slots: Readonly<Record<number, number | undefined>>, length: number): string {
  const clocks = { [RuleSlot.RULE_DISCARDTIME]: commonRules.discardSeconds, [RuleSlot.RULE_WAITTIME]: commonRules.claimSeconds };
  const all: typeof slots = { ...clocks, ...slots };
  return Array.from({ length }, (_, slot) => all[slot] ?? 0).join(',');
}

/** The first winner deals, or who threw the tile on which several won; the same dealer when nobody did. */
export function winnerDeals({ firstWin, dealer }: HandState): number {
  if (!firstWin) return dealer.index;
  const { winners, from } = firstWin;
  return (from && winners.length > 1 ? from : winners[0]!).index;
}
