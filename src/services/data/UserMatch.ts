import { sdkconst } from '../../framework/sdkconst';
import type { Answers } from '../../network/def/answers';
import { MatchInfo } from './MatchInfo';
import { type StageInfo, StageResult } from './StageResult';

type StageOver = Answers['cproto.StageOverAck'];

declare module '../../framework/sdkconst' {
  interface Services {
    userMatch: UserMatch;
  }
}

/** The match being played, or the one the player was sent to. */
export const currentMatch = (): MatchInfo | null => sdkconst.userMatch.matchinfo ?? sdkconst.userMatch.startMatchinfo;

/** The match that the open table belongs to, whether a hand has begun there or not; the one played before it may still be there. */
export const matchAtTable = (): MatchInfo | null => sdkconst.userMatch.startMatchinfo ?? sdkconst.userMatch.matchinfo;

/** The match the player is entering and the one he plays. */
export class UserMatch {
  /** The match being played; afterwards still the last one. */
  matchinfo: MatchInfo | null = null;
  /** The match the server last sent the player to. */
  startMatchinfo: MatchInfo | null = null;
  stageResult: StageResult | null = null;
  /** How his last tournament has ended, until he has read it. */
  diploma: StageOver | null = null;
  /** The one that he has read, until he signs up again: the next may say the same. */
  readDiploma = '';

  /** The player is in this match, or was in it last. */
  isCurMatch(matchId: number | string): boolean {
    return this.matchinfo?.matchId === Number(matchId);
  }

  /** After a new sign-in the server tells it once more, also to who has only been away to show it to his friends. */
  takeDiploma(diploma: StageOver): void {
    if (JSON.stringify(diploma) !== this.readDiploma) this.diploma = diploma;
  }

  putDiplomaAway(diploma: Partial<StageOver>): void {
    this.readDiploma = JSON.stringify(diploma);
    this.diploma = null;
  }

  forgetDiplomas(): void {
    this.diploma = null;
    this.readDiploma = '';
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
