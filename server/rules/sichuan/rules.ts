import { MahjongCDXLRuleConfig, MahjongCDXZRuleConfig } from '../../../src/mahjong/model/games/RuleOptions';
import { BloodRuleSlot as Slot } from '../../../src/mahjong/model/games/ruleSlots';
import { fairPlayer } from '../../bots/fairPlayer';
import type { HandState } from '../../table/HandState';
import type { Seat } from '../../table/Seat';
import { commonRules, kongMoney, ruleText, winnerDeals } from '../commonRules';
import { callDataOf, type Holding, waitsOf, withoutTile } from '../completion';
import type { EndStep, GameRules } from '../GameRules';
import type { RoomOptions, Waits } from '../values';
import { withDefaults } from '../roomOptions';
import { tilePlay } from '../tilePlay';
import { countOf, suitedTiles } from '../tiles';
import { winModeOf } from '../winMode';
import { judge, SICHUAN_FORM, type SichuanSettings, winsOf } from './fans';
import { bloodBattleSettings, bloodFlowSettings } from './settings';

/** What the options of a room decide besides the worth of wins. */
interface Course {
  settings: SichuanSettings;
  exchange: boolean;
  twoSuits: boolean;
  /** After a kong made with a discard, who threw it pays alone for a win on the replacement. */
  giverPays: boolean;
  /** All others pay 1 for a kong made with a discard. */
  othersPayKong: boolean;
  /** Who waits only for tiles that can't come isn't ready. */
  deadWaitsCount: boolean;
  refunds: boolean;
  readyCheck: boolean;
  /** The options in the rule text, by their slots. */
  slots: Readonly<Record<number, number | undefined>>;
}

const bot = fairPlayer({ ...SICHUAN_FORM, wildCopies: 0 });
const play = tilePlay(SICHUAN_FORM.wild, holding => waitsOf(holding, SICHUAN_FORM));

/** What both Sichuan games share. */
function sichuanRules(course: Course) {
  const { settings } = course;
  const wins = (hand: HandState, holding: Holding): Waits | undefined => winsOf(holding, tile => hand.shownOf(tile), settings);
  /** Who alone pays for a self-drawn win of the seat. */
  const giverOf = ({ openKong }: HandState, seat: Seat) =>
    course.giverPays && openKong?.seat === seat && openKong.from !== seat ? openKong.from : undefined;
  const endSteps: EndStep[] = ['flowerPigs'];
  if (course.refunds) endSteps.push('refunds');
  if (course.readyCheck) endSteps.push('readyCheck');

  return {
    ...commonRules,
    ...play,
    bot,
    maxMulti: settings.maxMulti,
    opening: [...(course.exchange ? ['exchange' as const] : []), course.twoSuits ? 'noMissingSuit' : 'missingSuit'],
    endSteps,
    nextDealer: winnerDeals,
    property: () => ruleText(course.slots, Slot.RuleEnd),
    tiles: () => suitedTiles().slice(course.twoSuits ? 36 : 0),

    win(hand, seat, winning) {
      const { tile, from } = winning;
      const lastCopy = hand.shownOf(tile) === (from ? 4 : 3);
      const paidByGiver = !from && giverOf(hand, seat) !== undefined;
      const won = { tile, mode: winModeOf(hand, seat, winning), selfDrawn: !from, lastCopy, paidByGiver };
      return judge(from ? seat : withoutTile(seat, tile), won, settings);
    },

    callData: (hand, seat) => callDataOf(seat, play.discards(seat), rest => wins(hand, rest)),

    waits(hand, seat) {
      if (seat.hasLeftPlay) return undefined;
      const waits = wins(hand, seat);
      const canCome = (tile: string) => hand.shownOf(Number(tile)) + countOf(seat.standing, Number(tile)) < 4;
      return course.deadWaitsCount || (waits && Object.keys(waits).some(canCome)) ? waits : undefined;
    },

    kongMoney: kon => kongMoney(kon, 2, course.othersPayKong ? 1 : 0),

    owes(hand, payer, winner, win, winning) {
      const giver = winning.from ?? giverOf(hand, winner);
      return !giver || giver === payer ? win.multi : 0;
    },
  } satisfies Partial<GameRules>;
}

