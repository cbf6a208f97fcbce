import type { SpriteAtlas, SpriteFrame, Texture } from '../../engine';
import { sdkconst } from '../sdkconst';

/** Textures loaded from an address, kept for the rest of the run. */
const remoteTextures = new Map<string, Texture>();

function loadPicture<T>(fileName: string, type: 'sprite-frame' | 'atlas'): Promise<T> {
  const { assetManager } = sdkconst;
  return new Promise((resolve, reject) => {
    if (!assetManager.getResUnit(fileName)) return reject(null);
    const loaded = assetManager.getAsset<T>(fileName, type);
    if (loaded) return resolve(loaded);
    assetManager.load<T>(fileName, type, null, (error, asset) => (error || !asset ? reject(null) : resolve(asset)));
  });
}

export const getTexture = (fileName: string): Promise<Texture> =>
  loadPicture<SpriteFrame>(fileName, 'sprite-frame').then(frame => frame.texture);

export const getSpriteAtlas = (fileName: string): Promise<SpriteAtlas> => loadPicture<SpriteAtlas>(fileName, 'atlas');

export function getRemoteImgTexture(url: string): Promise<Texture> {
  const address = url.startsWith('//') ? 'https:' + url : url.replace(/^http:\/\//, 'https://');
  return new Promise((resolve, reject) => {
    const known = remoteTextures.get(address);
    if (known?.isValid) return resolve(known);
    sdkconst.assetManager.loadRemote(address, null, (error, texture) => {
      if (error || !texture) return reject(null);
      remoteTextures.set(address, texture.addRef());
      resolve(texture);
    });
  });
}
