import { expect, test } from 'vitest';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { FLOWER_PIG, KonType, TableTip } from '../../src/mahjong/model/def/TableNumbers';
import type { CallData } from '../rules/values';
import { TestTable } from '../testing/TestTable';
import { tile, tiles } from '../testing/tiles';
import type { Fields } from './GameTable';

const { REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_GANG: KONG, REQUEST_TYPE_PENG: PENG, REQUEST_TYPE_GIVEUP: PASS } = MahjongDef;
const DISCARD = MahjongDef.REQUEST_TYPE_DISCARD_TILE;

/** Every score change so far, as the seats heard it. */
const scores = (table: TestTable) =>
  table.heard[0]!.filter(({ name }) => name === 'pbmj.MJScoreChangeAck').map(({ fields }) => [fields.score_reason, fields.scores]);

test('one discard wins for two seats, and the seat after the last winner goes on', () => {
  const table = TestTable.inPlay(
    ['123456789w 11t 5t 9t 7t', '123456789b 11t 34t', '234567b 888b 22t 34t', '444w 555w 66t 77t 88t 9t'],
    [2, 0, 0, 2],
  );
  table.discard(0, tile('5t'));
  expect(table.last(3, 'pbmj.MJRequestAck')).toBeUndefined();
  table.act(2, WIN);
  expect(table.last(0, 'pbmj.MJHuAck')).toBeUndefined();
  table.act(1, WIN);
  // The dealer's first discard: the earthly win adds 32 to 一条龙 4, 素胡 4, 门清 2 and to 素胡 4, 门清 2, 断幺九 2, 连六 2.
  expect(table.last(1, 'pbmj.MJHuAck')).toMatchObject({
    pao_seat: 0,
    tile: tile('5t'),
    hu_data: [
      { seat: 1, multi: 42, hu_types: [37, 48, 49, 57, 9] },
      { seat: 2, multi: 42, hu_types: [37, 49, 54, 55, 57, 9], tiles: [] },
    ],
  });
  expect(scores(table)).toEqual([[0, [-8400, 4200, 4200, 0]]]);
  expect(table.last(0, 'pbmj.MJDrawAck')).toMatchObject({ seat: 3, tile: -1 });
});

test('who lets a win pass is told why the next one is not offered', () => {
  const table = TestTable.inPlay(
    ['123456789w 11t 5t 9t 7t', '123456789b 1t 3t 7t 9t', '234567b 888b 22t 34t', '444w 555w 66t 77t 88t 9t'],
    [2, 0, 0, 2],
    '5t 1b',
  );
  table.discard(0, tile('5t'));
  table.act(2, PASS);
  expect(table.last(2, 'pbmj.MJTipAck')).toBeUndefined();
  table.discard(1, tile('5t'));
  expect(table.last(2, 'pbmj.MJTipAck')).toEqual({ seat: 2, tip: TableTip.PASSED_WIN });
  expect(table.last(2, 'pbmj.MJDrawAck')).toMatchObject({ seat: 2, tile: tile('1b') });
});

test('a second draw wins no earthly hand, though the first discard went to a winner', () => {
  const table = TestTable.inPlay(
    ['123456789w 11t 379t', '123456789w 11t 23t', '234567b 888b 22b 67t', '24678w 1379b 246b 9t'],
    [2, 2, 0, 1],
    '8t 9b 1b 4t',
  );
  table.discard(0, tile('9t'));
  table.discard(1, tile('8t'));
  table.act(2, WIN);
  table.discard(3, tile('9t'));
  table.discard(0, tile('1b'));
  table.act(1, WIN);
  // 一条龙 4, 素胡 4, 门清 2: as much as on a discard, but from everybody.
  expect(table.last(1, 'pbmj.MJHuAck')).toMatchObject({ pao_seat: -1, hu_data: [{ seat: 1, multi: 10, hu_types: [48, 49, 57, 2] }] });
  expect(scores(table).at(-1)).toEqual([0, [-1000, 3000, -1000, -1000]]);
});

