import { getStageRound, type StageInfo } from '../../services/data/StageResult';
import { Standing } from '../../services/def/Standing';

/** What comes next for a player between two tables. */
export function outlook(stage: StageInfo | null | undefined): string {
  if (!stage) return '请稍候，正在等待其他牌桌';
  const { rank, result, round, rounds, remain_tables } = stage;
  if (result === Standing.ADVANCES) {
    if (round + 1 >= rounds.length) return '恭喜晋级，请稍候';
    const next = `第 ${round + 2} 轮`;
    // who has a bye waits for a whole hand of the others
    return remain_tables > 0 ? `您已晋级，等其他 ${remain_tables} 桌打完这一局，${next}就开始` : `恭喜晋级，${next}马上开始`;
  }
  if (result === Standing.OUT) return '本次比赛到此为止，成绩马上出来';
  if (result === Standing.BYE) return '本轮轮空，下一轮再上场';
  if (result === Standing.ENDED) return '比赛结束，正在计算名次';
  if (result === Standing.NEXT_TABLE) return '本轮还没有结束，正在安排下一桌';
  const places = getStageRound(stage)?.count ?? 0;
  if (!places) return '请稍候，正在等待其他牌桌';
  if (!rank) return `前 ${places} 名晋级，等其他牌桌打完见分晓`;
  const standing = rank > places ? `还差 ${rank - places} 名` : '目前在晋级名次内';
  return `前 ${places} 名晋级，您${standing}，等其他牌桌打完见分晓`;
}
