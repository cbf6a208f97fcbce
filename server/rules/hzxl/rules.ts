import { WinMode } from '../../../src/mahjong/model/def/TableNumbers';
import { RED_DRAGONS } from '../../../src/mahjong/model/def/wildTiles';
import { BloodRuleSlot } from '../../../src/mahjong/model/games/ruleSlots';
import { fairPlayer } from '../../bots/fairPlayer';
import type { HandState } from '../../table/HandState';
import { commonRules, ruleText } from '../commonRules';
import type { GameRules } from '../GameRules';
import type { CallData, Waits } from '../values';
import { tilePlay } from '../tilePlay';
import { suitedTiles } from '../tiles';
import { winModeOf } from '../winMode';
import { change, completes, isComplete, judge, sortHand, type SortedHand, waitsOf, WILD } from './judge';
import { HEAVENLY_WORTH, MAX_MULTI, MODE_MULTIPLIER, RULE_SLOTS, WILD_DISCARD_MULTIPLIER } from './settings';
import { suggestFans } from './suggestFans';

/** Red-dragon blood-flow: three suits and six wild dragons, everybody plays on after a win. */
export const hzxlRules: GameRules = {
  ...commonRules,
  ...tilePlay(WILD, ({ standing, melds, missingSuit }) => waitsOf(sortHand(standing, melds, missingSuit))),
  gameType: 'mjhzxl',
  bot: fairPlayer({ wild: WILD, wildCopies: RED_DRAGONS, sevenPairs: true }),
  maxMulti: MAX_MULTI,
  endsRequest: ['pbhzxl.HZXLOutZhongAck'],

  property: () => ruleText(RULE_SLOTS, BloodRuleSlot.RuleEnd),

  tiles: () => [...suitedTiles(), ...Array.from({ length: RED_DRAGONS }, () => WILD)],

  win(hand, seat, winning) {
    const { tile, from } = winning;
    const sorted = sortHand(seat.standing, seat.melds, seat.missingSuit);
    if (!from) change(sorted, tile, -1);
    if (!completes(sorted, tile)) return undefined;
    const waits = waitsOf(sorted);
    change(sorted, tile, 1);
    const mode = winModeOf(hand, seat, winning);
    const lastCopy = hand.shownOf(tile) === (from ? 4 : 3);
    const { fans, worth } = judge(sorted, { tile, onDiscard: from !== undefined, lastCopy, earthly: mode === WinMode.EARTHLY, waits });
    const total = (worth + (mode === WinMode.HEAVENLY ? HEAVENLY_WORTH : 0)) * MODE_MULTIPLIER[mode]!;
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

  suggestFans: seat => suggestFans(seat.standing, seat.melds, seat.missingSuit),

  discardAnswer(hand, seat, tile) {
    if (tile !== WILD) return undefined;
    const count = seat.wildDiscards;
    return { name: 'pbhzxl.HZXLOutZhongAck', fields: { seat: seat.index, count, multi: WILD_DISCARD_MULTIPLIER ** count } };
  },
};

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
    const winning = { tile, onDiscard: tile !== WILD, lastCopy: hand.shownOf(tile) === 3, earthly: false, waits };
    const { fans, worth } = judge(sorted, winning);
    wins[tile] = { multi: capped(hand, worth, wildDiscards), hu_types: fans };
    change(sorted, tile, -1);
  }
  return wins;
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
