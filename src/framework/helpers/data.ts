import { MatchType } from '../../services/def/GameDef';
import { StringToUint8Array, Uint8ArrayToString } from '../utils/StringUtil';

export function decodeMsg<T = unknown>(bytes: Uint8Array): T | null {
  try {
    return JSON.parse(Uint8ArrayToString(bytes)) as T;
  } catch (error) {
    console.error('msg 解码失败：', error);
    return null;
  }
}

export const encodeMsg = (value: unknown): Uint8Array => StringToUint8Array(JSON.stringify(value));

/** An object without inherited keys; later pairs win. */
export function strkeyMapToObj<T>(pairs: Iterable<readonly [string, T]>): Record<string, T> {
  const object: Record<string, T> = Object.create(null);
  for (const [key, value] of pairs) object[key] = value;
  return object;
}

export const strkeyMapToJson = (pairs: Iterable<readonly [string, unknown]>): string => JSON.stringify(strkeyMapToObj(pairs));

export const objToStrkeyMap = <T>(object: Record<string, T>): Map<string, T> => new Map(Object.entries(object));

export function jsonToStrkeyMap(text: string): Map<string, unknown> {
  try {
    return objToStrkeyMap(JSON.parse(text) as Record<string, unknown>);
  } catch (error) {
    console.warn('[ZorvUtil] no JSON object:', error);
    return new Map();
  }
}

/** The kind of a plain value, or an object's class in lower case. */
export function getType(value: unknown): string {
  if (value === null) return 'null';
  return typeof value === 'object' ? Object.prototype.toString.call(value).slice(8, -1).toLowerCase() : typeof value;
}

export const isEmptyObject = (value: unknown): boolean => getType(value) === 'object' && Object.keys(value as object).length === 0;

export const isTournamentMatchType = (matchType: MatchType): boolean =>
  matchType === MatchType.SCHEDULE || matchType === MatchType.BUS || matchType === MatchType.DIY;
