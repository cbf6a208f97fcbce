import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ChannelID } from '../framework/ChannelID';
import { HeadlessHost, host, type NativeBridge, setHost } from '../host';
import { ResultState } from './BaseChannel';
import { detectChannel, isOfficialNativeChannel, resetChannelCache } from './ChannelUtil';
import { HuaweiChannel } from './huawei/HuaweiChannel';
import { SDKManager } from './SDKManager';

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
