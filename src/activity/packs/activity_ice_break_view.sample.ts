import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

const packages = [{ id: 1, purchased: false, vals: { 1000: 10_000, 1001: 10 } }];

export default { prepare: () => answerPanels({ [ActivityId.ICE_BREAKER]: { packages } }) } satisfies Sample;
