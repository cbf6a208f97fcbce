import type { SpriteFrame, Texture } from '../../engine';
import { sdkconst } from '../sdkconst';

export function getTexture(fileName: string): Promise<Texture> {
  const { assetManager } = sdkconst;
  return new Promise((resolve, reject) => {
    if (!assetManager.getResUnit(fileName)) return reject(null);
    const loaded = assetManager.getAsset<SpriteFrame>(fileName, 'sprite-frame');
    if (loaded) return resolve(loaded.texture);
    assetManager.load<SpriteFrame>(fileName, 'sprite-frame', null, (_error, frame) => (frame ? resolve(frame.texture) : reject(null)));
  });
}
