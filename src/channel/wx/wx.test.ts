import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { setShareMenuCallback } from '../../activity/shareMenu';
import { ChannelID } from '../../framework/ChannelID';
import { GameConfig } from '../../framework/GameConfig';
import { sdkconst } from '../../framework/sdkconst';
import { settings } from '../../framework/settings';
import { UIStateType } from '../../framework/ui/UIEnum';
import { HeadlessHost, host, type MiniGameApi, setHost } from '../../host';
import { EventId, LoadingState } from '../../network/def/EventDef';
import { networkNewMgr } from '../../network/NetworkNewManager';
import { ResultState } from '../BaseChannel';
import { resetChannelCache } from '../ChannelUtil';
import { SDKManager } from '../SDKManager';
import type { WXChannel } from './WXChannel';

const usualHost = host;
let client: ReturnType<typeof startClient>;
let device: HeadlessHost;
let states: LoadingState[];

/** A client on a platform that has only these calls. */
function start(platform: object): void {
  device = new HeadlessHost();
  device.miniGame = platform as MiniGameApi;
  setHost(device);
  resetChannelCache();
  GameConfig.channel_ = null;
  client = startClient();
  vi.spyOn(networkNewMgr, 'wssState').mockReturnValue(true);
  states = [];
  sdkconst.msgCenter.on(EventId.LOADING_STATE_CHANGE, {}, ({ state }: { state: LoadingState }) => states.push(state));
}
const settle = async () => {
  for (let i = 0; i < 20; i++) await Promise.resolve();
};
afterEach(() => {
  setHost(usualHost);
  resetChannelCache();
  GameConfig.channel_ = null;
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('the login', () => {
  type Answer = { success(result: { code: string }): void; fail(error: object): void };
  let calls: Answer[];
  beforeEach(() => {
    calls = [];
    start({ login: (answer: Answer) => calls.push(answer) });
  });
  const shakeHands = () => {
    sdkconst.networkMgr.isLoginMissing = true;
    sdkconst.msgCenter.notify(EventId.HANDSHAKE_SUCCESS);
  };
  const logins = () => client.sent.filter(({ name }) => name === 'cproto.WxLoginReq').map(({ fields }) => fields);

  it('takes a new code for each connection, and along what the link tells', () => {
    const query = { scene: 'mjxl_7_17', diy_org_id: '5', invite_uid: '9', invite_code: '100009', main_game_type: 'mjxz' };
    device.enter = { query, scene: 0 };
    shakeHands();
    calls[0].success({ code: 'c1' });
    calls[0].success({ code: 'c1' });
    const link = { invite_code: '100009', diy_org_id: 17, invite_uid: '9', main_game_type: 'mjxz' };
    expect([logins(), device.storage.get('DiyOrgId')]).toEqual([[{ code: 'c1', ...link }], '17']);
    client.say('cproto.WxLoginAck', { player_info: { uid: '1', nickname: '', avatar: '1', items: {}, equipped: {} }, entries: {} });
    expect([states, sdkconst.userinfo.userId]).toEqual([[LoadingState.LOGIN_SUCCESS], '1']);
    sdkconst.networkMgr.onClose();
    shakeHands();
    calls[1].success({ code: 'c2' });
    expect(logins().map(({ code }) => code)).toEqual(['c1', 'c2']);
  });

  it('takes a new code when the server wants him to sign in a little later', async () => {
    shakeHands();
    calls[0].success({ code: 'c1' });
    await settle();
    client.say('cproto.ErrorAck', { code: 1006 });
    client.wait(1000);
    calls[1]?.success({ code: 'c2' });
    expect(logins().map(({ code }) => code)).toEqual(['c1', 'c2']);
  });

  it('tries five times more with growing pauses, and then only when the player asks', () => {
    shakeHands();
    for (const pause of [1, 2, 3, 4, 5]) {
      calls.at(-1)!.fail({});
      client.wait(pause * 1000 - 1);
      const { length } = calls;
      client.wait(1);
      expect(calls).toHaveLength(length + 1);
    }
    expect(states).toEqual([]);
    calls.at(-1)!.success({ code: '' });
    shakeHands();
    client.wait(60_000);
    expect([calls.length, states]).toEqual([6, [LoadingState.LOGIN_FAIL]]);
    sdkconst.sdkMgr.channel.getLogin()!.retryLogin();
    calls.at(-1)!.success({ code: 'c1' });
    expect(logins()).toHaveLength(1);
  });

  it('doesn’t wait for the next attempt when the line is back before it, nor gives up after that', () => {
    const fail = () => {
      client.wait(3000);
      calls.at(-1)!.fail({});
    };
    sdkconst.sdkMgr.channel.getLogin()!.startEarlyLogin();
    for (const pause of [1000, 2000, 3000, 4000]) {
      fail();
      client.wait(pause);
    }
    fail();
    shakeHands();
    expect(calls).toHaveLength(6);
    fail();
    client.wait(4000);
    calls.at(-1)!.success({ code: 'c1' });
    client.wait(5000);
    expect([calls.length, logins().length, states]).toEqual([7, 1, []]);
  });

  it('goes on by itself when the line is there that the platform has lacked as well, but not after the server’s refusal', () => {
    const login = sdkconst.sdkMgr.channel.getLogin()!;
    const changeLines = () => {
      sdkconst.networkMgr.onClose();
      shakeHands();
    };
    login.startEarlyLogin();
    for (let attempt = 0; attempt < 6; attempt++) {
      calls.at(-1)!.fail({});
      client.wait(5000);
    }
    changeLines();
    calls[6]?.success({ code: 'c1' });
    expect([states, logins().length]).toEqual([[LoadingState.LOGIN_FAIL], 1]);
    login.onServerLoginFailed('账号已封禁');
    changeLines();
    expect(calls).toHaveLength(7);
  });
});

it.each([
  [true, '分享成功'],
  [false, '分享失败'],
])('says whether a share to friends worked: %s', (success, title) => {
  const showToast = vi.fn();
  start({ showToast, onShareMessageToFriend: (listener: (result: object) => void) => listener({ success }) });
  expect(showToast).toHaveBeenCalledWith({ title, duration: 2000, icon: 'none' });
});

it('shares from the platform’s menu what the game offers there at that moment', () => {
  let share: () => object = () => ({});
  const showShareMenu = vi.fn();
  start({ showShareMenu, onShareAppMessage: (answer: () => object) => (share = answer) });
  expect(showShareMenu.mock.lastCall![0].menus).toEqual(['shareAppMessage', 'shareTimeline']);
  const usual = share();
  expect(usual).toMatchObject({ title: '跟Mirel一起搓麻将，就差你了' });
  const [giveUpFirst, giveUpSecond] = ['一', '二'].map(title => setShareMenuCallback({ title }));
  const shared = [share()];
  for (const giveUp of [giveUpSecond!, giveUpFirst!]) {
    giveUp();
    shared.push(share());
  }
  expect(shared).toEqual([{ title: '二' }, { title: '一' }, usual]);
});

describe('what the platform says and opens for the game', () => {
  let calls: [name: string, options: object | undefined][];
  const channel = () => sdkconst.sdkMgr.channel as WXChannel;
  const startWith = (...names: string[]) => {
    calls = [];
    start(Object.fromEntries(names.map(name => [name, (options?: object) => calls.push([name, options])])));
  };

  it('fills in what the caller leaves out, and shows one cover at a time', () => {
    startWith('showToast', 'showLoading', 'hideLoading');
    channel().showToast({ title: '好' });
    channel().openPage('weixin://a');
    for (const title of ['一', '二']) channel().showLoading({ title });
    for (let i = 0; i < 2; i++) channel().hideLoading();
    const toast = { duration: 3000, icon: 'none' };
    expect(calls).toEqual([
      ['showToast', { title: '好', ...toast }],
      ['showToast', { title: '目前版本暂不支持，请升级微信版本！', ...toast }],
      ['showLoading', { title: '一' }],
      ['hideLoading', undefined],
      ['showLoading', { title: '二' }],
      ['hideLoading', undefined],
    ]);
    startWith('openPage');
    channel().openPage('weixin://a');
    expect(calls).toEqual([['openPage', { openlink: 'weixin://a' }]]);
  });

  it('keeps the screen on, and clears the memory with each new scene', () => {
    startWith('setKeepScreenOn', 'triggerGC');
    calls.length = 0;
    new SDKManager().init(ChannelID.WeChat);
    for (const prefabName of ['hallScene.prefab', 'matchview.prefab']) sdkconst.msgCenter.notify(UIStateType.Open, { prefabName });
    expect(calls).toEqual([
      ['setKeepScreenOn', { keepScreenOn: true }],
      ['triggerGC', undefined],
    ]);
  });

  it('leads to customer service, and to other games where it can', async () => {
    startWith('openCustomerServiceConversation');
    const serviceOptions = { showMessageCard: false };
    channel().openCustomerService(serviceOptions);
    expect(calls).toEqual([['openCustomerServiceConversation', serviceOptions]]);
    device.modals.length = 0;
    expect([await channel().navigateToMiniProgram({ appId: 'a', content: '去不了' }), device.modals]).toMatchObject([
      false,
      [{ content: '去不了' }],
    ]);
    const navigateToMiniProgram = vi.fn(({ success }: { success(): void }) => success());
    start({ navigateToMiniProgram });
    expect(await channel().navigateToMiniProgram({ appId: 'a', path: 'p' })).toBe(true);
    expect(navigateToMiniProgram).toHaveBeenCalledWith(expect.objectContaining({ appId: 'a', path: 'p' }));
  });

  it('tells the advertiser who has come, registered and paid', () => {
    const told: unknown[][] = [];
    const note =
      (name: string) =>
      (...values: unknown[]) =>
        void told.push([name, ...values]);
    const reporter = Object.fromEntries(['setOpenId', 'setUnionId', 'onRegister', 'onPurchase'].map(name => [name, note(name)]));
    vi.stubGlobal('AttributionSDK', function (options: object) {
      return Object.assign(reporter, { options });
    });
    vi.spyOn(settings, 'attributionId', 'get').mockReturnValue('7');
    vi.spyOn(settings, 'attributionKey', 'get').mockReturnValue('key');
    start({ getAccountInfoSync: () => ({ miniProgram: { appId: 'wx1' } }) });
    const player_info = { uid: '1', nickname: '', avatar: '1', items: {}, equipped: {} };
    client.say('cproto.WxLoginAck', { player_info, entries: {}, unionid: 'union', is_register_user: true });
    client.say('cproto.WxLoginAck', { player_info, entries: {}, openid: 'open', unionid: 'union' });
    sdkconst.paySystem.reportPurchase!(6);
    expect(reporter).toMatchObject({ options: { user_action_set_id: 7, secret_key: 'key', appid: 'wx1' } });
    expect(told).toEqual([['setUnionId', 'union'], ['onRegister'], ['setOpenId', 'open'], ['onPurchase', 6]]);
  });

  it.each([
    ['2.32.0', false],
    ['2.32.1', true],
    ['3.0', true],
    [undefined, false],
  ])('asks for leave to write to the player from version 2.32.1 on: %s', (SDKVersion, canAsk) => {
    start({ getSystemInfoSync: () => ({ SDKVersion }) });
    expect(channel().checkCanSubscribe()).toBe(canAsk);
  });

  it('saves a picture to the album, and tells when that is refused', async () => {
    type Picture = { filePath: string; success(result: object): void; fail(error: object): void };
    const saveImageToPhotosAlbum = ({ filePath, success, fail }: Picture) => (filePath ? success({}) : fail({ errMsg: 'auth deny' }));
    start({ saveImageToPhotosAlbum });
    await channel().imageUnit.saveImageToPhotosAlbumAsync('a.png');
    await expect(channel().imageUnit.saveImageToPhotosAlbumAsync('')).rejects.toThrow('auth deny');
    start({});
    await expect(channel().imageUnit.saveImageToPhotosAlbumAsync('a.png')).rejects.toThrow();
  });
});

describe('rewarded videos', () => {
  let video: Record<'close' | 'error', (result?: object) => void> & {
    shows: (() => Promise<void>)[];
    loaded: Promise<void>;
    made: object[];
  };
  let results: ResultState[];
  const open = () => sdkconst.sdkMgr.channel.showRewardAd('a', result => results.push(result));

  beforeEach(() => {
    results = [];
    video = { close: () => {}, error: () => {}, shows: [], loaded: Promise.resolve(), made: [] };
    const createRewardedVideoAd = (options: object) => {
      video.made.push(options);
      return {
        show: () => video.shows.shift()?.() ?? Promise.resolve(),
        load: () => video.loaded,
        onClose: (listener: () => void) => (video.close = listener),
        onError: (listener: () => void) => (video.error = listener),
      };
    };
    start({ getSystemInfoSync: () => ({ SDKVersion: '2.10.1' }), createRewardedVideoAd });
  });
  const refuse = () => Promise.reject(new Error('none'));

  it.each<[string, () => void, ResultState]>([
    ['is watched', () => video.close({ isEnded: true }), ResultState.YES],
    ['ends without a word', () => video.close(), ResultState.YES],
    ['is closed early', () => video.close({ isEnded: false }), ResultState.NO],
    ['breaks off', () => video.error({}), ResultState.FAIL],
  ])('give one result when one %s, and the next request shows the same video', async (_what, end, result) => {
    open();
    await settle();
    open();
    end();
    end();
    expect(results).toEqual([result]);
    open();
    await settle();
    video.close();
    expect([results.length, video.made]).toEqual([2, [{ adUnitId: 'a', multiton: true }]]);
  });

  it('are fetched once more before they fail, and never keep anybody waiting', async () => {
    video.shows.push(refuse);
    open();
    await settle();
    video.close();
    video.shows.push(refuse, refuse);
    open();
    await settle();
    video.shows.push(() => new Promise(() => {}));
    open();
    client.wait(20_000);
    expect(results).toEqual([ResultState.YES, ResultState.FAIL, ResultState.FAIL]);
  });

  it.each([
    ['are shown to nobody', [ResultState.FAIL]],
    ['count for who has asked again', [ResultState.FAIL, ResultState.YES]],
  ])('%s when they come after their time', async (_what, told) => {
    let arrive = () => {};
    video.loaded = new Promise(done => (arrive = done));
    for (const result of told) {
      video.shows.push(refuse);
      open();
      await settle();
      if (result === ResultState.FAIL) client.wait(20_000);
    }
    // no second one while the first is shown
    video.shows.push(() => Promise.resolve(), refuse);
    arrive();
    await settle();
    video.close({ isEnded: true });
    expect([results, video.shows.length]).toEqual([told, 3 - told.length]);
  });
});

describe("the player's name and picture", () => {
  const head = () => ({ x: 20, y: 10, width: 50, height: 50 });
  const userInfo = { nickName: '阿榕', avatarUrl: 'https://a/b.png' };
  let taps: ((result: object) => void)[];
  let places: object[];
  let buttons: number;
  let isShown: boolean;
  let isAllowed: boolean;

  beforeEach(() => {
    taps = [];
    places = [];
    buttons = 0;
    isAllowed = false;
    start({
      getPrivacySetting: ({ success }: { success(result: object): void }) => success({ needAuthorization: false }),
      getSetting: ({ success }: { success(result: object): void }) => success({ authSetting: { 'scope.userInfo': isAllowed } }),
      getUserInfo: ({ success }: { success(result: object): void }) => success({ userInfo }),
      createUserInfoButton({ style: { left, top, width, height } }: { style: Record<string, number> }) {
        buttons++;
        places.push([left, top, width, height]);
        const show = (shown: boolean) => () => void (isShown = shown);
        return { onTap: (listener: () => void) => taps.push(listener), show: show(true), hide: show(false), destroy: () => buttons-- };
      },
    });
  });

  it('are asked for with a button over his head, which makes way for windows and goes with the first touch', async () => {
    const login = sdkconst.sdkMgr.channel.getLogin()!;
    const enterHall = async () => {
      login.requirePrivacyAuthorize(head);
      await settle();
    };
    login.requirePrivacyAuthorize(head);
    login.destroyUserInfoButton();
    await settle();
    expect(buttons).toBe(0);
    await enterHall();
    await enterHall();
    expect([buttons, isShown]).toEqual([1, true]);
    const hasWindow = vi.spyOn(sdkconst.uiManager, 'hasWindow');
    for (const isCovered of [true, false]) {
      hasWindow.mockReturnValue(isCovered);
      sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'MallView.prefab' });
      expect(isShown).toBe(!isCovered);
    }
    taps.at(-1)!({});
    expect([buttons, client.sent]).toEqual([0, []]);
    await enterHall();
    isAllowed = true;
    taps.at(-1)!({ userInfo });
    await settle();
    await enterHall();
    expect([buttons, client.sent.map(({ name }) => name), sdkconst.userinfo.nickName]).toEqual([0, ['cproto.UpdateAccountReq'], '阿榕']);
    expect(states).toEqual([LoadingState.GET_USER_INFO_FAIL, LoadingState.GET_USER_INFO_SUCCESS]);
  });

  it.each([
    ['are taken over as far as a name may go', '1', true, ['一二三四五六七八九十一二']],
    ['leave the name alone that he has chosen here', userInfo.avatarUrl, true, []],
    ['leave it alone also after he has allowed them anew', userInfo.avatarUrl, false, []],
  ])('%s', async (_what, avatar, wasAllowed, names) => {
    isAllowed = wasAllowed;
    vi.spyOn(userInfo, 'nickName', 'get').mockReturnValue('一二三四五六七八九十一二三四');
    client.say('cproto.WxLoginAck', { player_info: { uid: '1', nickname: '雀圣', avatar, items: {}, equipped: {} }, entries: {} });
    sdkconst.sdkMgr.channel.getLogin()!.requirePrivacyAuthorize(head);
    await settle();
    taps.at(-1)?.({ userInfo });
    await settle();
    expect(client.sent.map(({ fields }) => fields.nickname)).toEqual(names);
  });

  it('are no matter in the next halls when he has refused the agreement', async () => {
    const requirePrivacyAuthorize = vi.fn(({ fail }: { fail(error: object): void }) => fail({}));
    start({ requirePrivacyAuthorize });
    for (let visit = 0; visit < 2; visit++) {
      sdkconst.sdkMgr.channel.getLogin()!.requirePrivacyAuthorize(head);
      await settle();
    }
    expect(requirePrivacyAuthorize).toHaveBeenCalledOnce();
  });

  it('are brought up to date at his wish, for which he has to touch the platform’s button over the game’s own', async () => {
    const login = sdkconst.sdkMgr.channel.getLogin()!;
    device.confirmsModals = false;
    const sync = async () => {
      login.syncUserInfo({ x: 10, y: 20, width: 110, height: 30 });
      await settle();
    };
    await sync();
    expect([device.modals, buttons]).toEqual([[expect.objectContaining({ title: '完善个人信息' })], 0]);
    device.confirmsModals = true;
    await sync();
    expect([places, states]).toEqual([[[10, 20, 110, 30]], [LoadingState.CLICK_GET_USER_INFO_TIPS]]);
    isAllowed = true;
    taps[0]!({ userInfo });
    await settle();
    expect([buttons, sdkconst.userinfo.nickName, device.modals.length]).toEqual([0, '阿榕', 2]);
    sdkconst.userinfo.nickName = '改过的名字';
    await sync();
    expect([sdkconst.userinfo.nickName, device.modals.length]).toEqual(['阿榕', 2]);
  });
});
