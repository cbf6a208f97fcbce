import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'vite';
import type { PackedFiles } from '../src/engine/assets/packedFiles';
import { listPrefabPictures, root } from './assets';
import { inGroups, TARGET, transform } from './codeGroups';
import { slimRenderer } from './slimRenderer';

/** The subpackage with all code that the first screen can do without. */
export const PROGRAM = 'program';

const ENTRY = 'app/minigame.ts';
/** What the platform starts. */
const CORE = 'game.js';

/** `\p{L}` in a character class, written out: the engine of mini-games on Android knows no characters by their property. */
function spellOut(code: string): string {
  return code.replaceAll(/\\p\{\w+\}/g, property => {
    const has = new RegExp(property, 'u');
    const ends: number[] = [];
    for (let point = 0; point <= 0x110000; point++) {
      const isIn = point < 0x110000 && has.test(String.fromCodePoint(point));
      if (isIn !== ends.length % 2 > 0) ends.push(isIn ? point : point - 1);
    }
    return ends.map((end, i) => `${i % 2 ? '-' : ''}\\u{${end.toString(16)}}`).join('');
  });
}

/**
 * A package's script can't `require` one of another package. So the subpackage leaves a function in the global scope; the core
 * calls it once, hands over what it exports, and is given what the program exports.
 */
function moveProgram(target: string): void {
  const [program, core] = [join(target, `${PROGRAM}.js`), join(target, CORE)];
  const read = (file: string) => spellOut(readFileSync(file, 'utf8'));
  const code = read(program).replaceAll(`require("./${CORE}")`, 'core');
  const open = 'function openProgram(){return openProgram.exports||(openProgram.exports=globalThis.openProgram(exports))}';
  writeFileSync(core, `${read(core).replaceAll(`require("./${PROGRAM}.js")`, 'openProgram()')}\n${open}\n`);
  mkdirSync(join(target, PROGRAM));
  writeFileSync(join(target, PROGRAM, 'game.js'), `globalThis.openProgram=function(core){const exports={};${code}\nreturn exports};\n`);
  rmSync(program);
}

/** Writes `game.js` with what it needs at once, and the subpackage with the rest of the program. */
export async function buildCode(target: string, subpackages: string[], pictures: PackedFiles): Promise<void> {
  // everything that runs before the subpackage has come, and the rest
  const codeSplitting = inGroups([{ name: 'core', from: [ENTRY, 'app/mainScene.prefab.ts'] }], PROGRAM);
  await build({
    configFile: false,
    root,
    logLevel: 'warn',
    publicDir: false,
    plugins: [slimRenderer()],
    define: {
      SUBPACKAGES: JSON.stringify([PROGRAM, ...subpackages]),
      PREFAB_PICTURES: await listPrefabPictures(),
      PACKED_FILES: JSON.stringify(pictures),
    },
    build: {
      outDir: target,
      emptyOutDir: false,
      target: TARGET,
      modulePreload: false,
      lib: { entry: join(root, 'src', ENTRY), formats: ['cjs'], fileName: () => CORE },
      rolldownOptions: {
        transform,
        preserveEntrySignatures: false,
        output: { keepNames: true, chunkFileNames: '[name].js', codeSplitting },
      },
    },
  });
  moveProgram(target);
}
