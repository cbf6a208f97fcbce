import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';

/** From a contest's table to where the next one can be chosen. */
export function toContests(): void {
  const { game, gameSystemMgr } = sdkconst;
  const { GameType } = game;
  const choose = () => {
    game.GameType = GameType;
    openWindow('matchview.prefab', { zone: 'bsc' });
  };
  gameSystemMgr.curGameSystem?.exitToHallFromGame(false, choose, false);
}
