import { beforeEach, expect, it, vi } from 'vitest';
import { EnumItem } from '../../src/services/def/ItemDef';
import { GAMES } from '../rules/games';
import type { Hand } from '../table/Hand';
import { Ledger } from '../table/Ledger';
import { Questions } from '../table/Questions';
import { seededRandom } from '../table/random';
import type { Seat } from '../table/Seat';
import { ManualClock } from '../testing/ManualClock';
import type { Fields } from '../transport/Connection';
import type { Player } from './Player';
import { CoinTables } from './CoinTables';
import { giveItems } from './decorations';
import { MATCHES, type MatchConfig } from './matches';

const room = (game: string, place: number) => MATCHES.filter(match => match.game === game)[place]!;
const BEGINNERS = room('mjhzxl', 0);
const DEARER = room('mjhzxl', 1);

const SCHEDULED = MATCHES.find(match => match.game === 'mjhzxl' && match.type === 'schedule')!;
const WHEEL = MATCHES.find(match => match.game === 'mjhzxl' && match.type === 'wheel')!;

let clock: ManualClock;
let tables: CoinTables;
let player: Player;
/** What the player is told outside the hand: the names, and the last answer of each. */
let told: string[];
let last: Record<string, Fields>;
let online: boolean;
let counted: { won: boolean; isBroke: boolean }[];

const signUp = (match: MatchConfig) => {
  const check = () => tables.checkSignUp(player, match);
  check();
  tables.seat(player, match, check);
};
const heard = (name: string) => told.filter(other => other === `cproto.${name}`).length;
/** The player's seat as his table knows it. */
function seatOf({ uid }: Player): Seat {
  const { table } = tables['sittings'].get(uid) as unknown as { table: { table: { hand: Hand } } };
  return table.table.hand.state.seats.find(seat => seat.player.uid === uid)!;
}
const playAway = () => {
  while (clock.runNext());
};

beforeEach(() => {
  clock = new ManualClock();
  told = [];
  last = {};
  online = true;
  counted = [];
  player = { uid: '1', nickname: 'one', avatar: '1', items: { [EnumItem.COIN]: 40_000 }, equipped: {} } as unknown as Player;
  let tableId = 100000;
  const nextTableId = () => ++tableId;
  const hasOpened = (id: number) => id > 100000 && id <= tableId;
  tables = new CoinTables({
    clock,
    random: seededRandom(3),
    botDelay: () => 0,
    games: new Set(Object.keys(GAMES)),
    nextTableId,
    hasOpened,
  });
  tables.attach({
    log: () => {},
    isOnline: () => online,
    send(_uid, name, fields) {
      told.push(name);
      last[name.slice('cproto.'.length)] = fields;
    },
    save: () => {},
    addCoins(_player, delta) {
      player.items[EnumItem.COIN]! += delta;
      return player.items[EnumItem.COIN]!;
    },
    relieve: () => {},
    activities: {
      handPlayed: (_player, hand) => counted.push(hand),
      wentBroke: () => {},
      give: (_player, items) => giveItems(player, items, 0),
    },
  });
  sitDown();
});

/** The player signs up with enough coins, and his table's scene opens. */
function sitDown(): void {
  player.items[EnumItem.COIN] = 40_000;
  signUp(BEGINNERS);
  const { tableId } = tables['sittings'].get(player.uid)!.table;
  tables.handle(player, { name: 'cproto.EnterGameReq', fields: {}, route: '', id: 1, tableid: tableId });
}

/** The hand has begun; the player leaves it and signs up elsewhere while the server plays it to its end. */
function leaveAndSignUp(match = DEARER): void {
  tables.leave(player);
  signUp(match);
  expect(heard('StartClientAck')).toBe(1);
}

it('seats a player who left a hand as soon as that is over', () => {
  leaveAndSignUp();
  // enough for the dearer room, whatever the old hand still costs
  player.items[EnumItem.COIN] = 200_000;
  while (heard('StartClientAck') < 2 && clock.runNext());
  expect(tables.playersIn(DEARER)).toBe(1);
});

it.each([false, true])('ends a hand that the player has left: its coins are told, but it counts for nothing (all lost: %s)', isBankrupt => {
  clock.advance(1000);
  const { [EnumItem.COIN]: coins = 0 } = player.items;
  tables.leave(player);
  if (isBankrupt) seatOf(player).coins = 1;
  playAway();
  expect(last.LeftHandAck).toEqual({ name: BEGINNERS.name, change: player.items[EnumItem.COIN]! - coins });
  expect(counted).toEqual([]);
  expect(player.handsPlayed).toBeUndefined();
});

it.each([
  ['signs out', () => tables.leave(player)],
  ['loses his line', () => tables.connectionLost(player.uid)],
])('forgets a sign-up that waits for the old hand when the player %s', (_, go) => {
  leaveAndSignUp();
  go();
  playAway();
  expect(heard('StartClientAck')).toBe(1);
  expect(tables.playersIn(BEGINNERS) + tables.playersIn(DEARER)).toBe(0);
});

