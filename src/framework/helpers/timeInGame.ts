import { time } from '../timer/ZorvTime';
import { StorageUtil } from '../utils/StorageUtil';

const ENTERED = 'match_gaming_now_time';
/** ms */
const JUST_NOW = 300_000;

/** The player has come to a table, or left it. */
export const noteTimeInGame = (isAtTable: boolean): void => StorageUtil.setLocalData(ENTERED, isAtTable ? time.getCurrentMillis() : 0);

/** Whether he has come to one in the last minutes and not left it: the game may have ended under him. */
export const checkTimeInGame = (): boolean => Math.abs(time.getCurrentMillis() - Number(StorageUtil.getLocalData(ENTERED, 0))) < JUST_NOW;
