import { StorageUtil } from '../../framework/utils/StorageUtil';
import type { RuleOptionTable } from '../../mahjong/model/games/RuleOptions';
import type { GameType } from '../../services/def/GameDef';

/* What the dialog that opens a room remembers on this device. */

const LAST_GAME = 'fdtable_gameId';
const rulesKey = (game: GameType) => `${game}_fdtable_new_rule`;

/** The game of the last room that was opened, 0 before the first. */
export const lastGame = (): number => Number(StorageUtil.getLocalData(LAST_GAME, 0));
export const rememberGame = (game: GameType): void => StorageUtil.setLocalData(LAST_GAME, game);

export const savedRules = (game: GameType) => StorageUtil.getLocalData_Json<Partial<RuleOptionTable>>(rulesKey(game));
export const saveRules = (game: GameType, rules: RuleOptionTable): void => StorageUtil.setLocalData_Json(rulesKey(game), rules);
