import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { deflateSync } from 'node:zlib';
import { ClassicLevel } from 'classic-level';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Message, MessageType } from '../src/network/codec/Message';
import { Packet, PacketType } from '../src/network/codec/Packet';
import { gameRoute, Route } from '../src/services/def/GameDef';
import { EnumItem } from '../src/services/def/ItemDef';
import { systemClock } from './clock';
import { Accounts } from './lobby/Accounts';
import { RefusalCode } from './lobby/Refusal';
import { type RunningServer, startServer } from './server';
import { Database } from './store/Database';
import { type Answer, RawClient } from './testing/RawClient';

let server: RunningServer;
let dataDir: string;
const log: string[] = [];
/** Time that only a test moves on. */
let now = 0;
const clock = { ...systemClock, now: () => now };
const start = () => startServer({ port: 0, dataDir, clock, log: (_area, text) => log.push(text), botDelay: () => 0 });

beforeEach(async () => {
  log.length = 0;
  dataDir = await mkdtemp(join(tmpdir(), 'server-'));
  server = await start();
});
afterEach(async () => {
  await server.close();
  await rm(dataDir, { recursive: true });
});

const register = (client: RawClient, account: string, password = 'secret-1') =>
  client.ask(Route.account, 'cproto.RegisterReq', { account, password, avatar: '7', invite_code: '' });
/** A message as no client sends it. */
function compressedRequest(body: string): Uint8Array {
  const data = deflateSync(body);
  const message = Message.encode({ type: MessageType.Request, id: 1, route: Route.account, data, compressed: false, err: false });
  message[0]! |= 0x10;
  return message;
}

const ISLAND = { matchid: 201, serverid: 'island-mjhzxl' };

