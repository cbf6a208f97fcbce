import { describe, expect, test, vi } from 'vitest';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { HZXLFan } from '../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import { runsWith } from '../rules/tiles';
import { TestTable } from '../testing/TestTable';
import { tile, tiles } from '../testing/tiles';
import type { GameRules } from '../rules/GameRules';
import { GAMES } from '../rules/games';
import { hzxlRules } from '../rules/hzxl/rules';
import { seededRandom } from './random';

const {
  REQUEST_TYPE_CHI: RUN,
  REQUEST_TYPE_DISCARD_TILE: DISCARD,
  REQUEST_TYPE_GIVEUP: PASS,
  REQUEST_TYPE_PENG: PENG,
  REQUEST_TYPE_WIN: WIN,
} = MahjongDef;

/** Seat 0 may only discard; seat 1 could peng 5 dots. */
const quietTable = () =>
  TestTable.inPlay(['2468w 1379w 1379t 5b 6b', '55b 2468b 1357b 24t 6t', '1379b 2468b 13579t', '1379w 2468w 24688t'], [2, 0, 0, 2]);

/** JSON can hold it, and turning it into a number throws. */
const NO_NUMBER = { toString: 1 } as unknown as number;

const countHeard = (table: TestTable) => table.heard.map(list => list.length);

describe('requests that are not allowed', () => {
  const wrong: [what: string, request: (table: TestTable, requestid: unknown) => void][] = [
    [
      'a seat that is not the sender’s',
      (table, requestid) => table.say(1, 'pbmj.MJRequestReq', { seat: 0, request_type: DISCARD, requestid, tile: tile('1t') }),
    ],
    [
      'another seat named by the sender',
      (table, requestid) => table.say(0, 'pbmj.MJRequestReq', { seat: 1, request_type: DISCARD, requestid, tile: tile('1t') }),
    ],
    [
      'a stale id',
      (table, requestid) =>
        table.say(0, 'pbmj.MJRequestReq', { seat: 0, request_type: DISCARD, requestid: Number(requestid) - 1, tile: tile('1t') }),
    ],
    ['another kind of answer', (table, requestid) => table.say(0, 'pbmj.MJDingQueReq', { requestid, color: 1 })],
    ['another seat’s trust', table => table.say(1, 'pbbase.TrustReq', { seat: 0, trust: true })],
    ['no table request at all', table => table.table.onMessage('seat0', 'cproto.TableMsgReq', { msg: '%%%' })],
    ['an emote for no seat', table => table.table.onMessage('seat0', 'cproto.EmoteSendReq', { emote_id: 1, to_seat: NO_NUMBER })],
  ];
  test.each(wrong)('%s is passed over', (_, request) => {
    const table = quietTable();
    const before = countHeard(table);
    request(table, table.last(0, 'pbmj.MJRequestAck')!.requestid);
    expect(countHeard(table)).toEqual(before);
  });

  test.each([
    ['a tile not held', DISCARD, tile('9b')],
    ['a tile beside the missing suit', DISCARD, tile('1t')],
    ['a win not offered', WIN, -1],
    ['a peng in the own turn', PENG, tile('1t')],
    ['several actions at once', DISCARD | WIN, tile('5b')],
    ['an action that is no number', NO_NUMBER, tile('5b')],
  ])('%s changes nothing and is asked for again', (_, type, id) => {
    const table = quietTable();
    const others = countHeard(table).slice(1);
    const hand = [...table.seat(0).standing];
    const first = table.last(0, 'pbmj.MJRequestAck')!;
    table.act(0, type, id);
    const again = table.last(0, 'pbmj.MJRequestAck')!;
    expect(again).toEqual({ ...first, requestid: again.requestid });
    expect(again.requestid).not.toBe(first.requestid);
    expect(table.last(0, 'pbmj.MJDiscardAck')).toEqual(type === DISCARD ? { seat: 0, tile: -1 } : undefined);
    expect(table.seat(0).standing).toEqual(hand);
    expect(countHeard(table).slice(1)).toEqual(others);
    table.discard(0, tile('5b'));
    expect(table.last(1, 'pbmj.MJDiscardAck')).toEqual({ seat: 0, tile: tile('5b') });
  });

  test.each([
    ...['12w', '1234w', '12w 1t', '11w 2w', '12w z', '129w'].map((text): [string, number[]] => [text, tiles(text)]),
    ['what are no tiles', [NO_NUMBER, NO_NUMBER, NO_NUMBER]],
  ])('an exchange of %s is asked for again', (_, given) => {
    const table = new TestTable({ deal: { dealer: 1, hands: [tiles('1234w 5678t 123b zz')] } });
    const first = table.last(0, 'pbmj.MJSwapTilesAck')!.requestid;
    table.say(0, 'pbmj.MJSwapTilesReq', { requestid: first, tiles: given });
    expect(table.last(0, 'pbmj.MJSwapFinishAck')).toBeUndefined();
    const requestid = table.last(0, 'pbmj.MJSwapTilesAck')!.requestid;
    expect(requestid).not.toBe(first);
    table.say(0, 'pbmj.MJSwapTilesReq', { requestid, tiles: tiles('123w') });
    expect(table.last(0, 'pbmj.MJSwapFinishAck')).toEqual({ seat: 0, tiles: tiles('123w') });
    expect(table.last(1, 'pbmj.MJSwapFinishAck')).toEqual({ seat: 0, tiles: [] });
  });
});

