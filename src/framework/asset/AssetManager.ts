import { assets, director, type AssetType, type Bundle, type RemoteOptions, type ResUnit, type Texture } from '../../engine';

declare module '../sdkconst' {
  interface Services {
    assetManager: AssetManager;
  }
}

type Progress = ((finished: number, total: number) => void) | null;
// oxlint-disable-next-line typescript/no-explicit-any -- the asked type decides what comes
export type Completion<T = any> = (error: Error | null, asset: T | null) => void;

/** The one way to assets. They are named by their file name alone; the index knows the bundle. */
export class AssetManager {
  private static _instance: AssetManager | null = null;

  static get instance(): AssetManager {
    return (this._instance ??= new AssetManager());
  }

  /** Whether the build holds a file of that name. */
  has(file: string): boolean {
    return file in assets.index.data;
  }

  /** Null for a name that the build doesn't hold; that is logged. */
  getResUnit(file: string): ResUnit | null {
    return assets.index.getResUnit(file);
  }

  /** The bundle that holds a file. */
  getAssetBundleInfo(file: string): { name: string } | null {
    return this.getResUnit(file);
  }

  /** The asset if it is loaded. A picture inside an atlas, asked for as an atlas, gives that atlas. */
  // oxlint-disable-next-line typescript/no-explicit-any
  getAsset<T = any>(file: string, type: AssetType | null = null): T | null {
    return assets.get<T>(file, type);
  }

  hasAllAsset(files: readonly string[]): boolean {
    return files.every(file => this.getAsset(file) !== null);
  }

  /** Stays loaded until it is released; without `keep`, until nobody uses it. */
  // oxlint-disable-next-line typescript/no-explicit-any
  load<T = any>(file: string, type: AssetType | null, progress: Progress, done: Completion<T>, keep = true): void {
    assets.load(file, type, progress, done, keep);
  }

  /** Fetches a file so that a later `load` is quick. */
  preload(file: string, type: AssetType | null, progress: Progress, done: (error: Error | null) => void): void {
    assets.preload(file, type, progress, done);
  }

  /** Address of a file that the device reads by itself, once its bundle is there; null when that fails. */
  locate(file: string, done: (address: string | null) => void): void {
    const bundle = this.getAssetBundleInfo(file);
    if (!bundle) return done(null);
    assets.loadBundle(bundle.name, error => done(error ? null : assets.addressOf(file)));
  }

  /** Makes the first frame of a loaded window or picture quick: its textures go to the graphics card ahead. */
  warmUp(file: string): void {
    director.prepare(assets.texturesOf(file));
  }

  /** A closed scene's large pictures go, unless somebody shows them. */
  releasePicturesOf(prefab: string): void {
    assets.releasePicturesOf(prefab);
  }

  /** A picture from the network. Who wants it beyond the callback uses it there. */
  loadRemote(url: string, options: RemoteOptions | null, done: Completion<Texture>): void {
    assets.loadRemote(url, options, done);
  }

  /** What loaded pictures and sounds take up, in MB. */
  get heldMB(): number {
    return assets.heldMB;
  }

  loadBundle(name: string, done: Completion<Bundle>): void {
    assets.loadBundle(name, done);
  }

  /** Null while the bundle isn't loaded. */
  getBundle(name: string): Bundle | null {
    return assets.getBundle(name);
  }

  /** Lets go of an asset if it is loaded; what is still shown stays until nobody shows it. */
  release(file: string, type: AssetType | null = null): void {
    assets.release(assets.get(file, type));
  }

  /** Lets go of what a bundle has loaded; what is still shown stays until nobody shows it. */
  releaseBundleAssets(name: string): void {
    assets.releaseBundle(name);
  }
}
