import { afterEach, beforeEach, describe, expect, it, type MockInstance, vi } from 'vitest';
import { HeadlessHost, host, setHost } from '../../host';
import { comp, node, prefab } from '../core/prefab';
import { Sprite } from '../widgets/Sprite';
import { createAssetIndex } from './AssetIndex';
import { Assets } from './Assets';
import type { SpriteAtlas } from './Atlas';
import type { SpriteFrame } from './SpriteFrame';

const frame = { frame: { x: 0, y: 0, w: 30, h: 15 }, sourceSize: { w: 60, h: 30 }, spriteSourceSize: { x: 3, y: 0, w: 30, h: 15 } };
const atlas = JSON.stringify({ frames: { 'a.png': frame, 'b.png': frame }, meta: { image: 'ui.png', scale: '1.5' } });
const png = new Uint8Array(24);
png.set([0x89, 0x50, 0x4e, 0x47]);
new DataView(png.buffer).setUint32(16, 64);
new DataView(png.buffer).setUint32(20, 32);

const index = createAssetIndex({
  bundleList: ['hall', 'base', 'libs'],
  bundleData: [
    [[1], 2],
    [[], 5],
    [[], 1],
  ],
  pathList: ['img', 'ui', 'prefab', 'window', 'photo', 'hero'],
  data: {
    'a.png': [0, [0, 1], 1],
    'b.png': [0, [0, 1], 1],
    'ui.plist': [0, [0, 1], 0],
    'ui.png': [0, [0, 1], 0],
    'photo.png': [1, [4], 0],
    'hero.json': [1, [5], 0],
    'hero.atlas': [1, [5], 0],
    'hero.png': [1, [5], 0],
    'window.prefab': [0, [2, 3], 0],
  },
});

describe('asset index', () => {
  it('decodes paths once and tells unknown names', () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    expect(index.getResUnit('a.png')).toEqual({ name: 'hall', path: 'img/ui', isPlist: true });
    expect(index.getResUnit('photo.png')).toBe(index.getResUnit('photo.png'));
    expect(index.getResUnit('photo.png')?.path).toBe('photo');
    expect([index.getResUnit('constructor'), index.getResUnit('x.png'), index.getResUnit('x.png')]).toEqual([null, null, null]);
    expect(log.mock.calls.at(-1)).toEqual(['x.png is not exist in res_map!']);
    expect(log).toHaveBeenCalledTimes(3);
    log.mockRestore();
    expect(index.getDependBundle('hall')).toEqual({ priority: 2, bundleList: ['base'] });
    expect(index.getBundleResList('libs')).toEqual([]);
  });
});

const window = prefab('window', () =>
  node('window', {}, [
    node('a', { comps: [comp(Sprite, { file: 'b.png' })] }),
    node('b', { comps: [comp(Sprite, { file: 'photo.png' })] }),
  ]),
);

