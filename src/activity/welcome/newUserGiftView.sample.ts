import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

export default {
  prepare: () => answerPanels({ [ActivityId.NEW_USER_GIFT]: { claimed: false, rewards: { 1000: 1000 }, deco_days: 1 } }),
} satisfies Sample;
