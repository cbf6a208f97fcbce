import { MatchType } from '../../services/def/GameDef';

export const isTournamentMatchType = (matchType: MatchType): boolean =>
  matchType === MatchType.SCHEDULE || matchType === MatchType.BUS || matchType === MatchType.DIY;