describe('assets', () => {
  const usual = host;
  let files: Record<string, Uint8Array | string>;
  let reads: string[];
  let assets: Assets;
  let log: MockInstance<typeof console.error>;

  beforeEach(() => {
    files = { 'res/hall/img/ui.plist.json': atlas, 'res/hall/img/ui.png': png, 'res/base/photo.png': png };
    reads = [];
    const readFile = async (path: string) => {
      reads.push(path);
      const data = files[path];
      if (data === undefined) throw new Error('not there');
      return typeof data === 'string' ? new TextEncoder().encode(data) : data;
    };
    setHost(new HeadlessHost({ readFile }));
    assets = new Assets();
    const load = async () => ({ default: window });
    assets.configure({ index, prefabs: { 'window.prefab': load }, baseUrl: 'res/' });
    log = vi.spyOn(console, 'error').mockImplementation(() => {});
  });
  afterEach(() => {
    log.mockRestore();
    setHost(usual);
  });

  it('loads an atlas once for all its frames, in design units', async () => {
    expect(assets.get('a.png')).toBeNull();
    const [a, sheet] = await Promise.all([assets.loadAsync<SpriteFrame>('a.png'), assets.loadAsync<SpriteAtlas>('b.png', 'atlas')]);
    expect(reads).toHaveLength(2);
    expect(a).toMatchObject({ width: 40, height: 20, rect: { width: 20, height: 10 }, trim: { x: 2, y: 0 } });
    expect(sheet.getSpriteFrame('a')).toBe(a);
    expect(assets.get('b.png', 'atlas')).toBe(sheet);
    expect(assets.get('ui.plist')).toBe(sheet);
  });

  it('keeps what is shown through a release, and forgets it when its last user goes', async () => {
    const a = await assets.loadAsync<SpriteFrame>('a.png');
    a.addRef();
    assets.releaseBundle('hall');
    assets.releaseBundle('module_gone');
    expect([a.isValid, assets.get('a.png')]).toEqual([true, a]);
    a.decRef();
    expect([a.isValid, a.texture.isValid, assets.get('a.png'), assets.textureCount]).toEqual([false, false, null, 0]);
    expect(await assets.loadAsync('a.png')).not.toBe(a);
  });

  it('tells a failed load in one line with the name, and tries again when asked again', async () => {
    delete files['res/base/photo.png'];
    const outcomes = await Promise.allSettled([assets.loadAsync('photo.png'), assets.loadAsync('photo.png', 'texture')]);
    expect(outcomes.map(outcome => outcome.status)).toEqual(['rejected', 'rejected']);
    expect(log.mock.calls).toEqual([['photo.png could not be loaded: not there']]);
    files['res/base/photo.png'] = png;
    expect(await assets.loadAsync('photo.png')).toMatchObject({ width: 64, height: 32 });
    log.mockClear();
    delete files['res/hall/img/ui.png'];
    await expect(assets.loadAsync('a.png')).rejects.toThrow();
    expect(log.mock.calls).toEqual([['a.png could not be loaded: ui.png could not be loaded: not there']]);
  });

  it('asks the device again for a bundle that it could not fetch', async () => {
    const openBundle = vi.fn(async () => {}).mockRejectedValueOnce(new Error('offline'));
    assets.configure({ index, prefabs: {}, baseUrl: 'res/', openBundle });
    await expect(assets.loadAsync('photo.png')).rejects.toThrow('offline');
    expect(await assets.loadAsync('photo.png')).toMatchObject({ width: 64, height: 32 });
  });

  it('reports a picture and code that the program lacks, but no picture from elsewhere', async () => {
    const onFailure = vi.fn();
    assets.configure({ index, prefabs: { 'window.prefab': () => Promise.reject(new Error('gone')) }, baseUrl: 'res/', onFailure });
    const reports = async (load: (done: () => void) => void) => {
      onFailure.mockClear();
      await new Promise<void>(load);
      return onFailure.mock.calls.length;
    };
    expect(await reports(done => assets.loadRemote('https://faces.example/1.png', null, done))).toBe(0);
    expect(await reports(done => assets.load('hero.png', null, null, done))).toBe(1);
    expect(await reports(done => assets.loadBundle('hall', done))).toBe(1);
  });

  it('knows which prefab shows less than it should, until the picture has come', async () => {
    const lacks: boolean[] = [];
    for (const data of [undefined, png]) {
      if (data) files['res/base/photo.png'] = data;
      else delete files['res/base/photo.png'];
      await assets.loadAsync('window.prefab');
      await assets.loadAsync('photo.png').catch(() => null);
      lacks.push(assets.lacks('window.prefab'));
    }
    expect(lacks).toEqual([true, false]);
  });

  it('counts each picture once, as large as it is unpacked', async () => {
    await Promise.all([assets.loadAsync('a.png'), assets.loadAsync('photo.png')]);
    expect(assets.heldMB * 2 ** 20).toBe(2 * 64 * 32 * 4);
    assets.releaseBundle('hall');
    assets.releaseBundle('base');
    expect(assets.heldMB).toBe(0);
  });

  it('brings a prefab with its pictures, and without the ones that fail', async () => {
    delete files['res/base/photo.png'];
    const prefab = await assets.loadAsync('window.prefab', 'prefab');
    expect(prefab).toBe(window);
    expect([assets.get('window.prefab'), assets.get('b.png')?.name, assets.get('photo.png')]).toEqual([prefab, 'b.png', null]);
    assets.release(prefab);
    expect(assets.get('window.prefab')).toBeNull();
  });

  it('preloads by the file’s own type when asked with another', async () => {
    const error = await new Promise(done => assets.preload('photo.png', 'skeleton', null, done));
    expect([error, assets.get('photo.png')?.name]).toEqual([null, 'photo.png']);
  });

  it('preloads when nobody waits for anything, and leaves skeletons packed', async () => {
    Object.assign(files, { 'res/base/hero.json': '{', 'res/base/hero.atlas': '', 'res/base/hero.png': png });
    const finished: string[] = [];
    const later = (file: string) => new Promise(done => assets.preload(file, null, null, done)).then(() => finished.push(file));
    const now = (file: string) => assets.loadAsync(file).then(() => finished.push(file));
    await Promise.all([now('a.png'), later('hero.json'), later('photo.png'), now('window.prefab')]);
    expect(finished).toEqual(['a.png', 'window.prefab', 'hero.json', 'photo.png']);
    await later('hero.png');
    expect([assets.get('hero.json'), assets.get('hero.png')]).toEqual([null, null]);
    expect(reads.slice(-2)).toEqual(['res/base/hero.json', 'res/base/hero.png']);
  });
});
