import { expect, it } from 'vitest';
import { CDXL } from '../../variants/cdxl/CDXL';
import { HZXL } from '../../variants/hzxl/HZXL';
import { SichuanFan } from '../../variants/sichuan/fanIds';
import { TDH } from '../../variants/tdh/TDH';
import { games } from '../../variants/testing/games';
import { openTable } from '../testing/redDragonTable';

it('picks and names what to show of a win', () => {
  const { fans } = HZXL.look;
  expect([[21, 59, 23], [20], []].map(ids => fans.getWinType(ids))).toEqual([23, undefined, undefined]);
  expect(fans.getWinMode([21, 1, 3, 6])).toBe(3);
  expect(fans.getHuDesc([23, 20, 57])).toBe('清一色,门清');
  const { PLAIN, NO_TERMINALS, ONE_SUIT, ONE_TO_NINE } = SichuanFan;
  const shown = [[PLAIN, ONE_SUIT, ONE_TO_NINE], [NO_TERMINALS, ONE_SUIT]].map(ids => CDXL.look.fans.getWinType(ids)); // prettier-ignore
  expect(shown).toEqual([ONE_TO_NINE, ONE_SUIT]);
});

it.each(Object.entries(games))('%s has a name, a picture and an effect of its own for each kind of win', (_name, { game }) => {
  const { fans } = game.look;
  const ids = new Set([fans.slots, fans.effects].flatMap(Object.keys));
  const looks: unknown[][] = [[...ids].map(id => fans.getHuDesc([Number(id)])), Object.values(fans.slots), Object.values(fans.effects)];
  expect(looks.map(look => new Set(look).size)).toEqual(looks.map(look => look.length));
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
