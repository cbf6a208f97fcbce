import { openPage } from '../host/browser';
import { boot } from './boot';

boot(openPage('game'), { baseUrl: 'res/' }).catch((error: unknown) => console.error('The game could not start:', error));
