import type { AssetType, SpriteAtlas, SpriteFrame, Texture } from '../../engine';
import { EnumItem } from '../../services/def/ItemDef';
import { sdkconst } from '../sdkconst';
import { toHttps } from './avatars';

/** Its icon is a gift box, and no player ever owns one. */
const UNKNOWN_ITEM = EnumItem.VIP_MARK;

/** An item's icon; a gift box for one that only a newer version can draw. */
export const itemPicture = (id: number, look: '' | 'lucky_wheel_' = ''): string =>
  `${look}${sdkconst.assetManager.has(`${look}${id}.png`) ? id : UNKNOWN_ITEM}.png`;

function getPicture<T>(fileName: string, type: AssetType): Promise<T> {
  const { assetManager } = sdkconst;
  return new Promise((resolve, reject) => {
    if (!assetManager.getResUnit(fileName)) return reject(null);
    const loaded = assetManager.getAsset<T>(fileName, type);
    if (loaded) return resolve(loaded);
    assetManager.load<T>(fileName, type, null, (_error, asset) => (asset ? resolve(asset) : reject(null)));
  });
}

export const getTexture = (fileName: string): Promise<Texture> =>
  getPicture<SpriteFrame>(fileName, 'sprite-frame').then(frame => frame.texture);

export const getSpriteAtlas = (fileName: string): Promise<SpriteAtlas> => getPicture<SpriteAtlas>(fileName, 'atlas');

/** A picture from the network, which stays loaded. */
export const getRemoteImgTexture = (url: string): Promise<Texture> =>
  new Promise((resolve, reject) => {
    sdkconst.assetManager.loadRemote(toHttps(url), { keep: true }, (_error, texture) => (texture ? resolve(texture) : reject(null)));
  });
