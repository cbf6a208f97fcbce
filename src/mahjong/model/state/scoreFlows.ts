import { MahjongDef } from '../def/MahjongDef';
import { FLOWER_PIG } from '../def/TableNumbers';
import { owedFor } from '../games/payment';
import { getScoreBase } from '../scoreBase';
import type { MahjongData } from './MahjongData';
import { NOT_READY, NOT_WON } from './MahjongPlayerInfo';
import type { HuData, ScoreChangeAnswer, ScoreFlowRecord } from './records';

const { FLOW_TYPE_HU, FLOW_TYPE_CHAJIAO } = MahjongDef;

/** Puts a score change into the lists of the seats it concerns, and keeps which fan the result shows for them. */
export function recordFlows(table: MahjongData, answer: ScoreChangeAnswer): void {
  const winsOf: FlowsOf = answer.score_reason === FLOW_TYPE_HU ? winFlows(table, answer) : () => [];
  const plainOf = otherFlows(table, answer);
  for (const player of table.playerInfoMap) {
    const wins = winsOf(player.seat);
    // a win of which the server tells no more has moved money, too
    const flows = wins.length > 0 ? wins : plainOf(player.seat);
    for (const flow of addedUp(flows, answer.scores[player.seat])) {
      const { score_reason: reason, score, hu_info } = flow;
      player.addFlow(flow);
      if (reason === FLOW_TYPE_HU && score > 0 && hu_info) {
        player.setFanType(table.getResultShowFantype(player.getFanType(), hu_info.hu_types));
      }
      if (reason === FLOW_TYPE_CHAJIAO && score < 0 && player.getFanType() === NOT_WON) {
        player.setFanType(isFlowerPig(hu_info) ? FLOWER_PIG : NOT_READY);
      }
    }
  }
}

export const isFlowerPig = (win?: HuData): boolean => win?.hu_types.includes(FLOWER_PIG) ?? false;

type FlowsOf = (seat: number) => ScoreFlowRecord[];

const entryOf = ({ score_reason, tile, pao_seat, hu_data }: ScoreChangeAnswer) => ({
  score_reason,
  tile,
  pao_seat,
  ismultpao: hu_data.length > 0,
});

/** A seat's entries make up what its coins did, also where the others got more than it had or less than it gave. */
function addedUp(flows: ScoreFlowRecord[], change: number): ScoreFlowRecord[] {
  const sumOf = (scores: number[]) => scores.reduce((sum, score) => sum + score, 0);
  const told = flows.map(({ score }) => score);
  const sum = sumOf(told);
  if (sum === change || flows.length === 0) return flows;
  const scores = told.map(score => Math.trunc((score * change) / sum));
  scores[0] += change - sumOf(scores);
  return flows.map((flow, i) => ({ ...flow, score: scores[i] }));
}

/** One entry a seat, with everybody on the other end. */
function otherFlows(table: MahjongData, answer: ScoreChangeAnswer): FlowsOf {
  const { scores, hu_data } = answer;
  return seat => {
    const score = scores[seat];
    if (!score) return [];
    const others = scores.flatMap((change, other) => (change * score < 0 ? [other] : []));
    const hu_info = hu_data.find(mark => mark.seat === seat || (score > 0 && isFlowerPig(mark)));
    return [{ ...entryOf(answer), score, side: others.map(other => table.getSideBySeat(other)), hu_info, terms: [] }];
  };
}

interface Payment {
  payer: number;
  win: HuData;
  score: number;
}

/** Who pays finds each winner apart, and a winner those who pay for other reasons than the others. */
function winFlows(table: MahjongData, answer: ScoreChangeAnswer): FlowsOf {
  const payments = paymentsOf(table, answer)
    .filter(({ score }) => score > 0)
    .map(payment => ({ ...payment, terms: termsOf(table, payment, answer.pao_seat) }));
  return seat => {
    const paid = payments.filter(({ payer }) => payer === seat);
    const losses = paid.map(({ win, score, terms }) => ({ score: -score, side: [table.getSideBySeat(win.seat)], hu_info: win, terms }));
    const received = payments.filter(({ win }) => win.seat === seat);
    const gains = [...new Set(received.map(({ terms }) => String(terms)))].map(reasons => {
      const alike = received.filter(({ terms }) => String(terms) === reasons);
      const score = alike.reduce((sum, payment) => sum + payment.score, 0);
      return { score, side: alike.map(({ payer }) => table.getSideBySeat(payer)), hu_info: alike[0].win, terms: alike[0].terms };
    });
    return [...losses, ...gains].map(flow => ({ ...entryOf(answer), ...flow }));
  };
}

/** Only what the money bears out, since servers may count otherwise, or what somebody owed who has nothing left. */
function termsOf(table: MahjongData, { payer, win, score }: Payment, paoSeat: number): string[] {
  const owed = table.getOwed(win, payer, paoSeat);
  const hasPaidAll = table.getPlayerInfo(payer)?.getScore() === 0;
  if (score !== owed * getScoreBase() && !hasPaidAll) return [];
  const times = table.getTimes(win, payer, paoSeat);
  const words = times.map(([reason, factor]) => `${reason}×${factor}`);
  return owed < owedFor(win.multi, times) ? [...words, `封顶${owed}倍`] : words;
}

function paymentsOf(table: MahjongData, { scores, hu_data, pao_seat }: ScoreChangeAnswer): Payment[] {
  const wins = hu_data.filter(({ seat }) => scores[seat] > 0);
  if (wins.length === 0) return [];
  const payers = scores.flatMap((score, seat) => (score < 0 ? [seat] : []));
  if (payers.length === 1) return wins.map(win => ({ payer: payers[0], win, score: scores[win.seat] }));
  // several pay several winners: each shares out what he has, the first winner gets what can't be divided
  return payers.flatMap(payer => {
    // the plainest win may count as nothing
    const owed = wins.map(win => table.getOwed({ ...win, multi: win.multi || 1 }, payer, pao_seat));
    const whole = owed.reduce((sum, multi) => sum + multi, 0);
    const shares = owed.map(multi => Math.floor((-scores[payer] * multi) / whole));
    shares[0] -= scores[payer] + shares.reduce((sum, share) => sum + share, 0);
    return wins.map((win, i) => ({ payer, win, score: shares[i] }));
  });
}
