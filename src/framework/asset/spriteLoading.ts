import { assets, Sprite, type Texture } from '../../engine';
import { sdkconst } from '../sdkconst';

/** Pictures by file name or address. The latest request wins; a late result of an older one changes nothing. */
interface PictureLoading {
  /** Shows a picture by its file name. The atlas it brings goes when its last sprite is gone. */
  setSFAsyncEx(name: string, done?: () => void): void;
  /** Like `setSFAsyncEx`, but the atlas stays loaded. */
  setSFAsync(name: string, done?: () => void): void;
  /**
   * Shows a picture from the network. `ext` names its kind for addresses that don't tell. `onFail` runs when it can't be had and the
   * sprite still waits for it: what it showed before is still there.
   */
  setRemoteSFAsync(url: string, ext?: string, onFail?: () => void): void;
  /** Tries three times; rejects with the last reason. */
  setRemoteSFAsyncEx(url: string): Promise<Texture>;
}

declare module '../../engine/widgets/Sprite' {
  interface Sprite extends PictureLoading {}
}

const TRIES = 3;
const PAUSE_MS = 100;

/** The address each sprite waits for; an entry goes with the next request of any kind. */
const wanted = new WeakMap<Sprite, string>();

function showByName(sprite: Sprite, name: string, label: string, done?: () => void, keep = true): void {
  const isKnown = !name || sdkconst.assetManager.has(name);
  if (!isKnown) console.error(label, `--${name}  资源不存在`);
  wanted.delete(sprite);
  // the picture shown before would be another thing's
  sprite.setFile(isKnown ? name : '', done, keep);
}

/** From here on the sprite waits for this address alone. */
function want(sprite: Sprite, url: string): void {
  sprite.cancelFile();
  wanted.set(sprite, url);
}

const isWanted = (sprite: Sprite, url: string): boolean => sprite.isValid && wanted.get(sprite) === url;

/** Shows a picture if the sprite still waits for it when it comes. */
function showRemote(sprite: Sprite, url: string, ext?: string): Promise<Texture> {
  return new Promise((resolve, reject) => {
    sdkconst.assetManager.loadRemote(url, ext ? { ext } : null, (error, texture) => {
      if (!texture) return reject(error);
      if (!isWanted(sprite, url)) return reject(new Error('setRemoteSFAsyncEx:: 异常'));
      sprite.spriteFrame = texture.frame;
      resolve(texture);
    });
  });
}

const isAddress = (url: string): boolean => /^https?:\/\//.test(url);

const methods: PictureLoading & ThisType<Sprite> = {
  setSFAsync(name, done) {
    showByName(this, name, 'setSFAsync', done);
  },

  setSFAsyncEx(name, done) {
    const isInAtlas = assets.index.data[name]?.[2] === 1;
    showByName(this, name, 'setSFAsyncEx', done, !isInAtlas);
  },

  setRemoteSFAsync(url, ext, onFail) {
    if (!url) return this.setSFAsync('');
    if (!isAddress(url)) return console.error('setRemoteSFAsync:: name 不合法', url);
    want(this, url);
    showRemote(this, url, ext).catch(() => isWanted(this, url) && onFail?.());
  },

  async setRemoteSFAsyncEx(url) {
    want(this, url);
    for (let left = TRIES - 1; ; left--) {
      try {
        if (!isAddress(url)) throw new Error('setRemoteSFAsyncEx:: name 不合法 ' + url);
        return await showRemote(this, url);
      } catch (error) {
        if (left === 0 || !isWanted(this, url)) throw error;
        await new Promise<void>(resolve => sdkconst.timer.once(PAUSE_MS, null, () => resolve()));
      }
    }
  },
};

/** Gives every sprite its loading by name and address. */
export function installSpriteLoading(): void {
  Object.assign(Sprite.prototype, methods);
}