it('gives no seat to a player whom the old hand has left too poor for it', () => {
  leaveAndSignUp();
  player.items[EnumItem.COIN] = 0;
  playAway();
  expect(heard('StartClientAck')).toBe(1);
  expect(heard('ErrorAck')).toBe(1);
});

it.each([
  ['goes on at the next table', () => signUp(room('mjsc', 0)), 2],
  ['goes to the hall', () => tables.goneToHall(player), 1],
])('lets a winner go who has left play: he %s, and the hand counts as played', (_name, go, seats) => {
  tables.leave(player);
  playAway();
  told = [];
  counted = [];
  signUp(room('mjsc', 0));
  tables.handle(player, { name: 'cproto.EnterGameReq', fields: {}, route: '', id: 1, tableid: 100002 });
  clock.advance(1000);
  // it doesn't matter how he has won
  Object.assign(seatOf(player), { wins: 1, hasLeftPlay: true });
  expect(tables.holdsCoinsOf(player.uid)).toBe(false);
  const before = player.items[EnumItem.COIN];
  go();
  while (counted.length === 0) clock.runNext();
  clock.advance(0);
  expect(counted).toEqual([{ won: true, isBroke: false }]);
  expect(player.handsPlayed).toEqual({ [room('mjsc', 0).id]: 1 });
  expect(heard('StartClientAck')).toBe(seats);
  expect(heard('RestAck') + heard('LeftHandAck')).toBe(0);
  expect(player.items[EnumItem.COIN]).toBe(before);
});

it('tells a player who has left his hand for a match that is over what he has left, and how the hand ended', () => {
  const enter = (matchid: number) =>
    tables.handle(player, { name: 'cproto.EnterGameReq', fields: {}, route: '', id: 1, tableid: 100009, matchid });
  enter(BEGINNERS.id);
  expect([heard('GameExitAck'), tables.isSeated(player.uid)]).toEqual([1, true]);
  enter(SCHEDULED.id);
  expect([heard('GameExitAck'), heard('ItemsAck'), tables.isSeated(player.uid)]).toEqual([2, 1, false]);
  playAway();
  expect([heard('LeftHandAck'), heard('RestAck')]).toEqual([1, 0]);
});

it('lets the last words about a hand come too late', () => {
  tables.leave(player);
  playAway();
  const say = (tableid: number) => tables.handle(player, { name: 'cproto.TableMsgReq', fields: {}, route: '', id: 2, tableid });
  expect(() => say(100001)).not.toThrow();
  expect(() => say(100009)).toThrow('牌局已结束');
});

it('keeps a player to his table from the call to the end of the hand', () => {
  const check = () => tables.checkFree(player.uid);
  expect(check).toThrow('没有打完');
  playAway();
  expect(check).not.toThrow();
  sitDown();
  expect(check).toThrow('没有打完');
});

it('lets a player stay with half of the coins that it takes to sit down, unless the hall gives him more', () => {
  const mayStay = (coins: number, match = DEARER) => {
    player.items[EnumItem.COIN] = coins;
    return () => tables.checkContinue(player, match, false);
  };
  expect(mayStay(10_000)).not.toThrow();
  expect(() => tables.checkSignUp(player, DEARER)).toThrow('金币不足20000');
  expect(mayStay(9_999)).toThrow('金币不足10000');
  expect(mayStay(999, BEGINNERS)).toThrow('金币不足1000');
});

it('lets nobody go on in a game that it can’t deal', () => {
  const idle = new CoinTables({ clock, random: seededRandom(3), games: new Set(['mjdz']), nextTableId: () => 1, hasOpened: () => false });
  expect(() => idle.checkContinue(player, BEGINNERS, true)).toThrow('暂未开放');
});

it('counts nobody who had lost his line when his hand ended', () => {
  online = false;
  tables.connectionLost(player.uid);
  playAway();
  expect(tables.playersIn(BEGINNERS)).toBe(0);
});

it('books a hand for good as soon as the player goes broke, while the others play on', () => {
  const playUntilBooked = () => {
    clock.advance(1000);
    expect(player.openHand).toBe(-BEGINNERS.tax);
    seatOf(player).coins = 1;
    while (player.openHand !== undefined && clock.runNext());
  };
  playUntilBooked();
  // he may lose nothing before the hand is over
  while (heard('RestAck') > 0) {
    tables.leave(player);
    told = [];
    sitDown();
    playUntilBooked();
  }
  expect(heard('ItemsAck')).toBe(1);
});

