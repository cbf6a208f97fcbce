// npm run build:minigame: writes the mini-game package into dist-minigame/, ready for the platform's own tools.
// MINIGAME_APPID names the app it is published as.
import { cpSync, existsSync, mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, relative, sep } from 'node:path';
import { build } from 'vite';
import { bundles } from '../bundles.config';
import { artFolder, root } from './assets';
import { RESOURCE_FOLDER } from './assetsPlugin';

const MAIN_LIMIT = 3 * 2 ** 20;
/** Needed before the first subpackage can have come. */
const MAIN_BUNDLES = ['resources', 'module_login_common', 'module_login_scene'];

const target = join(root, 'dist-minigame');

async function buildCode(subpackages: string[]): Promise<void> {
  await build({
    configFile: false,
    root,
    logLevel: 'warn',
    publicDir: false,
    define: { SUBPACKAGES: JSON.stringify(subpackages) },
    build: {
      outDir: target,
      emptyOutDir: false,
      target: 'es2020',
      modulePreload: false,
      lib: { entry: 'src/app/minigame.ts', formats: ['cjs'], fileName: () => 'game.js' },
      rolldownOptions: { output: { codeSplitting: false, keepNames: true } },
    },
  });
}

/** Pictures and sounds of a bundle; the platform wants a script in every subpackage. */
function copyBundle(name: string): void {
  const folder = join(target, RESOURCE_FOLDER, name);
  cpSync(join(artFolder, name), folder, { recursive: true });
  if (!MAIN_BUNDLES.includes(name)) writeFileSync(join(folder, 'game.js'), '');
}

function writeProject(subpackages: string[]): void {
  const write = (file: string, value: unknown) => writeFileSync(join(target, file), JSON.stringify(value, null, 2) + '\n');
  write('game.json', {
    deviceOrientation: 'landscape',
    showStatusBar: false,
    subpackages: subpackages.map(name => ({ name, root: `${RESOURCE_FOLDER}/${name}/` })),
  });
  write('project.config.json', {
    appid: process.env.MINIGAME_APPID ?? '',
    projectname: 'mahjong',
    compileType: 'game',
    setting: { es6: false, minified: false, urlCheck: true },
  });
}

const sizeOf = (path: string): number =>
  statSync(path).isFile() ? statSync(path).size : readdirSync(path).reduce((sum, name) => sum + sizeOf(join(path, name)), 0);
const inMegabytes = (bytes: number) => `${(bytes / 2 ** 20).toFixed(2)} MB`;

rmSync(target, { recursive: true, force: true });
mkdirSync(target);
const drawn = bundles.map(({ name }) => name).filter(name => existsSync(join(artFolder, name)));
const subpackages = drawn.filter(name => !MAIN_BUNDLES.includes(name));
await buildCode(subpackages);
for (const name of drawn) copyBundle(name);
writeProject(subpackages);

const whole = sizeOf(target);
const main = whole - subpackages.reduce((sum, name) => sum + sizeOf(join(target, RESOURCE_FOLDER, name)), 0);
console.log(`${relative(root, target)}${sep}: main part ${inMegabytes(main)}, with ${subpackages.length} subpackages ${inMegabytes(whole)}`);
if (main > MAIN_LIMIT) {
  console.error(`The main part may have ${inMegabytes(MAIN_LIMIT)} at most; move a bundle out of it in scripts/build-minigame.ts.`);
  process.exitCode = 1;
}