test('a kong added to a peng can be robbed: it goes back to a peng and earns nothing', () => {
  const table = TestTable.inPlay(
    ['123456789w 2t 3t 5t 7t 8t', '55t 123456789b 1t 9t', '234567b 888b 99t 46t', '444w 555w 666w 77t 88t'],
    [2, 0, 0, 2],
    '1b 9w 8w 5t',
  );
  table.discard(0, tile('5t'));
  table.act(2, PASS);
  table.act(1, PENG, tile('5t'));
  table.discard(1, tile('1t'));
  table.discard(2, tile('1b'));
  table.discard(3, tile('9w'));
  table.discard(0, tile('8w'));
  table.act(1, KONG, tile('5t'));
  expect(table.last(0, 'pbmj.MJKonAck')).toEqual({ seat: 1, from: 1, tile: tile('5t'), kon_type: KonType.BU });
  expect(table.last(2, 'pbmj.MJRequestAck')).toMatchObject({ request_type: WIN | PASS, hu_multi: 24 });
  table.act(2, WIN);
  // 素胡 4, 坎张 2, 连六 2, 门清 2, 绝张 2, twice for the robbed kong.
  expect(table.last(0, 'pbmj.MJHuAck')).toMatchObject({
    pao_seat: 1,
    hu_data: [{ seat: 2, multi: 24, hu_types: [49, 50, 55, 57, 58, 5] }],
  });
  expect(scores(table)).toEqual([[0, [0, -2400, 2400, 0]]]);
});

test('a discard right after a kong hands the kong’s money to whoever wins on it', () => {
  const table = TestTable.inPlay(
    ['1111w 456789w 1t 3t 7t 9t', '123456789b 66t 34t', '234567b 888b 99t 1t 8t', '444w 555w 666w 77t 88t'],
    [2, 0, 0, 2],
    '5t',
  );
  table.act(0, KONG, tile('1w'));
  table.discard(0, tile('5t'));
  table.act(1, WIN);
  // 一条龙 4, 素胡 4, 门清 2, twice for the shot after a kong.
  expect(scores(table)).toEqual([
    [1, [600, -200, -200, -200]],
    [0, [-2000, 2000, 0, 0]],
    [6, [-600, 600, 0, 0]],
  ]);
});

test('a winner plays on with a locked hand, and thrown dragons double his wins', () => {
  const table = TestTable.inPlay(
    ['123456789w 11t 34t 9t', '1379b 1379t 2468b 8t', '1379b 1379t 2468b 8t', '2468w 2468t 1379w 5w'],
    [2, 0, 0, 2],
    '1w 2w 3w 5t 4w 6w 7w z 8w 9w 1w 2t',
  );
  table.discard(0, tile('9t'));
  table.discard(1, tile('1w'));
  table.discard(2, tile('2w'));
  table.discard(3, tile('3w'));
  expect(table.last(0, 'pbmj.MJRequestAck')).toMatchObject({ request_type: WIN | DISCARD, hu_multi: 10 });
  table.act(0, WIN);
  table.discard(1, tile('4w'));
  table.discard(2, tile('6w'));
  table.discard(3, tile('7w'));
  const draw = table.last(0, 'pbmj.MJDrawAck')!;
  expect(draw.tile).toBe(tile('z'));
  const dragon = tile('z');
  const worth = (fields: Fields) => (fields.call_data as CallData)[dragon]!.call_tiles[dragon]!.multi;
  expect(Object.keys(draw.call_data as object)).toEqual([String(dragon)]);
  expect(table.last(0, 'pbmj.MJRequestAck')!.hu_multi).toBe(worth(draw));
  table.discard(0, tile('1w'));
  expect(table.last(0, 'pbmj.MJDiscardAck')).toEqual({ seat: 0, tile: -1 });
  table.discard(0, tile('z'));
  expect(table.last(3, 'pbhzxl.HZXLOutZhongAck')).toEqual({ seat: 0, count: 1, multi: 2 });
  expect(worth(table.last(0, 'pbmj.MJCallDataAck')!)).toBe(2 * worth(draw));
  table.discard(1, tile('8w'));
  table.discard(2, tile('9w'));
  table.discard(3, tile('1w'));
  expect(table.last(0, 'pbmj.MJRequestAck')).toMatchObject({ request_type: WIN | DISCARD, hu_multi: 20 });
});

