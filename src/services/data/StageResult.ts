import { Standing } from '../def/Standing';

/** One round of a tournament stage. */
export interface TourneyRound {
  /** "swiss", "fix_score" or "knockout". */
  format: string;
  /** Players who go on after the round. */
  count: number;
  games: number;
}

/** Where the player stands in a tournament stage. */
export interface StageInfo {
  rank: number;
  player_count: number;
  /** Index of the current round. */
  round: number;
  rounds: TourneyRound[];
  group: string;
  result: Standing;
  remain_tables: number;
  win_count: number;
  lose_count: number;
  name: string;
}

export class StageResult {
  stage_info: StageInfo = {
    rank: 0,
    player_count: 0,
    round: 0,
    rounds: [],
    group: '',
    result: Standing.PLAYING,
    remain_tables: 0,
    win_count: 0,
    lose_count: 0,
    name: '',
  };
}

/** The round at the index (the current one when absent), kept within the stage's rounds. */
export function getStageRound(stageInfo: Partial<StageInfo> | null | undefined, index?: number): TourneyRound | null {
  const rounds = stageInfo?.rounds;
  if (!rounds?.length) return null;
  const wanted = index ?? stageInfo?.round ?? 0;
  return rounds[Math.min(Math.max(wanted, 0), rounds.length - 1)];
}

export function getStageFormat(stageInfo: Partial<StageInfo> | null | undefined): string {
  return getStageRound(stageInfo)?.format ?? '';
}

export function getStageDisplayCounts(stageInfo: Partial<StageInfo> | null | undefined): number[] {
  return (stageInfo?.rounds ?? []).map(round => round.count ?? 0);
}