test.each([
  ['a run, when the others pass', PASS, 'pbmj.MJChowAck', { seat: 1, from: 0, tile: tile('5b'), left_tile: tile('4b') }],
  ['a triplet before a run', PENG, 'pbmj.MJPonAck', { seat: 2, from: 0, tile: tile('5b') }],
])('a discard becomes %s', (_case, third, name, meld) => {
  const runs: GameRules = { ...hzxlRules, runs: (seat, claimed) => runsWith(seat.standing, claimed), callData: () => ({}) };
  Object.assign(GAMES, { runs: () => runs });
  const hands = ['2468w 1379w 1379t 5b 6b', '1468b 2468t 13579t', '55b 379b 2468b 1357w', '1379w 2468w 2688t 4b'];
  const table = TestTable.inPlay(hands, [2, 0, 1, 1], '', { gameType: 'runs' });
  table.discard(0, tile('5b'));
  table.act(1, RUN, tile('4b'));
  expect(table.last(3, name)).toBeUndefined();
  table.act(2, third, tile('5b'));
  expect(table.last(3, name)).toMatchObject(meld);
  expect(table.last(meld.seat, 'pbmj.MJRequestAck')).toMatchObject({ request_type: DISCARD });
  expect(table.seat(meld.seat).standing).toHaveLength(11);
});

test('two missed turns in a row hand the seat over to the server until its player takes it back', () => {
  const table = new TestTable({ people: [0] });
  table.clock.advance(17_000);
  expect(table.last(0, 'pbmj.MJSwapFinishAck')).toBeDefined();
  table.clock.advance(16_999);
  expect(table.last(0, 'pbbase.TrustAck')).toBeUndefined();
  table.clock.advance(1);
  expect(table.last(0, 'pbbase.TrustAck')).toEqual({ seat: 0, trust: true });
  table.say(0, 'pbbase.TrustReq', { seat: 0, trust: false });
  expect(table.last(0, 'pbbase.TrustAck')).toEqual({ seat: 0, trust: false });
});

test('every question says since when its seconds run, also when it is repeated', () => {
  const table = new TestTable({ people: [0], deal: { dealer: 0 } });
  const asked = ['pbmj.MJSwapTilesAck', 'pbmj.MJDingQueAck', 'pbmj.MJRequestAck'].map(name => {
    const since = table.clock.now();
    table.say(0, 'pbbase.TrustReq', { seat: 0, trust: false });
    table.clock.advance(9000);
    const repeated = table.leaveAndReturn(0).findLast(heard => heard.name === name)!.fields.start_time === since;
    table.clock.advance(8000);
    return repeated;
  });
  expect(asked).toEqual([true, true, true]);
});

test('a hand whose clocks are stopped goes on with the time that was left', () => {
  const test = new TestTable({ people: [0] });
  const { table, clock } = test;
  clock.advance(10_000);
  table.stopClocks();
  clock.advance(100_000);
  const secondsUsed = () => {
    const again = test.leaveAndReturn(0).findLast(({ name }) => name === 'pbmj.MJSwapTilesAck')!;
    return (clock.now() - Number(again.fields.start_time)) / 1000;
  };
  expect(secondsUsed()).toBe(10);
  table.startClocks();
  clock.advance(6999);
  const chosen = () => test.last(0, 'pbmj.MJSwapFinishAck')!.seat;
  expect([secondsUsed(), chosen()]).toEqual([16.999, 3]);
  clock.advance(1);
  expect(chosen()).toBe(0);
});

