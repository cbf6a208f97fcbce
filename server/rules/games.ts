import type { GameRules, RoomOptions } from './GameRules';
import { hzxlRules } from './hzxl/rules';

/** The games this server plays, by their text form. */
export const GAMES: Readonly<Record<string, ((options: RoomOptions) => GameRules) | undefined>> = { [hzxlRules.gameType]: () => hzxlRules };

/** The rules of one hand. Throws for a game this server doesn't play. */
export function rulesFor(gameType: string, options: RoomOptions = {}): GameRules {
  const game = GAMES[gameType];
  if (!game) throw new Error(`this server doesn't play ${gameType}`);
  return game(options);
}
