import { owedFor } from '../../../src/mahjong/model/games/payment';
import { MahjongHaebRuleConfig } from '../../../src/mahjong/model/games/RuleOptions';
import { HarbinRuleSlot as Slot } from '../../../src/mahjong/model/games/ruleSlots';
import { harbinTimes } from '../../../src/mahjong/variants/haeb/harbinTimes';
import { fairPlayer } from '../../bots/fairPlayer';
import { commonRules, kongMoney, ruleText, winnerDeals } from '../commonRules';
import { callDataOf, withoutTile } from '../completion';
import type { GameRules } from '../GameRules';
import type { RoomOptions } from '../values';
import { withDefaults } from '../roomOptions';
import { runsFor, tilePlay } from '../tilePlay';
import { suitedTiles } from '../tiles';
import { BaoKeeper } from './BaoKeeper';
import { HAEB_FORM, isDoorOpen, readyWaits } from './conditions';
import { type HaebSettings, judge, winsOf } from './ways';

const bot = fairPlayer({ ...HAEB_FORM, wildCopies: 0 });
const play = tilePlay(HAEB_FORM.wild, readyWaits);

/** Harbin: the first win ends the hand and all others pay for it. */
export function harbinRules(chosen: RoomOptions = {}): GameRules {
  const { fengding, mobao, baozhongbao, guadafeng } = withDefaults(MahjongHaebRuleConfig, chosen);
  const bao = new BaoKeeper((seat, tile) => judge(seat, { tile, selfDrawn: true, taken: true }, settings));
  const settings: HaebSettings = { greatWind: Boolean(guadafeng), baoInBao: Boolean(baozhongbao) };
  const maxMulti = fengding || Infinity;
  return {
    ...commonRules,
    ...play,
    gameType: 'mjhaeb',
    bot,
    baseFactor: 7,
    maxMulti,
    opening: [],
    afterWin: 'ends',
    ting: 'must',
    pengDeclares: true,
    transfersKong: false,
    endSteps: [],
    nextDealer: winnerDeals,
    property: () =>
      ruleText(
        { [Slot.RULE_FENGDING]: fengding, [Slot.RuleMoBao]: mobao, [Slot.RuleBaoZhongBao]: baozhongbao, [Slot.RuleGuaDaFeng]: guadafeng },
        Slot.RuleEnd,
      ),
    tiles: suitedTiles,
    runs: runsFor,

    win: (_hand, seat, { tile, from, robbed }) =>
      judge(from ? seat : withoutTile(seat, tile), { tile, selfDrawn: !from, robbed, bao: bao.knownTo(seat) }, settings),
    callData: (_hand, seat) => callDataOf(seat, play.discards(seat), winsOf),
    waits: (_hand, seat) => winsOf(seat),
    kongMoney: kon => kongMoney(kon, 3),

    owes({ dealer }, payer, winner, { multi }, { from, robbed }) {
      const withDealer = payer === dealer || winner === dealer;
      return owedFor(multi, harbinTimes({ dealtIn: payer === from, robbed, withDealer, doorOpen: isDoorOpen(payer) }), maxMulti);
    },

    afterDiscard: (hand, seat, _tile, next) => (mobao ? bao.afterDiscard(hand, seat, next) : next()),
    beforePay: (hand, _wins, _winning, next) => bao.tellEverybody(hand, next),
    beforeResult: (hand, next) => bao.tellEverybody(hand, next),
  };
}
