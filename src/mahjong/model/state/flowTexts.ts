import { ScoreReason } from '../def/TableNumbers';
import type { MahjongData } from './MahjongData';
import type { ScoreFlowRecord } from './records';

/** What money came for, and what it went for. */
const NAMES: Record<number, [gained: string, lost: string]> = {
  [ScoreReason.CONCEALED_KONG]: ['暗杠', '被暗杠'],
  [ScoreReason.ADDED_KONG]: ['补杠', '被补杠'],
  [ScoreReason.EXPOSED_KONG]: ['直杠', '点杠'],
  [ScoreReason.REFUND]: ['收回杠分', '退还杠分'],
  [ScoreReason.READY_CHECK]: ['查叫', '未听牌'],
  [ScoreReason.TRANSFER]: ['收到杠分', '杠分转移'],
};

/** An entry of a seat's score list in words. */
export function flowName(flow: ScoreFlowRecord, seat: number): string {
  const isGain = flow.score > 0;
  if (flow.score_reason !== ScoreReason.WIN) return NAMES[flow.score_reason]?.[isGain ? 0 : 1] ?? '其他';
  if (isGain) return flow.pao_seat === -1 ? '自摸' : '胡牌';
  if (flow.pao_seat === -1) return '被自摸';
  return flow.pao_seat === seat ? '点炮' : '别家点炮';
}

/** Plain ways of winning, which the entry's name says already. */
const PLAIN = ['点炮胡', '自摸胡', '点炮', '自摸'];

/** The fans behind a win, and how often they multiply it; '' for anything else. */
export function flowFans({ hu_info: win, score }: ScoreFlowRecord, table: MahjongData): string {
  if (!win) return '';
  const fans = table
    .getHuDesc(win)
    .split(',')
    .filter(name => name && !PLAIN.includes(name));
  const more = table.getWinMultiplier(win, score);
  return [...fans, ...(win.multi > 0 ? [`${win.multi}倍`] : []), ...(more ? [more] : [])].join(' ');
}
