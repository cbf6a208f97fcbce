import type { GameTypeString } from '../../src/services/def/GameDef';
import type { GameRules } from './GameRules';
import type { RoomOptions } from './values';
import { harbinRules } from './haeb/rules';
import { dazhongRules, pushDownRules } from './horses/rules';
import { hzxlRules } from './hzxl/rules';
import { bloodBattleRules, bloodFlowRules } from './sichuan/rules';

type Rules = (options?: RoomOptions) => GameRules;

/** The games this server plays, by their text form. A coin room gives no options. */
export const GAMES: Readonly<Record<string, Rules | undefined>> = {
  mjhzxl: () => hzxlRules,
  mjxl: bloodFlowRules,
  mjsc: bloodBattleRules,
  mjtdh: pushDownRules,
  mjdz: dazhongRules,
  mjhaeb: harbinRules,
} satisfies Record<GameTypeString, Rules>;

/** The rules of one hand. Throws for a game this server doesn't play. */
export function rulesFor(gameType: string, options?: RoomOptions): GameRules {
  const game = GAMES[gameType];
  if (!game) throw new Error(`this server doesn't play ${gameType}`);
  return game(options);
}
