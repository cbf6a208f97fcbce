import { sdkconst } from '../sdkconst';

/** Whether the player is in the hall, neither at a table nor on the way in. */
export const isInHall = (): boolean => sdkconst.sceneManager.getCurSceneData()?.getName() === 'hallScene.prefab';

/** What a table leads to together with the hall: many go from there to the next table, and see nothing else of the hall. */
export const HALL_PAGES = ['matchview.prefab'];
