import { JsColorType, pngQuantize, Transformer } from '@napi-rs/image';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { type PackedFiles, stemOf } from '../src/engine/assets/packedFiles.ts';
import { listFiles } from './assetIndex.ts';

/** Pictures that were converted before, by the content they were drawn with. */
const KEPT = '.minigame';
const QUALITY = 88;

/** Takes long where a picture has transparent places. */
async function convert(art: string, data: Buffer, isOpaque: boolean): Promise<Uint8Array> {
  const kept = join(art, KEPT, createHash('sha256').update(data).digest('hex').slice(0, 16));
  if (existsSync(kept)) return readFileSync(kept);
  const picture = new Transformer(data);
  const made = isOpaque ? await picture.jpeg(QUALITY) : await pngQuantize(await picture.png(), { speed: 10 });
  // written aside and moved, since several builds may run at a time
  const aside = `${kept}.${process.pid}`;
  mkdirSync(dirname(kept), { recursive: true });
  writeFileSync(aside, made);
  renameSync(aside, kept);
  return made;
}

export interface ConvertedPictures {
  /** Where the program finds what. */
  places: PackedFiles;
  /** By their paths. */
  files: Map<string, Uint8Array>;
}

/** The platform's tools leave out all `.webp` files without a word, so that these pictures travel in other forms. */
export async function convertPictures(art: string): Promise<ConvertedPictures> {
  const pictures = listFiles(art).filter(name => name.endsWith('.webp'));
  const converted = await Promise.all(
    pictures.map(async name => {
      const data = readFileSync(join(art, name));
      const isOpaque = (await new Transformer(data).metadata()).colorType === JsColorType.Rgb8;
      return { name, place: isOpaque ? 'webp.jpg' : 'webp.png', made: await convert(art, data, isOpaque) };
    }),
  );
  return {
    places: Object.fromEntries(converted.map(({ name, place }) => [name, place])),
    files: new Map(converted.map(({ name, place, made }) => [`${stemOf(name)}-${place}`, made])),
  };
}
