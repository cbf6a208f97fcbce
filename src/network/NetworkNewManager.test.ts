import { deflateSync } from 'node:zlib';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { assets } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import { time } from '../framework/timer/ZorvTime';
import { Json2Base64 } from '../framework/utils/StringUtil';
import { MessageType } from './codec/Message';
import { Packet, PacketType } from './codec/Packet';
import { AnyTypeUrlPrefix } from './def/ApiMsgEnum';
import { EventId, WssState, type NetStateChange } from './def/EventDef';
import type { MsgEnvelope } from './def/MsgEnvelope';
import { NetworkNewManager, NetworkState } from './NetworkNewManager';
import { ScriptedHost } from './testing/ScriptedSocket';
import { passTime, Surroundings } from './testing/services';

let host: ScriptedHost;
let around: Surroundings;
let session: NetworkNewManager;
let heard: [string, unknown][];

/** Notes what is published under these names. */
function listen(...names: string[]): void {
  for (const name of names) sdkconst.msgCenter.on(name, {}, (data: unknown) => heard.push([name, data]));
}
const heardNames = () => heard.map(([name]) => name);
const states = () => heard.flatMap(([name, data]) => (name === EventId.NET_STATE_CHANGE ? [(data as NetStateChange).param] : []));
const heartbeats = () => host.socket.messages.filter(message => message.route === 'proxy.player.heartbeat').length;

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  for (const channel of ['log', 'warn', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
  host = new ScriptedHost();
  around = new Surroundings();
  session = new NetworkNewManager();
  heard = [];
  listen(EventId.NET_STATE_CHANGE, EventId.HANDSHAKE_SUCCESS, 'kick', 'close', 'error');
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('shakes hands, then sends heartbeats and requests with ids that run on', () => {
  session.connect();
  session.connect();
  expect(host.sockets).toHaveLength(1);
  host.socket.open();
  expect(JSON.parse(new TextDecoder().decode(host.socket.packets[0].data))).toEqual({
    sys: { platform: '{"channel":"wx_mj","app":false}', libVersion: '0.3.5-release', buildNumber: '20', version: '1.0.0' },
    user: { client: 'web-client' },
  });
  // the player comes back and taps before the server is ready
  session.onShow();
  session.sendNotify('mjhzxl.player.message', { req: {} });
  host.socket.receivePacket(PacketType.Handshake, { code: 200, routes: { 'table.player.push': 77 } });
  host.socket.receivePacket(PacketType.Heartbeat);
  expect(host.socket.packets.map(packet => packet.type)).toEqual([PacketType.Handshake, PacketType.HandshakeAck, PacketType.Heartbeat]);
  expect(heardNames()).toEqual([EventId.NET_STATE_CHANGE, EventId.HANDSHAKE_SUCCESS]);

  session.sendAsyncMessage('account.player.message', { req: { name: '胡🀄' } });
  session.sendNotify('mjhzxl.player.message', { req: {} });
  passTime(6000);
  expect(host.socket.messages.map(({ type, id, route }) => [type, id, route])).toEqual([
    [MessageType.Request, 1, 'account.player.message'],
    [MessageType.Notify, 0, 'mjhzxl.player.message'],
    [MessageType.Request, 2, 'proxy.player.heartbeat'],
  ]);
  expect(host.socket.messages[0].body).toEqual({ req: { name: '胡🀄' } });
});

it('takes routes and time from a handshake that comes compressed, but for a route that only newer versions can read', () => {
  session.connect();
  host.socket.open();
  const routes = { 'new.player.push': { code: 77 }, 'lobby.player.push': 78 };
  host.socket.receive(Packet.encode(PacketType.Handshake, deflateSync(JSON.stringify({ code: 200, routes, time: 1500 }))));
  expect(time.getCurrentSecond()).toBe(1500);
  listen('cproto.LoginAck');
  host.socket.receiveMessage({ ack: { '@type': AnyTypeUrlPrefix + 'cproto.LoginAck' } }, { route: 'lobby.player.push', compressed: true });
  expect(heardNames()).toEqual([EventId.NET_STATE_CHANGE, EventId.HANDSHAKE_SUCCESS, 'cproto.LoginAck']);
});

it('reads every packet of a frame', () => {
  session.connect();
  host.socket.open();
  host.socket.receive(new Uint8Array([...Packet.encode(PacketType.Heartbeat), ...Packet.encode(PacketType.Kick)]));
  expect(heardNames()).toContain('kick');
});

it('gives a response to the one who waits for it, and fails him when the connection ends', async () => {
  listen('cproto.ShopAck');
  await expect(session.sendRequest('shop.player.message', {})).rejects.toThrow('未连接到服务器');
  session.connect();
  host.socket.welcome();
  const answered = session.sendRequest('shop.player.message', { req: 1 });
  const left = session.sendRequest('shop.player.message', { req: 2 });
  passTime(6000);
  host.socket.receiveMessage({ ack: { '@type': 'x/cproto.ShopAck' } }, { type: MessageType.Response, id: 1, err: true });
  expect(await answered).toMatchObject({ id: 1, err: true });
  expect([heardNames().includes('cproto.ShopAck'), around.opened]).toEqual([false, []]);
  // it was no reply to the heartbeat either
  passTime(1550);
  expect(session.getState()).toBe(NetworkState.Disconnected);
  await expect(left).rejects.toThrow('ended');
});

it('sends every kind of message', () => {
  session.connect();
  host.socket.welcome();
  session.sendPush('a.b.push', { a: 1 });
  session.sendResponse(300, '', { b: 2 }, true);
  expect(host.socket.messages).toEqual([
    { type: MessageType.Push, id: 0, route: 'a.b.push', body: { a: 1 } },
    { type: MessageType.Response, id: 300, route: '', body: { b: 2 } },
  ]);
});

it('closes a connection whose heartbeat stays unanswered, and only that', () => {
  session.connect();
  host.socket.welcome();
  passTime(6000);
  host.socket.receiveMessage({}, { type: MessageType.Response, id: 1 });
  passTime(1500);
  expect(session.getState()).toBe(NetworkState.Connected);

  session.pauseHeartbeat();
  passTime(20_000);
  expect(heartbeats()).toBe(1);
  session.resumeHeartbeat();
  passTime(7550);
  expect(heartbeats()).toBe(2);
  expect(session.getState()).toBe(NetworkState.Disconnected);
  expect(states()).toEqual([WssState.OPEN, WssState.CLOSE]);
});

it('keeps a connection whose reply came in time, but was read only after a long frame', () => {
  session.connect();
  host.socket.welcome();
  passTime(6000);
  vi.advanceTimersByTime(2000);
  sdkconst.timer.tick();
  host.socket.receiveMessage({}, { type: MessageType.Response, id: 1 });
  passTime(500);
  expect(session.getState()).toBe(NetworkState.Connected);
});

it.each([
  ['a line whose handshake was slow', 1700, false],
  ['a line that is full of the game’s own files', 100, true],
])('gives %s longer than others, and no dead one for ever', (_case, handshake, isLoading) => {
  vi.spyOn(assets, 'isLoading', 'get').mockReturnValue(isLoading);
  session.connect();
  host.socket.open();
  passTime(handshake);
  host.socket.receivePacket(PacketType.Handshake, {});
  passTime(6000 + 2500);
  host.socket.receiveMessage({}, { type: MessageType.Response, id: 1 });
  // the player comes back from elsewhere, ahead of the next question
  passTime(1000);
  session.onShow();
  passTime(5000);
  expect([heartbeats(), session.getState()]).toEqual([2, NetworkState.Connected]);
  passTime(600);
  expect(session.getState()).toBe(NetworkState.Disconnected);
});

it('knows the server’s time over a slow line, and nearly where the server itself was slow', () => {
  const timeAfter = (ms: number) => {
    session.close();
    session.connect();
    host.socket.open();
    passTime(ms);
    host.socket.receivePacket(PacketType.Handshake, { time: 500 });
    return time.getCurrentServerTime();
  };
  expect([3000, 9000].map(timeAfter)).toEqual([501_500, 502_000]);
});

it('publishes an answer under its name with every declared field', () => {
  listen('cproto.LoginAck', 'cproto.EmoteAck', EventId.EMOTE_ACK_MSG, 'cproto.RestAck');
  session.connect();
  host.socket.welcome();
  host.socket.receiveAnswer('cproto.LoginAck', { player_info: { uid: '57', nickname: '小红🀄' }, unknown: 1 });
  host.socket.receiveAnswer('cproto.EmoteAck', { emote_id: 3 });
  host.socket.receiveMessage({ ack: { '@type': 'x/cproto.RestAck' }, matchid: 201 });
  const [login, emote, again, rest] = heard.slice(2).map(([, data]) => data as MsgEnvelope);
  expect(login).toMatchObject({ err: false, type: MessageType.Push, id: 0, msgType: 'cproto.LoginAck' });
  expect(login.data.ack).toEqual({
    '@type': AnyTypeUrlPrefix + 'cproto.LoginAck',
    player_info: { '@type': '', uid: '57', nickname: '小红🀄', avatar: '', items: {}, equipped: {} },
    entries: {},
    token: '',
    main_game_type: '',
  });
  expect(again).toBe(emote);
  expect(rest.data.matchid).toBe(201);
});

it('unwraps what happened at the table and in activities', () => {
  const inner = (name: string, fields: object) => Json2Base64({ ack: { '@type': AnyTypeUrlPrefix + name, ...fields } });
  listen('cproto.TableMsgAck', 'cproto.ActPanelAck', 'cproto.ActRewardAck', 'cproto.LuckyAck', 'cproto.NeedPayAck');
  session.connect();
  host.socket.welcome();
  heard = [];

  host.socket.receiveAnswer('cproto.TableMsgAck', { msg: inner('pbmj.MJDrawAck', { seat: 2, tile: 257 }) });
  host.socket.receiveAnswer('cproto.TableMsgAck', { msg: '' });
  host.socket.receiveAnswer('cproto.TableMsgAck', { msg: 'no base64' });
  host.socket.receiveAnswer('cproto.ActPanelAck', { activity_id: 4, ack: { day: 1 } });
  host.socket.receiveAnswer('cproto.ActRewardAck', { msg: inner('cproto.LuckyAck', { prize: 8 }) });
  host.socket.receiveAnswer('cproto.ActRewardAck', { msg: Json2Base64({ '@type': 'x/cproto.NeedPayAck', price: 6 }) });
  host.socket.receiveAnswer('cproto.ActRewardAck', { msg: Json2Base64({ ack: {} }) });

  expect(heard.map(([name, data]) => [name, (data as MsgEnvelope).data.ack])).toEqual([
    [
      'cproto.TableMsgAck',
      {
        '@type': AnyTypeUrlPrefix + 'cproto.TableMsgAck',
        msg: { ack: { '@type': AnyTypeUrlPrefix + 'pbmj.MJDrawAck', seat: 2, tile: 257, draw_type: 0, call_data: {} } },
      },
    ],
    ['cproto.ActPanelAck', { '@type': AnyTypeUrlPrefix + 'cproto.ActPanelAck', activity_id: 4, ack: { day: 1 } }],
    ['cproto.LuckyAck', { '@type': AnyTypeUrlPrefix + 'cproto.LuckyAck', prize: 8 }],
    ['cproto.NeedPayAck', expect.objectContaining({ price: 6, product_id: '' })],
  ]);
});

it('survives frames and bodies that make no sense, and listeners that fail', () => {
  listen('cproto.ItemsAck');
  sdkconst.msgCenter.on('cproto.ShopAck', {}, () => {
    throw new Error('listener');
  });
  session.connect();
  host.socket.welcome();
  host.socket.receive(new Uint8Array([4, 0, 0, 9, 1]));
  host.socket.receive(new TextEncoder().encode('<html>'));
  host.socket.receiveMessage('{"ack":');
  host.socket.receiveMessage('null');
  host.socket.receiveMessage({ ack: { '@type': 5 } });
  host.socket.receiveAnswer('cproto.ShopAck');
  host.socket.receiveAnswer('cproto.ItemsAck');
  expect(heardNames().slice(2)).toEqual(['error', 'error', 'cproto.ItemsAck']);
  expect(session.getState()).toBe(NetworkState.Connected);
});

it('shows an error of the server framework to the player and to nobody else', () => {
  listen('cproto.ErrorAck');
  session.connect();
  host.socket.welcome();
  host.socket.receiveMessage({ code: 'PIT-404', message: 'no route' }, { type: MessageType.Response, id: 9, err: true });
  const { tips } = around.dataOf<{ tips: string }>('tipWindow.prefab');
  expect(tips).toBe(
    '服务器返回错误信息：\n{"err":true,"type":2,"id":9,"route":"","data":"{\\"code\\":\\"PIT-404\\",\\"message\\":\\"no route\\"}","msgType":""}',
  );
  expect(heardNames()).not.toContain('cproto.ErrorAck');
});

it('tells how a connection ended', () => {
  session.connect();
  host.socket.welcome();
  host.socket.receivePacket(PacketType.Kick, '在别处登录');
  expect(heard.at(-1)).toEqual(['kick', '在别处登录']);
  expect(states()).toEqual([WssState.OPEN]);

  session.connect();
  host.socket.welcome();
  // the server has said goodbye, and the line still has to close
  host.socket.state = 'closing';
  session.sendAsyncMessage('a.b.c', {});
  session.sendNotify('a.b.c', {});
  host.socket.fail();
  expect(states()).toEqual([WssState.OPEN, WssState.OPEN, WssState.ERROR]);
  // nobody has to be told of it but the player
  expect(console.error).not.toHaveBeenCalled();

  session.connect();
  host.socket.open();
  host.socket.receivePacket(PacketType.Handshake, 'no json');
  expect(states().slice(3)).toEqual([WssState.OPEN, WssState.CLOSE]);
  expect(session.getState()).toBe(NetworkState.Disconnected);

  heard = [];
  session.sendAsyncMessage('a.b.c', {});
  expect(heard).toEqual([]);
});