describe('accounts', () => {
  it('keeps players over a restart, without any password or token on disk', async () => {
    const first = await RawClient.connect(server.port);
    const { token, player_info } = (await register(first, '小榕')).ack as { token: string; player_info: { uid: string } };
    await server.close();
    const database = await Database.open(join(dataDir, 'accounts'));
    const stored = JSON.stringify(await database.records().all());
    await database.close();
    expect(stored).toContain('小榕');
    expect(stored).not.toContain('secret-1');
    expect(stored).not.toContain(token);

    server = await start();
    const again = await RawClient.connect(server.port);
    const byToken = await again.ask(Route.account, 'cproto.TokenLoginReq', { token });
    expect(byToken).toMatchObject({ name: 'cproto.LoginAck', ack: { player_info } });
    const byPassword = await again.ask(Route.account, 'cproto.LoginReq', { account: '小榕', password: 'secret-1' });
    expect(byPassword.ack.player_info).toEqual(player_info);
  });

  it('refuses with a code and a text that a player understands', async () => {
    const client = await RawClient.connect(server.port);
    await register(client, 'taken');
    const cases: [name: string, fields: object, code: number][] = [
      ['LoginReq', { account: 'taken', password: 'wrong' }, RefusalCode.wrongPassword],
      ['LoginReq', { account: 'nobody', password: 'wrong' }, RefusalCode.wrongPassword],
      ['LoginReq', { account: '', password: '' }, RefusalCode.badAccount],
      ['LoginReq', { account: { $ne: 1 }, password: 'x' }, RefusalCode.badRequest],
      ['RegisterReq', { account: 'TAKEN', password: 'another', avatar: '1' }, RefusalCode.accountTaken],
      ['RegisterReq', { account: 'fresh', password: '1', avatar: '1' }, RefusalCode.badAccount],
      ['TokenLoginReq', { token: 'made-up' }, RefusalCode.tokenInvalid],
    ];
    for (const [name, fields, code] of cases) {
      const answer = await client.ask(Route.account, `cproto.${name}`, fields);
      expect(answer, name).toMatchObject({ name: 'cproto.ErrorAck', ack: { code, message: expect.stringMatching(/[\u4e00-\u9fff]/) } });
    }
    expect(log.join()).not.toContain('another');
  });

  it('lets one connection in at a time', async () => {
    const [older, newer] = [await RawClient.connect(server.port), await RawClient.connect(server.port)];
    await register(older, 'somebody');
    await newer.ask(Route.account, 'cproto.LoginReq', { account: 'somebody', password: 'secret-1' });
    await older.closing();
    expect(older.kickReason).toContain('别处登录');
    expect((await newer.ask(Route.account, 'cproto.BackpackReq')).name).toBe('cproto.BackpackAck');
  });

  it('slows down whoever tries passwords', async () => {
    const client = await RawClient.connect(server.port);
    await register(client, 'victim');
    const guess = async (account: string, password = 'guess') =>
      (await client.ask(Route.account, 'cproto.LoginReq', { account, password })).ack.code;
    for (const name of ['victim', 'nobody']) {
      for (let i = 0; i < 5; i++) expect(await guess(name)).toBe(RefusalCode.wrongPassword);
      expect(await guess(name)).toBe(RefusalCode.tooManyTries);
    }
    // the owner comes from elsewhere
    const owner = await server.lobby.accounts.signIn('victim', 'secret-1', { address: 'elsewhere', isOpen: true });
    expect(owner.nickname).not.toContain('victim');
    now += 1000;
    expect(await guess('victim', 'secret-1')).toBeUndefined();
    expect(await guess('victim')).toBe(RefusalCode.wrongPassword);

    const many = await Promise.all(Array.from({ length: 50 }, (_, index) => guess(`name${index}`)));
    expect(many).toContain(RefusalCode.tooManyTries);
  });

  it('lets players in while the disk is full, and keeps no name it could not save', async () => {
    const client = await RawClient.connect(server.port);
    await register(client, 'resident');
    const full = vi.spyOn(ClassicLevel.prototype, 'batch').mockRejectedValue(new Error('disk full'));
    expect((await register(client, 'newcomer')).ack.code).toBe(RefusalCode.serverFault);
    const login = { account: 'resident', password: 'secret-1' };
    expect((await client.ask(Route.account, 'cproto.LoginReq', login)).name).toBe('cproto.LoginAck');
    full.mockRestore();
    expect((await register(client, 'newcomer')).name).toBe('cproto.RegisterAck');
  });

  it('are taken over from the file of earlier versions, once', async () => {
    const folder = join(dataDir, 'earlier');
    await mkdir(folder);
    const player = { uid: '100007', account: 'Veteran', tokens: [], items: { 1000: 500 } };
    const coinsAfterStart = async () => {
      await writeFile(join(folder, 'accounts.json'), JSON.stringify({ nextUid: 100008, players: [player] }));
      const database = await Database.open(join(folder, 'accounts'));
      const accounts = await Accounts.read(database.records(), folder, clock);
      const veteran = accounts.findAccount('veteran')!;
      const coins = veteran.items[1000]!++;
      accounts.changed(veteran);
      await database.close();
      return coins;
    };
    expect([await coinsAfterStart(), await coinsAfterStart()]).toEqual([500, 501]);
  });

  it('belong to one server at a time', async () => {
    await expect(start()).rejects.toThrow(`uses ${dataDir}`);
  });

  it('are free again after a start on a taken port', async () => {
    const free = join(dataDir, 'another');
    const begin = (port: number) => startServer({ port, dataDir: free, log: () => {} });
    await expect(begin(server.port)).rejects.toThrow('EADDRINUSE');
    await (await begin(0)).close();
  });

  it('forgets a player who has gone before his password was checked', async () => {
    const hasty = await RawClient.connect(server.port);
    hasty.request(Route.account, 'cproto.RegisterReq', { account: 'hasty', password: 'secret-1', avatar: '1' });
    hasty.close();
    await hasty.closing();
    const later = await RawClient.connect(server.port);
    await register(later, 'later');
    expect(server.lobby.onlineCount).toBe(1);
  });

  it('takes the same new store login over two connections at once', async () => {
    const clients = await Promise.all([RawClient.connect(server.port), RawClient.connect(server.port)]);
    for (const client of clients) client.request(Route.account, 'cproto.OppoLoginReq', { token: 't', sso_id: 'new-player' });
    const uids = await Promise.all(
      clients.map(async client => ((await client.heard(({ id }) => id === 1)).ack.player_info as { uid: string } | undefined)?.uid),
    );
    expect(uids).toEqual(['100001', '100001']);
  });

  it('takes names with emoji', async () => {
    const client = await RawClient.connect(server.port);
    await register(client, 'smiley');
    const rename = async (nickname: string) => (await client.ask(Route.account, 'cproto.UpdateAccountReq', { nickname, avatar: '' })).name;
    expect([await rename('👨‍👩‍👧小榕'), await rename('\u200d'), await rename('\u202ename')]).toEqual([
      'cproto.PlayerInfoAck',
      'cproto.ErrorAck',
      'cproto.ErrorAck',
    ]);
  });
});

