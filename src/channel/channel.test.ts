import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ChannelID } from '../framework/ChannelID';
import { MsgCenter } from '../framework/event/MsgCenter';
import { convertMsg2ViewMsg, sdkconst, type Services } from '../framework/sdkconst';
import { Timer } from '../framework/timer/Timer';
import { HeadlessHost, host, type NativeBridge, setHost } from '../host';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { EventId } from '../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../network/NetworkNewManager';
import { ResultState } from './BaseChannel';
import { detectChannel, isOfficialNativeChannel, resetChannelCache } from './ChannelUtil';
import { HuaweiChannel } from './huawei/HuaweiChannel';
import { SDKManager } from './SDKManager';
import { WebLogin } from './WebLogin';

const usualHost = host;
let device: HeadlessHost;

beforeEach(() => {
  device = new HeadlessHost();
  setHost(device);
  resetChannelCache();
});
afterEach(() => {
  setHost(usualHost);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** A native app whose classes answer from a table; any other call throws. */
const app = (os: NativeBridge['os'], answers: Record<string, string | boolean> = {}): NativeBridge => ({
  os,
  call(className, method) {
    const answer = answers[`${className}.${method}`];
    if (answer === undefined) throw new Error('no such method');
    return answer;
  },
});

describe('channel detection', () => {
  const packageName = (name: string) => ({ 'ChannelHelper.getPackageName': name });

  it.each<[string, Partial<HeadlessHost>, ChannelID]>([
    ['browser', {}, ChannelID.Web],
    ['mini-game, before all else', { miniGame: {} as never, native: app('ios') }, ChannelID.WeChat],
    ['iOS app', { native: app('ios') }, ChannelID.Official],
    ['HarmonyOS app', { native: app('harmony') }, ChannelID.Huawei],
    ['Android package of a store', { native: app('android', packageName('a.b.nearme.gamecenter')) }, ChannelID.Oppo],
    ['Android store that only its SDK knows', { native: app('android', { 'HonorSDKBridge.isHonorChannel': true }) }, ChannelID.Honor],
    [
      'official Android app',
      { native: app('android', { ...packageName('x.y'), 'ChannelHelper.isOfficialChannel': true }) },
      ChannelID.Official,
    ],
    ['unknown Android build', { native: app('android') }, ChannelID.Web],
  ])('%s', (_what, parts, expected) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    vi.spyOn(console, 'error').mockImplementation(() => {});
    Object.assign(device, parts);
    expect(detectChannel()).toBe(expected);
    device.native = null;
    expect(detectChannel()).toBe(expected);
  });

  it('counts every iOS app as official, and refuses a channel that has no class', () => {
    device.native = app('ios');
    expect(isOfficialNativeChannel()).toBe(true);
    expect(() => new SDKManager().init(ChannelID.TB)).toThrow(`ChannelID ${ChannelID.TB} 未注册`);
  });
});

it('gives the reward of a video at once on HarmonyOS, which has none', () => {
  const reward = vi.fn();
  new HuaweiChannel(ChannelID.Huawei).showRewardAd('', reward);
  expect(reward).toHaveBeenCalledWith(ResultState.YES);
});

describe('logins', () => {
  const sent: unknown[][] = [];
  const states: Record<string, unknown>[] = [];
  let token: string;

  beforeEach(() => {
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
  const connected = (isConnected: boolean) =>
    vi.spyOn(networkNewMgr, 'getState').mockReturnValue(isConnected ? NetworkState.Connected : NetworkState.Connecting);
  const answer = (name: string) => sdkconst.msgCenter.notify(convertMsg2ViewMsg(name) as string, {});
  const refuse = (code: number, id = 0) => sdkconst.msgCenter.notify(ApiMsgEnum.ErrorAck as string, { id, data: { ack: { code } } });

  describe('with account and password', () => {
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

    it('brings the player back to the login scene when the server no longer takes his token', () => {
      const login = new WebLogin();
      connected(true);
      login.signIn('rong', 'secret');
      token = 't1';
      answer(ApiMsgEnum.LoginAck);
      login.login();
      refuse(1008);
      expect([sent.at(-1)?.[0], token, login.isWaitingServerAck()]).toEqual(['open', '', false]);
    });

    it('keeps a signed-in player in the game through all other errors', () => {
      const reconnect = vi.spyOn(networkNewMgr, 'handleClose').mockImplementation(() => {});
      const login = new WebLogin();
      connected(true);
      login.signIn('rong', 'secret');
      token = 't1';
      answer(ApiMsgEnum.LoginAck);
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
      token = 't1';
      expect(new WebLogin().takeUpAgain()).toBe(false);
      device.launch.isReturn = true;
      const login = new WebLogin();
      expect([login.takeUpAgain(), login.takeUpAgain(), sent]).toEqual([true, false, [['token', 't1']]]);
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
      const pass = (ms: number) => {
        vi.advanceTimersByTime(ms);
        sdkconst.timer.tick();
      };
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
});
