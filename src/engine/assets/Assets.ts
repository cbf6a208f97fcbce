import { host } from '../../host';
import { type AssetSource, assetSource } from '../core/assetSource';
import { director } from '../core/director';
import { filesOf, Prefab } from '../core/prefab';
import { Asset, type AssetType } from './Asset';
import { type AssetIndex, createAssetIndex, type ResUnit } from './AssetIndex';
import { SpriteAtlas } from './Atlas';
import { Bundle } from './Bundle';
import { loaders, loadTexture, PlainAsset } from './loaders';
import { type PackedFiles, placeOf } from './packedFiles';
import type { PrefabModules } from './prefabs';
import { SpriteFrame } from './SpriteFrame';
import type { SkeletonAsset } from '../skeleton/SkeletonAsset';
import { Texture } from './Texture';

export interface AssetSettings {
  index: AssetIndex;
  prefabs: PrefabModules;
  /** Address of the folder that holds the bundles' folders; ends with "/". */
  baseUrl: string;
  /** Set where the art was packed for a page. */
  packed?: PackedFiles;
  /** Per prefab the files that it shows at first, as far as the build has listed them. */
  pictures?: Record<string, readonly string[]>;
  /** Some devices must fetch a bundle as a whole before its first file or code can be read. */
  openBundle?(bundle: string): Promise<void>;
  /** Runs whenever a file or code of the program itself could not be loaded. */
  onFailure?(): void;
}

export type Progress = (finished: number, total: number) => void;
export type Loaded = (error: Error | null, asset: any) => void;

export interface RemoteOptions {
  /** Names the picture's kind where the address doesn't. */
  ext?: string;
  /** Stays loaded until it is released. */
  keep?: boolean;
}

interface Request {
  file: string;
  type: AssetType;
  unit: ResUnit;
  /** One entry in the cache, however many names lead to it. */
  key: string;
}

const NO_INDEX = createAssetIndex({ bundleList: [], bundleData: [], pathList: [], data: {} });
const extensionOf = (file: string) => file.slice(file.lastIndexOf('.'));

function listShown(prefab: Prefab): string[] {
  const sample = prefab.build();
  const files = filesOf(sample);
  sample.destroy();
  return files;
}

/** Ends the hold of a request once its caller had the chance to take the asset. */
function handOver(asset: Asset, value: unknown, done: Loaded): void {
  try {
    done(null, value);
  } finally {
    asset.decRef();
  }
}

/** Loads, keeps and gives back everything that isn't compiled in. Assets are asked for by file name. */
export class Assets {
  index: AssetIndex = NO_INDEX;
  private settings: AssetSettings = { index: NO_INDEX, prefabs: {}, baseUrl: '' };
  private readonly cache = new Map<string, Asset>();
  private readonly loading = new Map<string, { askers: number; result: Promise<Asset> }>();
  private readonly bundles = new Map<string, Bundle>();
  private readonly openings = new Map<string, Promise<void>>();
  /** How many files are on their way that somebody waits for, and who begins when there are none. */
  private awaited = 0;
  private readonly later: (() => void)[] = [];
  /** Files and bundles that could not be loaded when they were last asked for. */
  private readonly missing = new Set<string>();
  /** What each loaded prefab shows. */
  private readonly shown = new Map<string, readonly string[]>();
  /** What releases find by the value a caller was given. */
  private readonly owners = new WeakMap<object, Asset>();

  configure(settings: AssetSettings): void {
    this.settings = settings;
    this.index = settings.index;
  }

  /**
   * Calls back once, never before it returns. The asset stays loaded until it is released; without `keep` it goes as soon as
   * nobody uses it, which begins with the callback.
   */
  load(file: string, type: AssetType | null, progress: Progress | null, done: Loaded, keep = true): void {
    this.hold(file, type, progress, keep).then(
      ({ asset, value }) => handOver(asset, value, done),
      (error: Error) => done(error, null),
    );
  }

  async loadAsync<T = any>(file: string, type: AssetType | null = null, progress: Progress | null = null): Promise<T> {
    const { asset, value } = await this.hold(file, type, progress, true);
    asset.decRef();
    return value as T;
  }

