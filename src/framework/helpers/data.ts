import { MatchType } from '../../services/def/GameDef';

/** The kind of a plain value, or an object's class in lower case. */
export function getType(value: unknown): string {
  if (value === null) return 'null';
  return typeof value === 'object' ? Object.prototype.toString.call(value).slice(8, -1).toLowerCase() : typeof value;
}

export const isEmptyObject = (value: unknown): boolean => getType(value) === 'object' && Object.keys(value as object).length === 0;

export const isTournamentMatchType = (matchType: MatchType): boolean =>
  matchType === MatchType.SCHEDULE || matchType === MatchType.BUS || matchType === MatchType.DIY;
