import { MahjongDef, tileId, tileRank, tileSuit } from '../../../src/mahjong/model/def/MahjongDef';
import { HZXLFan as Fan } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import type { Meld } from '../values';
import { setsOf } from '../suitSets';
import { ARRANGED, countFans, type CountedFans, FIXED } from './fans';
import { fansWithin, suitFans } from './suitFans';

export const WILD = MahjongDef.HONGZHONGHUN_TILE_ID;
const HAND_SIZE = 14;
const SUITS = [0, 1, 2] as const;
const NINE_GATES = [3, 1, 1, 1, 1, 1, 1, 1, 3];

/** A hand sorted for judging. Counts may be changed and changed back while trying tiles. */
export interface SortedHand {
  /** `melds` and `kongs` have a bit for each rank; a kong has both. */
  suits: { standing: number[]; melds: number; kongs: number; tiles: number }[];
  wilds: number;
  meldCount: number;
  kongs: number;
  /** Pengs and the kongs others have seen grow from them or from a discard. */
  openMelds: number;
  /** The two suits a win may use. */
  allowed: readonly [number, number];
}

/** How the hand was completed. */
export interface Winning {
  tile: number;
  onDiscard: boolean;
  /** The other three copies lie open on the table. */
  lastCopy: boolean;
  /** Won before the first round was over, by another seat than the dealer. */
  earthly: boolean;
  /** Tiles other than wild ones that the hand waited for. */
  waits: readonly number[];
}

export function sortHand(standing: readonly number[], melds: readonly Meld[], missing: number): SortedHand {
  const suits = SUITS.map(() => ({ standing: [0, 0, 0, 0, 0, 0, 0, 0, 0], melds: 0, kongs: 0, tiles: 0 }));
  const [first, second] = SUITS.filter(suit => suit !== missing);
  const hand = { suits, wilds: 0, meldCount: melds.length, kongs: 0, openMelds: 0, allowed: [first!, second!] as const };
  for (const tile of standing) change(hand, tile, 1);
  for (const meld of melds) {
    const suit = suits[tileSuit(meld.tile)]!;
    suit.melds |= 1 << tileRank(meld.tile);
    suit.tiles += 3;
    if (meld.type === 'kong') {
      suit.kongs |= 1 << tileRank(meld.tile);
      hand.kongs++;
    }
    if (!meld.concealed) hand.openMelds++;
  }
  return hand;
}

/** Adds copies of a tile, or takes them away with a negative count. */
export function change(hand: SortedHand, tile: number, count: number): void {
  if (tile === WILD) hand.wilds += count;
  else {
    const suit = hand.suits[tileSuit(tile)]!;
    suit.standing[tileRank(tile)]! += count;
    suit.tiles += count;
  }
}

/** The hand's 14 tiles make a win. */
export function isComplete(hand: SortedHand): boolean {
  if (!usesAllowedSuits(hand)) return false;
  if (arePairs(hand)) return true;
  for (const [first, second] of splits(hand)) if (fits(hand, 0, first) && fits(hand, 1, second)) return true;
  return false;
}

/** Tiles that would complete a hand of 13, wild ones left out. Kinds that the hand itself holds four times don't count. */
export function waitsOf(hand: SortedHand): number[] {
  if (!usesAllowedSuits(hand) || !completes(hand, WILD)) return [];
  const waits: number[] = [];
  for (const suit of hand.allowed) {
    for (let rank = 0; rank < 9; rank++) {
      const tile = tileId(suit, rank);
      if (heldOf(hand, tile) < 4 && completes(hand, tile)) waits.push(tile);
    }
  }
  return waits;
}

/** The dearest way to read a complete hand. */
export function judge(hand: SortedHand, winning: Winning): CountedFans {
  const fixed = fixedFans(hand, winning);
  let best = arePairs(hand) ? judgePairs(hand, fixed) : undefined;
  for (const [first, second] of splits(hand)) {
    const arranged = judgeSets(hand, winning, fixed, first, second, best?.worth ?? 0);
    if (arranged) best = arranged;
  }
  if (!best) throw new Error('judged a hand that is no win');
  return best;
}