test('an empty wall settles refunds and the ready check', () => {
  const table = TestTable.inPlay(
    ['1111w 2468w 1379t 57t', '123456789b 66t 34t', '13579b 13579t 24b 8t', '2468w 2468t 33579w'],
    [2, 0, 0, 2],
    '9t',
    { wallCount: 1 },
  );
  table.act(0, KONG, tile('1w'));
  table.discard(0, tile('9t'));
  table.clock.advance(60_000);
  // Seat 1 waits for 2 and 5 bamboos, worth 一条龙 4, 素胡 4 and 门清 2. The others aren't ready.
  expect(scores(table)).toEqual([
    [1, [600, -200, -200, -200]],
    [4, [-600, 200, 200, 200]],
    [5, [-1000, 3000, -1000, -1000]],
  ]);
  expect(table.last(0, 'pbmj.MJResultAck')).toMatchObject({
    liuju: true,
    player_results: [{ seat: 0, cur_score: '99000', win_score: '-1000' }, {}, {}, {}],
  });
  expect(table.result?.seats.map(seat => seat.change)).toEqual([-1000, 3000, -1000, -1000]);
  expect(table.booked).toEqual([-1000, 3000, -1000, -1000]);
});

test('in blood-battle a winner leaves play, and three seats exchange tiles with each other', () => {
  const hands = ['2468w 1379w 1379t 56t', '123456789w 11t 34t', '123456789t 99t 13w'];
  const table = TestTable.inPlay(hands, [2, 2, 2], '9b 2w', { gameType: 'mjsc', rules: { liangmen: 0, huansz: 1 } });
  expect(table.state.seats.map(seat => seat.standing.toSorted())).toEqual(hands.map(hand => tiles(hand).toSorted()));
  table.discard(0, tile('5t'));
  table.act(1, WIN);
  table.discard(2, tile('9b'));
  expect(table.last(0, 'pbmj.MJDrawAck')).toMatchObject({ seat: 0, tile: tile('2w') });
  table.discard(0, tile('2w'));
  table.act(2, WIN);
  // the whole suit counts only where the room's maker wants it
  expect(scores(table)).toEqual([
    [0, [-100, 100, 0]],
    [0, [-100, 0, 100]],
  ]);
  expect(table.result?.seats.map(seat => seat.change)).toEqual([-200, 100, 100]);
  table.table.nextHand();
  expect(table.last(0, 'pbmj.MJGameStartAck')).toMatchObject({ banker: 1 });
});

test('who still holds his missing suit pays everybody the cap, the others who are not ready pay those who are', () => {
  const table = TestTable.inPlay(
    ['2468w 1379w 1379t 19b', '123456789w 11t 34t', '1379b 1379t 24688t', '2468b 2468w 13579w'],
    [2, 2, 0, 1],
    '',
    { gameType: 'mjxl', wallCount: 0 },
  );
  table.discard(0, tile('1b'));
  expect(scores(table)).toEqual([
    [5, [-4800, 1600, 1600, 1600]],
    [5, [0, 400, -200, -200]],
  ]);
  const marks = table.heard[1]!.filter(({ name }) => name === 'pbmj.MJScoreChangeAck').map(({ fields }) => fields.hu_data);
  expect(marks).toMatchObject([[{ seat: 0, hu_types: [FLOWER_PIG] }], []]);
});

test('who is out because of a payment is known when it is booked', () => {
  const booked: [uid: string, delta: number, isOut: boolean][] = [];
  const players = [100, 5000, 5000, 5000].map((coins, seat) => ({ uid: `seat${seat}`, nickname: '', avatar: '', coins }));
  const table: TestTable = TestTable.inPlay(
    ['1379w 2468w 1379t 5t 9t', '123456789w 11t 34t', '123456789b 22b 78t', '2468b 13579b 2468t'],
    [2, 2, 0, 0],
    '',
    { gameType: 'mjsc', players, onCoins: (uid, delta) => booked.push([uid, delta, table.table.isOut(uid)]) },
  );
  table.discard(0, tile('5t'));
  table.act(1, WIN);
  expect(booked).toEqual([
    ['seat0', -100, true],
    ['seat1', 100, true],
  ]);
  expect(table.table.isOut('seat2')).toBe(false);
});
