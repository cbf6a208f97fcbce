import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { BundleRow } from '../bundles.config';
import { createAssetIndex } from '../src/engine/assets/AssetIndex';
import { buildAssetIndex } from './assetIndex';

const rows: BundleRow[] = [
  { name: 'game', deps: ['base'], priority: 1, src: ['hall/match'], prefabs: ['table'] },
  { name: 'base', deps: [], priority: 3, src: ['hall'] },
];
let folder: string;
const write = (path: string, text = '') => {
  mkdirSync(dirname(join(folder, path)), { recursive: true });
  writeFileSync(join(folder, path), text);
};
const build = (from = rows) => buildAssetIndex(from, { art: join(folder, 'art'), src: join(folder, 'src') });

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'index-'));
  write('art/base/img/ui.plist.json', JSON.stringify({ frames: { 'ui.png': {}, 'button.png': {} } }));
  write('art/base/img/ui.png');
  write('art/game/effect/win.json');
  write('art/game/effect/win.atlas');
  write('art/game/girl/hu.mp3');
  write('src/hall/table.prefab.ts', "picture('button.png')");
  write('src/hall/match/list.prefab.ts');
  write('src/hall/home.prefab.ts');
});
afterEach(() => rmSync(folder, { recursive: true }));

it('finds files, frames and prefabs by name', () => {
  const { tables, prefabs } = build();
  const index = createAssetIndex(tables);
  const places = Object.keys(index.data).map(file => [file, Object.values(index.getResUnit(file)!).join(' ')]);
  expect(Object.fromEntries(places)).toEqual({
    'table.prefab': 'game prefab/table false',
    'list.prefab': 'game prefab/list false',
    'home.prefab': 'base prefab/home false',
    'win.json': 'game effect/win false',
    'win.atlas': 'game effect/win false',
    'girl/hu.mp3': 'game girl/hu false',
    'ui.plist': 'base img/ui false',
    'ui.png': 'base img/ui true',
    'button.png': 'base img/ui true',
  });
  expect(prefabs['table.prefab']).toBe('hall/table.prefab.ts');
});

it('stops at what would go wrong later', () => {
  expect(() => build([{ ...rows[0], priority: 3 }, rows[1]])).toThrow('base needs a higher priority than game');
  expect(() => build([rows[0]])).toThrow("base, which doesn't exist");
  write('src/shop/goods.prefab.ts');
  expect(() => build()).toThrow('No bundle takes these prefabs; add them to bundles.config.ts: shop/goods.prefab.ts');
  rmSync(join(folder, 'src/shop'), { recursive: true });
  write('src/hall/kit.ts', "picture('buton.png')");
  expect(() => build()).toThrow('No bundle holds these files:\n  buton.png in src/hall/kit.ts');
  write('src/hall/kit.ts', "openWindow('lost.prefab')");
  expect(() => build()).toThrow('lost.prefab in src/hall/kit.ts');
  expect(() => build([{ ...rows[0], prefabs: ['lost'] }, rows[1]])).toThrow('game names lost, which has no prefab');
  write('art/game/button.png');
  expect(() => build()).toThrow(/unique.*\n.*button\.png: .*game.*base/s);
});
