import { expect, it } from 'vitest';
import { openTable, tile } from '../../model/testing/redDragonTable';
import { type GameName, games } from './games';

it.each<[GameName, won: number[], broke: number[], isDecided: boolean]>([
  ['mjtdh', [], [0], false],
  ['mjtdh', [1], [0], true],
  ['mjxl', [1, 2, 3], [0], false],
  ['mjxl', [], [0, 1, 2], true],
  ['mjsc', [1], [0], false],
  ['mjsc', [1, 2], [0], true],
])('%s: after wins of %j, with %j out of coins, a result follows: %s', (name, won, broke, isDecided) => {
  const { table, deal, say } = openTable(games[name].game as (typeof games)['mjsc']['game']);
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  for (const seat of won) say('pbmj.MJHuAck', { pao_seat: 0, tile: tile('1t'), hu_data: [{ seat, hu_types: [20] }] });
  for (const seat of broke) say('pbbase.BankruptAck', { seat, score: '0' });
  expect(table.isDecided()).toBe(isDecided);
  table.setLeftTileCount(0);
  expect(table.isDecided()).toBe(true);
});
