import { expect, it } from 'vitest';
import { backpackItemsToMap } from './backpack';

it.each([
  [null, {}],
  [[{ item_id: 0, amount: 5 }, null, { item_id: 3, amount: 0 }, { item_id: 'x', amount: 1 }], {}],
  [[{ itemId: 7, amount: '3' }], { 7: 3 }],
  [
    [
      { item_id: 9, amount: 1 },
      { item_id: 9, amount: 4 },
    ],
    { 9: 4 },
  ],
  [
    { 5: '2', 6: 'x' },
    { 5: 2, 6: NaN },
  ],
])('reads the backpack %j', (items, amounts) => expect(backpackItemsToMap(items)).toEqual(amounts));
