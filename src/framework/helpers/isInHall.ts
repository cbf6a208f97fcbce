import { sdkconst } from '../sdkconst';

/** Whether the player is in the hall, neither at a table nor on the way in. */
export const isInHall = (): boolean => sdkconst.sceneManager.getCurSceneData()?.getName() === 'hallScene.prefab';
