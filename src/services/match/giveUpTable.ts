import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { sendMatchRequest } from '../requests';

/** Told when this build has no table for the game. */
export const NO_TABLE_YET = '牌桌还在布置中，敬请期待';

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
