import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient, TestGame } from '../../../test/support/client';
import { otherProviders, testStores, type TestStore } from '../../../test/support/stores';
import type { CallbackObjects } from '../../channel/bridges';
import { resetChannelCache } from '../../channel/ChannelUtil';
import { director, instantiate, Label, type Node } from '../../engine';
import { settings } from '../../framework/settings';
import { GameConfig } from '../../framework/GameConfig';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { type TipsData, UIStateType } from '../../framework/ui/UIEnum';
import { HeadlessHost, host, setHost } from '../../host';
import { EventId } from '../../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { GameType } from '../../services/def/GameDef';
import firstNotice from './agreementNotice1View.prefab';
import secondNotice from './agreementNotice2View.prefab';
import storeLoginScene from './storeLoginScene.prefab';

const usualHost = host;
const HALL = 'hallScene.prefab';
const player = { player_info: { uid: '100001', nickname: '阿榕', avatar: '1', items: {}, equipped: {} }, entries: {}, token: 'secret-3' };

let client: ReturnType<typeof startClient>;
let scene: Node;
let asked: string[];
let isOpen: boolean;
const logged: unknown[][] = [];

function start(store: TestStore, token = ''): void {
  const device = new HeadlessHost();
  if (token) device.storage.set('app_login_token', token);
  setHost(device);
  resetChannelCache();
  GameConfig.channel_ = null;
  asked = [];
  isOpen = false;
  store.install(device, asked);
  client = startClient();
  vi.spyOn(networkNewMgr, 'wssState').mockImplementation(() => isOpen);
  vi.spyOn(sdkconst.assetManager, 'load').mockImplementation((_file, _type, _progress, done) => void done?.(null, null as never));
  vi.spyOn(sdkconst.assetManager, 'warmUp').mockImplementation(() => {});
  // what an earlier client tried over its connection
  sdkconst.networkMgr.onClose();
  logged.length = 0;
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation((...line) => void logged.push(line));
}
function openScene(): void {
  director.canvas.destroyAllChildren();
  sdkconst.sceneManager.setCurScene('storeLoginScene.prefab', false);
  scene = director.canvas.addChild(instantiate(storeLoginScene)) as unknown as Node;
  scene = director.canvas.getChildByName('storeLoginScene')!;
  director.tick(0.1);
}
const shakeHands = () => {
  isOpen = true;
  sdkconst.msgCenter.notify(EventId.HANDSHAKE_SUCCESS);
};
/** The server's answer is never there in the same turn as the request. */
const refuse = async (code: number) => {
  await Promise.resolve();
  client.say('cproto.ErrorAck', { code, message: '登录失败', detail: '' });
};
const loseLine = () => {
  isOpen = false;
  sdkconst.networkMgr.onClose();
};
const logins = () => client.sent.filter(({ name }) => name.endsWith('LoginReq')).map(({ name, fields }) => [name, fields]);
const halls = () => client.opened.filter(({ name }) => name === HALL).length;
const press = (name: string) => scene.findChild(name)!.emit('click');
const canPress = () => ['btnLogin', 'btnWechat', 'btnApple', 'btnAlipay'].filter(name => scene.findChild(name)!.active);
const info = () => scene.findChild('lb_info')!.getComponent(Label)!.string;

type Callbacks = { onLoginSuccess(json: string): void; onLoginFailure(stage: string, message: string, code: number): void };
const storeOf = (store: TestStore) => (globalThis as unknown as Record<string, Callbacks>)[store.callbacks!];
/** The player chooses, where the store lets him. */
const choose = () => canPress().includes('btnWechat') && press('btnWechat');

/** A player has come in through a store that signs him in again by itself. */
function signIn(storeName = 'Honor'): TestStore {
  const store = testStores.find(({ name }) => name === storeName)!;
  start(store);
  openScene();
  storeOf(store).onLoginSuccess(JSON.stringify(store.credential));
  shakeHands();
  client.say(store.answer, player);
  return store;
}

