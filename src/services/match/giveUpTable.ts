import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { sendMatchRequest } from '../requests';

/**
 * The player was sent to a table that can't be shown: gives his seat back before a hand starts, so that it costs him nothing.
 * He stays in the hall, or wherever he is, and can sign up again.
 */
export function giveUpTable(text: string): void {
  const { gameSystemMgr, userMatch } = sdkconst;
  const match = userMatch.startMatchinfo;
  userMatch.startMatchinfo = null;
  gameSystemMgr.curGameSystem?.ExitGame();
  gameSystemMgr.curGameSystem?.clear();
  if (match) sendMatchRequest(ApiMsgEnum.ExitMatchReq, match);
  showToast(text);
}
