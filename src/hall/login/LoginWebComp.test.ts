import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { WebLogin } from '../../channel/WebLogin';
import { Button, director, EditBox, Label, type Node, textInput } from '../../engine';
import { convertMsg2ViewMsg, sdkconst, type Services } from '../../framework/sdkconst';
import { TestScreen } from '../../framework/ui/testing/testScreen';
import { host, type TextInputHandlers } from '../../host';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { UserInfo } from '../../services/data/UserInfo';
import { UserMatch } from '../../services/data/UserMatch';
import { GameSystemManager } from '../../services/system/GameSystemManager';
import loginScene from './loginScene.prefab';

let screen: TestScreen;
let scene: Node;
let token: string;
const sent: unknown[][] = [];

beforeEach(async () => {
  vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connected);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  host.storage.clear();
  sent.length = 0;
  token = '';
  screen = new TestScreen();
  const send =
    (name: string) =>
    (...fields: unknown[]) =>
      sent.push([name, ...fields.filter(field => field !== undefined)]);
  const accountSystem = {
    getLoginToken: () => token,
    clearLoginToken: () => (token = ''),
    LoginReq: send('login'),
    RegisterReq: send('register'),
    TokenLoginReq: send('token'),
    isLoginRefusal: () => true,
  };
  const login = new WebLogin();
  const player = { userinfo: new UserInfo(), userMatch: new UserMatch(), gameSystemMgr: new GameSystemManager() };
  Object.assign(sdkconst, { accountSystem, ...player, sdkMgr: { channel: { getLogin: () => login } } } as unknown as Partial<Services>);
  scene = (await screen.open(screen.add(loginScene)))!;
});
afterEach(() => void vi.restoreAllMocks());

const find = (name: string) => scene.findChild(name)!;
const press = (name: string) => find(name).emit('click');
const fill = (account: string, password: string) => {
  find('accountEditBox').getComponent(EditBox)!.string = account;
  find('passwordEditBox').getComponent(EditBox)!.string = password;
};
const toast = () => (sdkconst.uiManager.getUIDataByName('toastView.prefab')?.inputParam.data as { tips: string } | undefined)?.tips;
const hear = (name: string) => sdkconst.msgCenter.notify(convertMsg2ViewMsg(name) as string, {});
const refuse = (code: number) => sdkconst.msgCenter.notify(ApiMsgEnum.ErrorAck as string, { data: { ack: { code } } });

describe('login scene', () => {
  it('asks for what is missing instead of sending it', () => {
    screen.slow = true;
    press('btnLogin');
    expect(toast()).toBe('请输入账号');
    fill('rong', '');
    press('btnLogin');
    expect([toast(), sent]).toEqual(['请输入密码', []]);
  });

  it('makes an account with what was typed', () => {
    fill('rong', 'secret');
    press('btnRegister');
    expect(sent).toEqual([['register', 'rong', 'secret']]);
  });

  it('leads from box to box by the keyboard, and back to a missing password', () => {
    const opened: string[] = [];
    let field: { keys: TextInputHandlers; close(): void } | null = null;
    textInput.current = {
      open({ type, value }, keys) {
        field?.close();
        opened.push(type);
        const close = () => {
          field = null;
          keys.onEnd(value);
        };
        field = { keys, close };
        return { isOpen: true, setValue() {}, move() {}, close };
      },
    };
    fill('rong', '');
    press('accountEditBox');
    field!.keys.onTab!();
    field!.keys.onTab!();
    field!.keys.onReturn!('rong');
    const { keys, close } = field!;
    close();
    keys.onReturn!('');
    textInput.current = null;
    expect([opened, sent]).toEqual([['text', 'password', 'text', 'password', 'password'], []]);
  });

  it('waits for the answer, can be used again after a refusal, and enters the hall once', () => {
    const opened = vi.spyOn(sdkconst.uiManager, 'showInRootAsync');
    const isFree = () => find('btnLogin').getComponent(Button)!.interactable;
    fill(' rong ', 'secret');
    press('btnLogin');
    expect([sent, isFree()]).toEqual([[['login', 'rong', 'secret']], false]);
    refuse(1006);
    expect(isFree()).toBe(false);
    sdkconst.sdkMgr.channel.getLogin()!.login();
    refuse(1001);
    expect([isFree(), find('lb_info').getComponent(Label)!.string]).toEqual([true, '']);
    press('btnLogin');
    screen.slow = true;
    hear(ApiMsgEnum.LoginAck);
    hear(ApiMsgEnum.PlayerInfoAck);
    expect(opened.mock.calls.map(([{ name }]) => name)).toEqual(['hallScene.prefab']);
  });

  it('enters the hall on the answer to a registration alone, and when the login was answered before this scene', async () => {
    const opened = vi.spyOn(sdkconst.uiManager, 'showInRootAsync');
    hear(ApiMsgEnum.RegisterAck);
    expect(opened).toHaveBeenCalledOnce();
    sdkconst.uiManager.hideByName('loginScene.prefab');
    await screen.open('loginScene.prefab');
    director.tick(0.1);
    expect(opened.mock.calls.map(([{ name }]) => name)).toEqual(['hallScene.prefab', 'loginScene.prefab', 'hallScene.prefab']);
  });

  it('signs the last account in without its password while the device has its token', async () => {
    token = 't1';
    host.storage.set('web_last_account', 'rong');
    sdkconst.uiManager.hideByName('loginScene.prefab');
    await screen.open('loginScene.prefab');
    expect(find('passwordEditBox').getComponent(EditBox)!.placeholder).toBe('已记住密码，可直接登录');
    press('btnLogin');
    expect(sent).toEqual([['token', 't1']]);
  });
});
