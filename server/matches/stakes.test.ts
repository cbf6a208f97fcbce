import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Route, RouteSuffix } from '../../src/services/def/GameDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import { type RunningServer, startServer } from '../server';
import { ManualClock } from '../testing/ManualClock';
import { RawClient } from '../testing/RawClient';

const BUS = { matchid: 212, serverid: 'bus-mjhzxl' };
const BUS_ROUTE = `bus${RouteSuffix}`;
const WHEEL = { matchid: 213, serverid: 'wheel-mjhzxl' };

let server: RunningServer;
let dataDir: string;
let clock: ManualClock;
let client: RawClient;

const start = async () => {
  server = await startServer({ port: 0, dataDir, clock: (clock = new ManualClock()), log: () => {}, botDelay: () => 0 });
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
  playUntil(() => server.lobby.tables.resume(server.lobby.find('100001')!) === false);
  await client.ask(BUS_ROUTE, 'cproto.SignupReq', {}, BUS);
  const before = coins();
  playUntil(() => coins() === before - 500);
  await client.ask(BUS_ROUTE, 'cproto.ExitMatchReq', {}, BUS);
  await restart();
  expect(coins()).toBe(before - 500);
});
