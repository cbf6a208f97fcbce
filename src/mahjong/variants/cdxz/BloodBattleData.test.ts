import { expect, it } from 'vitest';
import { openTable, tile } from '../../model/testing/redDragonTable';
import { CDXZ } from './CDXZ';

it.each([
  ['0', 4],
  ['1', 0],
])('knows that a room of two suits has no characters: %s', (rule, copies) => {
  const { table, say } = openTable(CDXZ);
  say('pbmj.MJGameStartAck', { property: `15,10${','.repeat(15)}${rule}` });
  expect([tile('1w'), tile('1t'), tile('1b')].map(id => table.getRemainTileNum(id))).toEqual([copies, 4, 4]);
});

it('keeps the rules that a later text leaves out', () => {
  const { table } = openTable(CDXZ);
  const read = (text: string) => {
    table.setRulerInfoEX(text);
    return [table.getDiscardSeconds(), table.getWaitSeconds(), table.getMaxFan(), table.isTwo];
  };
  expect(read('15,10,0,3,0,16,,,,,,,,,,,1')).toEqual([15, 10, 16, true]);
  expect(read('12')).toEqual([12, 10, 16, true]);
  expect(read(',,,,,0,,,,,,,,,,,0')).toEqual([12, 10, 0, false]);
});
