import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { Route, RouteSuffix } from '../../src/services/def/GameDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import { ShopType } from '../../src/services/def/ShopDef';
import { findMatch } from '../lobby/matches';
import { type RunningServer, startServer } from '../server';
import { ManualClock } from '../testing/ManualClock';
import { seededRandom } from '../table/random';
import { RawClient } from '../testing/RawClient';

const BUS = { matchid: 212, serverid: 'bus-mjhzxl' };
const BUS_ROUTE = `bus${RouteSuffix}`;
const ROOM = { matchid: 202, serverid: 'island-mjhzxl' };
const WHEEL = { matchid: 213, serverid: 'wheel-mjhzxl' };

const TAX = findMatch(ROOM.matchid, ROOM.serverid)!.tax;

let server: RunningServer;
let dataDir: string;
let clock: ManualClock;
let client: RawClient;

const start = async () => {
  clock = new ManualClock();
  server = await startServer({ port: 0, dataDir, clock, random: seededRandom(1), log: () => {}, botDelay: () => 0 });
  client = await RawClient.connect(server.port);
};
const coins = () => server.lobby.find('100001')!.items[EnumItem.COIN]!;
const playUntil = (isReached: () => boolean) => {
  for (let task = 0; !isReached(); task++) if (task > 10_000 || !clock.runNext()) throw new Error('it never comes to that');
};

beforeEach(async () => {
  dataDir = await mkdtemp(join(tmpdir(), 'stakes-'));
  await start();
  await client.ask(Route.account, 'cproto.RegisterReq', { account: 'entrant', password: 'secret-1', avatar: '1' });
});
afterEach(async () => {
  await server.close();
  await rm(dataDir, { recursive: true });
});

async function restart(): Promise<void> {
  await server.close();
  await start();
}

it('gives back the fees of contests that ended with the server, and of no others', async () => {
  await client.ask(BUS_ROUTE, 'cproto.SignupReq', {}, BUS);
  playUntil(() => coins() === 99_500);
  await client.ask(Route.wheel, 'cproto.SignupReq', {}, WHEEL);
  playUntil(() => coins() === 98_500);
  await restart();
  expect(coins()).toBe(100_000);

  await client.ask(Route.account, 'cproto.LoginReq', { account: 'entrant', password: 'secret-1' });
  await client.ask(Route.wheel, 'cproto.SignupReq', {}, WHEEL);
  const wheel = findMatch(WHEEL.matchid, WHEEL.serverid)!;
  playUntil(() => server.lobby.tables.playersIn(wheel) === 0);
  await client.ask(BUS_ROUTE, 'cproto.SignupReq', {}, BUS);
  const before = coins();
  playUntil(() => coins() === before - 500);
  await client.ask(BUS_ROUTE, 'cproto.ExitMatchReq', {}, BUS);
  await restart();
  expect(coins()).toBe(before - 500);
});

describe('a hand in a coin room', () => {
  /** The tax has been paid, and somebody has won from the player or lost to him. */
  async function playHalf(): Promise<void> {
    await client.ask(Route.island, 'cproto.SignupReq', {}, ROOM);
    for (const before of [coins(), coins() - TAX]) playUntil(() => coins() !== before);
    expect(server.lobby.tables.holdsCoinsOf('100001')).toBe(true);
  }

  it('is undone when it ends with the server, and what was bought meanwhile stays', async () => {
    await playHalf();
    await client.ask(Route.account, 'cproto.PurchaseReq', { shop_type: ShopType.Coin, id: 102 });
    await restart();
    expect(coins()).toBe(112_500);
    await restart();
    expect(coins()).toBe(112_500);
  });

  it('counts when it has come to its end', async () => {
    await playHalf();
    playUntil(() => !server.lobby.tables.holdsCoinsOf('100001'));
    const after = coins();
    await restart();
    expect(coins()).toBe(after);
    expect(after).not.toBe(100_000);
  });

  it('counts up to where the player has left it', async () => {
    await playHalf();
    const told = coins();
    await client.ask(Route.island, 'cproto.ExitMatchReq', {}, ROOM);
    playUntil(() => coins() !== told);
    expect(server.lobby.tables.holdsCoinsOf('100001')).toBe(true);
    await restart();
    expect(coins()).toBe(told);
  });
});
