import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(dirname(fileURLToPath(import.meta.url))));
const alwaysThere = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('') + '¥·×，。！？：、（）《》“”…—～％￥万亿';

/** Every Chinese character in the program's own texts, comments and tests left out. */
export function titleCharacters(): string {
  const found = new Set(alwaysThere);
  for (const folder of ['src', 'server']) {
    for (const file of readdirSync(join(root, folder), { recursive: true }) as string[]) {
      if (!file.endsWith('.ts') || file.endsWith('.test.ts') || file.includes('generated')) continue;
      const code = readFileSync(join(root, folder, file), 'utf8').replace(/\/\*[^]*?\*\/|\/\/.*$/gm, '');
      for (const sign of code.match(/[\u3000-\u303f\u4e00-\u9fff\uff00-\uffef]/g) ?? []) found.add(sign);
    }
  }
  return [...found].sort().join('');
}