export function completes(hand: SortedHand, tile: number): boolean {
  change(hand, tile, 1);
  const complete = isComplete(hand);
  change(hand, tile, -1);
  return complete;
}

function heldOf(hand: SortedHand, tile: number): number {
  const { standing, melds, kongs } = hand.suits[tileSuit(tile)]!;
  const rank = tileRank(tile);
  return standing[rank]! + 3 * ((melds >> rank) & 1) + ((kongs >> rank) & 1);
}

function usesAllowedSuits(hand: SortedHand): boolean {
  return hand.suits.every((suit, i) => suit.tiles === 0 || hand.allowed.includes(i));
}

/** Ways to share the wild tiles between the two suits: how many tiles each suit then has. */
function* splits(hand: SortedHand): Generator<readonly [number, number]> {
  const tiles = hand.suits[hand.allowed[0]]!.tiles;
  for (let count = tiles; count <= tiles + hand.wilds; count++) {
    if (count % 3 !== 1 && (HAND_SIZE - count) % 3 !== 1) yield [count, HAND_SIZE - count];
  }
}

function fits(hand: SortedHand, place: 0 | 1, tileCount: number): boolean {
  return setsOf(tileCount)?.takes(hand.suits[hand.allowed[place]]!) ?? false;
}

function arePairs(hand: SortedHand): boolean {
  if (hand.meldCount > 0) return false;
  let single = 0;
  for (const suit of hand.suits) for (const count of suit.standing) single += count & 1;
  return single <= hand.wilds;
}

function fixedFans(hand: SortedHand, { tile, lastCopy, earthly }: Winning): number {
  let fans = 0;
  if (hand.meldCount === 4) fans |= FIXED[Fan.WIN_TYPE_JIN_GOU_DIAO];
  if (hand.kongs === 4) fans |= FIXED[Fan.WIN_TYPE_SHI_BA_LUO_HAN];
  if (hand.kongs === 3) fans |= FIXED[Fan.WIN_TYPE_SHI_ER_JIN_CHA];
  if (hand.openMelds === 0) fans |= FIXED[Fan.WIN_TYPE_MEN_QING];
  if (hand.wilds === 0) fans |= FIXED[Fan.WIN_TYPE_SU_HU];
  if (earthly) fans |= FIXED[Fan.WIN_TYPE_DI_HE];
  if (lastCopy && tile !== WILD) fans |= FIXED[Fan.WIN_TYPE_JUE_ZHANG];
  if (hand.meldCount === 0 && waitedOnNineGates(hand, tile)) fans |= FIXED[Fan.WIN_TYPE_JIU_LIAN_BAO_DENG];
  return fans;
}

/** Without the winning tile the hand is 1-1-1-2-3-4-5-6-7-8-9-9-9 of one suit, wild tiles filling gaps. */
function waitedOnNineGates(hand: SortedHand, tile: number): boolean {
  const held = hand.suits.findIndex(suit => suit.tiles + hand.wilds === HAND_SIZE);
  if (held < 0) return false;
  return hand.suits[held]!.standing.every((count, rank) => {
    const won = tile !== WILD && tileSuit(tile) === held && tileRank(tile) === rank ? 1 : 0;
    return count - won <= NINE_GATES[rank]!;
  });
}