it('closes a table that fails in a timer, gives back what its hand has moved, and seats its player again', () => {
  expect(player.items[EnumItem.COIN]).toBe(40_000 - BEGINNERS.tax);
  const fault = vi.spyOn(Questions.prototype, 'ask').mockImplementation(() => {
    throw new Error('a fault');
  });
  playAway();
  fault.mockRestore();
  expect(player.items[EnumItem.COIN]).toBe(40_000);
  expect(heard('GameExitAck')).toBe(1);
  expect(tables.playersIn(BEGINNERS)).toBe(0);
  signUp(BEGINNERS);
  expect(heard('StartClientAck')).toBe(2);
});

/** The player's page opens the hall first, then the table that the server has named. */
function comeBack(): void {
  told = [];
  online = true;
  expect(tables.resume(player)).toBe(true);
  tables.goneToHall(player);
  const tableid = Number(last.StartClientAck!.table_id);
  tables.handle(player, { name: 'cproto.EnterGameReq', fields: {}, route: '', id: 1, tableid });
}

it.each([
  ['a coin room', BEGINNERS, ['HisEndAck', 'BonusRewardAck', 'RestAck']],
  ['a wheel match', WHEEL, ['HisEndAck', 'BonusRewardAck']],
])('leads a player who comes back to %s to the result of his hand, until he has seen it', (_name, match, heardLast) => {
  tables.leave(player);
  playAway();
  signUp(match);
  online = false;
  tables.connectionLost(player.uid);
  while (tables.playersIn(match) > 0) clock.runNext();
  const { [EnumItem.COIN]: coins } = player.items;
  for (let time = 0; time < 2; time++) {
    comeBack();
    expect(told.slice(-heardLast.length)).toEqual(heardLast.map(name => `cproto.${name}`));
  }
  expect(player.items[EnumItem.COIN]).toBe(coins);
  tables.goneToHall(player);
  expect(tables.resume(player)).toBe(false);
});

it('tells a player in the hall what the hand has cost him that ended long before he came back', () => {
  clock.advance(1000);
  online = false;
  tables.connectionLost(player.uid);
  const { [EnumItem.COIN]: coins = 0 } = player.items;
  playAway();
  online = true;
  expect(tables.resume(player)).toBe(false);
  told = [];
  for (let time = 0; time < 2; time++) tables.goneToHall(player);
  expect(told).toEqual(['cproto.LeftHandAck']);
  expect(last.LeftHandAck).toEqual({ name: BEGINNERS.name, change: player.items[EnumItem.COIN]! - coins });
});

it.each([
  ['has won', { hasLeftPlay: true }],
  ['is bankrupt', { bankrupt: true }],
])('leads a player who %s back to the hand that the others still play', (_name, seat) => {
  clock.advance(1000);
  const [own] = tables['sittings'].values() as unknown as [{ table: { table: { hand: Hand } } }];
  Object.assign(
    own.table.table.hand.state.seats.find(({ player: { uid } }) => uid === player.uid)!,
    seat,
  );
  online = false;
  tables.connectionLost(player.uid);
  comeBack();
  expect(told).toContain('cproto.HisEndAck');
  expect(tables.isSeated(player.uid)).toBe(true);
});

it('takes the fee of a wheel match when it begins and gives the prize of the place', () => {
  tables.leave(player);
  playAway();
  const { [EnumItem.COIN]: coins = 0 } = player.items;
  signUp(WHEEL);
  expect(player.items[EnumItem.COIN]).toBe(coins);
  playAway();
  const { bonus = {}, cond } = last.BonusRewardAck as { bonus?: Record<number, number>; cond: number };
  expect(cond).toBeGreaterThan(0);
  expect(player.items[EnumItem.COIN]).toBe(coins - WHEEL.fee + (bonus[EnumItem.COIN] ?? 0));
  expect(heard('RestAck')).toBe(0);
});

it('lets who walks out of a wheel match begin another one a minute later, and sit down elsewhere at once', () => {
  tables.leave(player);
  playAway();
  signUp(WHEEL);
  const { tableId } = tables['sittings'].get(player.uid)!.table;
  tables.handle(player, { name: 'cproto.EnterGameReq', fields: {}, route: '', id: 1, tableid: tableId });
  tables.leave(player);
  expect(() => signUp(WHEEL)).toThrow('请过一分钟再报名');
  signUp(BEGINNERS);
  clock.advance(59_000);
  expect(tables.isAt(player.uid, BEGINNERS)).toBe(true);
  expect(() => signUp(WHEEL)).toThrow('请过一分钟再报名');
  clock.advance(1000);
  expect(() => signUp(WHEEL)).not.toThrow();
});

it('gives equal scores of a wheel match the same prize, whoever sits first', () => {
  tables.leave(player);
  playAway();
  vi.spyOn(Ledger.prototype, 'pay').mockReturnValue([]);
  signUp(WHEEL);
  playAway();
  vi.restoreAllMocks();
  expect(last.BonusRewardAck).toMatchObject({ bonus_type: 'rank', cond: 1 });
});
