import { MahjongDef } from '../def/MahjongDef';
import type { HuData, ScoreChangeAnswer, ScoreFlowRecord } from './records';

/** The entries that a score change leaves in one seat's list: one, but a seat that dealt in pays each winner apart. */
export function flowsOf(seat: number, answer: ScoreChangeAnswer, sideOf: (seat: number) => number): ScoreFlowRecord[] {
  const { score_reason, scores, tile, pao_seat, hu_data } = answer;
  const entry = (side: number[], hu_info?: HuData, score = scores[seat]): ScoreFlowRecord => ({
    score_reason,
    score,
    tile,
    pao_seat,
    ismultpao: hu_data.length > 0,
    side,
    hu_info,
  });
  if (!scores[seat]) return [];
  const isWinner = scores[seat] > 0;
  const others = scores.flatMap((score, other) => (other !== seat && score !== 0 && score > 0 !== isWinner ? [sideOf(other)] : []));
  if (score_reason !== MahjongDef.FLOW_TYPE_HU) return [entry(others)];
  if (pao_seat === -1) return [entry(others, hu_data[0])];
  if (seat === pao_seat) return hu_data.map(win => entry([sideOf(win.seat)], win, -scores[win.seat]));
  const own = hu_data.find(win => win.seat === seat);
  return own ? [entry([sideOf(pao_seat)], own)] : [];
}
