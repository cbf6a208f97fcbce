import { expect, it } from 'vitest';
import { revealPlaces } from './revealPlaces';

it.each([
  [4, [4]],
  [5, [3, 2]],
  [20, [10, 10]],
  [21, [7, 7, 7]],
])('lays %i tiles in rows of %j, the first in the middle', (count, rows) => {
  const { tiles } = revealPlaces(count);
  const heights = [...new Set(tiles.map(({ y }) => y))];
  expect(heights.map(height => tiles.filter(({ y }) => y === height).length)).toEqual(rows);
  expect(tiles[0]!.x + tiles[rows[0]! - 1]!.x).toBe(0);
});
