import { director } from '../engine';
import { openPage } from '../host/browser';
import { boot } from './boot';

boot(openPage('game'), { baseUrl: 'res/' }).catch((error: unknown) => console.error('The game could not start:', error));

// Browser tests ask it where things are on the screen.
if (import.meta.env.MODE === 'test') Object.assign(globalThis, { director });
