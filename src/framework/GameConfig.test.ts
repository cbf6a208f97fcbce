import { afterEach, expect, it, vi } from 'vitest';
import { HeadlessHost, host as runningHost, setHost } from '../host';
import type { NativeBridge } from '../host';
import { ChannelID } from './ChannelID';
import { GameConfig } from './GameConfig';

const before = runningHost;

afterEach(() => {
  GameConfig.channel_ = null;
  setHost(before);
  vi.restoreAllMocks();
});

function runOn(channel: ChannelID, os: 'ios' | 'android', isNative = false, call: NativeBridge['call'] = () => true): void {
  const host = new HeadlessHost();
  const device = host.device();
  host.device = () => ({ ...device, os });
  host.native = isNative ? { os, call } : null;
  setHost(host);
  GameConfig.channel_ = channel;
}

it.each([
  [ChannelID.WeChat, 'ios', false, 'wx_ios_mj', true],
  [ChannelID.WeChat, 'android', false, 'wx_mj', true],
  [ChannelID.Official, 'ios', true, 'ios_mj', true],
  [ChannelID.Official, 'android', true, 'tqzen_mj', true],
  [ChannelID.Mi, 'android', true, 'mi_mj', true],
  [ChannelID.Web, 'android', false, 'wx_mj', false],
] as const)('names channel %i on %s', (id, os, isNative, channel, app) => {
  runOn(id, os, isNative);
  expect(GameConfig.platform).toEqual({ channel, app });
});

it('looks for its channel once, and again when a bridge has come late', () => {
  const usual = GameConfig.detection;
  const found = [ChannelID.Web, ChannelID.Oppo];
  GameConfig.detection = { detectChannel: () => found.shift()!, resetChannelCache: () => {} };
  const seen = [GameConfig.Channel, GameConfig.Channel];
  GameConfig.refreshChannel();
  expect([...seen, GameConfig.Channel]).toEqual([ChannelID.Web, ChannelID.Web, ChannelID.Oppo]);
  GameConfig.detection = usual;
});

it('asks the official Android app alone whether it is a development build', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  runOn(ChannelID.Official, 'android', true);
  expect(GameConfig.useDevEnvironment()).toBe(true);
  expect(GameConfig.WebSocketUrl).toBe(GameConfig.WS_PROD);
  runOn(ChannelID.Mi, 'android', true);
  expect(GameConfig.useDevEnvironment()).toBe(false);
  warn.mockClear();
  runOn(ChannelID.Official, 'android', true, () => {
    throw new Error('no such class');
  });
  expect(GameConfig.useDevEnvironment()).toBe(false);
  expect(warn).toHaveBeenCalledOnce();
});
