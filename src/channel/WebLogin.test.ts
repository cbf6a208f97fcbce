import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { MsgCenter } from '../framework/event/MsgCenter';
import { convertMsg2ViewMsg, sdkconst, type Services } from '../framework/sdkconst';
import { Timer } from '../framework/timer/Timer';
import { HeadlessHost, host, setHost } from '../host';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { EventId } from '../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../network/NetworkNewManager';
import { WebLogin } from './WebLogin';

afterEach(() => {
  host.storage.clear();
  vi.restoreAllMocks();
});

const unit = () => sdkconst.sdkMgr.channel.getLogin() as WebLogin;
const playAsGuest = () => unit().signInAsGuest('guest', 'web_');

it.each([
  [
    'the line drops',
    (client: ReturnType<typeof startClient>) => {
      unit().onConnectionLost();
      unit().login();
      return client;
    },
  ],
  [
    'the app is closed',
    () => {
      const client = startClient();
      playAsGuest();
      return client;
    },
  ],
])('keeps a guest’s account when %s before its registration is answered', (_what, happen) => {
  const first = startClient();
  playAsGuest();
  const { account, password } = first.sent[0]!.fields;
  const client = happen(first);
  const again = client.sent.length;
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.RegisterReq', fields: { account, password } });
  client.respond(again, 'cproto.ErrorAck', { code: 1002, message: '该账号已被注册，请换一个' });
  expect(client.opened).toEqual([]);
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.LoginReq', fields: { account, password } });
  client.respond(again + 1, 'cproto.LoginAck', { player_info: { uid: '7' } });
  unit().prepareForLoginScene();
  playAsGuest();
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.LoginReq', fields: { account, password } });
});

it('makes a guest’s account again where the server has lost it, and keeps it where the server refuses him for another reason', () => {
  const client = startClient();
  const refuse = (code: number) => client.respond(client.sent.length, 'cproto.ErrorAck', { code, message: '账号或密码错误' });
  playAsGuest();
  const { account, password } = client.sent[0]!.fields;
  client.respond(1, 'cproto.RegisterAck', { player_info: { uid: '7' } });
  unit().prepareForLoginScene();
  playAsGuest();
  // the server only asks for patience
  refuse(1006);
  unit().login();
  refuse(1001);
  expect([client.sent.at(-1), client.opened]).toMatchObject([{ name: 'cproto.RegisterReq', fields: { account, password } }, []]);
  refuse(1002);
  refuse(1001);
  expect(client.opened.map(({ name }) => name)).toEqual(['tipWindow.prefab']);
  playAsGuest();
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.LoginReq', fields: { account, password } });
});

it('keeps a guest’s account whose registration was answered late, and no token of somebody before him', () => {
  const client = startClient();
  const refuse = (code: number) => client.respond(client.sent.length, 'cproto.ErrorAck', { code, message: '服务器维护中' });
  unit().signIn('ann', 'secret');
  client.respond(1, 'cproto.LoginAck', { player_info: { uid: '6' }, token: 'of ann' });
  unit().prepareForLoginScene();
  playAsGuest();
  const { account } = client.sent[1]!.fields;
  client.wait(8000);
  client.respond(2, 'cproto.RegisterAck', { player_info: { uid: '7' } });
  expect(sdkconst.accountSystem.getLoginToken()).toBe('');
  unit().prepareForLoginScene();
  playAsGuest();
  for (let refusal = 1; refusal <= 3; refusal++) refuse(5);
  playAsGuest();
  expect(client.sent.at(-1)!.fields.account).toBe(account);
});

it('lets a guest in also where refusals name no request', async () => {
  const client = startClient();
  /** Never in the same turn as the request. */
  const refuse = async (code: number, message: string) => {
    await Promise.resolve();
    client.say('cproto.ErrorAck', { code, message });
  };
  playAsGuest();
  const { account } = client.sent[0]!.fields;
  unit().onConnectionLost();
  unit().login();
  await refuse(1002, '该账号已被注册，请换一个');
  client.say('cproto.LoginAck', { player_info: { uid: '7' } });
  unit().prepareForLoginScene();
  playAsGuest();
  await refuse(1001, '账号或密码错误');
  const names = ['RegisterReq', 'RegisterReq', 'LoginReq', 'LoginReq', 'RegisterReq'];
  expect(client.sent.map(({ name, fields }) => [name, fields.account])).toEqual(names.map(name => [`cproto.${name}`, account]));
  // the dialogs told of nothing that he has to know
  expect(vi.mocked(sdkconst.uiManager.hideByName).mock.calls).toEqual([['tipWindow.prefab'], ['tipWindow.prefab']]);
});

