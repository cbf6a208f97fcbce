import { tileRank } from '../../src/mahjong/model/def/MahjongDef';
import { Progress, type WinForm } from './distance';
import type { CallData, Meld, Waits } from './values';
import { countOf, idOfKind, removeTile, runOf, SUITED_KINDS } from './tiles';

/** What a seat holds. A hand that waits has room for one more tile, a complete one hasn't. */
export interface Holding {
  readonly standing: readonly number[];
  readonly melds: readonly Meld[];
  readonly missingSuit: number;
}

/** One way to lay out the standing tiles of a complete hand. */
export interface Layout {
  triplets: readonly number[];
  /** Lowest tiles. */
  runs: readonly number[];
  pair: number;
}

const HAND_SIZE = 14;
const COPIES = 4;
const NUMBER_TILES = Array.from({ length: SUITED_KINDS }, (_, kind) => idOfKind(kind));

export const withTile = (hand: Holding, tile: number): Holding => ({
  standing: [...hand.standing, tile],
  melds: hand.melds,
  missingSuit: hand.missingSuit,
});

export function withoutTile(hand: Holding, tile: number): Holding {
  const standing = [...hand.standing];
  removeTile(standing, tile);
  return { standing, melds: hand.melds, missingSuit: hand.missingSuit };
}

/** Copies of a tile in the hand and its melds. */
export function heldOf({ standing, melds }: Holding, tile: number): number {
  let count = countOf(standing, tile);
  for (const meld of melds) {
    if (meld.type === 'chi') count += runOf(meld.tile).includes(tile) ? 1 : 0;
    else if (meld.tile === tile) count += meld.type === 'kong' ? 4 : 3;
  }
  return count;
}

/** Four sets and a pair, or seven pairs where the game allows them. */
export function isComplete(hand: Holding, form: WinForm): boolean {
  return hand.standing.length + 3 * hand.melds.length === HAND_SIZE && progressOf(hand, form).distance() === 0;
}

/** The number tiles that complete the hand, also those it holds four times itself. */
export function completingTiles(hand: Holding, form: WinForm): number[] {
  const progress = progressOf(hand, form);
  if (progress.distance() > 1) return [];
  return NUMBER_TILES.filter(tile => progress.distanceWith(tile, 1) === 0);
}

/** The number tiles a hand waits for. */
export const waitsOf = (hand: Holding, form: WinForm): number[] => completingTiles(hand, form).filter(tile => heldOf(hand, tile) < COPIES);

/** For every discard that leaves a ready hand what it then wins on. */
export function callDataOf(hand: Holding, discards: readonly number[], winsOf: (rest: Holding) => Waits | undefined): CallData {
  const data: CallData = {};
  for (const discard of discards) {
    const wins = winsOf(withoutTile(hand, discard));
    if (wins) data[discard] = { call_tiles: wins };
  }
  return data;
}

/** The standing tiles are pairs, wild ones filling up. */
export function canBePairs({ standing, melds }: Holding, wild: number): boolean {
  if (melds.length > 0) return false;
  const single = [...new Set(standing)].filter(tile => tile !== wild && countOf(standing, tile) % 2 === 1);
  return single.length <= countOf(standing, wild);
}

/** A complete hand can be read as triplets, kongs and a pair, wild tiles filling up. */
export function canBeTriplets({ standing, melds }: Holding, wild: number): boolean {
  if (melds.some(meld => meld.type === 'chi')) return false;
  const counts = [...new Set(standing)].filter(tile => tile !== wild).map(tile => countOf(standing, tile));
  const lacking = (count: number) => (3 - (count % 3)) % 3;
  const forTriplets = counts.reduce((sum, count) => sum + lacking(count), 0);
  // The pair stands beside the triplets of its kind, or is all wild.
  const withPair = counts.map(count => forTriplets - lacking(count) + (count === 1 ? 1 : lacking(count - 2)));
  return Math.min(forTriplets + 2, ...withPair) <= countOf(standing, wild);
}

/** Every way to lay out a complete hand without wild tiles as sets and a pair. */
export function layoutsOf({ standing }: Holding): Layout[] {
  const counts = NUMBER_TILES.map(tile => countOf(standing, tile));
  const layouts: Layout[] = [];
  const take = (kinds: readonly number[], rest: () => void) => {
    for (const kind of kinds) counts[kind]!--;
    if (kinds.every(kind => counts[kind]! >= 0)) rest();
    for (const kind of kinds) counts[kind]!++;
  };
  const layOut = (triplets: readonly number[], runs: readonly number[], pair?: number) => {
    const kind = counts.findIndex(count => count > 0);
    if (kind < 0) {
      if (pair !== undefined) layouts.push({ triplets, runs, pair });
      return;
    }
    const tile = NUMBER_TILES[kind]!;
    if (pair === undefined) take([kind, kind], () => layOut(triplets, runs, tile));
    take([kind, kind, kind], () => layOut([...triplets, tile], runs, pair));
    if (tileRank(tile) <= 6) take([kind, kind + 1, kind + 2], () => layOut(triplets, [...runs, tile], pair));
  };
  layOut([], []);
  return layouts;
}

const progressOf = (hand: Holding, form: WinForm) => new Progress(hand.standing, hand.melds.length, hand.missingSuit, form);
