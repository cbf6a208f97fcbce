import { director } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import { openPage } from '../host/browser';
import { boot } from './boot';

boot(openPage('game'), { baseUrl: 'res/' }).catch((error: unknown) => console.error('The game could not start:', error));

// Browser tests and benches ask them where things are on the screen, and what is left behind.
if (import.meta.env.MODE === 'test') Object.assign(globalThis, { director, sdkconst });
