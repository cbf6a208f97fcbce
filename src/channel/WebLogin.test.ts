import { afterEach, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { sdkconst } from '../framework/sdkconst';
import { host } from '../host';
import { networkNewMgr } from '../network/NetworkNewManager';
import type { WebLogin } from './WebLogin';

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

it('lets a guest in also where refusals name no request', () => {
  const client = startClient();
  playAsGuest();
  const { account } = client.sent[0]!.fields;
  unit().onConnectionLost();
  unit().login();
  client.say('cproto.ErrorAck', { code: 1002, message: '该账号已被注册，请换一个' });
  client.say('cproto.LoginAck', { player_info: { uid: '7' } });
  unit().prepareForLoginScene();
  playAsGuest();
  client.say('cproto.ErrorAck', { code: 1001, message: '账号或密码错误' });
  const names = ['RegisterReq', 'RegisterReq', 'LoginReq', 'LoginReq', 'RegisterReq'];
  expect(client.sent.map(({ name, fields }) => [name, fields.account])).toEqual(names.map(name => [`cproto.${name}`, account]));
  // the dialogs told of nothing that he has to know
  expect(vi.mocked(sdkconst.uiManager.hideByName).mock.calls).toEqual([['tipWindow.prefab'], ['tipWindow.prefab']]);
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
  expect(scenes()).toHaveLength(1);
  scenes()[0]!.finishCb!(new Error('closed while it was loading'));
  unit().onConnectionLost();
  client.wait(1000);
  expect(scenes()).toHaveLength(2);
});
