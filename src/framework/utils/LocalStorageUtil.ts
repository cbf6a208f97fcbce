import { sdkconst } from '../sdkconst';
import { StorageUtil } from './StorageUtil';

const keyOf = (key: string) => `${key}_${sdkconst.userinfo.userId}`;

/** Local storage of each player's own, on a device that several share. Values come back as text. */
export const LocalStorageUtil = {
  keyOf,
  getWithUID: <T>(key: string, fallback: T): string | T => StorageUtil.getLocalData(keyOf(key), fallback),
  setWithUID: (key: string, value: string | number | boolean): void => StorageUtil.setLocalData(keyOf(key), value),
};