test('a claim takes back the advice that it has made impossible', () => {
  const hands = ['2468w 1379w 1379t 5b 6b', '11224477t 5588b 3b', '1379b 2468b 13579t', '1379w 2468w 24688t'];
  const table = TestTable.inPlay(hands, [2, 0, 0, 2]);
  expect(table.last(1, 'pbmj.MJRcmdFanAck')).toEqual({ fans: [HZXLFan.WIN_TYPE_QI_DUI] });
  table.discard(0, tile('5b'));
  table.act(1, PENG, tile('5b'));
  expect(table.last(1, 'pbmj.MJRcmdFanAck')).toEqual({ fans: [] });
});

test('a claim without an answer is passed, however often', () => {
  const table = TestTable.inPlay(['2468w 1379w 555b 789b', '123456789t 99t 46b'], [1, 0], '123w 1234w');
  for (let i = 0; i < 3; i++) {
    table.discard(0, tile('5b'));
    table.clock.advance(12_000);
    expect(table.last(1, 'pbmj.MJDrawAck')).toMatchObject({ seat: 1 });
    table.discard(1, table.seat(1).drawn);
  }
  expect(table.last(0, 'pbmj.MJHuAck')).toBeUndefined();
  expect(table.last(0, 'pbbase.TrustAck')).toBeUndefined();
});

test('a winner’s drawn tile goes by itself, and from his third win on everybody may see his hand', () => {
  const table = TestTable.inPlay(['2468w 1379w 555b 789b', '123456789t 99t 46b'], [1, 0], '1231w');
  const seen = [1, 2, 3].map(() => {
    table.discard(0, tile('5b'));
    table.act(1, WIN);
    return (table.last(0, 'pbmj.MJHuAck')!.hu_data as { tiles: number[] }[])[0]!.tiles.length;
  });
  expect(seen).toEqual([0, 0, 14]);
  table.discard(0, tile('1w'));
  const asked = table.last(1, 'pbmj.MJRequestAck');
  table.clock.advance(1000);
  expect(table.last(0, 'pbmj.MJDiscardAck')).toEqual({ seat: 1, tile: tile('1w') });
  expect(table.last(1, 'pbmj.MJRequestAck')).toEqual(asked);
});

test('handing over and taking back gives nobody more time', () => {
  const table = quietTable();
  const hasThrown = () => table.last(1, 'pbmj.MJDiscardAck') !== undefined;
  for (let passed = 0; passed < 17_000; passed += 500) {
    expect(hasThrown()).toBe(false);
    table.say(0, 'pbbase.TrustReq', { seat: 0, trust: true });
    table.say(0, 'pbbase.TrustReq', { seat: 0, trust: false });
    table.clock.advance(500);
  }
  expect(hasThrown()).toBe(true);
});

test('refused answers leave nothing in the history but the offer that counts', () => {
  const table = quietTable();
  const before = table.leaveAndReturn(0);
  for (let i = 0; i < 20; i++) table.act(0, WIN);
  const { requestid } = table.last(0, 'pbmj.MJRequestAck')!;
  const after = table.leaveAndReturn(0);
  expect(after).toHaveLength(before.length);
  expect(after.at(-2)!.fields).toEqual({ ...before.at(-2)!.fields, requestid });
});

test('whoever comes back hears only how each seat’s trust stands, however often it changed', () => {
  const table = quietTable();
  for (const trust of [true, false, true, false, true, false]) table.say(0, 'pbbase.TrustReq', { seat: 0, trust });
  table.say(2, 'pbbase.TrustReq', { seat: 2, trust: true });
  const told = table.leaveAndReturn(1).filter(({ name }) => name === 'pbbase.TrustAck');
  expect(told.map(({ fields }) => fields)).toEqual([
    { seat: 0, trust: false },
    { seat: 2, trust: true },
  ]);
});

test('nothing that a seat hears tells how often others are asked', () => {
  const table = new TestTable();
  table.playOn(seededRandom(5));
  for (const heard of table.heard) {
    const ids = heard.filter(({ fields }) => 'requestid' in fields).map(({ fields }) => fields.requestid);
    expect(ids).toEqual(ids.map((_, index) => index + 1));
  }
});

test('tiles and dealer can’t be worked out from numbers that anybody else sees', () => {
  const guessable = vi.spyOn(Math, 'random');
  new TestTable({ random: undefined }).playOn(seededRandom(1));
  expect(guessable).not.toHaveBeenCalled();
  guessable.mockRestore();
});

