import { expect, test } from 'vitest';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { TestTable } from '../testing/TestTable';
import { tile, tiles } from '../testing/tiles';

const { REQUEST_TYPE_GIVEUP: PASS, REQUEST_TYPE_CHI: RUN, REQUEST_TYPE_PENG: PENG, REQUEST_TYPE_GANG: KONG } = MahjongDef;
const { REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_TING: TING } = MahjongDef;
const { REQUEST_TYPE_CHITING: RUN_WITH_TING, REQUEST_TYPE_PENGTING: PENG_WITH_TING } = MahjongDef;

/** Hands that make no run and hardly a peng, each out of tiles of its own. */
const IDLE = ['1147w 1144t 11447b', '2258w 2258t 22588b', '3369w 3369t 33699b'] as const;
const offerOf = (table: TestTable, seat: number) => table.last(seat, 'pbmj.MJRequestAck')?.request_type;

test('a seat declares with a discard, is asked no more than it can do, and throws what it draws', () => {
  // waits for 3 and 6 dots once its 9 of characters has gone
  const table = TestTable.inPlay(['123w 9w 456t 789t 45b 88b', ...IDLE], [], '7w 7w 7w 8w 6b', { gameType: 'mjdz' });
  expect(offerOf(table, 0)).toBe(DISCARD | TING);
  table.act(0, TING, tile('1w'));
  expect(table.last(0, 'pbmj.MJDiscardAck')).toEqual({ seat: 0, tile: -1 });
  table.act(0, TING, tile('9w'));
  expect(table.last(1, 'pbmj.MJTingAck')).toEqual({ seat: 0, tile: tile('9w') });
  for (const seat of [1, 2, 3]) table.discard(seat, tile('7w'));
  const asked = table.last(0, 'pbmj.MJRequestAck')!.requestid;
  expect(table.last(0, 'pbmj.MJDrawAck')).toMatchObject({ seat: 0, tile: tile('8w') });
  table.clock.advance(1000);
  expect(table.last(0, 'pbmj.MJDiscardAck')).toEqual({ seat: 0, tile: tile('8w') });
  expect(table.last(0, 'pbmj.MJRequestAck')!.requestid).toBe(asked);
  table.discard(1, tile('6b'));
  expect(offerOf(table, 0)).toBe(WIN | PASS);
});

test('a kong of a declared hand is offered while it keeps the waits, and passing it throws the tile', () => {
  const table = TestTable.inPlay(['123w 9w 456t 777t 45b 88b', ...IDLE], [], '7w 7w 7w 7t', {
    gameType: 'mjdz',
  });
  table.act(0, TING, tile('9w'));
  for (const seat of [1, 2, 3]) table.discard(seat, tile('7w'));
  expect(offerOf(table, 0)).toBe(DISCARD | KONG);
  table.act(0, PASS);
  table.clock.advance(1000);
  expect(table.last(1, 'pbmj.MJDiscardAck')).toEqual({ seat: 0, tile: tile('7t') });
});

const CLAIMER = '12w 555w 78t 234b 99b 3t'; // with 3w it waits for 6 and 9 bamboos, without its 3t

test('a run with ting names the discards that declare, and the one that follows does so however it is sent', () => {
  const table = TestTable.inPlay(['1347w 1144t 114477b', CLAIMER, IDLE[1], '3699w 3369t 33699b'], [], '', { gameType: 'mjdz' });
  table.discard(0, tile('3w'));
  const { request_type, tings } = table.last(1, 'pbmj.MJRequestAck')!;
  expect(request_type).toBe(PASS | RUN | RUN_WITH_TING);
  expect(Object.keys(tings as object)).toEqual(['0']);
  expect(tings).toMatchObject({ 0: { call_tiles: { [tile('3t')]: { call_tiles: { [tile('6t')]: {}, [tile('9t')]: {} } } } } });
  table.act(1, RUN_WITH_TING, tile('1w'));
  expect(table.last(2, 'pbmj.MJChowAck')).toMatchObject({ seat: 1, ting: true, call_data: {} });
  expect(offerOf(table, 1)).toBe(DISCARD | TING);
  table.discard(1, tile('9b'));
  expect(table.seat(1).hasDeclared).toBe(false);
  table.discard(1, tile('3t'));
  expect(table.last(2, 'pbmj.MJTingAck')).toEqual({ seat: 1, tile: tile('3t') });
});

test.each([
  ['mjdz', PASS | PENG],
  ['mjhaeb', PASS | PENG | PENG_WITH_TING],
])('in %s a peng is offered with the types %i', (gameType, types) => {
  const hands = ['33699w 3369t 3366b 9b', IDLE[0], '123w 55w 78t 234b 99b 3t', IDLE[1]];
  const table = TestTable.inPlay(hands, [], '', { gameType });
  table.discard(0, tile('9b'));
  expect(offerOf(table, 2)).toBe(types);
});

test('a claim with ting that another seat outranks declares nothing', () => {
  const table = TestTable.inPlay(['1347w 1144t 114477b', CLAIMER, IDLE[2], IDLE[1]], [], '', {
    gameType: 'mjdz',
  });
  table.discard(0, tile('3w'));
  table.act(1, RUN_WITH_TING, tile('1w'));
  table.act(2, PENG, tile('3w'));
  expect(table.seat(1)).toMatchObject({ hasDeclared: false, melds: [] });
  expect(tiles(CLAIMER).toSorted()).toEqual(table.seat(1).standing.toSorted());
});

test.each(['mjhzxl', 'mjxl', 'mjsc', 'mjtdh', 'mjdz'])('who is dealt a waiting hand hears on what he can win (%s)', gameType => {
  const table = TestTable.inPlay(['11447w 6t 11447799b', '123w 555w 456t 78t 99t', ...IDLE.slice(1)], [1, 2, 0, 0], '', { gameType });
  const told = [1, 2, 3].map(seat => Object.values(table.last(seat, 'pbmj.MJCallDataAck')?.call_data ?? {}));
  expect(told).toEqual([
    [{ call_tiles: expect.objectContaining({ [tile('6t')]: expect.anything(), [tile('9t')]: expect.anything() }) }],
    [],
    [],
  ]);
  table.discard(0, tile('6t'));
  expect(Number(offerOf(table, 1)) & WIN).toBe(WIN);
});

test('declares no hand of a friend whose line is down for a moment', () => {
  const hands = ['123w 9w 456t 789t 45b 88b', ...IDLE];
  const table = TestTable.inPlay(hands, [], '', { gameType: 'mjdz', standsInFor: 'away' });
  table.table.connectionLost('seat0');
  table.clock.advance(1000);
  expect(table.seat(0)).toMatchObject({ river: tiles('9w'), hasDeclared: false });
});
