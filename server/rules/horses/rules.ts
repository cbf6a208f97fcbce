import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import { MahjongDZRuleConfig, MahjongTDHRuleConfig } from '../../../src/mahjong/model/games/RuleOptions';
import { fairPlayer } from '../../bots/fairPlayer';
import type { Seat } from '../../table/Seat';
import { commonRules, kongMoney, ruleText, winnerDeals } from '../commonRules';
import { callDataOf, type Holding, isComplete, waitsOf, withTile } from '../completion';
import type { WinForm } from '../distance';
import type { GameRules, RoomOptions, Waits } from '../GameRules';
import { withDefaults } from '../roomOptions';
import { tilePlay } from '../tilePlay';
import { runsWith, suitedTiles } from '../tiles';

const WILD = MahjongDef.HONGZHONGHUN_TILE_ID;
const WILD_COPIES = 4;
const FORM: WinForm = { wild: WILD, sevenPairs: true };
const RULE_SLOTS = 32;

const bot = fairPlayer({ ...FORM, wildCopies: WILD_COPIES });
const play = tilePlay(WILD, holding => waitsOf(holding, FORM));

function winsOf(holding: Holding): Waits | undefined {
  const waits = waitsOf(holding, FORM);
  return waits.length > 0 ? Object.fromEntries(waits.map(tile => [tile, { multi: 1, hu_types: [0] }])) : undefined;
}

/** A dragon goes only when nothing else is left. */
function discards(seat: Seat): number[] {
  const tiles = play.discards(seat);
  const plain = tiles.filter(tile => tile !== WILD);
  return plain.length > 0 ? plain : tiles;
}

/** What both games with horses share: four wild dragons, and the first win ends the hand. */
const horseRules = {
  ...commonRules,
  ...play,
  bot,
  winSeconds: 20,
  maxMulti: Infinity,
  opening: [],
  afterWin: 'ends',
  transfersKong: false,
  endSteps: [],
  tiles: () => [...suitedTiles(), ...Array.from({ length: WILD_COPIES }, () => WILD)],

  discards,
  win(_hand, seat, { tile, from }) {
    const isWin = isComplete(from ? withTile(seat, tile) : seat, FORM);
    return isWin ? { multi: 1, types: [0], mode: 0, gen: 0 } : undefined;
  },
  callData: (_hand, seat) => callDataOf(seat, discards(seat), winsOf),
  waits: (_hand, seat) => winsOf(seat),
  kongMoney: kon => kongMoney(kon, 3),

  /** Whose kong is robbed pays for all three. */
  owes(hand, payer, winner, win, winning) {
    return commonRules.owes(hand, payer, winner, win, winning) * (winning.robbed ? 3 : 1);
  },
} satisfies Partial<GameRules>;

export function pushDownRules(chosen: RoomOptions = {}): GameRules {
  const { difen, maima, hzlz } = withDefaults(MahjongTDHRuleConfig, chosen);
  return {
    ...horseRules,
    gameType: 'mjtdh',
    stake: 20,
    property: scoreBase => ruleText({ 10: chosen.difen ? difen : scoreBase, 20: maima, 21: hzlz }, RULE_SLOTS),
    nextDealer: hand => (hand.firstWin || hzlz ? winnerDeals(hand) : commonRules.nextDealer(hand)),
  };
}

export function dazhongRules(chosen: RoomOptions = {}): GameRules {
  const { difen, zhongpai } = withDefaults(MahjongDZRuleConfig, chosen);
  return {
    ...horseRules,
    gameType: 'mjdz',
    stake: 25,
    ting: 'may',
    property: scoreBase => ruleText({ 10: chosen.difen ? difen : scoreBase, 20: zhongpai }, RULE_SLOTS),
    runs: (seat, tile) => (seat.isLocked ? [] : runsWith(seat.standing, tile)),
    nextDealer: winnerDeals,
  };
}
