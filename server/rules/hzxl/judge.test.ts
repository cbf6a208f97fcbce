import { expect, test } from 'vitest';
import { seededRandom } from '../../table/random';
import { canFormSets } from '../../testing/canFormSets';
import { idOfKind, suitedTiles } from '../tiles';
import { isComplete, sortHand, WILD } from './judge';

function isPairs(counts: readonly number[], wilds: number): boolean {
  return counts.filter(count => count % 2 === 1).length <= wilds;
}

test('a hand is complete exactly when its tiles can be laid out as sets and a pair, or as pairs', () => {
  const random = seededRandom(5);
  let complete = 0;
  for (let round = 0; round < 4000; round++) {
    const wilds = Math.floor(random() * 5);
    // Tiles of a few neighbouring ranks: otherwise hardly any hand would be complete.
    const lowest = Math.floor(random() * 5);
    const pool = suitedTiles().filter((_, i) => i < 72 && Math.floor(i / 4) % 9 >= lowest && Math.floor(i / 4) % 9 < lowest + 5);
    const hand = Array.from({ length: 14 - wilds }, () => pool.splice(Math.floor(random() * pool.length), 1)[0]!);
    const counts = Array.from({ length: 18 }, (_, kind) => hand.filter(id => id === idOfKind(kind)).length);
    const expected = isPairs(counts, wilds) || canFormSets(counts, wilds);
    const found = isComplete(sortHand([...hand, ...Array.from({ length: wilds }, () => WILD)], [], 2));
    expect(found, `${hand.join(' ')} and ${wilds} wild`).toBe(expected);
    if (found) complete++;
  }
  expect(complete).toBeGreaterThan(500);
  expect(complete).toBeLessThan(3500);
});
