import { director } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import { openPage, tellUnfit } from '../host/browser';
import { boot } from './boot';

/** Where the build has put the art; nothing while developing. */
declare const PACKED_FILES: Record<string, string>;

boot(openPage('game'), { baseUrl: 'res/', packed: PACKED_FILES }).catch((error: unknown) => {
  console.error('The game could not start:', error);
  tellUnfit();
});

// Browser tests and benches ask them where things are on the screen, and what is left behind.
if (import.meta.env.MODE === 'test') Object.assign(globalThis, { director, sdkconst });
