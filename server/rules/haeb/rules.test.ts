import { expect, test } from 'vitest';
import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import { HarbinWay as Way } from '../../../src/mahjong/variants/haeb/fanIds';
import type { TableOptions } from '../../table/GameTable';
import { TestTable } from '../../testing/TestTable';
import { tile, tiles } from '../../testing/tiles';

const { REQUEST_TYPE_GIVEUP: PASS, REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_GANG: KONG, REQUEST_TYPE_TING: TING } = MahjongDef;
const BAO = 'pbhaeb.HaebBaoAck';

/** Hands that make no run and hardly a peng, each out of tiles of its own. */
const IDLE = ['1147w 1144t 11447b', '2258w 2258t 22588b', '3369w 3369t 33699b'] as const;
/** With a concealed kong and its replacement, and without that, it waits for 3 and 6 dots. */
const DEALER = '123w 7777t 456t 45b 88b';

/** The dealer has declared with the tile that replaced his kong. The wall then holds the given tiles, its last one being the bao. */
function declared(wall: string, options: Partial<TableOptions> = {}): TestTable {
  const draws = `9w ${wall}`;
  const deal = { wallCount: tiles(draws).length, ...options };
  const table = TestTable.inPlay([DEALER, ...IDLE], [], draws, { gameType: 'mjhaeb', ...deal });
  table.act(0, KONG, tile('7t'));
  table.act(0, TING, tile('9w'));
  return table;
}

const lastScores = (table: TestTable) => table.last(0, 'pbmj.MJScoreChangeAck')!.scores;

test('the bao is told to who declares, and to the others when the hand is won', () => {
  const table = declared('7w 6b 9w 1w 8w');
  expect([0, 1, 2, 3].map(seat => table.last(seat, BAO)?.tile)).toEqual([tile('8w'), undefined, undefined, undefined]);
  table.discard(1, tile('7w'));
  table.discard(2, tile('6b'));
  expect(table.last(0, 'pbmj.MJRequestAck')).toMatchObject({ request_type: WIN | PASS, hu_multi: 1 });
  table.act(0, WIN);
  // twice from everybody because of the dealer, twice for a closed door, twice for the discarder
  expect(lastScores(table)).toEqual([1600, -400, -800, -400]);
  expect(
    table.heard[3]!.map(({ name }) => name)
      .filter(name => /Hu|Bao|Score/.test(name))
      .slice(-3),
  ).toEqual(['pbmj.MJHuAck', BAO, 'pbmj.MJScoreChangeAck']);
  expect(table.heard[0]!.filter(({ name }) => name === BAO)).toHaveLength(1);
});

test('who declares and waits for the bao may take it out of the wall, before anybody is offered his discard', () => {
  const table = declared('7w 7w 6b');
  expect(table.last(0, 'pbmj.MJRequestAck')).toMatchObject({ request_type: WIN | PASS, hu_multi: 4 });
  expect(table.last(1, 'pbmj.MJDrawAck')?.seat).toBe(0);
  table.act(0, WIN);
  expect(table.last(1, 'pbmj.MJDrawAck')).toMatchObject({ seat: 0, tile: -1 });
  expect(table.last(1, 'pbmj.MJHuAck')).toMatchObject({
    pao_seat: -1,
    tile: tile('6b'),
    hu_data: [{ multi: 4, hu_types: [Way.TAKEN_BAO] }],
  });
  expect(lastScores(table)).toEqual([4800, -1600, -1600, -1600]);
});

test('the cap holds for what each of them pays', () => {
  const table = declared('7w 7w 6b', { rules: { fengding: 8 } });
  table.act(0, WIN);
  expect(lastScores(table)).toEqual([2400, -800, -800, -800]);
});

test('the bao wins when it is drawn, waited for or not, but nobody draws the bao itself', () => {
  const table = declared('7w 7w 7w 8w 8w');
  for (const seat of [1, 2, 3]) table.discard(seat, tile('7w'));
  expect(table.last(0, 'pbmj.MJRequestAck')).toMatchObject({ hu_multi: 4 });
  table.act(0, PASS);
  table.clock.advance(10_000);
  expect(table.last(1, 'pbmj.MJDiscardAck')).toEqual({ seat: 0, tile: tile('8w') });
  expect(table.result).toMatchObject({ drawn: true });
  expect(table.last(2, BAO)?.tile).toBe(tile('8w'));
});

test('a bao whose other copies lie open gives way to the tile before it', () => {
  const table = declared('9w 8w 8w 2t 1b 9w');
  // two of the dealer's nines and the one that is thrown now
  expect(table.last(0, BAO)?.tile).toBe(tile('9w'));
  table.discard(1, tile('9w'));
  expect(table.last(0, BAO)?.tile).toBe(tile('9w'));
  table.discard(2, tile('8w'));
  table.discard(3, tile('9w'));
  expect(table.last(0, BAO)?.tile).toBe(tile('1b'));
  expect(table.last(1, BAO)).toBeUndefined();
});

test('without the option there is no bao, and the wall is drawn to its end', () => {
  const table = declared('7w 7w 7w 8w', { rules: { mobao: 0 } });
  expect(table.last(0, BAO)).toBeUndefined();
  for (const seat of [1, 2, 3]) table.discard(seat, tile('7w'));
  expect(table.last(0, 'pbmj.MJDrawAck')).toMatchObject({ seat: 0, tile: tile('8w') });
});
