import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { gameRoute, Route, RouteSuffix } from '../../src/services/def/GameDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import { MATCHES } from '../lobby/matches';
import { type RunningServer, startServer } from '../server';
import { seededRandom } from '../table/random';
import { ManualClock } from '../testing/ManualClock';
import { RawClient } from '../testing/RawClient';

const BUS = { matchid: 212, serverid: 'bus-mjhzxl' };
const SCHEDULE = { matchid: 211, serverid: 'schedule-mjhzxl' };
type Match = typeof BUS;

let server: RunningServer;
let dataDir: string;
let clock: ManualClock;
let client: RawClient;

const player = () => server.lobby.find('100001')!;
const playUntil = (isReached: () => unknown) => {
  for (let task = 0; !isReached(); task++) if (task > 20_000 || !clock.runNext()) throw new Error('it never comes to that');
};
const ask = (match: Match, name: string) => client.ask(match.serverid.split('-')[0] + RouteSuffix, `cproto.${name}`, {}, match);
const showHall = () => client.ask(Route.tourney, 'cproto.TouneyListReq', { game_type: 'mjhzxl', zone: '' });
const heard = (name: string) => client.answers.filter(answer => answer.name === `cproto.${name}`);
const own = async () => {
  const { ack } = await client.ask(Route.tourney, 'cproto.MySignupReq');
  return (ack.entries as { match_id: number }[]).map(entry => entry.match_id);
};

async function signIn(): Promise<void> {
  client = await RawClient.connect(server.port);
  await client.ask(Route.account, 'cproto.LoginReq', { account: 'entrant', password: 'secret-1' });
}

/** Signs up, waits for the start and sits down. */
async function enter(match: Match): Promise<void> {
  await ask(match, 'SignupReq');
  playUntil(() => player().stakes?.[match.matchid]);
  await sitDown(match);
}

async function sitDown(match: Match): Promise<void> {
  const { ack } = await client.heard(({ name, ack }) => name === 'cproto.StartClientAck' && ack.match_id === match.matchid);
  client.request(gameRoute('mjhzxl'), 'cproto.EnterGameReq', {}, { ...match, tableid: ack.table_id });
  await client.heard(({ name }) => name === 'cproto.EnterGameAck');
}

beforeEach(async () => {
  dataDir = await mkdtemp(join(tmpdir(), 'tournaments-'));
  clock = new ManualClock();
  server = await startServer({ port: 0, dataDir, clock, log: () => {}, botDelay: () => 0, random: seededRandom(1) });
  client = await RawClient.connect(server.port);
  await client.ask(Route.account, 'cproto.RegisterReq', { account: 'entrant', password: 'secret-1', avatar: '1' });
});
afterEach(async () => {
  await server.close();
  await rm(dataDir, { recursive: true });
});

it('has a place for everybody, however many guests somebody has signed up', async () => {
  const flood = await RawClient.connect(server.port);
  for (let guest = 0; guest < 12; guest++) {
    await flood.ask(Route.account, 'cproto.RegisterReq', { account: `guest${guest}`, password: 'secret-1', avatar: '1' });
    await flood.ask(`bus${RouteSuffix}`, 'cproto.SignupReq', {}, BUS);
  }
  await enter(BUS);
  expect(heard('EnterGameAck')).toHaveLength(1);
});

it('keeps the diploma of a player who was gone until he has seen it in the hall', async () => {
  await enter(BUS);
  server.lobby.cut('100001');
  playUntil(() => player().diploma);
  const { answer } = player().diploma!;
  clock.advance(24 * 3_600_000);
  for (const visit of [1, 2]) {
    await signIn();
    await showHall();
    expect(heard('StageOverAck'), `visit ${visit}`).toMatchObject([{ ack: { rank: answer.rank } }]);
    // the page was closed before he had a good look
    if (visit === 1) server.lobby.cut('100001');
  }
  await showHall();
  expect([heard('StageOverAck').length, player().diploma]).toEqual([1, undefined]);
});

it('tells a player in the hall how it ended, and calls him to no table that he has left', async () => {
  await enter(BUS);
  await showHall();
  const calls = heard('StartClientAck').length;
  expect(await own()).toEqual([BUS.matchid]);
  playUntil(() => player().diploma);
  await client.heard(({ name }) => name === 'cproto.StageOverAck');
  expect([heard('StartClientAck').length, await own()]).toEqual([calls, []]);
});

