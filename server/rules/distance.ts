import { MahjongDef, tileRank, tileSuit } from '../../src/mahjong/model/def/MahjongDef';

const MOST_SETS = 4;
const MOST_RUNS = 2;

/** Best use of a suit's tiles: `[sets × 2 + pair]` is how many of them go into so many sets, with or without the pair. */
type Usage = readonly number[];

const memo = new Map<number, Usage>();

function usageOf(counts: readonly number[]): Usage {
  const key = counts.reduce((sum, count) => sum * 5 + count, 0);
  let usage = memo.get(key);
  if (!usage) memo.set(key, (usage = fillSets(counts)));
  return usage;
}

/** Goes through the ranks; a state is the number of runs that began one and two ranks before, and what has been made so far. */
function fillSets(counts: readonly number[]): Usage {
  const width = MOST_RUNS + 1;
  const made = (MOST_SETS + 1) * 2;
  const empty = () => new Int8Array(width * width * made).fill(-1);
  let states = empty();
  states[0] = 0;
  for (const [rank, count] of counts.entries()) {
    const next = empty();
    for (const [state, used] of states.entries()) {
      if (used < 0) continue;
      const before = Math.floor(state / made / width);
      const earlier = Math.floor(state / made) % width;
      const sets = (state % made) >> 1;
      const pair = state & 1;
      for (let runs = 0; runs <= (rank < 7 ? MOST_RUNS : 0); runs++) {
        for (let extra = 0; extra < 4; extra++) {
          const triplet = extra & 1;
          const newPair = extra >> 1;
          if (sets + runs + triplet > MOST_SETS || pair + newPair > 1) continue;
          const wanted = before + earlier + runs + 3 * triplet + 2 * newPair;
          const place = (runs * width + before) * made + (sets + runs + triplet) * 2 + pair + newPair;
          next[place] = Math.max(next[place]!, used + Math.min(count, wanted));
        }
      }
    }
    states = next;
  }
  return Array.from(states.subarray(0, made));
}

/** How many tiles a hand still lacks to win: 0 complete, 1 ready. Tiles of the missing suit are of no use. */
export function distanceToWin(standing: readonly number[], meldCount: number, missingSuit: number): number {
  const suits = [0, 1, 2].map(() => [0, 0, 0, 0, 0, 0, 0, 0, 0]);
  let wilds = 0;
  for (const tile of standing) {
    if (tile === MahjongDef.HONGZHONGHUN_TILE_ID) wilds++;
    else if (tileSuit(tile) !== missingSuit) suits[tileSuit(tile)]![tileRank(tile)]!++;
  }
  const sets = MOST_SETS - meldCount;
  const lacking = 3 * sets + 2 - bestUse(suits, sets) - wilds;
  return Math.max(0, meldCount === 0 ? Math.min(lacking, 7 - pairsIn(suits) - wilds) : lacking);
}

function bestUse(suits: readonly (readonly number[])[], sets: number): number {
  let best = Array.from({ length: (sets + 1) * 2 }, (_, i) => (i === 0 ? 0 : -Infinity));
  for (const suit of suits) {
    if (suit.every(count => count === 0)) continue;
    const usage = usageOf(suit);
    const next = best.map(() => -Infinity);
    for (const [made, used] of best.entries()) {
      for (let i = 0; i + (made & ~1) < next.length; i++) {
        if (made & i & 1) continue;
        next[made + i] = Math.max(next[made + i]!, used + usage[i]!);
      }
    }
    best = next;
  }
  return Math.max(...best);
}

const pairsIn = (suits: readonly (readonly number[])[]) => suits.flat().reduce((sum, count) => sum + (count >> 1), 0);