const games = Object.keys(GAMES);

test.each(games)('a seat that comes back to %s hears the hand again, word for word', gameType => {
  for (let seed = 1; seed <= 12; seed++) {
    const random = seededRandom(seed);
    const table = new TestTable({ random, gameType });
    table.playOn(random, seat => {
      if (random() > 0.1) return;
      const heard = table.heard[seat]!.filter(({ name }) => name.startsWith('pb') && name !== 'pbbase.AnimationAck');
      table.heard[seat] = [];
      const told = table.leaveAndReturn(seat);
      expect(told.slice(0, 6).map(({ name }) => name)).toEqual([
        'cproto.EnterGameAck',
        ...Array(4).fill('cproto.TablePlayerAck'),
        'cproto.HisBeginAck',
      ]);
      expect(told.at(-1)!.name).toBe('cproto.HisEndAck');
      expect(told.slice(6, -1)).toEqual(heard);
      table.heard[seat] = heard;
    });
  }
});

test('an offer that a seat has answered while others still think is taken back when it returns', () => {
  const table = TestTable.inPlay(
    ['2468w 1379w 1379t 5b 6b', '123456789t 99t 46b', '55b 379b 2468t 1357t', '1379w 2468w 2688t 1b'],
    [2, 0, 0, 2],
  );
  table.discard(0, tile('5b'));
  const { requestid } = table.last(2, 'pbmj.MJRequestAck')!;
  expect(table.leaveAndReturn(2).at(-2)!.fields).toMatchObject({ requestid });
  table.act(2, PASS);
  expect(table.leaveAndReturn(2).at(-2)!.fields).toMatchObject({ seat: 2, request_type: 0 });
});

test('nobody waits for the animations of a player who lost his connection', () => {
  const table = new TestTable({ people: [0], deal: { dealer: 1 } });
  table.seesAnimations = false;
  table.say(0, 'pbmj.MJSwapTilesReq', {
    requestid: table.last(0, 'pbmj.MJSwapTilesAck')!.requestid,
    tiles: hzxlRules.bot.exchange(table.seat(0), hzxlRules.exchanged),
  });
  table.clock.advance(0);
  expect(table.last(0, 'pbmj.MJDingQueAck')).toBeUndefined();
  expect(table.leaveAndReturn(0).map(({ name }) => name)).toContain('pbmj.MJDingQueAck');
});

test.each(games)('in %s coins only change hands', gameType => {
  let bankrupt = 0;
  for (let seed = 1; seed <= 60; seed++) {
    const random = seededRandom(seed);
    const coins = seed % 2 === 0 ? 100_000 : gameType === 'mjhzxl' ? 3_000 : 150;
    const players = [0, 1, 2, 3].map(seat => ({ uid: `seat${seat}`, nickname: '', avatar: '', coins, bot: seat > 1 }));
    const table = new TestTable({ random, players, people: [0, 1], tax: 50, gameType });
    const { seats } = table.playOn(random);
    bankrupt += seats.filter(seat => seat.bankrupt).length;
    expect(seats.reduce((sum, seat) => sum + seat.change, 0)).toBe(0);
    expect(seats.every(seat => seat.coins >= 0)).toBe(true);
    expect(seats.map(seat => seat.coins)).toEqual(table.booked.map(delta => coins + delta));
    expect(seats.map(seat => String(seat.coins))).toEqual(resultScores(table));
  }
  expect(bankrupt).toBeGreaterThan(0);
});

const resultScores = (table: TestTable) =>
  (table.last(0, 'pbmj.MJResultAck')!.player_results as { cur_score: string }[]).map(result => result.cur_score);

test('nobody floods the others with emotes, or by handing his seat over again and again', () => {
  const table = new TestTable();
  const heard = (name: string) => table.heard[1]!.filter(message => message.name === name).length;
  for (let i = 0; i < 20; i++) {
    table.table.onMessage('seat0', 'cproto.EmoteSendReq', { emote_id: 1, to_seat: -1 });
    for (const trust of [true, false]) table.say(0, 'pbbase.TrustReq', { seat: 0, trust });
    table.clock.advance(100);
  }
  expect([heard('cproto.EmoteAck'), heard('pbbase.TrustAck')]).toEqual([4, 8]);
  expect(table.seat(0).trusted).toBe(false);
});

test('a game the server doesn’t play is refused', () => {
  expect(() => new TestTable({ gameType: 'chess' })).toThrow('chess');
});
