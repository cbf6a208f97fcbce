import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join, relative, sep } from 'node:path';
import type { BundleRow } from '../bundles.config.ts';
import type { AssetTables } from '../src/engine/assets/AssetIndex';

/** An atlas's frame table; its picture lies beside it under the same stem. */
const ATLAS = '.plist.json';
const PREFAB = '.prefab.ts';
const VOICES = /^voices\//;

interface Found {
  /** The name the program asks for. */
  file: string;
  /** Inside the bundle, without extension. */
  path: string;
  isFrame: boolean;
  /** Where it comes from, for messages. */
  source: string;
}

export interface AssetFolders {
  /** Holds one folder a bundle, as the art build wrote them. */
  art: string;
  /** The program's sources, where the prefabs lie. */
  src: string;
}

export function listFiles(folder: string): string[] {
  if (!existsSync(folder)) return [];
  const files = readdirSync(folder, { recursive: true, withFileTypes: true }).filter(
    entry => entry.isFile() && !entry.name.startsWith('.'),
  );
  return files.map(entry => relative(folder, join(entry.parentPath, entry.name)).split(sep).join('/')).sort();
}

function readArt(folder: string): Found[] {
  const found = listFiles(folder).flatMap(name => readArtFile(folder, name));
  // An atlas may be named after its only frame. Then the name means the frame; its sheet is found through the atlas.
  const frames = new Map(found.filter(each => each.isFrame).map(each => [each.file, each.path]));
  return found.filter(each => each.isFrame || frames.get(each.file) !== each.path);
}

function readArtFile(folder: string, name: string): Found[] {
  const source = join(folder, name);
  if (!name.endsWith(ATLAS)) {
    // Sounds keep their folder in their name, since several voices speak the same word, but for the one that holds all voices.
    const file = name.endsWith('.mp3') ? name.replace(VOICES, '') : basename(name);
    return [{ file, path: name.replace(/\.[^./]+$/, ''), isFrame: false, source }];
  }
  const path = name.slice(0, -ATLAS.length);
  const frames = Object.keys((JSON.parse(readFileSync(source, 'utf8')) as { frames: object }).frames);
  return [
    { file: `${basename(path)}.plist`, path, isFrame: false, source },
    ...frames.map(file => ({ file, path, isFrame: true, source })),
  ];
}

/** The bundle that a prefab belongs to: by its name, else by the longest folder that holds it. */
function bundleOf(prefab: string, rows: BundleRow[]): BundleRow | undefined {
  const stem = basename(prefab, PREFAB);
  const named = rows.find(row => row.prefabs?.includes(stem));
  if (named) return named;
  let best: BundleRow | undefined;
  let length = 0;
  for (const row of rows) {
    for (const folder of row.src ?? []) {
      if (prefab.startsWith(folder + '/') && folder.length > length) [best, length] = [row, folder.length];
    }
  }
  return best;
}

function checkRows(rows: BundleRow[], prefabs: string[]): void {
  const exists = (name: string) => prefabs.some(file => basename(file, PREFAB) === name);
  const byName = new Map(rows.map(row => [row.name, row]));
  if (byName.size < rows.length) throw new Error('bundles.config.ts names a bundle twice');
  for (const row of rows) {
    for (const dep of row.deps) {
      if (!byName.has(dep)) throw new Error(`bundles.config.ts: ${row.name} builds on ${dep}, which doesn't exist`);
      if (byName.get(dep)!.priority <= row.priority) throw new Error(`bundles.config.ts: ${dep} needs a higher priority than ${row.name}`);
    }
    const missing = row.prefabs?.find(name => !exists(name));
    if (missing) throw new Error(`bundles.config.ts: ${row.name} names ${missing}, which has no prefab`);
  }
}

const ASSET = /'([^'\s/:]+\.(?:png|jpg|webp|fnt|prefab))'/g;

/** Begins the names of a table's pictures in the set that everybody has; the program adds the chosen set's key by itself. */
const FIRST_SET = 'face_1_';

/** Pictures, fonts and prefabs that the program names and no bundle holds. */
function listUnknownAssets(src: string, data: AssetTables['data']): string[] {
  const sources = listFiles(src).filter(name => name.endsWith('.ts') && !/\.test\.ts$|(^|\/)(testing|generated)\//.test(name));
  return sources.flatMap(name =>
    [...readFileSync(join(src, name), 'utf8').matchAll(ASSET)]
      .filter(([, file]) => !(file in data) && !(FIRST_SET + file in data))
      .map(([, file]) => `${file} in src/${name}`),
  );
}

export interface AssetIndexResult {
  tables: AssetTables;
  /** File names with their sources below `src/`. */
  prefabs: Record<string, string>;
}

/** Lists every asset by its file name. Throws when two files share one. */
export function buildAssetIndex(rows: BundleRow[], folders: AssetFolders): AssetIndexResult {
  const prefabs = listFiles(folders.src).filter(name => name.endsWith(PREFAB));
  checkRows(rows, prefabs);
  const homeless = prefabs.filter(prefab => !bundleOf(prefab, rows));
  if (homeless.length > 0) throw new Error(`No bundle takes these prefabs; add them to bundles.config.ts: ${homeless.join(', ')}`);

  const segments = new Map<string, number>();
  const segmentNumber = (text: string) => {
    if (!segments.has(text)) segments.set(text, segments.size);
    return segments.get(text)!;
  };

  const data: AssetTables['data'] = {};
  const sources = new Map<string, string>();
  const doubled: string[] = [];
  rows.forEach((row, bundle) => {
    const ownPrefabs = prefabs.filter(prefab => bundleOf(prefab, rows) === row);
    const found = [
      ...ownPrefabs.map(source => {
        const stem = basename(source, PREFAB);
        return { file: `${stem}.prefab`, path: `prefab/${stem}`, isFrame: false, source };
      }),
      ...readArt(join(folders.art, row.name)),
    ];
    for (const { file, path, isFrame, source } of found) {
      const other = sources.get(file);
      if (other) doubled.push(`${file}: ${other} and ${source}`);
      sources.set(file, source);
      data[file] = [bundle, path.split('/').map(segmentNumber), isFrame ? 1 : 0];
    }
  });
  if (doubled.length > 0) throw new Error(`File names must be unique over all bundles:\n  ${doubled.join('\n  ')}`);

  const numberOf = (name: string) => rows.findIndex(row => row.name === name);
  const tables: AssetTables = {
    bundleList: rows.map(row => row.name),
    bundleData: rows.map(row => [row.deps.map(numberOf), row.priority]),
    pathList: [...segments.keys()],
    data,
  };
  const unknown = listUnknownAssets(folders.src, data);
  if (unknown.length > 0)
    throw new Error(`No bundle holds these files:\n  ${unknown.join('\n  ')}\nWhat isn't drawn yet comes with npm run art.`);
  return { tables, prefabs: Object.fromEntries(prefabs.map(source => [`${basename(source, PREFAB)}.prefab`, source])) };
}
