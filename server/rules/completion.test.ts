import { expect, test } from 'vitest';
import { seededRandom } from '../table/random';
import { canFormSets } from '../testing/canFormSets';
import { melds, type MeldText, tile, tiles } from '../testing/tiles';
import { canBeTriplets, completingTiles, type Holding, isComplete, layoutsOf, waitsOf } from './completion';
import { idOfKind, suitedTiles } from './tiles';

const WILD = tile('z');
const WITH_PAIRS = { wild: WILD, sevenPairs: true };
const SETS_ONLY = { wild: WILD, sevenPairs: false };

interface Waiting extends MeldText {
  hand: string;
  missing?: number;
  waits: string;
}

const holding = (hand: string, made: MeldText = {}, missingSuit = -1): Holding => ({
  standing: tiles(hand),
  melds: melds(made),
  missingSuit,
});

test('a hand is complete exactly when its tiles can be laid out as sets and a pair, or as pairs', () => {
  const random = seededRandom(5);
  const seen = { complete: 0, triplets: 0 };
  for (let round = 0; round < 3000; round++) {
    const wilds = Math.floor(random() * 5);
    // Tiles of a few neighbouring ranks: otherwise hardly any hand would be complete.
    const lowest = Math.floor(random() * 7);
    const pool = suitedTiles().filter((_, i) => Math.floor(i / 4) % 9 >= lowest && Math.floor(i / 4) % 9 < lowest + 3);
    const standing = Array.from({ length: 14 - wilds }, () => pool.splice(Math.floor(random() * pool.length), 1)[0]!);
    const counts = Array.from({ length: 27 }, (_, kind) => standing.filter(id => id === idOfKind(kind)).length);
    const hand = { standing: [...standing, ...Array.from({ length: wilds }, () => WILD)], melds: [], missingSuit: -1 };
    const sets = canFormSets(counts, wilds);
    const pairs = counts.filter(count => count % 2 === 1).length <= wilds;
    const triplets = canFormSets(counts, wilds, { runs: false });
    const found = [isComplete(hand, SETS_ONLY), isComplete(hand, WITH_PAIRS), canBeTriplets(hand, WILD)];
    expect(found, `${standing.join(' ')} and ${wilds} wild`).toEqual([sets, sets || pairs, triplets]);
    // Tried on a hand that holds four of a kind, a fifth copy mustn't change what is found for other hands.
    completingTiles(hand, SETS_ONLY);
    if (wilds === 0) expect(layoutsOf(hand).length > 0).toBe(sets);
    if (sets) seen.complete++;
    if (triplets) seen.triplets++;
  }
  expect(seen.complete).toBeGreaterThan(300);
  expect(seen.complete).toBeLessThan(2700);
  expect(seen.triplets).toBeGreaterThan(30);
});

// prettier-ignore
test.each<Waiting>([
  { hand: '123w 567w 34t 99t', pengs: '8t', waits: '2t 5t' },
  // the hand itself has all of what would complete it
  { hand: '123w 456w 789w 5555t', waits: '' },
  { hand: '13t 55b', kongs: '2t', pengs: '7b 9b', waits: '' },
  { hand: '2223t', runs: '1t', pengs: '7b 9b', waits: '1t 3t 4t' },
  { hand: '1112345678999b', waits: '123456789b' },
  { hand: '1133557799w 22t 4b', waits: '4b' },
  // one tile of the suit that has to go
  { hand: '123w 567w 345t 789t 9b', missing: 2, waits: '' },
  { hand: '123w 567w 34t 99t 78b z', waits: '25t 69b' },
  { hand: '123w 567w 34t 99t 7b zz', waits: '259t 56789b' },
])('$hand waits for $waits', ({ hand, missing, waits, ...made }) => {
  expect(waitsOf(holding(hand, made, missing), WITH_PAIRS)).toEqual(tiles(waits).toSorted((a, b) => a - b));
});

test('every way to lay out a hand is found', () => {
  const layouts = layoutsOf(holding('222333444w 567t 99t'));
  const shown = layouts.map(({ triplets, runs }) => `${triplets.length} and ${runs.length}`);
  expect(new Set(shown)).toEqual(new Set(['3 and 1', '0 and 4']));
});
