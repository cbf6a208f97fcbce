import { host } from '../../host';
import { director } from '../core/director';
import { loadRuntime } from '../skeleton/runtime';
import { Asset, type AssetType } from './Asset';
import { type AtlasJson, SpriteAtlas } from './Atlas';
import { BitmapFont } from './BitmapFont';
import { SoundAsset } from './SoundAsset';
import { Texture } from './Texture';

/** What a loader may ask for while it loads. */
interface LoadContext {
  /** Address of a file in the asset's own bundle, by its path with extension. */
  url(path: string): string;
  /** A picture of the same bundle; loaded once, however many ask. */
  texture(path: string, isPremultiplied?: boolean): Promise<Texture>;
}

/** A loaded value that holds no memory of its own kind: parsed JSON, a prefab's code. */
export class PlainAsset extends Asset {
  constructor(
    name: string,
    readonly value: unknown,
  ) {
    super(name);
  }
  protected destroy(): void {}
}

export async function loadTexture(name: string, url: string, isPremultiplied = false): Promise<Texture> {
  const image = await host.screen.loadImage(url, isPremultiplied);
  const texture = new Texture(name, image.width, image.height, image);
  texture.isPremultiplied = isPremultiplied;
  return texture;
}

const folderOf = (path: string) => path.slice(0, path.lastIndexOf('/') + 1);
const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1);

type Loader = (path: string, context: LoadContext) => Promise<Asset>;

/** `path` lies inside the bundle and has no extension. */
export const loaders: Record<Exclude<AssetType, 'prefab' | 'sprite-frame' | 'texture'>, Loader> = {
  async atlas(path, { url, texture }) {
    const json = JSON.parse(await host.files.readText(url(`${path}.plist.json`))) as AtlasJson;
    return new SpriteAtlas(`${nameOf(path)}.plist`, await texture(folderOf(path) + json.meta.image), json);
  },

  async skeleton(path, { url, texture }) {
    const files = [host.files.readText(url(`${path}.json`)), host.files.readText(url(`${path}.atlas`))] as const;
    const [{ SkeletonAsset, TextureAtlas }, json, text] = await Promise.all([loadRuntime(), ...files]);
    const atlas = new TextureAtlas(text);
    const pages = await Promise.all(atlas.pages.map(page => texture(folderOf(path) + page.name, page.pma)));
    director.prepare(pages);
    return SkeletonAsset.read(`${nameOf(path)}.json`, json, atlas, pages);
  },

  async 'bitmap-font'(path, { url, texture }) {
    const text = await host.files.readText(url(`${path}.fnt`));
    const page = /\bfile="?([^"\s]+)"?/.exec(text)?.[1] ?? `${nameOf(path)}.png`;
    return new BitmapFont(`${nameOf(path)}.fnt`, await texture(folderOf(path) + page), text);
  },

  async audio(path, { url }) {
    return new SoundAsset(`${path}.mp3`, await host.audio.load(url(`${path}.mp3`)));
  },

  async json(path, { url }) {
    return new PlainAsset(`${nameOf(path)}.json`, JSON.parse(await host.files.readText(url(`${path}.json`))));
  },
};
