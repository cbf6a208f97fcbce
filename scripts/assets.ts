// Writes the asset index and the table of prefabs into src/generated/. Runs before every build, check and test.
import { execFile } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { bundles } from '../bundles.config.ts';
import { buildAssetIndex } from './assetIndex.ts';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));
export const artFolder = join(root, 'art/out');

function writeIfChanged(file: string, text: string): boolean {
  if (existsSync(file) && readFileSync(file, 'utf8') === text) return false;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
  return true;
}

/** True when something changed. */
export function writeAssetIndex(): boolean {
  const { tables, prefabs } = buildAssetIndex(bundles, { art: artFolder, src: join(root, 'src') });
  const { data, ...rest } = tables;
  const rows = Object.entries(data).map(([file, entry]) => `${JSON.stringify(file)}:${JSON.stringify(entry)}`);
  const index = [
    "import { createAssetIndex } from '../engine/assets/AssetIndex';",
    `export default createAssetIndex({...${JSON.stringify(rest)} as const,data:{`,
    rows.join(',\n'),
    '}} as unknown as Parameters<typeof createAssetIndex>[0]);',
  ];
  const imports = Object.entries(prefabs).map(([name, source]) => `  ${JSON.stringify(name)}: () => import('../${source.slice(0, -3)}'),`);
  const table = [
    "import type { PrefabModules } from '../engine/assets/prefabs';",
    'export const prefabs = {',
    ...imports,
    '} satisfies PrefabModules;',
  ];
  const folder = join(root, 'src/generated');
  const changed = [
    writeIfChanged(join(folder, 'res_map.ts'), index.join('\n') + '\n'),
    writeIfChanged(join(folder, 'prefabs.ts'), table.join('\n') + '\n'),
  ];
  return changed.includes(true);
}

/** Per prefab the files that it shows at first, as JSON. The program tells them itself, in a process of its own. */
export async function listPrefabPictures(): Promise<string> {
  const script = join(root, 'scripts/prefabPictures.ts');
  const { stdout, stderr } = await promisify(execFile)(process.execPath, ['--import', 'tsx', script], { cwd: root, maxBuffer: 2 ** 24 });
  if (stderr) console.error(stderr.trim());
  return stdout;
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  try {
    writeAssetIndex();
  } catch (error) {
    console.error((error as Error).message);
    process.exitCode = 1;
  }
}