it('gives a busy server more time over each new line to sign a player in again, until he has to do it himself', () => {
  const client = startClient();
  const lost = vi.spyOn(networkNewMgr, 'handleClose').mockImplementation(() => {
    unit().onConnectionLost();
    unit().login();
  });
  playAsGuest();
  client.respond(1, 'cproto.RegisterAck', { player_info: { uid: '7' }, token: 't1' });
  unit().login();
  const lines = [8000, 8000, 8000].map(ms => (client.wait(ms), lost.mock.calls.length));
  expect(lines).toEqual([1, 1, 2]);
  client.respond(client.sent.length, 'cproto.ErrorAck', { code: 1008 });
  playAsGuest();
  expect([7900, 100].map(ms => (client.wait(ms), unit().isWaitingServerAck()))).toEqual([true, false]);
});

it('keeps apart what a player types while a login waits, and what comes of one that he has given up', () => {
  const client = startClient();
  playAsGuest();
  unit().signIn('rong', 'geheim');
  unit().onConnectionLost();
  unit().login();
  const { account } = client.sent[0]!.fields;
  expect(client.sent[1]).toMatchObject({ name: 'cproto.RegisterReq', fields: { account } });
  client.wait(8000);
  unit().signIn('rong', 'geheim');
  client.respond(2, 'cproto.ErrorAck', { code: 1002, message: '该账号已被注册，请换一个' });
  expect(client.sent.slice(2)).toMatchObject([{ name: 'cproto.LoginReq', fields: { account: 'rong' } }]);
});

it('signs a player in again with his password where the server gives no tokens, whoever was here before him', () => {
  const client = startClient();
  unit().signIn('ann', 'secret');
  client.respond(1, 'cproto.LoginAck', { player_info: { uid: '6' }, token: 'of ann' });
  unit().prepareForLoginScene();
  unit().signIn('rong', 'geheim');
  client.respond(2, 'cproto.LoginAck', { player_info: { uid: '7' } });
  unit().onConnectionLost();
  unit().login();
  expect(client.sent.slice(2)).toMatchObject([{ name: 'cproto.LoginReq', fields: { account: 'rong', password: 'geheim' } }]);
});

it('keeps a token in whose place the server gives no new one', () => {
  const client = startClient();
  unit().signIn('rong', 'geheim');
  client.respond(1, 'cproto.LoginAck', { player_info: { uid: '7' }, token: 't1' });
  unit().prepareForLoginScene();
  unit().signInAgain();
  client.respond(2, 'cproto.LoginAck', { player_info: { uid: '7' } });
  unit().onConnectionLost();
  unit().login();
  expect(client.sent.slice(1).map(({ fields }) => fields)).toEqual([{ token: 't1' }, { token: 't1' }]);
});

it('tries once more for a player whom the server doesn’t take back, and then leaves it to him', () => {
  const client = startClient();
  const close = vi.spyOn(networkNewMgr, 'handleClose').mockImplementation(() => {});
  unit().signIn('rong', 'geheim');
  client.respond(1, 'cproto.LoginAck', { player_info: { uid: '7' }, token: 't1' });
  const scenes = [1, 2].map(() => {
    unit().onConnectionLost();
    unit().login();
    client.respond(client.sent.length, 'cproto.ErrorAck', { code: 5, message: '服务器维护中' });
    return client.opened.filter(({ name }) => name === 'loginScene.prefab').length;
  });
  expect([scenes, close.mock.calls.length]).toEqual([[0, 1], 1]);
});

it.each([1008, 1000])('leads a player whose token is refused (%i) to the login scene, also when the line drops meanwhile', code => {
  const client = startClient();
  const scenes = () => client.opened.filter(({ name }) => name === 'loginScene.prefab');
  playAsGuest();
  client.respond(1, 'cproto.RegisterAck', { player_info: { uid: '7' }, token: 't1' });
  unit().onConnectionLost();
  unit().login();
  client.respond(client.sent.length, 'cproto.ErrorAck', { code });
  expect([scenes().length, sdkconst.accountSystem.getLoginToken(), unit().isWaitingServerAck()]).toEqual([1, '', false]);
  scenes()[0]!.finishCb!(new Error('closed while it was loading'));
  unit().onConnectionLost();
  client.wait(1000);
  expect(scenes()).toHaveLength(2);
});

