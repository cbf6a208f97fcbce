// npm run build:minigame: writes the mini-game package into dist-minigame/, ready for the platform's own tools.
// MINIGAME_APPID names the app it is published as.
import { cpSync, existsSync, mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, relative, sep } from 'node:path';
import { bundles } from '../bundles.config';
import { artFolder, root, writeAssetIndex } from './assets';
import { RESOURCE_FOLDER } from './assetsPlugin';
import { LICENCE_FILE, licenceTexts } from './licences';
import { buildCode, PROGRAM } from './minigameCode';
import { convertPictures } from './minigamePictures';

const MAIN_LIMIT = 3 * 2 ** 20;
/** Needed before the first subpackage can have come. */
const MAIN_BUNDLES = ['resources', 'module_login_common', 'module_login_scene'];

const target = join(root, 'dist-minigame');

/** Pictures and sounds of a bundle; the platform wants a script in every subpackage. */
function copyBundle(name: string): void {
  const folder = join(target, RESOURCE_FOLDER, name);
  cpSync(join(artFolder, name), folder, { recursive: true, filter: source => !source.endsWith('.webp') });
  if (!MAIN_BUNDLES.includes(name)) writeFileSync(join(folder, 'game.js'), '');
}

/** Name -> folder. */
type Subpackages = Record<string, string>;

function writeProject(subpackages: Subpackages): void {
  const write = (file: string, value: unknown) => writeFileSync(join(target, file), JSON.stringify(value, null, 2) + '\n');
  write('game.json', {
    deviceOrientation: 'landscape',
    showStatusBar: false,
    subpackages: Object.entries(subpackages).map(([name, folder]) => ({ name, root: `${folder}/` })),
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

writeAssetIndex();
rmSync(target, { recursive: true, force: true });
mkdirSync(target);
const drawn = bundles.map(({ name }) => name).filter(name => existsSync(join(artFolder, name)));
const own = drawn.filter(name => !MAIN_BUNDLES.includes(name));
const pictures = await convertPictures(artFolder);
await buildCode(target, own, pictures.places);
for (const name of drawn) copyBundle(name);
for (const [path, data] of pictures.files) writeFileSync(join(target, RESOURCE_FOLDER, path), data);
const subpackages: Subpackages = { [PROGRAM]: PROGRAM, ...Object.fromEntries(own.map(name => [name, `${RESOURCE_FOLDER}/${name}`])) };
writeProject(subpackages);
writeFileSync(join(target, LICENCE_FILE), licenceTexts());

const whole = sizeOf(target);
const main = whole - Object.values(subpackages).reduce((sum, folder) => sum + sizeOf(join(target, folder)), 0);
console.log(
  `${relative(root, target)}${sep}: main part ${inMegabytes(main)}; with its ${Object.keys(subpackages).length} subpackages ${inMegabytes(whole)}`,
);
if (main > MAIN_LIMIT) {
  console.error(`The main part may have ${inMegabytes(MAIN_LIMIT)} at most; move a bundle out of it in scripts/build-minigame.ts.`);
  process.exitCode = 1;
}
