import { sdkconst } from '../sdkconst';
import { ZORV_COMMON_UI } from '../ui/UIEnum';

/** Whether the player is in the hall, neither at a table nor on the way in. */
export const isInHall = (): boolean =>
  sdkconst.sceneManager.getCurSceneData()?.getName() === sdkconst.uiSystem.getCommonUIName(ZORV_COMMON_UI.UI_HallScene);
