import { expect, it } from 'vitest';
import { HZXL } from '../../variants/hzxl/HZXL';
import { TDH } from '../../variants/tdh/TDH';
import { openTable } from '../testing/redDragonTable';

it('picks and names what to show of a win', () => {
  const { fans } = HZXL.look;
  expect([[21, 59, 23], [20], []].map(ids => fans.getWinType(ids))).toEqual([23, undefined, undefined]);
  expect(fans.getWinMode([21, 1, 3, 6])).toBe(3);
  expect(fans.getHuDesc([23, 20, 57])).toBe('清一色,门清');
});

it.each([
  [-1, [21, 57], undefined, 21],
  [-1, [20], undefined, -1],
  [23, [21], undefined, 23],
  [21, [23], undefined, 23],
  [23, [21], 39, 23],
  [42, [46], 46, 46],
  [42, [42], 46, 42],
])('shows of %i and %j, with %s suggested, %i', (current, ids, suggested, shown) => {
  const { table } = openTable(HZXL);
  table.suggestFan = suggested === undefined ? [] : [suggested];
  expect(table.getResultShowFantype(current, ids)).toBe(shown);
});

it.each([
  [HZXL, 5, 7],
  [TDH, 7, 5],
])('knows a robbed kong by the number of the game', (game, robbed, other) => {
  const { fans } = game.look;
  expect([[robbed], [other]].map(ids => fans.isRobbedKong(ids))).toEqual([true, false]);
});
