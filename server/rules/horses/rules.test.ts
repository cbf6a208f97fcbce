import { expect, test } from 'vitest';
import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import { NO_TILE } from '../../table/Seat';
import { TestTable } from '../../testing/TestTable';
import { tile, tiles } from '../../testing/tiles';
import { HORSE_TILE } from '../../../src/mahjong/variants/horses/horseTiles';

const { REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_GANG: KONG, REQUEST_TYPE_PENG: PENG, REQUEST_TYPE_GIVEUP: PASS } = MahjongDef;

/** Seat 0 deals. The last tiles of the wall are those that a win turns over. */
function deal(gameType: string, hands: string[], draws: number[], wallCount = draws.length, rules = {}) {
  return new TestTable({ gameType, rules, deal: { dealer: 0, hands: hands.map(tiles), draws, wallCount } });
}

const heard = (table: TestTable, ...names: string[]) =>
  table.heard[0]!.map(({ name }) => name.split('.').at(-1)!).filter(name => names.includes(name));
const scores = (table: TestTable) => table.last(0, 'pbmj.MJScoreChangeAck')?.scores;

/** Of which nobody takes what another throws. */
const QUIET = ['2468w 2468t 2468b 77b', '2468w 2468t 2368b 1b', '3578w 2357t 2359b 6t'];

test('a drawn horse is set aside, the next tile waits until that has been seen, and both bring horses and tiles for the win', () => {
  const draws = [HORSE_TILE, tile('9t'), ...tiles('1w 2w 5b 6t 9w 8b')];
  const table = deal('mjtdh', [QUIET[0]!, '123456w 789t 11b 78t', QUIET[1]!, QUIET[2]!], draws);
  table.seesAnimations = false;
  table.discard(0, tile('7b'));
  expect(table.last(1, 'pbmj.MJDrawAck')).toMatchObject({ seat: 1, tile: HORSE_TILE });
  expect(table.last(0, 'pbmj.MJDrawAck')).toMatchObject({ seat: 1, tile: NO_TILE });
  expect(table.last(0, 'pbtdh.TDHMacntAck')).toEqual({ seat: 1, ma_cnt: 1, cur_ma_cnt: 1 });
  expect(table.seat(1).standing).toHaveLength(13);
  table.clock.advance(10_000);
  expect(table.last(1, 'pbmj.MJDrawAck')).toMatchObject({ seat: 1, tile: tile('9t') });
  table.act(1, WIN);
  expect(table.last(0, 'pbtdh.TDHPaomaAck')).toEqual({ seat: 1, ma_cnt: 5, tiles: tiles('1w 2w 5b 6t 9w') });
  // without a dragon 2, and three hits: 8 from everybody
  expect(scores(table)).toEqual([-800, 2400, -800, -800]);
  expect(heard(table, 'MJHuAck', 'TDHPaomaAck', 'MJScoreChangeAck', 'MJResultAck')).toEqual(['MJHuAck', 'TDHPaomaAck', 'MJScoreChangeAck']);
  table.clock.advance(30_000);
  expect(table.result).toMatchObject({ drawn: false });
});

test('a peng of 1, 5 or 9 and every kong that stands add a horse', () => {
  const hands = ['58w 14b 1358t 2267b 37w', '55w 444b 13679t 28b 2w', '147w 147t 258b 2589t', '369w 369t 369b 14w 78t'];
  const table = deal('mjtdh', hands, tiles('5t 8w 9w 2t 3w 7w 1b 2w 6w'));
  table.discard(0, tile('5w'));
  table.act(1, PENG, tile('5w'));
  expect(table.last(0, 'pbtdh.TDHPonAck')).toMatchObject({ seat: 1, from: 0, tile: tile('5w'), jiama: true });
  expect(table.last(0, 'pbmj.MJPonAck')).toBeUndefined();
  expect(table.last(0, 'pbtdh.TDHMacntAck')).toMatchObject({ seat: 1, cur_ma_cnt: 1 });
  for (const [seat, thrown] of ['2w', '5t', '8w'].entries()) table.discard(seat + 1, tile(thrown));
  table.discard(0, tile('4b'));
  table.act(1, KONG, tile('4b'));
  expect(table.last(0, 'pbtdh.TDHMacntAck')).toMatchObject({ seat: 1, cur_ma_cnt: 2 });
  expect(heard(table, 'MJKonAck', 'TDHMacntAck', 'MJDrawAck').slice(-3)).toEqual(['MJKonAck', 'TDHMacntAck', 'MJDrawAck']);
});

