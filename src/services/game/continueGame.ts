import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { ErrorCode } from '../../network/def/ErrorCode';
import { currentMatch } from '../data/UserMatch';

/** The server asks back before the player goes on in his match. Without `onDeclined` he isn't offered to say no. Answers whether the error was that question. */
export function askToContinue(code: number, tips: string, onDeclined?: () => void): boolean {
  const match = currentMatch();
  if (code !== ErrorCode.ConfirmContinue || !match?.matchId || !match.server_id) return false;
  const okBtnCallback = () => sdkconst.gameSystem.reqContinueGame(match.matchId, match.server_id, true);
  openWindow('tipWindow.prefab', { tips, okBtnCallback, closeBtnCallback: onDeclined, spends: true });
  return true;
}