  /** The asset counts as used until the caller lets go, so that others can't take it away before he has seen it. */
  private async hold(file: string, type: AssetType | null, progress: Progress | null, keep: boolean) {
    const request = this.request(file, type);
    if (!request) throw new Error(`${file} is in no bundle`);
    progress?.(0, 1);
    const asset = await this.counted(file, this.fetch(request));
    if (keep) asset.keep();
    progress?.(1, 1);
    return { asset, value: this.valueOf(asset, request) };
  }

  /** The file couldn't be loaded, or a picture that it shows. */
  lacks(file: string): boolean {
    return [file, ...(this.shown.get(file) ?? [])].some(name => this.missing.has(name));
  }

  private async counted<T>(name: string, work: Promise<T>): Promise<T> {
    this.awaited++;
    try {
      const loaded = await work;
      this.missing.delete(name);
      return loaded;
    } catch (error) {
      this.missing.add(name);
      this.settings.onFailure?.();
      throw error;
    } finally {
      this.awaited--;
      // who waited may ask for the next file at once
      setTimeout(() => this.awaited === 0 && this.later.splice(0).forEach(go => go()));
    }
  }

  /**
   * Fetches a file for later, one after another, when nothing is on its way that somebody waits for. Skeletons are large once they
   * are unpacked, and few are ever shown: they and their pictures come as far as the device keeps files. Asked for with a type that doesn't fit the
   * file, it takes the file's own.
   */
  preload(file: string, type: AssetType | null, progress: Progress | null, done: (error: Error | null) => void): void {
    const own = this.isOfSkeleton(file) ? 'skeleton' : this.ownType(file);
    const isSheet = type === 'atlas' && this.index.data[file]?.[2] === 1;
    this.fetchLater(file, isSheet ? type : own, progress).then(
      () => done(null),
      (error: Error) => done(error),
    );
  }

  /** Begins once nothing is on its way that somebody waits for. */
  private async fetchLater(file: string, type: AssetType, progress: Progress | null): Promise<void> {
    while (this.awaited > 0) await new Promise<void>(go => this.later.push(go));
    if (type === 'skeleton') await this.bringNear(file);
    else await this.loadAsync(file, type, progress);
  }

  private async bringNear(file: string): Promise<void> {
    const bundle = this.index.getResUnit(file)?.name;
    if (!bundle) throw new Error(`${file} is in no bundle`);
    await this.open(bundle);
    const [whole] = this.addressOf(file)!.split('#');
    await host.files.readBytes(whole!);
  }

  /** The asset if it is loaded, else null. */
  get<T = any>(file: string, type: AssetType | null = null): T | null {
    if (!(file in this.index.data)) return null;
    const request = this.request(file, type)!;
    const asset = this.cache.get(request.key);
    return asset ? (this.valueOf(asset, request) as T) : null;
  }

  /** The loaded textures that a prefab's node tree names, or that of a picture. */
  texturesOf(name: string): Texture[] {
    return (this.shown.get(name) ?? [name]).flatMap(file => {
      const asset = this.get<unknown>(file);
      if (asset instanceof SpriteAtlas) return asset.texture;
      if (asset instanceof SpriteFrame) return asset.texture;
      return (asset as SkeletonAsset | null)?.textures ?? [];
    });
  }

  /** Where a file lies, for what the device reads by itself; null for a name in no bundle. */
  addressOf(file: string): string | null {
    const unit = this.index.getResUnit(file);
    return unit && this.urlOf(`${unit.name}/${unit.path}${extensionOf(file)}`);
  }

  private urlOf(path: string): string {
    const { baseUrl, packed = {} } = this.settings;
    return baseUrl + (placeOf(packed, path) ?? path);
  }

  /** Ends the cache's hold on an asset; its memory goes when nobody shows it any more. */
  release(asset: unknown): void {
    if (asset instanceof SpriteFrame) asset.owner.release();
    else if (asset instanceof Asset) asset.release();
    else if (typeof asset === 'object' && asset !== null) this.owners.get(asset)?.release();
  }

