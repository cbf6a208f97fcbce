import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels, offerVideos } from '../testing/answers';

const prizes: [id: number, count: number][] = [[2000, 1], [1001, 30], [1001, 15], [1001, 10], [1000, 88], [1000, 68], [1000, 38], [1000, 18]]; // prettier-ignore
const cells = prizes.map(([id, count]) => ({ items: { [id]: count } }));
const winners = ['阿榕', '清风徐来', '小河', '麻将老王', '豆豆', '今天不加班'];

const at = (cur_count: number, match_rem: number, video_rem: number) => ({
  prepare() {
    if (match_rem && !video_rem) offerVideos();
    const prize_records = winners.map((nickname, i) => ({ nickname, ...cells[i + 1]! }));
    answerPanels({ [ActivityId.LUCKY_WHEEL]: { wheel: cells, prize_records, goal: 5, cur_count, match_rem, video_rem } });
  },
});

export default { ...at(5, 0, 0), states: { early: at(3, 0, 0), again: at(6, 1, 0), done: at(9, 1, 1) } } satisfies Sample;
