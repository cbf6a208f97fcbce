import type { Fittings } from './widgets';

/** What stands on every table unless a game has its own. */
export const COMMON_FITTINGS: Fittings = {};
