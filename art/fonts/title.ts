import { readFileSync } from 'node:fs';
import { createFont } from 'fonteditor-core';
import { fontPath, type Family } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';

const isLatin = (sign: string) => sign < '\u0300';
const read = (family: Family, signs: string[]) =>
  createFont(readFileSync(fontPath(family)), {
    type: 'ttf',
    subset: signs.map(sign => sign.codePointAt(0)!),
    hinting: false,
    compound2simple: true,
  });

/**
 * The title font with only the characters that are shown; letters and digits come from a rounder font that reads
 * better. A TrueType file, because not every mini-game platform reads WOFF2.
 */
export function cutTitleFont(path: string, characters: string): OutFile[] {
  const signs = [...characters];
  const title = read(
    'title',
    signs.filter(sign => !isLatin(sign)),
  );
  const latin = read('latin', signs.filter(isLatin));
  title.merge(latin, { scale: title.get().head.unitsPerEm / latin.get().head.unitsPerEm });
  // some platforms tell fonts apart by the name in the file
  const { name } = title.get();
  Object.assign(name, { fontFamily: path, fullName: path, postScriptName: path.replace('.', '-'), uniqueSubFamily: path });
  return [{ path, data: Buffer.from(title.write({ type: 'ttf', hinting: false, toBuffer: true }) as Buffer) }];
}
