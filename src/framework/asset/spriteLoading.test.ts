import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { assets, Node, Sprite } from '../../engine';
import { createAssetIndex } from '../../engine/assets/AssetIndex';
import { HeadlessHost, host, setHost } from '../../host';
import { setLocalHead, setPlayerFigure } from '../helpers/avatars';
import { getRemoteImgTexture, getSpriteAtlas } from '../helpers/pictures';
import { sdkconst } from '../sdkconst';
import { AssetManager } from './AssetManager';
import { installSpriteLoading } from './spriteLoading';

const png = new Uint8Array(24);
png.set([0x89, 0x50, 0x4e, 0x47]);
new DataView(png.buffer).setUint32(16, 64);
new DataView(png.buffer).setUint32(20, 32);

const atlas = (page: string, ...names: string[]) => {
  const frames = Object.fromEntries(names.map(name => [name, { frame: { x: 0, y: 0, w: 8, h: 8 } }]));
  return new TextEncoder().encode(JSON.stringify({ frames, meta: { image: page } }));
};

const heads = Array.from({ length: 14 }, (_, i) => `head_${i + 1}`);
const index = createAssetIndex({
  bundleList: ['hall'],
  bundleData: [[[], 1]],
  pathList: ['one', 'two', ...heads],
  data: {
    ...Object.fromEntries(heads.map((head, i) => [`${head}.png`, [0, [i + 2], 0]])),
    'a.png': [0, [0], 1],
    'b.png': [0, [0], 1],
    'c.png': [0, [1], 1],
    'one.plist': [0, [0], 0],
    'two.plist': [0, [1], 0],
  },
});

const files: Record<string, Uint8Array> = {
  'hall/one.plist.json': atlas('one.png', 'a.png', 'b.png'),
  'hall/one.png': png,
  'hall/two.plist.json': atlas('two.png', 'c.png'),
  'hall/two.png': png,
  'https://heads.example/7': png,
  ...Object.fromEntries(heads.map(head => [`hall/${head}.png`, png])),
};

const usualHost = host;
/** Files whose reading waits until it is let go on. */
let gates: Map<string, () => void>;
let slow: string[];

beforeEach(() => {
  gates = new Map();
  slow = [];
  const readFile = async (path: string) => {
    if (slow.some(part => path.includes(part))) await new Promise<void>(go => gates.set(path, go));
    if (!files[path]) throw new Error('no such file');
    return files[path];
  };
  setHost(new HeadlessHost({ readFile }));
  assets.configure({ index, prefabs: {}, baseUrl: '' });
  sdkconst.assetManager = AssetManager.instance;
  installSpriteLoading();
});

afterEach(() => {
  stage.destroyAllChildren();
  setHost(usualHost);
  assets.releaseBundle('hall');
  vi.restoreAllMocks();
});

const stage = new Node();
const sprite = () => {
  const node = new Node();
  stage.addChild(node);
  return node.addComponent(Sprite);
};
const shown = (...sprites: Sprite[]) => sprites.map(one => one.spriteFrame?.name ?? null);
const load = (target: Sprite, name: string) => new Promise<void>(done => target.setSFAsyncEx(name, done));

describe('pictures by name', () => {
  it('shows the latest request, whichever file comes last', async () => {
    slow = ['one.png', 'two.png'];
    const target = sprite();
    const both = [load(target, 'a.png'), load(target, 'c.png')];
    await vi.waitFor(() => expect(gates.size).toBe(2));
    gates.get('hall/two.png')!();
    await both[1];
    gates.get('hall/one.png')!();
    await both[0];
    expect(shown(target)).toEqual(['c.png']);
  });

  it('gives an atlas back when its last sprite has gone on', async () => {
    const [one, two] = [sprite(), sprite()];
    await Promise.all([load(one, 'a.png'), load(two, 'b.png')]);
    one.node.destroy();
    expect(assets.get('one.plist', 'atlas')).not.toBeNull();
    await load(two, 'c.png');
    expect([assets.get('one.plist', 'atlas'), assets.get('two.plist', 'atlas') !== null]).toEqual([null, true]);
  });

  it('gives back what arrives for a destroyed sprite', async () => {
    slow = ['one.png'];
    const target = sprite();
    const loading = load(target, 'a.png');
    await vi.waitFor(() => expect(gates.size).toBe(1));
    target.node.destroy();
    gates.get('hall/one.png')!();
    await loading;
    expect(assets.get('one.plist', 'atlas')).toBeNull();
    await load(target, 'c.png');
    expect(assets.get('two.plist', 'atlas')).toBeNull();
  });

  it('shows a picture to all who wait for its atlas, whatever becomes of the others', async () => {
    slow = ['one.png'];
    const [twice, gone, other, last] = [sprite(), sprite(), sprite(), sprite()];
    const loading = [load(twice, 'a.png'), load(twice, 'b.png'), load(gone, 'a.png'), load(other, 'a.png'), load(last, 'a.png')];
    await vi.waitFor(() => expect(gates.size).toBe(1));
    gone.node.destroy();
    const changed = load(other, 'c.png');
    gates.get('hall/one.png')!();
    await Promise.all([...loading, changed]);
    expect([shown(twice, last, other), last.spriteFrame?.isValid]).toEqual([['b.png', 'a.png', 'c.png'], true]);
    for (const one of [twice, last]) one.node.destroy();
    expect(assets.get('one.plist', 'atlas')).toBeNull();
  });

  it('leaves an atlas loaded that somebody else keeps', async () => {
    slow = ['one.png'];
    const [passing, keeping] = [sprite(), sprite()];
    const loading = [load(passing, 'a.png'), new Promise<void>(done => keeping.setSFAsync('b.png', done))];
    await vi.waitFor(() => expect(gates.size).toBe(1));
    gates.get('hall/one.png')!();
    await Promise.all(loading);
    for (const one of [passing, keeping]) one.node.destroy();
    expect(assets.get('one.plist', 'atlas')).not.toBeNull();
  });

  it('names a missing picture in the log, and shows none in its place', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const target = sprite();
    for (const nothing of ['nothing.png', '']) {
      await load(target, 'a.png');
      await load(target, nothing);
      expect(shown(target)).toEqual([null]);
    }
    expect(log.mock.calls).toEqual([['setSFAsyncEx', '--nothing.png  资源不存在']]);
  });
});

