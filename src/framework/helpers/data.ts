import { MatchType } from '../../services/def/GameDef';

export const isTournamentMatchType = (matchType: MatchType): boolean =>
  matchType === MatchType.SCHEDULE || matchType === MatchType.BUS || matchType === MatchType.DIY;

/** For who comes back to a table that is gone; his tournament's diploma follows in the hall. */
export const tableOverText = (matchType: MatchType | undefined): string => {
  if (matchType === MatchType.FDTABLE) return '房间已解散，或您的座位已让出';
  return `${matchType !== undefined && isTournamentMatchType(matchType) ? '比赛' : '牌局'}已结束，已返回大厅`;
};
