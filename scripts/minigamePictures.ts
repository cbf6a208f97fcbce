import { JsColorType, pngQuantize, Transformer } from '@napi-rs/image';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { stemOf } from '../src/engine/assets/packedFiles.ts';
import { listFiles } from './assetIndex.ts';
import { hashOf, keptIn, type PackedArt } from './packArt.ts';

/** Pictures that were converted before, by the content they were drawn with. */
const KEPT = '.minigame';
const QUALITY = 88;

/** Takes long where a picture has transparent places. */
async function convert(data: Buffer, isOpaque: boolean): Promise<Uint8Array> {
  const picture = new Transformer(data);
  return isOpaque ? picture.jpeg(QUALITY) : pngQuantize(await picture.png(), { speed: 10 });
}

/** The platform's tools leave out all `.webp` files without a word, so that these pictures travel in other forms. */
export async function convertPictures(art: string): Promise<PackedArt> {
  const pictures = listFiles(art).filter(name => name.endsWith('.webp'));
  const converted = await Promise.all(
    pictures.map(async name => {
      const data = readFileSync(join(art, name));
      const isOpaque = (await new Transformer(data).metadata()).colorType === JsColorType.Rgb8;
      const made = await keptIn(join(art, KEPT, `${hashOf(data)}-${QUALITY}`), () => convert(data, isOpaque));
      return { name, place: isOpaque ? 'webp.jpg' : 'webp.png', made };
    }),
  );
  return {
    places: Object.fromEntries(converted.map(({ name, place }) => [name, place])),
    files: new Map(converted.map(({ name, place, made }) => [`${stemOf(name)}-${place}`, made])),
  };
}
