import { readFileSync } from 'node:fs';
import subsetFont from 'subset-font';
import { fontPath } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { titleCharacters } from './characters';

/** The title font with only the characters that the program shows. A TrueType file, because not every mini-game platform reads WOFF2. */
export async function cutTitleFont(): Promise<OutFile[]> {
  const data = await subsetFont(readFileSync(fontPath('title')), titleCharacters(), { targetFormat: 'sfnt' });
  return [{ path: 'title.ttf', data }];
}
