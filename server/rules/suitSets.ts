/** One way to fill a suit's share of a winning hand: triplets, runs and perhaps the pair. */
export interface SuitSets {
  /** Ranks (from 0) of the triplets, one bit each. */
  triplets: number;
  /** Ranks that hold a second triplet, one bit each: a fourth copy with two wild tiles. */
  second: number;
  /** First ranks of the runs, ascending; a run may occur several times. */
  runs: readonly number[];
  /** Rank of the pair, -1 without one. */
  pair: number;
}

const RANKS = 9;
const MOST_COPIES = 4;
const MEMO_LIMIT = 50_000;

/** The tiles a seat has in one suit. A kong counts as a triplet. */
export interface SuitTiles {
  /** Standing tiles by rank. */
  standing: readonly number[];
  /** Ranks of the melds on the table, one bit each. */
  melds: number;
}

/**
 * Every way to make a number of tiles (3n or 3n + 2) of one suit, with an index that finds those that use up given tiles.
 * Whatever the tiles don't fill is left to wild tiles, which may stand for a fifth copy too.
 */
class SetCatalogue {
  readonly entries: SuitSets[] = [];
  /** Entries without a second triplet of one kind. They come first; the others matter only where all copies are held. */
  private readonly plainCount: number;
  /** A bit per entry: `uses[rank][n]` are those with at least n tiles of the rank, `triplet[rank]` those with its triplet. */
  private readonly uses: Uint32Array[][];
  private readonly triplet: Uint32Array[];
  private readonly words: number;
  /** Answers of `takes`, by tiles. */
  private readonly memo = new Map<number, boolean>();

  constructor(sets: number, withPair: boolean) {
    const add = (triplets: number, second: number) => {
      const runs = sets - bitCount(triplets) - bitCount(second);
      if (runs >= 0) this.addRuns({ triplets, second }, runs, [], withPair);
    };
    for (let triplets = 0; triplets < 1 << RANKS; triplets++) add(triplets, 0);
    this.plainCount = this.entries.length;
    for (let triplets = 0; triplets < 1 << RANKS; triplets++) {
      for (let second = triplets; second > 0; second = (second - 1) & triplets) add(triplets, second);
    }
    this.words = Math.ceil(this.entries.length / 32);
    const bitmap = (test: (entry: SuitSets) => boolean) => {
      const bits = new Uint32Array(this.words);
      this.entries.forEach((entry, i) => test(entry) && (bits[i >> 5]! |= 1 << (i & 31)));
      return bits;
    };
    const ranks = Array.from({ length: RANKS }, (_, rank) => rank);
    this.triplet = ranks.map(rank => bitmap(entry => (entry.triplets >> rank) % 2 === 1));
    this.uses = ranks.map(rank => Array.from({ length: MOST_COPIES + 1 }, (_, n) => bitmap(entry => tilesOfRank(entry, rank) >= n)));
  }

  /** Whether some entry uses up the tiles. */
  takes(tiles: SuitTiles): boolean {
    let key = tiles.melds;
    for (const count of tiles.standing) key = key * (MOST_COPIES + 2) + count;
    const known = this.memo.get(key);
    if (known !== undefined) return known;
    if (this.memo.size >= MEMO_LIMIT) this.memo.clear();
    const takes = this.some(tiles, () => true);
    this.memo.set(key, takes);
    return takes;
  }

  /** Calls `visit` with the number of every fitting entry until it answers true; tells whether it did. */
  some(tiles: SuitTiles, visit: (entry: number) => boolean): boolean {
    const conditions: Uint32Array[] = [];
    let end = this.plainCount;
    for (let rank = 0; rank < RANKS; rank++) {
      const melded = (tiles.melds >> rank) & 1;
      if (melded) conditions.push(this.triplet[rank]!);
      const needed = tiles.standing[rank]! + 3 * melded;
      if (needed > MOST_COPIES) return false;
      if (needed === MOST_COPIES) end = this.entries.length;
      if (needed > 3 * melded) conditions.push(this.uses[rank]![needed]!);
    }
    for (let word = 0; word * 32 < end; word++) {
      let bits = -1;
      for (const condition of conditions) if ((bits &= condition[word]!) === 0) break;
      while (bits !== 0) {
        const lowest = bits & -bits;
        const entry = word * 32 + 31 - Math.clz32(lowest);
        if (entry >= end) return false;
        if (visit(entry)) return true;
        bits ^= lowest;
      }
    }
    return false;
  }

  private addRuns(triplets: Pick<SuitSets, 'triplets' | 'second'>, missing: number, runs: number[], withPair: boolean): void {
    if (missing === 0) {
      if (!withPair) this.entries.push({ ...triplets, runs, pair: -1 });
      else for (let pair = 0; pair < RANKS; pair++) this.entries.push({ ...triplets, runs, pair });
      return;
    }
    for (let first = runs.at(-1) ?? 0; first < RANKS - 2; first++) this.addRuns(triplets, missing - 1, [...runs, first], withPair);
  }
}

export function bitCount(bits: number): number {
  let count = 0;
  for (let rest = bits; rest !== 0; rest &= rest - 1) count++;
  return count;
}

function tilesOfRank(entry: SuitSets, rank: number): number {
  const inRuns = entry.runs.filter(first => first <= rank && rank <= first + 2).length;
  return inRuns + 3 * (((entry.triplets >> rank) & 1) + ((entry.second >> rank) & 1)) + (entry.pair === rank ? 2 : 0);
}

const catalogues = new Map<number, SetCatalogue>();

/** The catalogue for a number of tiles in one suit, none when sets and a pair can't make it up. Built when first asked for. */
export function setsOf(tileCount: number): SetCatalogue | undefined {
  if (tileCount % 3 === 1 || tileCount > 14) return undefined;
  let catalogue = catalogues.get(tileCount);
  if (!catalogue) catalogues.set(tileCount, (catalogue = new SetCatalogue(Math.floor(tileCount / 3), tileCount % 3 === 2)));
  return catalogue;
}

/** Builds all catalogues at once, which takes about half a second: whoever serves players does it before they come. */
export function buildCatalogues(): void {
  for (let tileCount = 0; tileCount <= 14; tileCount++) setsOf(tileCount);
}
export type { SetCatalogue };
