import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(dirname(fileURLToPath(import.meta.url))));
const alwaysThere = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('') + '¥·×，。！？：、（）《》“”…—～％￥万亿';

const isText = (file: string) => file.endsWith('.ts') && !file.endsWith('.test.ts') && !file.includes('generated');

/** Every Chinese character in these sources' texts, comments left out, and the letters that are always there. */
function charactersOf(files: string[]): string {
  const found = new Set(alwaysThere);
  for (const file of files) {
    const code = readFileSync(join(root, file), 'utf8').replace(/\/\*[^]*?\*\/|\/\/.*$/gm, '');
    for (const sign of code.match(/[\u3000-\u303f\u4e00-\u9fff\uff00-\uffef]/g) ?? []) found.add(sign);
  }
  return [...found].sort().join('');
}

const sourcesIn = (folder: string) => (readdirSync(join(root, folder), { recursive: true }) as string[]).map(file => join(folder, file));

/** What the program shows, tests left out. */
export const titleCharacters = (): string => charactersOf(['src', 'server'].flatMap(sourcesIn).filter(isText));

/** What the first screens show. */
export const entranceCharacters = (): string => charactersOf(sourcesIn('src/hall/login').filter(file => file.endsWith('Scene.prefab.ts')));
