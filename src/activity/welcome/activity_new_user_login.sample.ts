import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels, offerVideos } from '../testing/answers';

const prepare = () => answerPanels({ [ActivityId.NEW_USER_LOGIN]: { day: 2, claimed: false, rewards: { 1000: 400 } } });

export default {
  prepare,
  states: {
    double: {
      prepare() {
        offerVideos();
        prepare();
      },
    },
  },
} satisfies Sample;
