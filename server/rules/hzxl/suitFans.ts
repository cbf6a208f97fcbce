import { HZXLFan as Fan } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import { bitCount, type SuitSets, type SuitTiles, setsOf } from '../suitSets';
import { ARRANGED } from './fans';

/** What one suit can contribute to a hand's fans, in one way of arranging it. */
export interface SuitFans {
  /** Fans that need every suit to agree. */
  all: number;
  /** Fans that one suit brings by itself. */
  any: number;
  triplets: number;
  /** The winning tile completes a triplet and can't stand anywhere else. */
  wonTriplet: boolean;
  /** Ranks that can be triplets in this way, one bit each. */
  ranks: number;
}

const rankMask = (...ranks: number[]) => ranks.reduce((mask, rank) => mask | (1 << (rank - 1)), 0);
const TERMINALS = rankMask(1, 9);

/** Fans whose tiles all have certain ranks. */
const WITHIN: readonly (readonly [fanBit: number, ranks: number])[] = [
  [ARRANGED[Fan.WIN_TYPE_QING_YAO_JIU], TERMINALS],
  [ARRANGED[Fan.WIN_TYPE_JIANG_DUI], rankMask(2, 5, 8)],
  [ARRANGED[Fan.WIN_TYPE_QUAN_XIAO], rankMask(1, 2, 3)],
  [ARRANGED[Fan.WIN_TYPE_QUAN_ZHONG], rankMask(4, 5, 6)],
  [ARRANGED[Fan.WIN_TYPE_QUAN_DA], rankMask(7, 8, 9)],
  [ARRANGED[Fan.WIN_TYPE_DA_YU_WU], rankMask(6, 7, 8, 9)],
  [ARRANGED[Fan.WIN_TYPE_XIAO_YU_WU], rankMask(1, 2, 3, 4)],
  [ARRANGED[Fan.WIN_TYPE_QUAN_DAN], rankMask(1, 3, 5, 7, 9)],
  [ARRANGED[Fan.WIN_TYPE_QUAN_SHUANG], rankMask(2, 4, 6, 8)],
  [ARRANGED[Fan.WIN_TYPE_DUAN_YAO_JIU], rankMask(2, 3, 4, 5, 6, 7, 8)],
  [ARRANGED[Fan.WIN_TYPE_LV_YI_SE], rankMask(2, 3, 4, 6, 8)],
];
const GREEN = ARRANGED[Fan.WIN_TYPE_LV_YI_SE];
const BAMBOO = 1;

/** The fans whose condition on ranks holds for all the given ranks. */
export function fansWithin(suit: number, ranks: number): number {
  let fans = 0;
  for (const [fan, allowed] of WITHIN) if ((ranks & ~allowed) === 0) fans |= fan;
  return suit === BAMBOO || ranks === 0 ? fans : fans & ~GREEN;
}

interface Traits {
  /** Entries with the same fans share a group. */
  group: Uint16Array;
  groups: { all: number; any: number; triplets: number }[];
}

const traits = new Map<number, Traits>();

function traitsOf(tileCount: number, entries: readonly SuitSets[]): Traits {
  let result = traits.get(tileCount);
  if (result) return result;
  const numbers = new Map<string, number>();
  result = { group: new Uint16Array(entries.length), groups: [] };
  for (const [i, sets] of entries.entries()) {
    const all = fansOfAllTiles(sets);
    const any = fansOfRuns(sets.runs) | fansOfNeighbours(sets.triplets);
    const triplets = bitCount(sets.triplets) + bitCount(sets.second);
    const name = `${all},${any},${triplets}`;
    if (!numbers.has(name)) numbers.set(name, result.groups.push({ all, any, triplets }) - 1);
    result.group[i] = numbers.get(name)!;
  }
  traits.set(tileCount, result);
  return result;
}

function fansOfAllTiles({ triplets, runs, pair }: SuitSets): number {
  const pairs = pair < 0 ? 0 : 1 << pair;
  const ranks = runs.reduce((mask, first) => mask | (7 << first), triplets | pairs);
  const everySetHasTerminal = ((triplets | pairs) & ~TERMINALS) === 0 && runs.every(first => first === 0 || first === 6);
  return fansWithin(BAMBOO, ranks) | (everySetHasTerminal ? ARRANGED[Fan.WIN_TYPE_QUAN_DAI_YAO] : 0);
}