  /** Ends the cache's hold on the large pictures of a prefab, those that lie on no sheet with others. */
  releasePicturesOf(prefab: string): void {
    for (const file of this.shown.get(prefab) ?? []) {
      const picture = this.get<unknown>(file);
      if (picture instanceof SpriteFrame && picture.owner instanceof Texture) picture.owner.release();
    }
  }

  addRef(asset: Asset | SpriteFrame): void {
    asset.addRef();
  }

  decRef(asset: Asset | SpriteFrame): void {
    asset.decRef();
  }

  /** A picture from the network, by its address; the kind is read from its data. Goes with its last user unless kept. */
  loadRemote(url: string, options: RemoteOptions | null, done: Loaded): void {
    this.once(`remote:${url}`, url, () => loadTexture(url, url)).then(
      asset => {
        if (options?.keep) asset.keep();
        handOver(asset, asset, done);
      },
      (error: Error) => done(error, null),
    );
  }

  /** Makes a bundle ready: the bundles it builds on, its package, and its prefabs' code. */
  loadBundle(name: string, done: (error: Error | null, bundle: Bundle | null) => void): void {
    this.counted(name, this.openWithCode(name)).then(
      bundle => done(null, bundle),
      (error: Error) => done(error, null),
    );
  }

  getBundle(name: string): Bundle | null {
    return this.bundles.get(name) ?? null;
  }

  /** Unknown names and bundles that aren't loaded are no error. */
  releaseBundle(name: string): void {
    for (const [key, asset] of [...this.cache]) if (key.startsWith(`${name}/`)) asset.release();
  }

  /** Files are on their way. */
  get isLoading(): boolean {
    return this.awaited > 0;
  }

  /** How many pictures are in memory. */
  get textureCount(): number {
    return [...this.cache.values()].filter(asset => asset instanceof Texture).length;
  }

  /** What pictures and sounds take up, in MB. */
  get heldMB(): number {
    let bytes = 0;
    for (const asset of this.cache.values()) bytes += asset.bytes;
    return bytes / 2 ** 20;
  }

  private isOfSkeleton(file: string): boolean {
    return `${file.slice(0, file.lastIndexOf('.'))}.atlas` in this.index.data;
  }

  /** The type a file has when nobody says otherwise. */
  private ownType(file: string): AssetType {
    const extension = extensionOf(file);
    const entry = this.index.data[file];
    if (extension === '.prefab') return 'prefab';
    if (entry?.[2] === 1) return 'sprite-frame';
    if (extension === '.plist') return 'atlas';
    if (extension === '.fnt') return 'bitmap-font';
    if (extension === '.mp3') return 'audio';
    if (extension === '.atlas') return 'skeleton';
    if (extension === '.json') return this.isOfSkeleton(file) ? 'skeleton' : 'json';
    return 'sprite-frame';
  }

  private request(file: string, asked: AssetType | null): Request | null {
    const unit = this.index.getResUnit(file);
    if (!unit) return null;
    const type = asked ?? this.ownType(file);
    const path = `${unit.name}/${unit.path}`;
    if (unit.isPlist) return { file, type, unit, key: `${path}:atlas` };
    if (type === 'texture' || type === 'sprite-frame') return { file, type, unit, key: path + extensionOf(file) };
    return { file, type, unit, key: `${path}:${type}` };
  }

  private valueOf(asset: Asset, { file, type }: Request): unknown {
    if (asset instanceof PlainAsset) return asset.value;
    if (asset instanceof SpriteAtlas && type !== 'atlas') {
      const frame = asset.getSpriteFrame(file);
      return type === 'texture' ? asset.texture : frame;
    }
    return asset instanceof Texture && type === 'sprite-frame' ? asset.frame : asset;
  }

  private fetch(request: Request): Promise<Asset> {
    const { file, type, unit, key } = request;
    return this.once(key, file, async () => {
      await this.open(unit.name);
      // merely to ask for a dozen files takes a slow phone several frames
      return type === 'prefab' ? this.fetchPrefab(file) : director.later(() => this.fetchArt(request));
    });
  }

