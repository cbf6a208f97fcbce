import { expect, it } from 'vitest';
import { MahjongHZXLDef as Def } from './MahjongHZXLDef';

it('picks what to show of a win', () => {
  expect([[21, 59, 23], [20], []].map(ids => Def.getWinType(ids))).toEqual([23, undefined, undefined]);
  expect(Def.getWinMode([1, 3, 6])).toBe(3);
  expect(Def.getRecommondDesc([23, 20, 57])).toBe('清一色,门清');
});

it.each([
  [-1, [21, 57], undefined, 21],
  [-1, [20], undefined, -1],
  [23, [21], undefined, 23],
  [21, [23], undefined, 23],
  [23, [21], 39, 23],
  [42, [], 46, 46],
])('shows of %i and %j, with %s suggested, %i', (current, ids, suggested, shown) => {
  expect(Def.getResultShowFantype(current, ids, suggested)).toBe(shown);
});
