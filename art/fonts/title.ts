import { readFileSync } from 'node:fs';
import { createFont } from 'fonteditor-core';
import { fontPath, type Family } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { titleCharacters } from './characters';

const isLatin = (sign: string) => sign < '\u0300';
const read = (family: Family, signs: string[]) =>
  createFont(readFileSync(fontPath(family)), {
    type: 'ttf',
    subset: signs.map(sign => sign.codePointAt(0)!),
    hinting: false,
    compound2simple: true,
  });

/**
 * The title font with only the characters that the program shows; letters and digits come from a rounder font that reads
 * better. A TrueType file, because not every mini-game platform reads WOFF2.
 */
export function cutTitleFont(): OutFile[] {
  const signs = [...titleCharacters()];
  const title = read(
    'title',
    signs.filter(sign => !isLatin(sign)),
  );
  const latin = read('latin', signs.filter(isLatin));
  title.merge(latin, { scale: title.get().head.unitsPerEm / latin.get().head.unitsPerEm });
  return [{ path: 'title.ttf', data: Buffer.from(title.write({ type: 'ttf', hinting: false, toBuffer: true }) as Buffer) }];
}
