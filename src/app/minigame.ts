import '../host/minigame/navigator';
import '../host/minigame/textCoding';
import { openMiniGame } from '../host/minigame';
import { boot } from './boot';

/** Bundles that lie outside the main part; the package's build names them. */
declare const SUBPACKAGES: readonly string[];

const device = openMiniGame();

function openBundle(name: string): Promise<void> {
  const { loadSubpackage } = device.miniGame;
  if (!loadSubpackage || !SUBPACKAGES.includes(name)) return Promise.resolve();
  return new Promise((done, failed) => {
    const fail = ({ errMsg = `the package ${name} did not come` }) => failed(new Error(errMsg));
    loadSubpackage.call(device.miniGame, { name, success: () => done(), fail });
  });
}

boot(device, { baseUrl: 'res/', openBundle }).catch((error: unknown) => console.error('The game could not start:', error));