function fansOfRuns(runs: readonly number[]): number {
  const has = (first: number) => runs.includes(first);
  let fans = fansOfNeighbours(runs.reduce((mask, first) => mask | (1 << first), 0));
  if (has(0) && has(3) && has(6)) fans |= ARRANGED[Fan.WIN_TYPE_YI_TIAO_LONG];
  if (runs.some(first => has(first + 3))) fans |= ARRANGED[Fan.WIN_TYPE_LIAN_LIU];
  if (has(0) && has(6)) fans |= ARRANGED[Fan.WIN_TYPE_LAO_SHAO_FU];
  if (new Set(runs).size < runs.length) fans |= ARRANGED[Fan.WIN_TYPE_YI_BAN_GAO];
  return fans;
}

/** Sets of one kind, each a rank above the one before; a bit for each set's first rank. */
function fansOfNeighbours(firsts: number): number {
  const three = firsts & (firsts >> 1) & (firsts >> 2);
  const four = three & (firsts >> 3);
  return (three ? ARRANGED[Fan.WIN_TYPE_SAN_JIE_GAO] : 0) | (four ? ARRANGED[Fan.WIN_TYPE_SI_JIE_GAO] : 0);
}

/** What the winning tile's place adds: 1 it can only complete a triplet, 2 it closes a run's middle, 4 a run's edge. */
function placeOf(winRank: number, { triplets, runs, pair }: SuitSets): number {
  if (winRank < 0) return 0;
  const inRun = runs.some(first => first <= winRank && winRank <= first + 2);
  const middle = runs.includes(winRank - 1);
  const edge = (winRank === 2 && runs.includes(0)) || (winRank === 6 && runs.includes(6));
  const onlyTriplet = ((triplets >> winRank) & 1) === 1 && !inRun && pair !== winRank;
  return (onlyTriplet ? 1 : 0) | (middle ? 2 : 0) | (edge ? 4 : 0);
}

const MEMO_LIMIT = 100_000;
const memo = new Map<number, readonly SuitFans[]>();
const seenRanks = new Int32Array(1 << 16);

/**
 * The ways to arrange a suit that are worth trying: `tileCount` tiles, the given ones among them, the others wild.
 * `winRank` is the rank of the winning tile, -1 when it is of another suit or wild.
 */
export function suitFans(suit: number, tiles: SuitTiles, tileCount: number, winRank: number): readonly SuitFans[] {
  const key = keyOf(suit, tiles, tileCount, winRank);
  let result = memo.get(key);
  if (result) return result;
  if (memo.size >= MEMO_LIMIT) memo.clear();
  memo.set(key, (result = withoutInferior(collect(suit, tiles, tileCount, winRank))));
  return result;
}

function keyOf(suit: number, tiles: SuitTiles, tileCount: number, winRank: number): number {
  let key = suit === BAMBOO ? 1 : 0;
  for (const count of tiles.standing) key = key * 5 + count;
  return ((key * 512 + tiles.melds) * 16 + tileCount) * 16 + winRank + 1;
}

function collect(suit: number, tiles: SuitTiles, tileCount: number, winRank: number): SuitFans[] {
  const catalogue = setsOf(tileCount);
  if (!catalogue) return [];
  const { group, groups } = traitsOf(tileCount, catalogue.entries);
  const found: number[] = [];
  catalogue.some(tiles, entry => {
    const sets = catalogue.entries[entry]!;
    const slot = group[entry]! * 8 + placeOf(winRank, sets);
    if (seenRanks[slot] === 0) found.push(slot);
    seenRanks[slot]! |= sets.triplets | (1 << 9);
    return false;
  });
  return found.map(slot => {
    const { all, any, triplets } = groups[slot >> 3]!;
    const ranks = seenRanks[slot]! & 511;
    seenRanks[slot] = 0;
    const middle = slot & 2 ? ARRANGED[Fan.WIN_TYPE_KAN_ZHANG] : 0;
    const edge = slot & 4 ? ARRANGED[Fan.WIN_TYPE_BIAN_ZHANG] : 0;
    const all_ = suit === BAMBOO || tileCount === 0 ? all : all & ~GREEN;
    return { all: all_, any: any | middle | edge, triplets, wonTriplet: (slot & 1) === 1, ranks };
  });
}

function withoutInferior(ways: SuitFans[]): SuitFans[] {
  const atLeast = (a: SuitFans, b: SuitFans) =>
    (b.all & ~a.all) === 0 &&
    (b.any & ~a.any) === 0 &&
    (b.ranks & ~a.ranks) === 0 &&
    a.triplets >= b.triplets &&
    (b.wonTriplet || !a.wonTriplet);
  const kept: SuitFans[] = [];
  for (const way of ways) {
    if (kept.some(other => atLeast(other, way))) continue;
    let count = 0;
    for (const other of kept) if (!atLeast(way, other)) kept[count++] = other;
    kept.length = count;
    kept.push(way);
  }
  return kept;
}
