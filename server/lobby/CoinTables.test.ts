import { beforeEach, expect, it, vi } from 'vitest';
import { EnumItem } from '../../src/services/def/ItemDef';
import { GAMES } from '../rules/games';
import { Questions } from '../table/Questions';
import { seededRandom } from '../table/random';
import { ManualClock } from '../testing/ManualClock';
import type { Player } from './Accounts';
import { CoinTables } from './CoinTables';
import { MATCHES, type MatchConfig } from './matches';

const room = (game: string, place: number) => MATCHES.filter(match => match.game === game)[place]!;
const BEGINNERS = room('mjhzxl', 0);
const DEARER = room('mjhzxl', 1);

let clock: ManualClock;
let tables: CoinTables;
let player: Player;
/** Names of what the player is told outside the hand. */
let told: string[];
let online: boolean;

const signUp = (match: MatchConfig) => {
  const check = () => tables.checkSignUp(player, match);
  check();
  tables.seat(player, match, check);
};
const heard = (name: string) => told.filter(other => other === `cproto.${name}`).length;
const playAway = () => {
  while (clock.runNext());
};

beforeEach(() => {
  clock = new ManualClock();
  told = [];
  online = true;
  player = { uid: '1', nickname: 'one', avatar: '1', items: { [EnumItem.COIN]: 40_000 }, equipped: {} } as unknown as Player;
  tables = new CoinTables({ clock, random: seededRandom(3), botDelay: () => 0, games: new Set(Object.keys(GAMES)) });
  tables.attach({
    log: () => {},
    isOnline: () => online,
    activities: { handPlayed: () => {} },
    send: (_uid, name) => told.push(name),
    addCoins: (_player, delta) => (player.items[EnumItem.COIN]! += delta),
  });
  signUp(BEGINNERS);
  tables.handle(player, { name: 'cproto.EnterGameReq', fields: {}, route: '', id: 1, tableid: 100001 });
});

/** The hand has begun; the player leaves it and signs up elsewhere while the server plays it to its end. */
function leaveAndSignUp(match = DEARER): void {
  tables.leave(player);
  signUp(match);
  expect(heard('StartClientAck')).toBe(1);
}

it('seats a player who left a hand as soon as that is over', () => {
  leaveAndSignUp();
  while (heard('StartClientAck') < 2) clock.runNext();
  expect(tables.playersIn(DEARER)).toBe(1);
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

it('lets nobody go on in a game that it can’t deal', () => {
  const idle = new CoinTables({ clock, random: seededRandom(3), games: new Set(['mjdz']) });
  expect(() => idle.checkContinue(player, BEGINNERS, true)).toThrow('暂未开放');
});

it('counts nobody who had lost his line when his hand ended', () => {
  online = false;
  tables.connectionLost(player.uid);
  playAway();
  expect(tables.playersIn(BEGINNERS)).toBe(0);
});

it('closes a table that fails in a timer, and seats its player again', () => {
  const fault = vi.spyOn(Questions.prototype, 'ask').mockImplementation(() => {
    throw new Error('a fault');
  });
  playAway();
  fault.mockRestore();
  expect(heard('GameExitAck')).toBe(1);
  expect(tables.playersIn(BEGINNERS)).toBe(0);
  signUp(BEGINNERS);
  expect(heard('StartClientAck')).toBe(2);
});
