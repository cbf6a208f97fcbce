import { tileRank, tileSuit } from '../../src/mahjong/model/def/MahjongDef';

const MOST_SETS = 4;
const MOST_RUNS = 2;
/** One more than a hand can hold: trying a tile may add a fifth copy. */
const MOST_COPIES = 5;

const USAGE_LENGTH = (MOST_SETS + 1) * 2;
const MOST_KEPT = 200_000;
/** More than measuring one hand can add. */
const SPARE = 1000;
/**
 * Best uses of a suit's tiles, one after the other: `[place + sets × 2 + pair]` is how many of them go into so many sets, with or
 * without the pair. In one array, because 200,000 small ones would take half of the server's memory.
 */
const usages = new Int8Array((MOST_KEPT + SPARE) * USAGE_LENGTH);
const places = new Map<number, number>();

/**
 * The place of the best use of the ranks from `rank` up. `before` runs began one rank lower and `earlier` ones two ranks lower: they take a tile
 * of this rank each.
 */
function usageFrom(counts: readonly number[], rank: number, before: number, earlier: number): number {
  let key = 1;
  for (let i = rank; i < counts.length; i++) key = key * (MOST_COPIES + 1) + counts[i]!;
  key = (key * (MOST_RUNS + 1) + before) * (MOST_RUNS + 1) + earlier;
  const known = places.get(key);
  if (known !== undefined) return known;
  const place = places.size * USAGE_LENGTH;
  places.set(key, place);
  usages.fill(-1, place, place + USAGE_LENGTH);
  if (rank === counts.length) {
    if (before + earlier === 0) usages[place] = 0;
    return place;
  }
  for (let runs = 0; runs <= (rank < 7 ? MOST_RUNS : 0); runs++) {
    const higher = usageFrom(counts, rank + 1, runs, before);
    for (const [triplet, pair] of HERE) {
      const used = Math.min(counts[rank]!, before + earlier + runs + 3 * triplet + 2 * pair);
      const made = (runs + triplet) * 2 + pair;
      for (let i = 0; i + made < USAGE_LENGTH; i++) {
        const most = usages[higher + i]!;
        if (most >= 0 && (i & pair) === 0) usages[place + i + made] = Math.max(usages[place + i + made]!, used + most);
      }
    }
  }
  return place;
}

/** Triplets and pairs that a rank can hold beside runs. */
const HERE = [
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
] as const;

/** What makes a win, as far as it matters for measuring. */
export interface WinForm {
  /** The wild tile, -1 without one. */
  wild: number;
  sevenPairs: boolean;
}

/** A hand counted for measuring how far it is from a win. Tiles of the missing suit are of no use. */
export class Progress {
  private readonly suits: number[][] = [0, 1, 2].map(() => [0, 0, 0, 0, 0, 0, 0, 0, 0]);
  private wilds = 0;

  constructor(
    standing: readonly number[],
    private readonly meldCount: number,
    private readonly missingSuit: number,
    private readonly form: WinForm,
  ) {
    for (const tile of standing) this.change(tile, 1);
  }

  change(tile: number, count: number): void {
    if (tile === this.form.wild) this.wilds += count;
    else if (tileSuit(tile) !== this.missingSuit) this.suits[tileSuit(tile)]![tileRank(tile)]! += count;
  }

  /** How many tiles the hand still lacks: 0 complete, 1 ready. */
  distance(): number {
    if (places.size > MOST_KEPT) places.clear();
    const sets = MOST_SETS - this.meldCount;
    const lacking =
      3 * sets +
      2 -
      mostUsed(
        this.suits.map(counts => usageFrom(counts, 0, 0, 0)),
        0,
        sets,
        1,
      );
    const missing = this.form.sevenPairs && this.meldCount === 0 ? Math.min(lacking, 7 - pairsIn(this.suits)) : lacking;
    return Math.max(0, missing - this.wilds);
  }

  /** The distance after a change, which is taken back. */
  distanceWith(tile: number, count: number): number {
    this.change(tile, count);
    const distance = this.distance();
    this.change(tile, -count);
    return distance;
  }
}

/** More sets never use fewer tiles, so that all of them are shared out among the suits. */
function mostUsed(suits: readonly number[], first: number, sets: number, pair: number): number {
  const place = suits[first]!;
  if (first === suits.length - 1) return usages[place + sets * 2 + pair]!;
  let most = 0;
  for (let own = 0; own <= sets; own++) {
    for (let ownPair = 0; ownPair <= pair; ownPair++) {
      most = Math.max(most, usages[place + own * 2 + ownPair]! + mostUsed(suits, first + 1, sets - own, pair - ownPair));
    }
  }
  return most;
}

function pairsIn(suits: readonly (readonly number[])[]): number {
  let pairs = 0;
  for (const suit of suits) for (const count of suit) pairs += count >> 1;
  return pairs;
}