/** Everybody plays on after a win. */
export function bloodFlowRules(chosen: RoomOptions = {}): GameRules {
  const o = withDefaults(MahjongCDXLRuleConfig, chosen);
  const rules = sichuanRules({
    settings: bloodFlowSettings(chosen),
    exchange: Boolean(o.huansz),
    twoSuits: false,
    giverPays: Boolean(o.wanfa),
    othersPayKong: Boolean(o.chagua),
    deadWaitsCount: true,
    refunds: Boolean(o.tuiyu),
    readyCheck: true,
    slots: {
      [Slot.RuleSwapTile]: o.huansz ? 3 : 0,
      [Slot.RuleZiMoJiaDi]: o.zimox2,
      [Slot.RuleMaxMulti]: o.fengding,
      [Slot.RuleTianDiHu]: o.tiandihu,
      [Slot.RuleJiangDui19]: o.yaojiu || o.jiangdui,
      [Slot.RuleMQZ]: o.menqing || o.duanyaojiu,
      [Slot.RuleZhuanYu]: o.hjzy,
      [Slot.RuleChaJiao]: 1,
      [Slot.RuleTuiYu]: o.tuiyu,
      [Slot.RuleHaiDi]: 1,
      [Slot.RuleChaGua]: o.chagua,
      [Slot.RuleDianHuaKHSD]: o.wanfa,
    },
  });
  return {
    ...rules,
    gameType: 'mjxl',
    baseFactor: 6,
    transfersKong: Boolean(o.hjzy),
    // the winner plays on without having thrown a tile that tells him what he waits for
    beforePay(hand, wins, { tile, from }, next) {
      if (!from) for (const seat of wins.keys()) hand.tellWaits(seat, tile);
      next();
    },
  };
}

/** Who wins leaves play, until one seat is left. Coin rooms play with three suits, friend rooms with what their maker chose. */
export function bloodBattleRules(chosen: RoomOptions = { liangmen: 0 }): GameRules {
  const o = withDefaults(MahjongCDXZRuleConfig, chosen);
  const rules = sichuanRules({
    settings: bloodBattleSettings(chosen),
    exchange: Boolean(o.huansz),
    twoSuits: Boolean(o.liangmen),
    giverPays: Boolean(o.diankhsdp),
    othersPayKong: Boolean(o.chagua),
    deadWaitsCount: !o.sijbsj,
    refunds: Boolean(o.tuiyu),
    readyCheck: Boolean(o.chajiao),
    slots: {
      [Slot.RuleSwapTile]: o.huansz ? 3 : 0,
      [Slot.RuleZiMoJiaDi]: o.zimojd,
      [Slot.RuleMaxMulti]: o.maxmulti,
      [Slot.RuleTianDiHu]: o.tiandihu,
      [Slot.RuleJiangDui19]: o.jiangdui19,
      [Slot.RuleMQZ]: o.mqzz,
      [Slot.RuleYiTiaoLong]: o.yitiaolong,
      [Slot.RuleJiaXinHu]: o.jiaxw,
      [Slot.RuleKaBianZhang]: o.kabianz,
      [Slot.RuleZhuanYu]: o.zhuanyu,
      [Slot.RuleChaJiao]: o.chajiao,
      [Slot.RuleTuiYu]: o.tuiyu,
      [Slot.RuleHaiDi]: o.haidi,
      [Slot.RuleLiangMen]: o.liangmen,
      [Slot.RuleSiBSJ]: o.sijbsj,
      [Slot.RuleChaGua]: o.chagua,
      [Slot.RuleDianHuaKHSD]: o.diankhsdp,
    },
  });
  return { ...rules, gameType: 'mjsc', baseFactor: 14, afterWin: 'leaves', transfersKong: Boolean(o.zhuanyu) };
}