it('disturbs no friends at their table with how it ended without him', async () => {
  const { id: matchid, serverId: serverid } = MATCHES.find(({ game, type }) => game === 'mjdz' && type === 'fdtable')!;
  await ask(BUS, 'SignupReq');
  const { ack } = await client.ask(Route.fdtable, 'cproto.CreateRoomReq', { game_count: 8, desn: '8局' }, { matchid, serverid });
  client.request(gameRoute('mjdz'), 'cproto.EnterGameReq', {}, { matchid, serverid, tableid: ack.tableid });
  await client.heard(({ name }) => name === 'cproto.EnterGameAck');
  playUntil(() => player().diploma);
  await own();
  expect(heard('StageOverAck')).toEqual([]);
  await showHall();
  await client.heard(({ name }) => name === 'cproto.StageOverAck');
});

it('calls a player who was cut off from another table when it began once he is back there, and only once', async () => {
  const island = { matchid: 202, serverid: 'island-mjhzxl' };
  await ask(BUS, 'SignupReq');
  await ask(island, 'SignupReq');
  await sitDown(island);
  server.lobby.cut('100001');
  playUntil(() => player().stakes?.[BUS.matchid]);
  await signIn();
  await sitDown(island);
  await sitDown(island);
  await own();
  expect(heard('StartClientAck').filter(({ ack }) => ack.match_id === BUS.matchid)).toHaveLength(1);
});

it.each([
  ['stays in the first and has the second fee back', 'SignoutReq', SCHEDULE.matchid, 0],
  ['gives up the first when he goes to the second', 'EnterGameReq', BUS.matchid, 500],
])('leaves a player one of two tournaments: he %s', async (_name, choice, left, price) => {
  const coins = player().items[EnumItem.COIN]!;
  await ask(SCHEDULE, 'SignupReq');
  clock.advance(110_000);
  await ask(BUS, 'SignupReq');
  clock.advance(10_000);
  await sitDown(SCHEDULE);
  clock.advance(5000);
  expect((await own()).sort()).toEqual([SCHEDULE.matchid, BUS.matchid]);
  if (choice === 'SignoutReq') await ask(BUS, choice);
  else await sitDown(BUS);
  expect([await own(), player().items[EnumItem.COIN]]).toEqual([[left], coins - price]);
});

it('disturbs nobody in a tournament with how another one ended without him', async () => {
  await ask(SCHEDULE, 'SignupReq');
  clock.advance(110_000);
  await ask(BUS, 'SignupReq');
  clock.advance(10_000);
  await sitDown(SCHEDULE);
  playUntil(() => player().stakes?.[BUS.matchid]);
  // the next coin that he loses throws him out
  const other = [...server.lobby.tournaments['running']].find(({ match }) => match.id === BUS.matchid)!;
  other['find'](player().uid)!.points = 1;
  playUntil(() => player().diploma);
  expect([player().diploma!.answer.name, await own()]).toEqual(['满员淘汰赛', [SCHEDULE.matchid]]);
  expect(heard('StageOverAck')).toEqual([]);
});

it('lets a player go from his friend room to a contest he was called to, and come back to it', async () => {
  const { id: matchid, serverId: serverid } = MATCHES.find(({ game, type }) => game === 'mjdz' && type === 'fdtable')!;
  await ask(BUS, 'SignupReq');
  await client.ask(Route.fdtable, 'cproto.CreateRoomReq', { game_count: 8, desn: '8局' }, { matchid, serverid });
  expect((await ask(SCHEDULE, 'SignupReq')).ack.message).toContain('号房间');
  const goesOn = await client.ask(Route.island, 'cproto.ContinueReq', { confirm: true }, { matchid: 202, serverid: 'island-mjhzxl' });
  expect(goesOn.ack.message).toContain('号房间');
  clock.advance(15_000);
  await sitDown(BUS);
  await showHall();
  expect((await ask(BUS, 'SignupReq')).name).toBe('cproto.SignupAck');
  await own();
  expect(heard('StartClientAck').filter(({ ack }) => ack.match_id === BUS.matchid)).toHaveLength(2);
});
