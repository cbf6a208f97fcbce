// Checks that imports run one way only: from higher layers to lower ones. Part of `npm run lint`.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';

/** Lowest first. A folder may import from its own row and from the rows above it in this list. */
const LAYERS = [
  ['host'],
  ['engine'],
  ['framework'],
  ['network'],
  ['services', 'channel'],
  ['mahjong/model'],
  ['mahjong/table', 'mahjong/effects'],
  ['mahjong/variants', 'results', 'hall', 'shop', 'activity', 'debug'],
  ['app'],
];

const root = resolve(dirname(fileURLToPath(import.meta.url)), '..');
const src = join(root, 'src');

const slashed = path => path.split(sep).join('/');
const isConstants = path => /(^|\/)def\//.test(path);
const isTest = path => /\.test\.ts$|(^|\/)testing\//.test(path);

function rankOf(path) {
  return LAYERS.findIndex(row => row.some(folder => path === folder || path.startsWith(folder + '/')));
}

function* sources(folder) {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const path = join(folder, entry.name);
    if (entry.isDirectory()) yield* sources(path);
    else if (entry.name.endsWith('.ts')) yield path;
  }
}

const IMPORT =
  /^\s*(?:import|export)\b[^'"\n;]*?from\s*['"]([^'"]+)['"]|^\s*import\s*['"]([^'"]+)['"]|\bimport\(\s*['"]([^'"]+)['"]\s*\)|^\}\s*from\s*['"]([^'"]+)['"]/gm;

const faults = [];
for (const file of sources(src)) {
  const from = slashed(relative(src, file));
  if (from.startsWith('generated/') || isTest(from)) continue;
  for (const match of readFileSync(file, 'utf8').matchAll(IMPORT)) {
    const name = match[1] ?? match[2] ?? match[3] ?? match[4];
    if (/^pixi\.js|spine-pixi/.test(name) && !from.startsWith('engine/pixi/')) {
      faults.push(`src/${from}: ${name} is for src/engine/pixi only`);
    }
    if (!name.startsWith('.')) continue;
    const target = slashed(relative(src, resolve(dirname(file), name)));
    if (target.startsWith('../')) {
      if (/^\.\.\/(server|art|scripts|test)\b/.test(target)) faults.push(`src/${from}: the client doesn't import ${target.slice(3)}`);
      continue;
    }
    if (isConstants(from) && !isConstants(target)) faults.push(`src/${from}: constants import constants only, not ${target}`);
    if (!isConstants(target) && rankOf(target) > rankOf(from)) faults.push(`src/${from}: a lower layer doesn't import ${target}`);
  }
}

if (faults.length > 0) {
  console.error(faults.join('\n') + `\n${faults.length} import(s) against the layers; see scripts/layers.mjs`);
  process.exit(1);
}
