import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels, offerVideos } from '../testing/answers';

const state = (count: number, left_count: number, next_action: string) => ({
  prepare() {
    if (next_action === 'video') offerVideos();
    answerPanels({ [ActivityId.LUCKY_SIGN]: { count, left_count, next_action } });
  },
});

export default { ...state(0, 3, 'free'), states: { later: state(1, 2, 'video'), done: state(3, 0, '') } } satisfies Sample;
