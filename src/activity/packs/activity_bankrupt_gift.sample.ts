import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

const packages = [20_000, 80_000, 360_000].map((coins, i) => ({ id: i + 1, purchased: i === 0, vals: { 1000: coins } }));

export default {
  prepare: () => answerPanels({ [ActivityId.BANKRUPT_GIFT]: { active: true, packages, remaining_seconds: 5400 } }),
} satisfies Sample;
