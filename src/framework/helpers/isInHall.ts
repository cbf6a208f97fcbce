import { sdkconst } from '../sdkconst';

/** Whether the player is in the hall, neither at a table nor on the way in. */
export const isInHall = (): boolean => sdkconst.sceneManager.getCurSceneData()?.getName() === 'hallScene.prefab';

/** Lie over the hall and belong to it: many go from table to table by the match list, and see nothing else of the hall. */
export const HALL_PAGES = ['matchview.prefab'];
