import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

const packages = [10_000, 40_000, 120_000].map((coins, i) => ({ id: i + 1, purchased: i === 2, vals: { 1000: coins } }));

export default { prepare: () => answerPanels({ [ActivityId.SPECIAL_GIFTPACK]: { packages } }) } satisfies Sample;
