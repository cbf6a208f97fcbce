import { host } from '../../host';
import { ask } from '../../host/minigame/ask';
import { StorageUtil } from '../utils/StorageUtil';
import { showToast } from './toast';

const ASKED_FOR_VOICE = 'AUTHORIZATION_PROMPT_FRIEND_VOICE';

type Scope = 'scope.userInfo' | 'scope.record';

/** Whether the player of a mini-game has allowed something. Rejects where the platform doesn't tell. */
export async function isAllowed(scope: Scope): Promise<boolean> {
  const { authSetting } = await ask<{ authSetting: Record<string, boolean | undefined> }>(callbacks =>
    host.miniGame!.getSetting!(callbacks),
  );
  return authSetting[scope] === true;
}

/** Rejects when the player refuses. */
const authorize = (scope: Scope): Promise<unknown> => ask(callbacks => host.miniGame!.authorize!({ scope, ...callbacks }));

/** May the game know the player's name and picture? Only a mini-game has to ask. */
export async function autoAuthorize(onOk?: () => void, onFail?: () => void): Promise<void> {
  try {
    if (host.miniGame && !(await isAllowed('scope.userInfo'))) await authorize('scope.userInfo');
  } catch {
    return onFail?.();
  }
  onOk?.();
}

/** May the game hear the player? Where he hasn't allowed it yet, a mini-game asks him from the second time on, and then runs `onDone`. */
export async function checkRecord(onGranted?: () => void, onDone?: () => void): Promise<void> {
  const isGranted = !host.miniGame || (await isAllowed('scope.record').catch(() => null));
  if (isGranted) return onGranted?.();
  if (isGranted === null) showToast('权限获取失败，请重试');
  else if (StorageUtil.getLocalData(ASKED_FOR_VOICE)) {
    await authorize('scope.record').then(
      () => showToast('麦克风权限已打开，请开始语音'),
      () => showToast('请打开麦克风权限'),
    );
  } else StorageUtil.setLocalData(ASKED_FOR_VOICE, true);
  onDone?.();
}
