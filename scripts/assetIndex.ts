import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, dirname, join, relative, sep } from 'node:path';
import type { BundleRow } from '../bundles.config';
import type { AssetTables } from '../src/engine/assets/AssetIndex';

/** An atlas's frame table; its picture lies beside it under the same stem. */
const ATLAS = '.plist.json';
const PREFAB = '.prefab.ts';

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

function listFiles(folder: string): string[] {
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
    // Sounds keep their folder in their name: the same word is spoken by several voices.
    const file = name.endsWith('.mp3') ? name : basename(name);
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

function checkRows(rows: BundleRow[]): void {
  const byName = new Map(rows.map(row => [row.name, row]));
  if (byName.size < rows.length) throw new Error('bundles.config.ts names a bundle twice');
  for (const row of rows) {
    for (const dep of row.deps) {
      if (!byName.has(dep)) throw new Error(`bundles.config.ts: ${row.name} builds on ${dep}, which doesn't exist`);
      if (byName.get(dep)!.priority <= row.priority) throw new Error(`bundles.config.ts: ${dep} needs a higher priority than ${row.name}`);
    }
  }
}

/** The source of a prefab and of the builder modules ("kits") that it takes its parts from. */
function readWithKits(source: string): string {
  const text = readFileSync(source, 'utf8');
  const kits = [...text.matchAll(/from '(\.[^']*kit)'/gi)].map(([, name]) => join(dirname(source), `${name}.ts`));
  return [text, ...kits.filter(existsSync).map(kit => readFileSync(kit, 'utf8'))].join('\n');
}

/** The pictures, fonts and skeletons that a prefab's node tree names; frames are told by their atlas. */
function listUses(source: string, { data, pathList }: AssetTables): string[] {
  const names = [...readWithKits(source).matchAll(/'([^'\s]+\.(?:png|jpg|webp|fnt|json))'/g)].map(([, name]) => name);
  const files = names.filter(name => name in data).map(name => (data[name][2] ? `${pathList[data[name][1].at(-1)!]}.plist` : name));
  return [...new Set(files)].sort();
}

export interface PrefabSource {
  /** Below `src/`. */
  source: string;
  uses: string[];
}

export interface AssetIndexResult {
  tables: AssetTables;
  /** By file name. */
  prefabs: Record<string, PrefabSource>;
}

/** Lists every asset by its file name. Throws when two files share one. */
export function buildAssetIndex(rows: BundleRow[], folders: AssetFolders): AssetIndexResult {
  checkRows(rows);
  const prefabs = listFiles(folders.src).filter(name => name.endsWith(PREFAB));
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
  const entry = (source: string) => [`${basename(source, PREFAB)}.prefab`, { source, uses: listUses(join(folders.src, source), tables) }];
  return { tables, prefabs: Object.fromEntries(prefabs.map(entry)) };
}
