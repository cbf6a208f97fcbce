import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HeadlessHost, setHost } from '../../host';
import { MsgCenter } from '../event/MsgCenter';
import { sdkconst } from '../sdkconst';
import { UIStateType } from '../ui/UIEnum';
import { MemoryManager } from './MemoryManager';

const BUNDLES: Record<string, string> = { 'result.prefab': 'results', 'shop.prefab': 'shop', 'hall.prefab': 'hall' };
const HALL = { openAutoRelease: true, maxMemoryHigh: 100, maxMemoryLow: 80, oldTime: 10_000 };

let host: HeadlessHost;
let manager: MemoryManager;
let pools: Map<string, { children: never[]; destroy(): void }[]>;
let shown: string[];
const released = vi.fn();

const open = (prefabName: string) => sdkconst.msgCenter.notify(UIStateType.Open, { prefabName });
const left = (prefabName: string) => pools.get(prefabName)!.length;
const setMemory = (heldMB: number) => Object.assign(sdkconst.assetManager, { heldMB });

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'info').mockImplementation(() => {});
  released.mockClear();
  host = new HeadlessHost();
  setHost(host);
  shown = [];
  pools = new Map(Object.keys(BUNDLES).map(name => [name, Array.from({ length: 4 }, () => ({ children: [], destroy: () => {} }))]));
  const uiManager = {
    getNodePoolDic: () => pools,
    hasInView: (name: string) => shown.includes(name),
    getWaitAsyncUnitByName: () => null,
    isBundleInUse: (bundle: string) => shown.some(name => BUNDLES[name] === bundle),
  };
  const assetManager = { getAssetBundleInfo: (name: string) => ({ name: BUNDLES[name] }), releaseBundleAssets: released, heldMB: 0 };
  Object.assign(sdkconst, { msgCenter: new MsgCenter(), uiManager, assetManager });
  manager = new MemoryManager();
  manager.init();
  manager.initConfig(HALL);
  manager.addAutoReleaseBundle(['results', 'shop']);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('takes half of the closed views of registered bundles when memory is short', () => {
  shown = ['shop.prefab'];
  setMemory(101);
  open('shop.prefab');
  expect([left('result.prefab'), left('shop.prefab'), left('hall.prefab')]).toEqual([2, 4, 4]);
  expect(released).toHaveBeenCalledExactlyOnceWith('results');
});

it.each([
  [80, 10_000, 4],
  [100, 9999, 4],
  [100, 10_000, 2],
  [101, 0, 2],
])('at %i MB, %i ms after the last use, %i stay', (figure, age, count) => {
  open('result.prefab');
  vi.setSystemTime(Date.now() + age);
  setMemory(figure);
  open('hall.prefab');
  expect(left('result.prefab')).toBe(count);
});

it('listens when the device itself calls memory short', () => {
  host.emit('memory-warning');
  expect(left('result.prefab')).toBe(2);
});

it('leaves the check to its callers when it is switched off', () => {
  manager.initConfig({ ...HALL, openAutoRelease: false });
  setMemory(500);
  open('hall.prefab');
  expect(left('result.prefab')).toBe(4);
  manager._strategy4ReleaseAll();
  expect(left('result.prefab')).toBe(2);
});
