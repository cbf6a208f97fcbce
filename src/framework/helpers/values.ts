import { safeString } from './texts';

/** "null", the kind of a plain value, or an object's class in lower case. */
export const getType = (value: unknown): string =>
  typeof value === 'object' ? Object.prototype.toString.call(value).slice(8, -1).toLowerCase() : typeof value;

export const isEmptyObject = (value: unknown): boolean => getType(value) === 'object' && Object.keys(value as object).length === 0;

/** A copy whose texts are safe; the value itself where that fails. */
export function safeObject<T>(value: T): T {
  try {
    return JSON.parse(safeString(JSON.stringify(value))) as T;
  } catch (error) {
    console.error('Inject.safeObject err', error);
    return value;
  }
}

/** An object without inherited keys; of equal ones the last counts. */
export const strkeyMapToObj = <T>(pairs: Iterable<readonly [string, T]>): Record<string, T> =>
  Object.assign(Object.create(null), Object.fromEntries(pairs));

export const strkeyMapToJson = (pairs: Iterable<readonly [string, unknown]>): string => JSON.stringify(strkeyMapToObj(pairs));

export const objToStrkeyMap = <T>(object: Record<string, T>): Map<string, T> => new Map(Object.entries(object));

/** Empty for a text that is no JSON. */
export function jsonToStrkeyMap(json: string): Map<string, unknown> {
  try {
    return objToStrkeyMap(JSON.parse(json));
  } catch (error) {
    console.warn('jsonToStrkeyMap:', error);
    return new Map();
  }
}