  private async fetchArt({ file, type, unit }: Request): Promise<Asset> {
    const url = (path: string) => this.urlOf(`${unit.name}/${path}`);
    if (!unit.isPlist && (type === 'texture' || type === 'sprite-frame')) return loadTexture(file, url(unit.path + extensionOf(file)));
    const parts: Promise<Asset>[] = [];
    const texture = (path: string, isPremultiplied?: boolean) => {
      const name = path.slice(path.lastIndexOf('/') + 1);
      const part = this.once(`${unit.name}/${path}`, name, () => loadTexture(name, url(path), isPremultiplied), true);
      parts.push(part);
      return part as Promise<Texture>;
    };
    try {
      return await loaders[unit.isPlist ? 'atlas' : (type as keyof typeof loaders)](unit.path, { url, texture });
    } finally {
      // from here on the whole holds its parts
      for (const part of parts) {
        part.then(
          asset => asset.decRef(),
          () => {},
        );
      }
    }
  }

  private async fetchPrefab(file: string): Promise<Asset> {
    const load = this.settings.prefabs[file];
    if (!load) throw new Error('the program holds no such prefab');
    const listed = this.settings.pictures?.[file];
    const [{ default: prefab }] = await Promise.all([load(), listed && this.fetchShown(file, listed)]);
    if (!listed && prefab instanceof Prefab) await this.fetchShown(file, listShown(prefab));
    const asset = new PlainAsset(file, prefab);
    this.owners.set(prefab as object, asset);
    return asset;
  }

  /** Brings what a prefab shows. A picture that fails has its own log line; the window opens without it. */
  private async fetchShown(file: string, pictures: readonly string[]): Promise<void> {
    this.shown.set(file, pictures);
    await Promise.all(pictures.map(name => this.loadAsync(name).catch(() => null)));
  }

  /**
   * One load at a time for a key; who asks meanwhile gets the same result. Each who asks holds it and has to let go of it.
   * A failure is forgotten, so that the next request tries again. Parts of other assets fail in the name of those.
   */
  private once(key: string, name: string, load: () => Promise<Asset>, isPart = false): Promise<Asset> {
    const known = this.cache.get(key);
    if (known) return Promise.resolve(known.addRef());
    let running = this.loading.get(key);
    if (!running) {
      running = { askers: 0, result: this.start(key, name, load, isPart) };
      this.loading.set(key, running);
    }
    running.askers++;
    return running.result;
  }

  private async start(key: string, name: string, load: () => Promise<Asset>, isPart: boolean): Promise<Asset> {
    try {
      const asset = await load();
      asset.onGone = () => this.cache.delete(key);
      this.cache.set(key, asset);
      for (let i = this.loading.get(key)!.askers; i > 0; i--) asset.addRef();
      return asset;
    } catch (error) {
      const message = `${name} could not be loaded: ${error instanceof Error ? error.message : String(error)}`;
      if (!isPart) console.error(message);
      throw new Error(message, { cause: error });
    } finally {
      this.loading.delete(key);
    }
  }

  private open(name: string): Promise<void> {
    let opening = this.openings.get(name);
    if (!opening) {
      opening = (this.settings.openBundle?.(name) ?? Promise.resolve()).then(() => {
        if (!this.bundles.has(name)) this.bundles.set(name, new Bundle(name, this));
      });
      this.openings.set(name, opening);
      opening.catch(() => this.openings.delete(name));
    }
    return opening;
  }

  private async openWithCode(name: string): Promise<Bundle> {
    if (!this.index.bundleList.includes(name)) throw new Error(`There is no bundle ${name}`);
    for (const dep of this.index.getDependBundle(name).bundleList) await this.open(dep);
    await this.open(name);
    const prefabs = this.index.getBundleResList(name).filter(file => file.endsWith('.prefab'));
    await Promise.all(prefabs.map(file => this.settings.prefabs[file]?.()));
    return this.bundles.get(name)!;
  }
}

export const assets = new Assets();
assetSource.current = assets as AssetSource;
