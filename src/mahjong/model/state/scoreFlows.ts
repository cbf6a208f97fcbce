import { MahjongDef } from '../def/MahjongDef';
import type { MahjongData } from './MahjongData';
import { NOT_READY, NOT_WON } from './MahjongPlayerInfo';
import type { HuData, ScoreChangeAnswer, ScoreFlowRecord } from './records';

const { FLOW_TYPE_HU, FLOW_TYPE_CHAJIAO } = MahjongDef;

/** Puts a score change into the lists of the seats it concerns, and keeps which fan the result shows for them. */
export function recordFlows(table: MahjongData, answer: ScoreChangeAnswer): void {
  for (const player of table.playerInfoMap) {
    for (const flow of flowsOf(player.seat, answer, seat => table.getSideBySeat(seat))) {
      const { score_reason: reason, score, hu_info } = flow;
      player.addFlow(flow);
      if (reason === FLOW_TYPE_HU && score > 0 && hu_info) {
        player.setFanType(table.getResultShowFantype(player.getFanType(), hu_info.hu_types));
      }
      if (reason === FLOW_TYPE_CHAJIAO && score < 0 && player.getFanType() === NOT_WON) player.setFanType(NOT_READY);
    }
  }
}

/** The entries that a score change leaves in one seat's list: one, but a seat that dealt in and pays alone pays each winner apart. */
function flowsOf(seat: number, answer: ScoreChangeAnswer, sideOf: (seat: number) => number): ScoreFlowRecord[] {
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
  if (score_reason !== FLOW_TYPE_HU) return [entry(others)];
  if (pao_seat === -1) return [entry(others, hu_data[0])];
  const paysAlone = scores.filter(score => score < 0).length === 1;
  if (!paysAlone) return [entry(others, isWinner ? hu_data.find(win => win.seat === seat) : hu_data[0])];
  if (seat === pao_seat) return hu_data.map(win => entry([sideOf(win.seat)], win, -scores[win.seat]));
  const own = hu_data.find(win => win.seat === seat);
  return own ? [entry([sideOf(pao_seat)], own)] : [];
}