test.each([
  // no dragon and a robbed kong make 4, one of four horses hits
  ['mjtdh', 2400],
  // three of the tiles are in the winner's hand
  ['mjdz', 1200],
])('in %s whoever has his kong robbed pays for all three', (game, coins) => {
  const hands = ['5t 2468b 3679w 37t 19b 1t', '55t 258b 147w 369b 39t', '123456789w 11b 46t', '288t 347b 228w 6t 125b'];
  const table = deal(game, hands, tiles('4w 7t 8w 5t 2w 5w 6w 2b 4b'));
  table.discard(0, tile('5t'));
  table.act(2, PASS);
  table.act(1, PENG, tile('5t'));
  for (const [i, thrown] of ['9t', '4w', '7t', '8w'].entries()) table.discard((i + 1) % 4, tile(thrown));
  table.act(1, KONG, tile('5t'));
  table.act(2, WIN);
  expect(scores(table)).toEqual([0, -coins, coins, 0]);
});

test('with only the reserved horses left the hand is drawn', () => {
  const hands = [...QUIET, '1379w 1379t 1379b 9w'];
  const table = deal('mjtdh', hands, tiles('5w 1b 2b 3b 4b 5b 6b'), 7, { maima: 6 });
  table.discard(0, tile('7b'));
  table.discard(1, tile('5w'));
  expect(table.result).toMatchObject({ drawn: true });
  expect(table.last(0, 'pbtdh.TDHPaomaAck')).toBeUndefined();
});

test('who loses his line while the horses are turned over may come back to them', () => {
  const table = deal('mjtdh', [QUIET[0]!, '123456w 789t 11b 78t', QUIET[1]!, QUIET[2]!], tiles('9t 1w 2w 5b 6t'));
  table.discard(0, tile('7b'));
  table.seesAnimations = false;
  table.act(1, WIN);
  for (const uid of ['seat0', 'seat2', 'seat3']) table.table.leave(uid);
  table.table.connectionLost('seat1');
  table.clock.advance(8000);
  expect(table.result).toBeUndefined();
  table.seesAnimations = true;
  table.table.enter('seat1');
  expect(table.result).toMatchObject({ drawn: false });
});

test('in Dazhong tiles that the winner holds multiply his win, each winner by his own', () => {
  const hands = ['4w 2468t 2468b 1379w 9b', '123456w 789t 11b 56t', '123w 777b 888b 99b 56t', '258w 258t 25b 147w 4t 9w'];
  const table = deal('mjdz', hands, tiles('1b 9b 4t 4w 8w 3w'));
  table.discard(0, tile('4t'));
  table.act(1, WIN);
  table.act(2, WIN);
  expect(table.last(0, 'pb.MjdzZhongFanAck')).toEqual({
    seat: 1,
    zhong_fan: 3,
    tiles: tiles('1b 9b 4t 4w 8w'),
    hit_tiles: tiles('1b 4t 4w 9b'),
  });
  const counts = table.heard[3]!.filter(({ name }) => name === 'pb.MjdzZhongCntAck').map(({ fields }) => fields);
  expect(counts).toEqual([
    { seat: 1, zhong_cnt: 3, cur_zhong_cnt: 3 },
    { seat: 2, zhong_cnt: 2, cur_zhong_cnt: 2 },
  ]);
  expect(scores(table)).toEqual([-700, 400, 300, 0]);
});

test('a room without tiles to hit pays the plain win, as an empty wall does', () => {
  for (const [wall, rules] of [
    [tiles('1b 9b 4t'), { zhongpai: 0 }],
    [[], {}],
  ] as const) {
    const table = deal('mjdz', ['4w 2468t 2468b 1379w 9b', '123456w 789t 11b 56t'], [...wall], wall.length, rules);
    table.discard(0, tile('4t'));
    table.act(1, WIN);
    expect(table.last(0, 'pb.MjdzZhongFanAck')).toBeUndefined();
    expect(scores(table)).toEqual([-100, 100, 0, 0]);
  }
});
