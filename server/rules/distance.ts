import { tileRank, tileSuit } from '../../src/mahjong/model/def/MahjongDef';

const MOST_SETS = 4;
const MOST_RUNS = 2;
/** One more than a hand can hold: trying a tile may add a fifth copy. */
const MOST_COPIES = 5;

/** Best use of a suit's tiles: `[sets × 2 + pair]` is how many of them go into so many sets, with or without the pair. */
type Usage = Int8Array;

const MEMO_LIMIT = 200_000;
const memo = new Map<number, Usage>();

/**
 * The best use of the ranks from `rank` up. `before` runs began one rank lower and `earlier` ones two ranks lower: they take a tile
 * of this rank each.
 */
function usageFrom(counts: readonly number[], rank: number, before: number, earlier: number): Usage {
  let key = 1;
  for (let i = rank; i < counts.length; i++) key = key * (MOST_COPIES + 1) + counts[i]!;
  key = (key * (MOST_RUNS + 1) + before) * (MOST_RUNS + 1) + earlier;
  let usage = memo.get(key);
  if (usage) return usage;
  if (memo.size >= MEMO_LIMIT) memo.clear();
  usage = new Int8Array((MOST_SETS + 1) * 2).fill(-1);
  memo.set(key, usage);
  if (rank === counts.length) {
    if (before + earlier === 0) usage[0] = 0;
    return usage;
  }
  for (let runs = 0; runs <= (rank < 7 ? MOST_RUNS : 0); runs++) {
    const higher = usageFrom(counts, rank + 1, runs, before);
    for (const [triplet, pair] of HERE) {
      const used = Math.min(counts[rank]!, before + earlier + runs + 3 * triplet + 2 * pair);
      const made = (runs + triplet) * 2 + pair;
      for (let i = 0; i + made < usage.length; i++) {
        if (higher[i]! >= 0 && (i & pair) === 0) usage[i + made] = Math.max(usage[i + made]!, used + higher[i]!);
      }
    }
  }
  return usage;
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
function mostUsed(usages: readonly Usage[], first: number, sets: number, pair: number): number {
  const usage = usages[first]!;
  if (first === usages.length - 1) return usage[sets * 2 + pair]!;
  let most = 0;
  for (let own = 0; own <= sets; own++) {
    for (let ownPair = 0; ownPair <= pair; ownPair++) {
      most = Math.max(most, usage[own * 2 + ownPair]! + mostUsed(usages, first + 1, sets - own, pair - ownPair));
    }
  }
  return most;
}

function pairsIn(suits: readonly (readonly number[])[]): number {
  let pairs = 0;
  for (const suit of suits) for (const count of suit) pairs += count >> 1;
  return pairs;
}