beforeEach(() => void director.canvas.destroyAllChildren());
afterEach(() => {
  director.canvas.destroyAllChildren();
  setHost(usualHost);
  resetChannelCache();
  GameConfig.channel_ = null;
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe.each(testStores)('signing in: $name', store => {
  const succeed = () => storeOf(store).onLoginSuccess(JSON.stringify(store.credential));

  it('waits for store and connection, bears doubled answers, and enters the hall once', () => {
    start(store);
    openScene();
    choose();
    expect(asked).toHaveLength(1);
    succeed();
    expect(logins()).toEqual([]);
    shakeHands();
    succeed();
    storeOf(store).onLoginFailure('cancel', 'too late', -2);
    expect(logins()).toEqual([store.request]);
    client.say(store.answer, player);
    client.say(store.answer, player);
    client.wait(3100);
    succeed();
    expect([halls(), logins().length, sdkconst.userinfo.userId]).toEqual([1, 1, '100001']);
    // his orders have to name it
    expect(sdkconst.userinfo.openId).toBe(store.credential.openid ?? '');
    expect(JSON.stringify(logged)).not.toContain('secret');
  });

  it.each<[string, () => unknown]>([
    ['cancels', () => storeOf(store).onLoginFailure('cancel', '', -1)],
    ['answers nonsense', () => storeOf(store).onLoginSuccess('secret-1')],
    ['leaves out the credential', () => storeOf(store).onLoginSuccess('{}')],
    ['is refused by the server', () => (succeed(), refuse(1003))],
    ['is never answered by the server', () => (succeed(), client.wait(8000))],
  ])('can be tried again when the store %s', async (_what, fail) => {
    start(store);
    shakeHands();
    openScene();
    choose();
    const before = client.toasts.length;
    await fail();
    expect([client.toasts.length > before || info() === 'Vivo登录失败，正在重试…', halls()]).toEqual([true, 0]);
    const { length } = asked;
    const [button] = canPress();
    expect(info().includes('登录失败')).toBe(button !== 'btnWechat');
    if (button) press(button);
    else client.wait(2000);
    expect(asked).toHaveLength(length + 1);
    succeed();
    client.say(store.answer, player);
    client.wait(3100);
    expect(halls()).toBe(1);
    expect(JSON.stringify(logged)).not.toContain('secret');
  });

  it('takes an answer that comes after the time-out, or after a lost connection', () => {
    start(store);
    openScene();
    choose();
    loseLine();
    if (store.callbacks !== 'WeChatSDKBridge') client.wait(30_000);
    succeed();
    shakeHands();
    expect(logins()).toEqual([store.request]);
    client.say(store.answer, player);
    client.wait(3100);
    expect(halls()).toBe(1);
  });

  it('enters the hall although the stored token was answered before the scene was there', () => {
    start(store, 'old');
    sdkconst.sceneManager.setCurScene('storeLoginScene.prefab', false);
    shakeHands();
    client.say('cproto.LoginAck', player);
    openScene();
    client.wait(3100);
    expect([logins(), halls(), asked]).toEqual([[['cproto.TokenLoginReq', { token: 'old' }]], 1, []]);
  });

  it('lets a player sign in again whose hall never came and whose token has run out', async () => {
    start(store, 'old');
    openScene();
    expect(asked).toEqual([]);
    shakeHands();
    client.say('cproto.LoginAck', player);
    client.wait(3100);
    client.opened.find(({ name }) => name === HALL)!.finishCb!(new Error('offline'));
    loseLine();
    shakeHands();
    await refuse(1008);
    expect(client.opened.map(({ name }) => name)).not.toContain('tipWindow.prefab');
    press('btnLogin');
    choose();
    expect(asked).not.toEqual([]);
    succeed();
    client.say(store.answer, player);
    client.wait(3100);
    expect(halls()).toBe(2);
  });

  it('brings a player back to the login scene whom nobody signs in again, with a reason and a way on', async () => {
    start(store);
    openScene();
    choose();
    succeed();
    shakeHands();
    client.say(store.answer, player);
    client.wait(3100);
    client.showScene(false);
    director.canvas.destroyAllChildren();
    loseLine();
    shakeHands();
    expect(logins().at(-1)).toEqual(['cproto.TokenLoginReq', { token: 'secret-3' }]);
    const scenes = () => client.opened.filter(({ name }) => name === 'storeLoginScene.prefab').length;
    await refuse(1008);
    expect(scenes()).toBe(0);
    if (store.name === 'Oppo') await refuse(1003);
    else storeOf(store).onLoginFailure('cancel', '', -1);
    expect(scenes()).toBe(1);
    const call = 'switchMatchView.prefab';
    sdkconst.uiManager.showInRootAsync({ name: call });
    openScene();
    expect(sdkconst.uiManager.getUIDataByName(call)).toBeNull();
    expect(canPress().length > 0 || info() === 'Vivo登录失败，正在重试…').toBe(true);
  });
});

describe('the official app', () => {
  const official = testStores.find(({ callbacks }) => callbacks === 'WeChatSDKBridge')!;

  /** Signs in by WeChat and loses the line at a table: by the next one his token is on its way. */
  function comeBackToTable(): void {
    start(official);
    openScene();
    choose();
    storeOf(official).onLoginSuccess(JSON.stringify(official.credential));
    shakeHands();
    client.say(official.answer, player);
    client.showScene(true);
    loseLine();
    shakeHands();
  }

  it('asks nobody to sign in who comes back to it while his token does it', () => {
    comeBackToTable();
    asked.length = 0;
    (host as HeadlessHost).emit('show');
    expect([asked, logins().at(-1)![0]]).toEqual([[], 'cproto.TokenLoginReq']);
  });

  it('lets a player choose again whom the other app leaves without an answer in the middle of the game', async () => {
    comeBackToTable();
    await refuse(500);
    expect(asked).toHaveLength(2);
    client.wait(30_000);
    expect(client.opened.at(-1)!.name).toBe('storeLoginScene.prefab');
  });

  it('sends a login when hands are shaken, not when the player comes back before', () => {
    start(official);
    openScene();
    choose();
    storeOf(official).onLoginSuccess(JSON.stringify(official.credential));
    const state = vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connecting);
    isOpen = true;
    (host as HeadlessHost).emit('show');
    expect(logins()).toEqual([]);
    state.mockReturnValue(NetworkState.Connected);
    shakeHands();
    expect(logins()).toEqual([official.request]);
  });

  it.each(otherProviders)('listens to the provider that the player chose last, and tells who invited him: $name', store => {
    vi.spyOn(settings, 'alipayAuthInfo', 'get').mockReturnValue('signed');
    start(store);
    Object.assign((host as HeadlessHost).launch.query, { inviteCode: '100009', main_game_type: 'mjxl' });
    shakeHands();
    openScene();
    const buttons = ['btnWechat', `btn${store.name}`];
    expect(canPress()).toEqual(buttons);
    const [left, right] = buttons.map(name => scene.findChild(name)!.x);
    expect(left).toBeLessThan(right!);
    for (const name of buttons) press(name);
    const { WeChatSDKBridge } = globalThis as unknown as Record<string, Callbacks>;
    WeChatSDKBridge.onLoginFailure('cancel', '', -2);
    WeChatSDKBridge.onLoginSuccess('{"code":"c"}');
    storeOf(store).onLoginFailure('cancel', '', -1);
    press(buttons[1]!);
    expect(info()).toBe(store.name === 'Alipay' ? '正在拉起支付宝登录...' : '正在拉起 Apple 登录...');
    storeOf(store).onLoginSuccess(JSON.stringify(store.credential));
    const call = store.name === 'Alipay' ? 'AlipaySDKBridge signed' : store.callbacks;
    const [name, fields] = store.request;
    const request = [name, { ...fields, invite_code: '100009', main_game_type: 'mjxl' }];
    const cancelled = store.name === 'Alipay' ? '已取消支付宝授权' : '已取消 Apple 登录';
    expect([asked, logins(), client.toasts]).toEqual([['WeChatSDKBridge', call, call], [request], [cancelled]]);
  });

  it('says where the app lacks what Alipay asks for', () => {
    start(otherProviders.find(({ name }) => name === 'Alipay')!);
    openScene();
    press('btnAlipay');
    expect([asked, client.toasts, canPress()]).toEqual([[], ['支付宝登录参数未配置'], ['btnWechat', 'btnAlipay']]);
  });

  it('lets the player choose as soon as the files of the hall are there', () => {
    start(official);
    let arrive = () => {};
    vi.mocked(sdkconst.assetManager.load).mockImplementation((_file, _type, progress, done) => {
      progress?.(1, 4);
      arrive = () => done?.(null, null as never);
    });
    openScene();
    expect(scene.findChild('lb_progress')!.getComponent(Label)!.string).toBe('25%');
    const isLoading = () => scene.findChild('progress_loading')!.active;
    expect([canPress(), isLoading()]).toEqual([[], true]);
    arrive();
    expect([canPress(), isLoading()]).toEqual([['btnWechat', 'btnApple'], false]);
  });

  it('gives the device an account of its own where it has nobody to sign in with, and keeps it', async () => {
    start(official);
    (host as HeadlessHost).native = null;
    openScene();
    press('btnLogin');
    expect(logins()).toEqual([]);
    shakeHands();
    const [login] = logins();
    const guest = { account: expect.stringMatching(/^official_\d{12}$/), password: expect.stringMatching(/^\w{24}$/) };
    expect(login).toEqual(['cproto.LoginReq', guest]);
    client.say('cproto.LoginAck', player);
    client.wait(3100);
    expect(halls()).toBe(1);
    loseLine();
    shakeHands();
    await refuse(1008);
    expect(logins().at(-1)).toEqual(login);
  });
});

it('signs an Oppo player in again with what the server took last, however often his line is lost meanwhile', async () => {
  const store = signIn('Oppo');
  asked.length = 0;
  loseLine();
  shakeHands();
  await refuse(1008);
  loseLine();
  shakeHands();
  expect([asked, logins().slice(-2)]).toEqual([[], [store.request, store.request]]);
});

it('asks no store for a player whose token signs him in again, in whatever words the server has forgotten him', () => {
  signIn();
  asked.length = 0;
  client.say('cproto.ErrorAck', { code: 7, message: 'session expired' });
  expect([asked, logins().at(-1)![0]]).toEqual([[], 'cproto.TokenLoginReq']);
});

it('leaves a player where he is whom his token has signed in again before the login scene could open', () => {
  const store = signIn();
  client.showScene(true);
  loseLine();
  shakeHands();
  client.wait(8000);
  storeOf(store).onLoginFailure('cancel', '', -1);
  const scenes = () => client.opened.filter(({ name }) => name === 'storeLoginScene.prefab');
  loseLine();
  scenes()[0]!.finishCb!(new Error('closed while it was loading'));
  shakeHands();
  client.say('cproto.LoginAck', player);
  client.wait(1000);
  expect(scenes()).toHaveLength(1);
});

it.each(['code', 'scene'])('opens no table for a player who has to sign in again while its %s is on the way', async missing => {
  const store = signIn();
  client.showScene(false);
  sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: HALL });
  const game = new TestGame();
  sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJXL, game);
  const arrivals: (() => void)[] = [];
  vi.spyOn(sdkconst.assetManager, 'loadBundle').mockImplementation((_name, done) => void arrivals.push(() => done(null, {} as never)));
  const arrive = async () => {
    for (const done of arrivals.splice(0)) done();
    await new Promise(setImmediate);
  };
  client.tell('cproto.StartClientAck', { match_type: 'island', game_type: 'mjxl', server_id: 's1', match_id: 5, table_id: 7 });
  if (missing === 'scene') await arrive();
  expect([arrivals.length, game.gameData !== null]).toEqual(missing === 'scene' ? [0, true] : [1, false]);
  loseLine();
  shakeHands();
  client.wait(8000);
  storeOf(store).onLoginFailure('cancel', '', -1);
  openScene();
  await arrive();
  expect(game.gameData).toBeNull();
});