it('gives out a whole atlas by one of its pictures, until its bundle goes', async () => {
  const atlas = await getSpriteAtlas('a.png');
  expect([atlas.getSpriteFrame('b')?.name, sdkconst.assetManager.getAsset('a.png', 'atlas')]).toEqual(['b.png', atlas]);
  sdkconst.assetManager.releaseBundleAssets('hall');
  expect(sdkconst.assetManager.getAsset('a.png', 'atlas')).toBeNull();
  await expect(getSpriteAtlas('none.png')).rejects.toBeNull();
});

it('keeps the twelve heads seen last', async () => {
  const shownNow = sprite();
  setLocalHead(1, shownNow);
  const passing = sprite();
  const isLoaded = (id: number) => assets.get(`head_${id}.png`) !== null;
  for (let id = 2; id <= 14; id++) {
    setLocalHead(id, passing);
    await vi.waitFor(() => expect(shown(passing)).toEqual([`head_${id}.png`]));
  }
  expect([1, 2, 3, 14].map(isLoaded)).toEqual([true, false, true, true]);
  shownNow.node.destroy();
  expect(isLoaded(1)).toBe(false);
});

describe('pictures from the network', () => {
  it('shows the address asked for last and refuses anything that is none', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const target = sprite();
    target.setRemoteSFAsync('https://heads.example/7', '.head');
    await vi.waitFor(() => expect(target.spriteFrame).not.toBeNull());
    const remote = target.spriteFrame;
    target.setRemoteSFAsync('file:///etc/passwd');
    expect([log.mock.calls.length, target.spriteFrame]).toEqual([1, remote]);
    target.setRemoteSFAsync('');
    expect(target.spriteFrame).toBeNull();
    target.setRemoteSFAsync('https://heads.example/7');
    await load(target, 'a.png');
    expect(shown(target)).toEqual(['a.png']);
  });

  it('go with the last sprite that shows them', async () => {
    const before = assets.textureCount;
    const heads = [sprite(), sprite()];
    for (const head of heads) head.setRemoteSFAsync('https://heads.example/7');
    await vi.waitFor(() => expect(heads.every(head => head.spriteFrame?.isValid)).toBe(true));
    expect(assets.textureCount).toBe(before + 1);
    for (const head of heads) head.node.destroy();
    expect(assets.textureCount).toBe(before);
  });

  it('stay for who has asked for the picture itself', async () => {
    const picture = await getRemoteImgTexture('//heads.example/7');
    expect([picture.isValid, await getRemoteImgTexture('http://heads.example/7')]).toEqual([true, picture]);
    assets.release(picture);
    expect(picture.isValid).toBe(false);
  });

  it('that can’t be had leave a player with a built-in head, not with that of who sat there before', async () => {
    const seat = sprite();
    const sit = (id: number, picture: string) => setPlayerFigure(id, 0, { figureURL: `https://heads.example/${picture}` }, seat);
    sit(1, '7');
    await vi.waitFor(() => expect(seat.spriteFrame).not.toBeNull());
    sit(2, 'none');
    await vi.waitFor(() => expect(shown(seat)).toEqual(['head_2.png']));
    // he has left again before it was clear
    sit(3, 'none');
    sit(1, '7');
    await new Promise(resolve => setTimeout(resolve));
    expect(shown(seat)).toEqual(['https://heads.example/7']);
  });

  it('are not overtaken by a file asked for before', async () => {
    slow = ['one.png'];
    const target = sprite();
    const file = load(target, 'a.png');
    await vi.waitFor(() => expect(gates.size).toBe(1));
    target.setRemoteSFAsync('https://nowhere.example/7');
    gates.get('hall/one.png')!();
    await file;
    expect(shown(target)).toEqual([null]);
  });

  it('tries three times before it gives up', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const tries = vi.spyOn(assets, 'loadRemote');
    const once = vi.spyOn(sdkconst.timer, 'once').mockImplementation((_ms, _caller, method) => (method(), { key: 1 }));
    await expect(sprite().setRemoteSFAsyncEx('https://heads.example/none')).rejects.toThrow('no such file');
    expect([tries.mock.calls.length, once.mock.calls.map(call => call[0])]).toEqual([3, [100, 100]]);
  });
});
