import type { Sample } from '../../../framework/ui/Sample';
import { tileId } from '../../model/def/MahjongDef';
import { ScoreReason } from '../../model/def/TableNumbers';
import { shownTable } from '../../model/testing/shownTable';

const HAND = Array.from({ length: 14 }, (_, i) => tileId(i % 3, i % 9));

export default {
  prepare() {
    const { say } = shownTable(HAND);
    const win = { seat: 0, gen: 0, multi: 8, hu_types: [23, 1], tiles: [] };
    say('pbmj.MJScoreChangeAck', { score_reason: ScoreReason.EXPOSED_KONG, scores: [-4000, 4000, 0, 0], tile: 17, pao_seat: 0 });
    say('pbmj.MJScoreChangeAck', { score_reason: ScoreReason.WIN, scores: [16000, -16000, 0, 0], tile: 17, pao_seat: 1, hu_data: [win] });
    say('pbmj.MJScoreChangeAck', {
      score_reason: ScoreReason.CONCEALED_KONG,
      scores: [12000, -4000, -4000, -4000],
      tile: 17,
      pao_seat: -1,
    });
  },
} satisfies Sample;