function judgeSets(
  hand: SortedHand,
  winning: Winning,
  fixed: number,
  first: number,
  second: number,
  atLeast: number,
): CountedFans | undefined {
  const hasOneWait = winning.waits.length === 1;
  // a wild tile stands for the one that was missing
  const won = winning.tile === WILD && hasOneWait ? winning.waits[0]! : winning.tile;
  const ways = (place: 0 | 1, tileCount: number) => {
    const suit = hand.allowed[place];
    const winRank = tileSuit(won) === suit ? tileRank(won) : -1;
    return suitFans(suit, hand.suits[suit]!, tileCount, winRank);
  };
  const seconds = ways(1, second);
  const always = first === 0 || second === 0 ? ARRANGED[Fan.WIN_TYPE_QIN_YI_SE] : 0;
  const possible = hasOneWait ? -1 : ~(ARRANGED[Fan.WIN_TYPE_KAN_ZHANG] | ARRANGED[Fan.WIN_TYPE_BIAN_ZHANG]);
  let best: CountedFans | undefined;
  for (const a of ways(0, first)) {
    for (const b of seconds) {
      const triplets = a.triplets + b.triplets;
      const claimed = winning.onDiscard && (a.wonTriplet || b.wonTriplet) ? 1 : 0;
      let fans = always | (((a.all & b.all) | a.any | b.any) & possible) | concealedFans(triplets - hand.openMelds - claimed);
      if (triplets === 4) fans |= ARRANGED[Fan.WIN_TYPE_PON_PON_HU];
      if ((a.ranks & b.ranks) !== 0) fans |= ARRANGED[Fan.WIN_TYPE_SHUANG_TONG_KE];
      const counted = countFans(fans, fixed);
      if (counted.worth > (best?.worth ?? atLeast)) best = counted;
    }
  }
  return best;
}

function concealedFans(triplets: number): number {
  if (triplets >= 4) return ARRANGED[Fan.WIN_TYPE_SI_AN_KE];
  if (triplets === 3) return ARRANGED[Fan.WIN_TYPE_SAN_AN_KE];
  return triplets === 2 ? ARRANGED[Fan.WIN_TYPE_SHUANG_AN_KE] : 0;
}

function judgePairs(hand: SortedHand, fixed: number): CountedFans {
  const suits = hand.suits.map((suit, i) => ({ suit: i, ranks: ranksOf(suit.standing) })).filter(({ ranks }) => ranks !== 0);
  let arranged = suits.reduce((fans, { suit, ranks }) => fans & fansWithin(suit, ranks), -1);
  arranged &= ~(ARRANGED[Fan.WIN_TYPE_QING_YAO_JIU] | ARRANGED[Fan.WIN_TYPE_JIANG_DUI]);
  if (suits.every(({ ranks }) => (ranks & ~0b100000001) === 0)) arranged |= ARRANGED[Fan.WIN_TYPE_QUAN_DAI_YAO];
  if (suits.length === 1) arranged |= ARRANGED[Fan.WIN_TYPE_QIN_YI_SE];
  return countFans(arranged, fixed | kindOfPairs(hand, suits.length));
}

const ranksOf = (standing: readonly number[]) => standing.reduce((mask, count, rank) => (count > 0 ? mask | (1 << rank) : mask), 0);

function kindOfPairs(hand: SortedHand, suitCount: number): number {
  if (suitCount === 1 && canBeSevenInARow(hand)) return FIXED[Fan.WIN_TYPE_LIAN_QI_DUI];
  let [singles, doubles, missing] = [0, 0, 0];
  for (const suit of hand.suits) {
    for (const count of suit.standing) {
      if (count > 2) doubles++;
      else if (count > 0) singles++;
      missing += count & 1;
    }
  }
  // Pairs made of wild tiles alone double up the single ones first, then each other.
  const free = (hand.wilds - missing) / 2;
  const doubled = Math.min(free, singles);
  doubles += doubled + Math.floor((free - doubled) / 2);
  if (doubles >= 3) return FIXED[Fan.WIN_TYPE_SAN_LONG_QI_DUI];
  if (doubles === 2) return FIXED[Fan.WIN_TYPE_SHUANG_LONG_QI_DUI];
  return doubles === 1 ? FIXED[Fan.WIN_TYPE_LONG_QI_DUI] : FIXED[Fan.WIN_TYPE_QI_DUI];
}

function canBeSevenInARow(hand: SortedHand): boolean {
  const { standing } = hand.suits.find(suit => suit.tiles > 0)!;
  const first = standing.findIndex(count => count > 0);
  const last = standing.findLastIndex(count => count > 0);
  return last - first < 7 && standing.every(count => count <= 2);
}