describe('a login alone, without a client around it', () => {
  const usualHost = host;
  let device: HeadlessHost;
  const sent: unknown[][] = [];
  const states: Record<string, unknown>[] = [];
  let token: string;

  beforeEach(() => {
    device = new HeadlessHost();
    setHost(device);
    vi.useFakeTimers();
    sent.length = states.length = 0;
    token = '';
    const send =
      (name: string) =>
      (...fields: unknown[]) =>
        sent.push([name, ...fields.filter(field => typeof field === 'string')]);
    Object.assign(sdkconst, {
      msgCenter: new MsgCenter(),
      timer: new Timer(),
      accountSystem: {
        getLoginToken: () => token,
        clearLoginToken: () => (token = ''),
        LoginReq: send('login'),
        RegisterReq: send('register'),
        TokenLoginReq: send('token'),
        isLoginRefusal: ({ id }: { id: number }) => id === 0,
      },
      uiSystem: { openUI: send('open') },
    } as unknown as Partial<Services>);
    sdkconst.msgCenter.on(EventId.LOADING_STATE_CHANGE, null, state => states.push({ ...state }));
  });
  afterEach(() => {
    setHost(usualHost);
    vi.useRealTimers();
  });

  const connected = (isConnected: boolean) =>
    vi.spyOn(networkNewMgr, 'getState').mockReturnValue(isConnected ? NetworkState.Connected : NetworkState.Connecting);
  const pass = (ms: number) => {
    vi.advanceTimersByTime(ms);
    sdkconst.timer.tick();
  };
  const answer = (name: string) => sdkconst.msgCenter.notify(convertMsg2ViewMsg(name) as string, {});
  const refuse = (code: number, id = 0) => sdkconst.msgCenter.notify(ApiMsgEnum.ErrorAck as string, { id, data: { ack: { code } } });

  it('waits for a connection, goes on over a new one, and signs in again later by itself', () => {
    const login = new WebLogin();
    connected(false);
    login.signIn('rong', 'secret');
    expect(sent).toEqual([]);
    login.login();
    login.login();
    login.onConnectionLost();
    login.login();
    expect(sent).toEqual([
      ['login', 'rong', 'secret'],
      ['login', 'rong', 'secret'],
    ]);
    token = 't1';
    answer(ApiMsgEnum.LoginAck);
    connected(true);
    login.onConnectionLost();
    login.login();
    expect([sent.at(-1), login.lastAccount, login.isWaitingServerAck()]).toEqual([['token', 't1'], 'rong', true]);
  });

  it('keeps a signed-in player in the game through all other errors', () => {
    const reconnect = vi.spyOn(networkNewMgr, 'handleClose').mockImplementation(() => {});
    const login = new WebLogin();
    connected(true);
    login.signIn('rong', 'secret');
    token = 't1';
    answer(ApiMsgEnum.LoginAck);
    pass(8000);
    login.login();
    refuse(2003, 5);
    expect(login.isWaitingServerAck()).toBe(true);
    refuse(1006);
    expect(login.isWaitingServerAck()).toBe(false);
    login.login();
    expect(reconnect).not.toHaveBeenCalled();
    refuse(500);
    expect(reconnect).toHaveBeenCalledOnce();
    expect([sent.map(([name]) => name), token]).toEqual([['login', 'token', 'token'], 't1']);
  });

  it('takes a player back who loads the page again, and nobody else', () => {
    connected(true);
    // the repair has cleared the device
    device.hadPlayer = true;
    expect([new WebLogin().takeUpAgain(), device.hadPlayer]).toEqual([false, false]);
    token = 't1';
    expect(new WebLogin().takeUpAgain()).toBe(false);
    new WebLogin().signIn('rong', 'secret');
    token = 't2';
    answer(ApiMsgEnum.LoginAck);
    const login = new WebLogin();
    expect([login.takeUpAgain(), login.takeUpAgain(), sent.slice(1)]).toEqual([true, false, [['token', 't2']]]);
  });

  it('stays the player of this page when another page of the device signs somebody else in', () => {
    const login = new WebLogin();
    connected(true);
    login.signIn('rong', 'secret');
    token = 't1';
    answer(ApiMsgEnum.LoginAck);
    token = 'of another page';
    login.login();
    expect(sent.at(-1)).toEqual(['token', 't1']);
  });

  it('gives up after eight seconds without an answer, but not while the connection is away', () => {
    const login = new WebLogin();
    connected(true);
    login.signIn('rong', 'secret');
    login.onConnectionLost();
    pass(20_000);
    expect([states, login.isWaitingServerAck()]).toEqual([[], false]);
    login.login();
    pass(8000);
    expect([states, login.isWaitingServerAck()]).toEqual([[expect.objectContaining({ stage: 'timeout' })], false]);
  });

  it('keeps one guest account on the device, with a password of its own', () => {
    const login = new WebLogin();
    connected(true);
    const play = () => login.signInAsGuest('web_account_unique_id', 'web_');
    play();
    refuse(1002);
    play();
    answer(ApiMsgEnum.RegisterAck);
    play();
    const [refused, made, again] = sent;
    expect(made[1]).toMatch(/^web_[a-z0-9]{12}$/);
    expect([refused[1] === made[1], refused[2] === made[2], again]).toEqual([false, false, ['login', ...made.slice(1)]]);
  });
});
