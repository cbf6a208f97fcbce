import { MatchInfo } from './MatchInfo';
import { type StageInfo, StageResult } from './StageResult';

declare module '../../framework/sdkconst' {
  interface Services {
    userMatch: UserMatch;
  }
}

export interface StartMatchRecord {
  matchid: number;
  ticket?: unknown;
  productid: number;
  tourneyid: number;
}

/** The match the player is entering and the one he plays. */
export class UserMatch {
  /** The match being played; afterwards still the last one. */
  matchinfo: MatchInfo | null = null;
  /** The match the server last sent the player to. */
  startMatchinfo: MatchInfo | null = null;
  stageResult: StageResult | null = null;
  private readonly startMatches = new Map<number, MatchInfo>();

  isCurMatch(matchId: number | string): boolean {
    return this.matchinfo !== null && Number(this.matchinfo.matchId) === Number(matchId);
  }

  storeStartMatchinfo(record: StartMatchRecord): void {
    const info = new MatchInfo();
    info.matchId = record.matchid;
    info.ticket = record.ticket;
    info.productId = record.productid;
    info.tounrneyId = record.tourneyid;
    this.startMatchinfo = info;
    this.saveStartMatchinfoMap(info);
  }

  saveStartMatchinfoMap(info: MatchInfo): void {
    this.startMatches.set(info.matchId, info);
  }

  getStartMatchinfoMap(matchId: number): MatchInfo | undefined {
    return this.startMatches.get(matchId);
  }

  ensureStageResult(): StageResult {
    return (this.stageResult ??= new StageResult());
  }

  applyStartStageInfo(stageInfo?: StageInfo | null): void {
    const stage = this.ensureStageResult();
    if (stageInfo) stage.stage_info = stageInfo;
  }

  applyStageResultAck(answer?: { stage_info?: StageInfo | null } | null): void {
    if (answer) this.applyStartStageInfo(answer.stage_info);
  }
}
