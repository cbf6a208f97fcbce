import { ScoreReason } from '../def/TableNumbers';
import type { MahjongData } from './MahjongData';
import type { ScoreFlowRecord } from './records';
import { isFlowerPig } from './scoreFlows';

/** What money came for, and what it went for, in all games. */
const NAMES: Record<number, [gained: string, lost: string]> = {
  [ScoreReason.REFUND]: ['退雨', '退雨'],
  [ScoreReason.READY_CHECK]: ['查叫', '未听'],
  [ScoreReason.TRANSFER]: ['呼叫转移', '呼叫转移'],
};
const FLOWER_PIG_NAMES = ['查花猪', '花猪'];

/** An entry of a seat's score list in words. */
export function flowName(flow: ScoreFlowRecord, table: MahjongData, seat = table.selfSeat): string {
  const isGain = flow.score > 0;
  if (isFlowerPig(flow.hu_info)) return FLOWER_PIG_NAMES[isGain ? 0 : 1];
  if (flow.score_reason !== ScoreReason.WIN) {
    const names = table.look.kongMoney[flow.score_reason] ?? NAMES[flow.score_reason];
    return names?.[isGain ? 0 : 1] ?? '其他';
  }
  if (isGain) return flow.pao_seat === -1 ? '自摸' : '胡牌';
  if (flow.pao_seat === -1) return '被自摸';
  return flow.pao_seat === seat ? '点炮' : '别家点炮';
}

/** What the entry's name says already. */
const PLAIN = ['点炮胡', '自摸胡', '点炮', '自摸', '花猪'];

/** What `winFans` tells in one text. */
export const flowFans = (flow: ScoreFlowRecord, table: MahjongData): string => winFans(flow, table).join(' ');

/** The fans behind a win, its multiple, and what else multiplies it; none for anything else. */
export function winFans({ hu_info: win, terms }: ScoreFlowRecord, table: MahjongData): string[] {
  if (!win) return [];
  const fans = table
    .getHuDesc(win)
    .split(',')
    .filter(name => !PLAIN.includes(name));
  return [...fans, win.multi > 0 ? `${win.multi}倍` : '', ...terms].filter(Boolean);
}
