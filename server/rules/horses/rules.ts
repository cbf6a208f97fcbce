import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import { MahjongDZRuleConfig, MahjongTDHRuleConfig } from '../../../src/mahjong/model/games/RuleOptions';
import { fairPlayer } from '../../bots/fairPlayer';
import type { Seat } from '../../table/Seat';
import { commonRules, kongMoney, ruleText, winnerDeals } from '../commonRules';
import { callDataOf, waitsOf, withoutTile } from '../completion';
import type { GameRules, RoomOptions } from '../GameRules';
import { withDefaults } from '../roomOptions';
import { runsFor, tilePlay } from '../tilePlay';
import { suitedTiles } from '../tiles';
import { DAZHONG_FANS, type HorseFans, HORSES_FORM, judge, PUSH_DOWN_FANS, winsOf } from './fans';
import { owedFor } from './horses';

const WILD = MahjongDef.HONGZHONGHUN_TILE_ID;
const WILD_COPIES = 4;
const RULE_SLOTS = 32;

const bot = fairPlayer({ ...HORSES_FORM, wildCopies: WILD_COPIES });
const play = tilePlay(WILD, holding => waitsOf(holding, HORSES_FORM));

/** A dragon goes only when nothing else is left. */
function discards(seat: Seat): number[] {
  const tiles = play.discards(seat);
  const plain = tiles.filter(tile => tile !== WILD);
  return plain.length > 0 ? plain : tiles;
}

/** What both games with horses share: four wild dragons, and the first win ends the hand. */
function horseRules(fans: HorseFans) {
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
      return judge(from ? seat : withoutTile(seat, tile), { tile, afterKong, robbed }, fans);
    },
    callData: (_hand, seat) => callDataOf(seat, discards(seat), rest => winsOf(rest, fans)),
    waits: (_hand, seat) => winsOf(seat, fans),
    kongMoney: kon => kongMoney(kon, 3),
    owes: (_hand, payer, _winner, win, { from, robbed }) => (!from || from === payer ? owedFor(win, 0, robbed) : 0),
  } satisfies Partial<GameRules>;
}

export function pushDownRules(chosen: RoomOptions = {}): GameRules {
  const { difen, maima, hzlz } = withDefaults(MahjongTDHRuleConfig, chosen);
  return {
    ...horseRules(PUSH_DOWN_FANS),
    gameType: 'mjtdh',
    stake: 20,
    property: scoreBase => ruleText({ 10: chosen.difen ? difen : scoreBase, 20: maima, 21: hzlz }, RULE_SLOTS),
    nextDealer: hand => (hand.firstWin || hzlz ? winnerDeals(hand) : commonRules.nextDealer(hand)),
  };
}

export function dazhongRules(chosen: RoomOptions = {}): GameRules {
  const { difen, zhongpai } = withDefaults(MahjongDZRuleConfig, chosen);
  return {
    ...horseRules(DAZHONG_FANS),
    gameType: 'mjdz',
    stake: 25,
    ting: 'may',
    property: scoreBase => ruleText({ 10: chosen.difen ? difen : scoreBase, 20: zhongpai }, RULE_SLOTS),
    runs: runsFor,
    nextDealer: winnerDeals,
  };
}
