import type { GameRules } from './GameRules';
import { hzxlRules } from './hzxl/rules';

/** The games this server plays, by their text form. */
export const GAMES: Readonly<Record<string, GameRules | undefined>> = { [hzxlRules.gameType]: hzxlRules };
