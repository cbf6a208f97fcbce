import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build, type Rolldown } from 'vite';
import { root } from './assets';
import { slimRenderer } from './slimRenderer';

/** The subpackage with all code that the first screen can do without. */
export const PROGRAM = 'program';

const ENTRY = join(root, 'src/app/minigame.ts');
const FIRST_SCENE = join(root, 'src/app/mainScene.prefab.ts');

/** Everything that runs before the subpackage has come: what the entry and the first scene import. */
function firstModules(context: Rolldown.ChunkingContext): Set<string> {
  const found = new Set([ENTRY, FIRST_SCENE]);
  for (const id of found) for (const imported of context.getModuleInfo(id)?.importedIds ?? []) found.add(imported);
  return found;
}

const IMPORT = /require\("\.\/([\w-]+)\.js"\)/g;

/**
 * A package's script can't `require` one of another package. So the subpackage leaves a function in the global scope; the core
 * calls it once, hands over its own modules, and is given what the program exports.
 */
function moveProgram(target: string): void {
  const [program, core] = [join(target, `${PROGRAM}.js`), join(target, 'core.js')];
  const needed = new Set<string>();
  const code = readFileSync(program, 'utf8').replace(IMPORT, (_, name: string) => {
    needed.add(name);
    return `core[${JSON.stringify(name)}]`;
  });
  const modules = [...needed].map(name => `${JSON.stringify(name)}:${name === 'core' ? 'exports' : `require("./${name}.js")`}`);
  const open = `function openProgram(){return openProgram.exports??=globalThis.openProgram({${modules.join(',')}})}`;
  writeFileSync(core, `${readFileSync(core, 'utf8').replaceAll(`require("./${PROGRAM}.js")`, 'openProgram()')}\n${open}\n`);
  mkdirSync(join(target, PROGRAM));
  writeFileSync(join(target, PROGRAM, 'game.js'), `globalThis.openProgram=function(core){const exports={};${code}\nreturn exports};\n`);
  rmSync(program);
}

/** Writes `game.js` with what it needs at once, and the subpackage with the rest of the program. */
export async function buildCode(target: string, subpackages: string[]): Promise<void> {
  let first: Set<string> | undefined;
  const groupOf = (id: string, context: Rolldown.ChunkingContext) => ((first ??= firstModules(context)).has(id) ? 'core' : PROGRAM);
  await build({
    configFile: false,
    root,
    logLevel: 'warn',
    publicDir: false,
    plugins: [slimRenderer()],
    define: { SUBPACKAGES: JSON.stringify([PROGRAM, ...subpackages]) },
    build: {
      outDir: target,
      emptyOutDir: false,
      target: 'es2020',
      modulePreload: false,
      lib: { entry: ENTRY, formats: ['cjs'], fileName: () => 'game.js' },
      rolldownOptions: {
        output: { keepNames: true, chunkFileNames: '[name].js', codeSplitting: { groups: [{ debugName: 'packages', name: groupOf }] } },
      },
    },
  });
  moveProgram(target);
}
