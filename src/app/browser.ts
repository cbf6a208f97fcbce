import '../host/laterFunctions';
import { director } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import type { BaseScene } from '../framework/ui/BaseView';
import { lookForUpdate, openPage, tellUnfit } from '../host/browser';
import { boot } from './boot';

/** Where the build has put the art; nothing while developing. */
declare const PACKED_FILES: Record<string, string>;

function isBusy(): boolean {
  const scene = sdkconst.sceneManager?.getCurSceneData()?.getName() ?? '';
  return sdkconst.uiManager?.getNodeByName(scene)?.getComponent<BaseScene>('BaseScene')?.isBusy ?? false;
}
const onFailure = () => void lookForUpdate(isBusy);
// the build tells of every import that fails, before those who asked for it hear of it
addEventListener('vite:preloadError', event => void lookForUpdate(isBusy, (event as Event & { payload: Error }).payload));

// what nobody has caught belongs into the log as well, and into the reports that it sends
addEventListener('error', ({ error }) => error && console.error(error));
addEventListener('unhandledrejection', ({ reason }) => console.error(reason));

boot(openPage('game'), { baseUrl: 'res/', packed: PACKED_FILES, onFailure }).catch((error: unknown) => {
  console.error('The game could not start:', error);
  tellUnfit();
});

// Browser tests and benches ask them where things are on the screen, and what is left behind.
if (import.meta.env.MODE === 'test') Object.assign(globalThis, { director, sdkconst });
