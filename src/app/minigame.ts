import '../host/laterFunctions';
import '../host/minigame/navigator';
import '../host/minigame/textCoding';
import { openMiniGame } from '../host/minigame';
import { boot } from './boot';

/** Parts of the package that come on demand; its build names them. */
declare const SUBPACKAGES: readonly string[];
/** Pictures that the package holds in another form. */
declare const PACKED_FILES: Record<string, string>;
/** The subpackage with the program's code; only the first scene runs without it. */
const PROGRAM = 'program';
const FIRST_BUNDLE = 'resources';

const device = openMiniGame();

function loadSubpackage(name: string): Promise<void> {
  const { miniGame } = device;
  if (!miniGame.loadSubpackage || !SUBPACKAGES.includes(name)) return Promise.resolve();
  return new Promise((done, failed) => {
    const fail = ({ errMsg = `the package ${name} did not come` }) => failed(new Error(errMsg));
    miniGame.loadSubpackage!({ name, success: () => done(), fail });
  });
}

async function openBundle(name: string): Promise<void> {
  if (name !== FIRST_BUNDLE) await loadSubpackage(PROGRAM);
  await loadSubpackage(name);
}

boot(device, { baseUrl: 'res/', packed: PACKED_FILES, openBundle }).catch((error: unknown) =>
  console.error('The game could not start:', error),
);
