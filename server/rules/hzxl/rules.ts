import { tileSuit } from '../../../src/mahjong/model/def/MahjongDef';
import { HZXLRuleSlot, HZXLWinMode as Mode, RED_DRAGONS } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import { fairPlayer } from '../../bots/fairPlayer';
import type { HandState } from '../../table/HandState';
import { NO_TILE, type Seat } from '../../table/Seat';
import { commonRules } from '../commonRules';
import type { CallData, GameRules, Meld, Waits, WinningTile } from '../GameRules';
import { countOf, suitedTiles } from '../tiles';
import { change, completes, isComplete, judge, sortHand, type SortedHand, waitsOf, WILD } from './judge';
import { HEAVENLY_WORTH, KONG_MONEY, MAX_MULTI, MODE_MULTIPLIER, RULE_SLOTS, WILD_DISCARD_MULTIPLIER } from './settings';
import { suggestFans } from './suggestFans';

/** Red-dragon blood-flow: three suits and six wild dragons, everybody plays on after a win. */
export const hzxlRules: GameRules = {
  ...commonRules,
  gameType: 'mjhzxl',
  bot: fairPlayer({ wild: WILD, wildCopies: RED_DRAGONS, sevenPairs: true }),
  maxMulti: MAX_MULTI,
  endsRequest: ['pbhzxl.HZXLOutZhongAck'],

  property() {
    const slots: Record<number, number> = { ...RULE_SLOTS, [HZXLRuleSlot.RuleMaxMulti]: MAX_MULTI };
    return Array.from({ length: HZXLRuleSlot.RuleEnd }, (_, slot) => slots[slot] ?? 0).join(',');
  },

  tiles: () => [...suitedTiles(), ...Array.from({ length: RED_DRAGONS }, () => WILD)],

  discards(seat) {
    if (seat.wins > 0 && seat.drawn !== NO_TILE) return [seat.drawn];
    const kinds = [...new Set(seat.standing)];
    const missing = kinds.filter(tile => tileSuit(tile) === seat.missingSuit);
    return missing.length > 0 ? missing : kinds;
  },

  kongs(hand, seat) {
    if (hand.wall.length === 0) return [];
    return [...new Set(seat.standing)].filter(tile => {
      const peng = seat.melds.find(meld => meld.type === 'peng' && meld.tile === tile);
      if (!isMeldable(seat, tile) || (!peng && countOf(seat.standing, tile) < 4)) return false;
      return seat.wins === 0 || (tile === seat.drawn && keepsWaits(seat, tile));
    });
  },

  mayPeng: (seat, tile) => isMeldable(seat, tile) && seat.wins === 0 && countOf(seat.standing, tile) >= 2,

  mayKong(hand, seat, tile) {
    if (hand.wall.length === 0 || !isMeldable(seat, tile) || countOf(seat.standing, tile) < 3) return false;
    return seat.wins === 0 || keepsWaits(seat, tile);
  },

  isUnclaimable: tile => tile === WILD,

  win(hand, seat, winning) {
    const { tile, from } = winning;
    const sorted = sortHand(seat.standing, seat.melds, seat.missingSuit);
    if (!from) change(sorted, tile, -1);
    if (!completes(sorted, tile)) return undefined;
    const waits = waitsOf(sorted).length;
    change(sorted, tile, 1);
    const mode = modeOf(hand, seat, winning);
    const lastCopy = hand.shownOf(tile) === (from ? 4 : 3);
    const { fans, worth } = judge(sorted, { tile, onDiscard: from !== undefined, lastCopy, earthly: mode === Mode.WIN_MODE_DIHU, waits });
    const total = (worth + (mode === Mode.WIN_MODE_TIANHU ? HEAVENLY_WORTH : 0)) * MODE_MULTIPLIER[mode]!;
    return { multi: capped(hand, total, seat.wildDiscards), types: [...fans, mode], mode, gen: genOf(sorted) };
  },

  callData(hand, seat) {
    const sorted = sortHand(seat.standing, seat.melds, seat.missingSuit);
    // Thrown, a wild tile doubles the wins to come. The client takes the same numbers for the worth of a win it could have now.
    const forThrownWild = isComplete(sorted) ? 0 : 1;
    const data: CallData = {};
    for (const discard of hzxlRules.discards(seat)) {
      change(sorted, discard, -1);
      const wins = winsOf(hand, sorted, seat.wildDiscards + (discard === WILD ? forThrownWild : 0));
      if (wins) data[discard] = { call_tiles: wins };
      change(sorted, discard, 1);
    }
    return data;
  },

  waits: (hand, seat) => winsOf(hand, sortHand(seat.standing, seat.melds, seat.missingSuit), seat.wildDiscards),

  kongMoney: kon => KONG_MONEY[kon],

  suggestFans: seat => suggestFans(seat.standing, seat.melds, seat.missingSuit),

  discardAnswer(hand, seat, tile) {
    if (tile !== WILD) return undefined;
    const count = seat.wildDiscards;
    return { name: 'pbhzxl.HZXLOutZhongAck', fields: { seat: seat.index, count, multi: WILD_DISCARD_MULTIPLIER ** count } };
  },
};