describe('requests', () => {
  it('answers what it does not know or allow, and never with silence', async () => {
    const client = await RawClient.connect(server.port);
    expect((await client.ask(Route.account, 'cproto.BackpackReq')).ack.code).toBe(RefusalCode.notSignedIn);
    await register(client, 'asker');
    server.lobby.accounts.find('100001')!.items[EnumItem.COIN] = 1_000_000;
    const cases: [route: string, name: string, beside: object, code: number][] = [
      [Route.account, 'cproto.NoSuchReq', {}, RefusalCode.unknownRequest],
      [Route.account, 'constructor', {}, RefusalCode.unknownRequest],
      [Route.activity, 'cproto.BackpackReq', {}, RefusalCode.badRequest],
      [Route.island, 'cproto.SignupReq', {}, RefusalCode.noSuchMatch],
      [Route.island, 'cproto.SignupReq', { ...ISLAND, matchid: 206 }, RefusalCode.tooPoor],
      [Route.island, 'cproto.SignupReq', ISLAND, RefusalCode.tooRich],
      [gameRoute('mjhzxl'), 'cproto.TableMsgReq', { ...ISLAND, tableid: 5 }, RefusalCode.notAtTable],
    ];
    for (const [route, name, beside, code] of cases) expect((await client.ask(route, name, {}, beside)).ack.code, name).toBe(code);
    expect(log.some(line => line.includes('cproto.NoSuchReq'))).toBe(true);
  });

  it('answers whatever the hall asks, also where it has nothing to offer', async () => {
    const client = await RawClient.connect(server.port);
    await register(client, 'curious');
    const questions: [name: string, fields?: object][] = [
      ['LoginNotice'],
      ['Backpack'],
      ['Shop', { shop_type: 0 }],
      ['DecoInfo', { category: 1 }],
      ['MemberInfo'],
      ['VipConfig'],
      ['ExchangeRate', { fromid: 2004, toid: 2003 }],
      ['CsToken'],
    ];
    for (const [name, fields] of questions) {
      expect((await client.ask(Route.account, `cproto.${name}Req`, fields)).name).toBe(`cproto.${name}Ack`);
    }
  });

  it('closes a connection that sends an unreadable frame and serves the others', async () => {
    const good = await RawClient.connect(server.port);
    await register(good, 'steady');
    const garbage = [
      new Uint8Array([9, 0, 0, 0]),
      new Uint8Array([4, 0, 0, 9, 1]),
      Packet.encode(PacketType.Data, new Uint8Array([0x0e])),
      new Uint8Array(300_000),
      Packet.encode(PacketType.Data, compressedRequest('['.repeat(1_000_000))),
    ];
    for (const frame of garbage) {
      const bad = await RawClient.connect(server.port);
      bad.sendFrame(frame);
      await bad.closing();
    }
    const noJson = await RawClient.connect(server.port);
    noJson.requestBody(Route.account, '{"req":{"password":geheim}}');
    await noJson.closing();
    expect(log.join()).not.toContain('geheim');
    expect((await good.ask(Route.account, 'cproto.BackpackReq')).name).toBe('cproto.BackpackAck');
  });

  it('lists coin rooms and contests with their conditions, and nothing for a game that it does not deal', async () => {
    const client = await RawClient.connect(server.port);
    await register(client, 'looker');
    const matchesOf = async (game_type: string) =>
      (await client.ask(Route.tourney, 'cproto.TouneyListReq', { game_type, zone: '' })).ack.tounreys as {
        id: number;
        match_type: string;
      }[];
    const tounreys = await matchesOf('mjhzxl');
    const { match_signs } = (await client.ask(Route.sign, 'cproto.SignListReq', { game_type: 'mjhzxl' })).ack as {
      match_signs: { matchid: number }[];
    };
    const kinds = tounreys.map(entry => entry.match_type);
    expect(kinds.filter(kind => kind === 'island').length).toBeGreaterThanOrEqual(6);
    expect(kinds).toEqual(expect.arrayContaining(['schedule', 'bus', 'wheel', 'fdtable']));
    const open = tounreys.filter(entry => entry.match_type !== 'fdtable').map(entry => entry.id);
    expect(match_signs.map(sign => sign.matchid)).toEqual(open);
    expect(await matchesOf('chess')).toEqual([]);
  });
});

