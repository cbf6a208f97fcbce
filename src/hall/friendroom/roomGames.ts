import { StorageUtil } from '../../framework/utils/StorageUtil';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import type { RuleOptionTable } from '../../mahjong/model/games/RuleOptions';
import { GameType } from '../../services/def/GameDef';

const LAST_GAME = 'fdtable_gameId';
const rulesKey = (game: GameType) => `${game}_fdtable_new_rule`;

/** For who has opened no room yet. */
const FIRST_GAME = GameType.MJXZ;

/** Which game a player opens rooms for, and the rules he gave each, as this device remembers them. */
class RoomGames {
  private chosen = GameType.UNKNOWN;

  /** What he looked at last, or in an earlier run opened a room for. */
  getDefaultGameType(): GameType {
    const game = this.chosen || this.getFdLastGameId() || FIRST_GAME;
    return ProjectDef.isOpenFd(game) ? game : ProjectDef.getFdGameTypes()[0]!;
  }

  setDefaultGameType(game: GameType): void {
    this.chosen = game;
  }

  /** The game of the last room that was opened, 0 before the first. */
  getFdLastGameId(): GameType {
    return Number(StorageUtil.getLocalData(LAST_GAME, 0));
  }

  saveFdLastGameId(game: GameType): void {
    StorageUtil.setLocalData(LAST_GAME, game);
  }

  getLocalRule(game: GameType): Partial<RuleOptionTable> | null {
    return StorageUtil.getLocalData_Json(rulesKey(game));
  }

  saveRuleToLocal(game: GameType, rules: RuleOptionTable): void {
    StorageUtil.setLocalData_Json(rulesKey(game), rules);
  }
}

export const roomGames = new RoomGames();