const isMeldable = (seat: Seat, tile: number) => tile !== WILD && tileSuit(tile) !== seat.missingSuit;

function capped(hand: HandState, worth: number, wildDiscards: number): number {
  return Math.min(hand.maxMulti, worth * WILD_DISCARD_MULTIPLIER ** wildDiscards);
}

/** What a hand of 13 wins on, as if somebody discarded it; none when it isn't ready. */
function winsOf(hand: HandState, sorted: SortedHand, wildDiscards: number): Waits | undefined {
  const waits = waitsOf(sorted);
  if (waits.length === 0) return undefined;
  const wins: Waits = {};
  for (const tile of [...waits, WILD]) {
    change(sorted, tile, 1);
    const winning = { tile, onDiscard: tile !== WILD, lastCopy: hand.shownOf(tile) === 3, earthly: false, waits: waits.length };
    const { fans, worth } = judge(sorted, winning);
    wins[tile] = { multi: capped(hand, worth, wildDiscards), hu_types: fans };
    change(sorted, tile, -1);
  }
  return wins;
}

function modeOf(hand: HandState, seat: Seat, { from, robbed }: WinningTile): number {
  const untouched = !hand.melded && seat.wins === 0;
  if (!from) {
    if (untouched && seat === hand.dealer && hand.discardCount === 0) return Mode.WIN_MODE_TIANHU;
    if (untouched && seat !== hand.dealer && !seat.hasDiscarded) return Mode.WIN_MODE_DIHU;
    if (hand.openKong?.seat === seat) return Mode.WIN_MODE_GANGHUA;
    return hand.wall.length === 0 ? Mode.WIN_MODE_HAIDILAO : Mode.WIN_MODE_ZIMO;
  }
  if (untouched && from === hand.dealer && hand.discardCount === 1) return Mode.WIN_MODE_DIHU;
  if (robbed) return Mode.WIN_MODE_QIANGGANG;
  if (hand.openKong?.seat === from) return Mode.WIN_MODE_GANGPAO;
  return hand.wall.length === 0 ? Mode.WIN_MODE_HAIDIPAO : Mode.WIN_MODE_DIANPAO;
}

function genOf(sorted: SortedHand): number {
  let gen = sorted.kongs;
  for (const suit of sorted.suits) {
    suit.standing.forEach((count, rank) => {
      if (count + 3 * ((suit.melds >> rank) & 1) === 4) gen++;
    });
  }
  return gen;
}

/** After a win a seat may make a kong only if it goes on waiting for the same tiles. */
function keepsWaits(seat: Seat, tile: number): boolean {
  const before = [...seat.standing];
  if (seat.drawn !== NO_TILE) before.splice(before.indexOf(seat.drawn), 1);
  const rest = seat.standing.filter(other => other !== tile);
  const melds: Meld[] = [...seat.melds.filter(meld => meld.tile !== tile), { type: 'kong', tile, concealed: true, from: seat.index }];
  // the kong's own tile can't come any more, whether the hand waited for it or not
  const waits = (standing: number[], made: readonly Meld[]) =>
    waitsOf(sortHand(standing, made, seat.missingSuit)).filter(wait => wait !== tile);
  const [wanted, kept] = [waits(before, seat.melds), waits(rest, melds)];
  return kept.length > 0 && kept.length === wanted.length && kept.every(wait => wanted.includes(wait));
}
