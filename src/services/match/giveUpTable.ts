import { isTournamentMatchType } from '../../framework/helpers/data';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { sendMatchRequest } from '../requests';

/** The table to which the player was sent won't open any more, however far it has come. */
export function dropTable(): void {
  const { gameSystemMgr, userMatch } = sdkconst;
  userMatch.startMatchinfo = null;
  gameSystemMgr.curGameSystem?.ExitGame();
  gameSystemMgr.curGameSystem?.clear();
}

/**
 * The player was sent to a table that can't be shown: gives his seat back before a hand starts, so that it costs him nothing.
 * He is in the hall then and can sign up again. Of a tournament he keeps his place, for which he has paid, and can come back to it.
 */
export function giveUpTable(text: string): void {
  const { gameSystemMgr, msgCenter, sceneManager, userMatch } = sdkconst;
  const match = userMatch.startMatchinfo;
  dropTable();
  msgCenter.notify(EventId.TABLE_GIVEN_UP);
  // without a line the seat stays his, and the server sends him there again once he is signed in
  if (networkNewMgr.getState() !== NetworkState.Connected) return;
  if (match && !isTournamentMatchType(match.matchType)) sendMatchRequest(ApiMsgEnum.ExitMatchReq, match);
  // the table before is given up by now, and nothing happens there any more
  if (sceneManager.getCurSceneData()?.isGameScene) gameSystemMgr.tableOwner?.exitToHallFromGame(false, () => showToast(text), false);
  else showToast(text);
}
