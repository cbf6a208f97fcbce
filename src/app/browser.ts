import { assets, director } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import type { BaseScene } from '../framework/ui/BaseView';
import { lookForUpdate, openPage, tellUnfit } from '../host/browser';
import { boot } from './boot';

/** Where the build has put the art; nothing while developing. */
declare const PACKED_FILES: Record<string, string>;

/** A hand goes on without a sound or an effect, but not without its tiles. Anywhere else a new start costs the player nothing. */
function isPlaying(): boolean {
  const name = sdkconst.sceneManager?.getCurSceneData()?.getName() ?? '';
  const scene = sdkconst.uiManager?.getNodeByName(name)?.getComponent<BaseScene>('BaseScene');
  return scene?.isGameScene() === true && ![name, ...scene.needs].some(file => assets.lacks(file));
}
const onFailure = () => void lookForUpdate(isPlaying);

boot(openPage('game'), { baseUrl: 'res/', packed: PACKED_FILES, onFailure }).catch((error: unknown) => {
  console.error('The game could not start:', error);
  tellUnfit();
});

// Browser tests and benches ask them where things are on the screen, and what is left behind.
if (import.meta.env.MODE === 'test') Object.assign(globalThis, { director, sdkconst });