it('gives a player time in the windows of his store', () => {
  const store = testStores.find(({ name }) => name === 'Oppo')!;
  start(store);
  shakeHands();
  openScene();
  const device = host as HeadlessHost;
  device.emit('hide');
  vi.setSystemTime(Date.now() + 60_000);
  device.emit('show');
  client.frames();
  storeOf(store).onLoginSuccess(JSON.stringify(store.credential));
  expect([client.toasts, logins()]).toEqual([[], [store.request]]);
});

it('mends the game when the player agrees to it, and tells him', async () => {
  start(testStores.find(({ name }) => name === 'Oppo')!);
  openScene();
  host.storage.set('app_login_token', 'old');
  press('btn_repair');
  (client.opened.at(-1)!.data as TipsData).okBtnCallback!();
  await new Promise(setImmediate);
  expect([host.storage.get('app_login_token'), client.toasts]).toEqual([null, ['修复完成']]);
});

it('asks no store before the player has agreed, and him only once', () => {
  const pages = ['https://game.example/privacy', 'https://game.example/service'];
  vi.spyOn(settings, 'privacyPolicy', 'get').mockReturnValue(pages[0]!);
  vi.spyOn(settings, 'serviceAgreement', 'get').mockReturnValue(pages[1]!);
  start(testStores.find(({ name }) => name === 'Oppo')!);
  shakeHands();
  openScene();
  const notices = () => client.opened.filter(({ name }) => name === 'agreementNotice1View.prefab').length;
  expect([asked.length, notices()]).toEqual([0, 1]);
  const exit = vi.spyOn(host, 'exit').mockImplementation(() => {});
  for (const button of ['btnOk', 'btnCancel'] as const) mount(secondNotice).click(button);
  expect([asked.length, exit.mock.calls.length]).toEqual([0, 1]);
  const openUrl = vi.spyOn(host, 'openUrl').mockReturnValue(true);
  const { click } = mount(firstNotice);
  for (const link of ['btnYszc', 'btnFwxy'] as const) click(link);
  expect(openUrl.mock.calls.flat()).toEqual(pages);
  click('btnOk');
  expect(asked).toHaveLength(1);
  openScene();
  expect(notices()).toBe(1);
});

it('asks HarmonyOS after the login whether the player may play now, and once for what was paid and never credited', () => {
  const store = testStores.find(({ name }) => name === 'HarmonyOS')!;
  start(store);
  const posted: string[] = [];
  (host as HeadlessHost).harmony = { postMessage: name => void posted.push(name) };
  const stranger = { ...player, player_info: { ...player.player_info, uid: '100002' } };
  openScene();
  shakeHands();
  storeOf(store).onLoginSuccess(JSON.stringify({ ...store.credential, teamPlayerId: 'team' }));
  expect(logins()[0]![1]).toMatchObject({ team_player_id: 'team' });
  client.say(store.answer, stranger);
  client.wait(2900);
  expect(halls()).toBe(0);
  (globalThis as unknown as CallbackObjects).HuaweiSDKBridge.onVerifyLocalPlayerResult();
  expect(halls()).toBe(1);
  loseLine();
  shakeHands();
  client.say('cproto.LoginAck', stranger);
  expect(posted).toEqual(['huaweiLogin', 'huaweiVerifyLocalPlayer', 'huaweiPayRestore', 'huaweiSavePlayerRole']);
});
