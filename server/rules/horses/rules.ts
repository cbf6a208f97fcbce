import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import { owedFor } from '../../../src/mahjong/model/games/payment';
import { MahjongDZRuleConfig, MahjongTDHRuleConfig } from '../../../src/mahjong/model/games/RuleOptions';
import { HorseRuleSlot as Slot, RULE_DECLARED_TIMES } from '../../../src/mahjong/model/games/ruleSlots';
import { addsHorse, HORSE_TILE, horseHits } from '../../../src/mahjong/variants/horses/horseTiles';
import { horseTimes } from '../../../src/mahjong/variants/horses/horseTimes';
import { fairPlayer } from '../../bots/fairPlayer';
import { NO_TILE, type Seat } from '../../table/Seat';
import { commonRules, kongMoney, ruleText, winnerDeals } from '../commonRules';
import { callDataOf, waitsOf, withoutTile, withTile } from '../completion';
import type { Hand } from '../../table/Hand';
import type { GameRules } from '../GameRules';
import type { RoomOptions } from '../values';
import { withDefaults } from '../roomOptions';
import { runsFor, tilePlay } from '../tilePlay';
import { removeTile, suitedTiles } from '../tiles';
import { DAZHONG_FANS, DECLARED_TIMES, type HorseFans, HORSES_FORM, judge, PUSH_DOWN_FANS, winsOf } from './fans';
import { heldHits, hitTilesOf, horsesOf } from './horses';

const WILD = MahjongDef.HONGZHONGHUN_TILE_ID;
const WILD_COPIES = 4;
const HORSE_COPIES = 4;

const bot = fairPlayer({ ...HORSES_FORM, wildCopies: WILD_COPIES });
const play = tilePlay(WILD, holding => waitsOf(holding, HORSES_FORM));

/** A dragon goes only when nothing else is left. */
function discards(seat: Seat): number[] {
  const tiles = play.discards(seat);
  const plain = tiles.filter(tile => tile !== WILD);
  return plain.length > 0 ? plain : tiles;
}

/** What both games with horses share: four wild dragons, and the first win ends the hand. `hitsOf` tells how many tiles multiply a win. */
function horseRules(fans: HorseFans, hitsOf: (winner: Seat) => number) {
  return {
    ...commonRules,
    ...play,
    discards,
    bot,
    winSeconds: 20,
    maxMulti: Infinity,
    opening: [],
    afterWin: 'ends',
    transfersKong: false,
    endSteps: [],
    tiles: () => [...suitedTiles(), ...Array.from({ length: WILD_COPIES }, () => WILD)],

    win(hand, seat, { tile, from, robbed }) {
      const afterKong = !from && hand.openKong?.seat === seat;
      return judge(from ? seat : withoutTile(seat, tile), { tile, afterKong, robbed, declared: seat.hasDeclared }, fans);
    },
    callData: (_hand, seat) => callDataOf(seat, discards(seat), rest => winsOf(rest, fans)),
    waits: (_hand, seat) => winsOf(seat, fans),
    kongMoney: kon => kongMoney(kon, 3),
    owes: (_hand, payer, winner, { multi }, { from, robbed }) =>
      !from || from === payer ? owedFor(multi, horseTimes(hitsOf(winner), robbed)) : 0,
  } satisfies Partial<GameRules>;
}

export function pushDownRules(chosen: RoomOptions = {}): GameRules {
  const { difen, maima, hzlz } = withDefaults(MahjongTDHRuleConfig, chosen);
  const common = horseRules(PUSH_DOWN_FANS, () => hits);
  /** Extra horses by seat. */
  const extra = new Map<Seat, number>();
  const extraOf = (seat: Seat) => extra.get(seat) ?? 0;
  let hits = 0;

  function addHorse({ state, tools }: Hand, seat: Seat): void {
    extra.set(seat, extraOf(seat) + 1);
    tools.announcer.tellAll(state.seats, 'pbtdh.TDHMacntAck', { seat: seat.index, ma_cnt: 1, cur_ma_cnt: extraOf(seat) });
  }

  return {
    ...common,
    gameType: 'mjtdh',
    baseFactor: 17,
    reserved: maima,
    property: scoreBase =>
      ruleText(
        { [Slot.RuleDifen]: chosen.difen ? difen : scoreBase, [Slot.RuleMaima]: maima, [Slot.RuleHuangZhuangLianZhuang]: hzlz },
        Slot.RuleEnd,
      ),
    tiles: () => [...common.tiles(), ...Array.from({ length: HORSE_COPIES }, () => HORSE_TILE)],
    staysInHand: tile => tile !== HORSE_TILE,
    endsRequest: ['pbtdh.TDHPonAck'],
    pengAnswer: (_seat, tile) => ({ name: 'pbtdh.TDHPonAck', fields: { jiama: addsHorse(tile) } }),
    nextDealer: hand => (hand.firstWin || hzlz ? winnerDeals(hand) : commonRules.nextDealer(hand)),

    afterDraw(hand, seat, next) {
      if (seat.drawn !== HORSE_TILE) return next();
      removeTile(seat.standing, HORSE_TILE);
      seat.drawn = NO_TILE;
      hand.tools.announcer.tellAll(hand.state.seats, 'pbtdh.TDHBumaAck', { seat: seat.index });
      addHorse(hand, seat);
      hand.whenShown(() => hand.draw(seat, 0));
    },
    afterMeld(hand, seat, { type, tile }, next) {
      if (type === 'kong' || addsHorse(tile)) addHorse(hand, seat);
      next();
    },
    beforePay({ state, tools }, wins, _winning, next) {
      const [first] = wins.keys();
      const tiles = horsesOf(state.wall, maima, extraOf(first!));
      hits = horseHits(tiles).length;
      tools.announcer.tellAll(state.seats, 'pbtdh.TDHPaomaAck', { seat: first!.index, ma_cnt: tiles.length, tiles });
      next();
    },
  };
}

export function dazhongRules(chosen: RoomOptions = {}): GameRules {
  const { difen, zhongpai } = withDefaults(MahjongDZRuleConfig, chosen);
  const hits = new Map<Seat, number>();
  return {
    ...horseRules(DAZHONG_FANS, winner => hits.get(winner) ?? 0),
    gameType: 'mjdz',
    baseFactor: 12,
    ting: 'may',
    property: scoreBase =>
      ruleText(
        { [Slot.RuleDifen]: chosen.difen ? difen : scoreBase, [Slot.RuleZhongPai]: zhongpai, [RULE_DECLARED_TIMES]: DECLARED_TIMES },
        RULE_DECLARED_TIMES + 1,
      ),
    runs: runsFor,
    nextDealer: winnerDeals,

    beforePay({ state, tools: { announcer } }, wins, { tile }, next) {
      const winners = [...wins.keys()];
      const tiles = zhongpai ? hitTilesOf(state.wall, winners[0]!) : [];
      // with nothing to turn over nothing is told
      if (tiles.length === 0) return next();
      const hitTiles = winners.map(winner => heldHits(tiles, withTile(winner, tile)));
      for (const [i, winner] of winners.entries()) hits.set(winner, hitTiles[i]!.length);
      const { index: seat } = winners[0]!;
      announcer.tellAll(state.seats, 'pb.MjdzZhongFanAck', { seat, zhong_fan: hitTiles[0]!.length, tiles, hit_tiles: [...new Set(hitTiles.flat())] }); // prettier-ignore
      for (const [winner, count] of hits)
        announcer.tellAll(state.seats, 'pb.MjdzZhongCntAck', { seat: winner.index, zhong_cnt: count, cur_zhong_cnt: count });
      next();
    },
  };
}
