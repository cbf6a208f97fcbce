import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { debugMgr } from '../debug/DebugMgr';
import { assets, comp, director, Label, node, prefab, TextComponent } from '../engine';
import { Inject } from '../framework/log/Inject';
import { sdkconst } from '../framework/sdkconst';
import { host } from '../host';
import { networkNewMgr } from '../network/NetworkNewManager';
import { Main } from './Main';
import { openPayments } from './openPayments';
import { PreMain } from './PreMain';

type Done = (error: Error | null, found: unknown) => void;

const notice = () => director.canvas.getChildByName('bootFailTips')?.getComponent(Label)?.string;

describe('first screen', () => {
  let attempts: number;
  let isOffline: boolean;

  beforeEach(() => {
    attempts = 0;
    isOffline = true;
    for (const channel of ['warn', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
    const answer = (done: Done, found: unknown) => (isOffline ? done(new Error('offline'), null) : done(null, found));
    vi.spyOn(assets, 'loadBundle').mockImplementation((_name, done) => (attempts++, answer(done as Done, {})));
    vi.spyOn(assets, 'load').mockImplementation((_file, _type, _progress, done) =>
      answer(
        done as Done,
        prefab('main', () => node('main')),
      ),
    );
    director.canvas.destroyAllChildren();
    director.canvas.addChild(node('mainScene', { comps: [comp(PreMain)] }, [node('btn_repair')]));
  });
  afterEach(() => void vi.restoreAllMocks());

  it('tries quickly five times, then tells and tries slowly, and goes on once the code is there', () => {
    for (let i = 0; i < 4; i++) director.tick(1);
    expect([attempts, notice()]).toEqual([5, undefined]);
    director.tick(1);
    expect([attempts, notice()]).toEqual([6, '资源加载失败，正在重试…\n若长时间无响应，请检查网络后重启游戏']);
    director.tick(4);
    expect(attempts).toBe(6);
    isOffline = false;
    director.tick(1);
    expect([attempts, notice(), director.canvas.getChildByName('main') !== null]).toEqual([7, undefined, true]);
  });

  it('stays until the login scene is there, which is tried in the same way', async () => {
    const routeLog = vi.spyOn(Inject, 'init').mockImplementation(() => {});
    const connect = vi.spyOn(networkNewMgr, 'connect').mockImplementation(() => {});
    const openLauncher = vi.spyOn(debugMgr, 'init');
    const loginScene = prefab('loginScene', () => node('loginScene'));
    vi.spyOn(assets, 'get').mockImplementation(file => (file === 'loginScene.prefab' ? loginScene : null));
    openPayments();
    director.canvas.destroyAllChildren();
    for (const child of [node('mainScene'), node('main', { comps: [comp(Main)] })]) director.canvas.addChild(child);
    const after = async (...seconds: number[]) => {
      for (const passed of seconds) {
        await new Promise(setImmediate);
        director.tick(passed);
      }
      await new Promise(setImmediate);
      return [notice(), ...['mainScene', 'loginScene'].map(name => director.canvas.getChildByName(name) !== null)];
    };
    expect(await after(1, 1, 1, 1)).toEqual([undefined, true, false]);
    // a table that goes on waits until there is a hall to leave for it
    expect(sdkconst.msgQueue['paused']).toBe(true);
    expect(await after(1)).toEqual(['登录场景加载失败，正在重试…\n若长时间无响应，请检查网络后重启游戏', true, false]);
    isOffline = false;
    expect(await after(5)).toEqual([undefined, false, true]);
    const timer = vi.fn();
    sdkconst.timer.frameOnce(1, null, timer);
    director.tick(1);
    expect([routeLog, connect, timer, openLauncher].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1, 1]);
    // without a line it could not be fetched
    expect(vi.mocked(assets.load).mock.calls.map(([file]) => file)).toContain('connectFailView.prefab');
    // else the windows of the hall would lie over a table
    expect(sdkconst.uiManager.isCheckSceneShow).toBe(true);
    expect(TextComponent.spell('12500金币')).toBe('12,500金币');
  });

  it('repairs the device without losing the accounts made on it', () => {
    host.storage.set('web_account_unique_id', 'mine');
    host.storage.set('app_login_token', 'old');
    director.canvas.getChildByPath('mainScene/btn_repair')!.emit('click');
    expect([host.storage.get('web_account_unique_id'), host.storage.get('app_login_token')]).toEqual(['mine', null]);
  });
});

it('fetches ahead what may be needed, while there is time to spare', () => {
  const client = startClient();
  const preload = vi.spyOn(sdkconst.assetManager, 'preload').mockImplementation(() => {});
  sdkconst.lazyLoadManager.addLazyLoad('effects', 1, ['effect.json']);
  for (let frame = 0; frame < 60; frame++) client.wait(20);
  expect(preload.mock.calls.map(([file]) => file)).toEqual(['effect.json']);
  vi.useRealTimers();
  vi.restoreAllMocks();
});