it('gives the seat up when the player leaves before the hand, so that nothing is charged', async () => {
  const client = await RawClient.connect(server.port);
  await register(client, 'leaver');
  const room = { matchid: 202, serverid: 'island-mjhzxl' };
  await client.ask(Route.island, 'cproto.SignupReq', {}, room);
  await client.heard(answer => answer.name === 'cproto.StartClientAck');
  expect((await client.ask(Route.island, 'cproto.ExitMatchReq', {}, room)).name).toBe('cproto.ExitMatchAck');
  const { items } = (await client.ask(Route.account, 'cproto.BackpackReq')).ack as { items: { item_id: number; amount: number }[] };
  expect(items.find(item => item.item_id === 1000)?.amount).toBe(100_000);
});

it('keeps no table waiting for what a line has shown that somebody else has taken over, or that has died unnoticed', async () => {
  const [older, newer] = [await RawClient.connect(server.port), await RawClient.connect(server.port)];
  const room = { matchid: 202, serverid: 'island-mjhzxl' };
  const enter = async (client: RawClient) => {
    const { table_id: tableid } = (await client.heard(({ name }) => name === 'cproto.StartClientAck')).ack;
    client.request(gameRoute('mjhzxl'), 'cproto.EnterGameReq', {}, { ...room, tableid });
  };
  const told = ({ ack }: Answer) => Buffer.from(String(ack.msg), 'base64').toString();
  await register(older, 'traveller');
  await older.ask(Route.island, 'cproto.SignupReq', {}, room);
  await enter(older);
  await older.heard(answer => told(answer).includes('pbbase.AnimationAck'));
  await newer.ask(Route.account, 'cproto.LoginReq', { account: 'traveller', password: 'secret-1' });
  await enter(newer);
  await newer.heard(({ name }) => name === 'cproto.HisEndAck');
  expect(newer.answers.map(told).filter(text => text.includes('pbmj.MJSwapTilesAck'))).toHaveLength(1);
});

it('opens friend rooms with the rules that the game has on offer, and none with others', async () => {
  const client = await RawClient.connect(server.port);
  await register(client, 'host');
  const create = (fields: object, game = 'mjsc', matchid = 390) =>
    client.ask(Route.fdtable, 'cproto.CreateRoomReq', { game_count: 4, desn: '4局', ...fields }, { matchid, serverid: `fdtable-${game}` });
  const refused: Parameters<typeof create>[] = [
    [{ game_count: 5 }],
    [{ match_config: { player_count: 2 } }],
    [{ properties: { maxmulti: 7 } }],
    [{ properties: { huansz: 2 } }],
    [{ desn: 'x'.repeat(500) }],
    [{ match_config: { player_count: 3 } }, 'mjxl', 490],
    [{}, 'mjhzxl', 290],
  ];
  for (const [fields, ...match] of refused) expect((await create(fields, ...match)).name, JSON.stringify(fields)).toBe('cproto.ErrorAck');
  const { ack } = await create({ match_config: { player_count: 3 }, properties: { maxmulti: 8, jiangdui258: 1 } });
  expect(ack.properties).toEqual({ jushu: 4, player_count: 3, maxmulti: 8 });
  expect((await client.heard(({ name }) => name === 'cproto.StartClientAck')).ack.table_id).toBe(ack.tableid);
  expect((await create({})).ack.message).toContain(String(ack.tableid));
});

it('tells players apart whom a proxy on the same machine brings', async () => {
  const findWrongRoom = async (account: string, address: string, times = 1) => {
    const client = await RawClient.connect(server.port, { 'x-forwarded-for': `made up, ${address}` });
    await register(client, account);
    const answers = Array.from({ length: times }, () => client.ask(Route.tourney, 'cproto.FDTableMatchReq', { tableid: 5 }));
    return (await Promise.all(answers)).at(-1)!.ack.code;
  };
  expect(await findWrongRoom('guesser', '10.0.0.1', 10)).toBe(RefusalCode.noSuchMatch);
  expect(await findWrongRoom('neighbour', '10.0.0.1')).toBe(RefusalCode.tooManyTries);
  expect(await findWrongRoom('friend', '10.0.0.2')).toBe(RefusalCode.noSuchMatch);
});
