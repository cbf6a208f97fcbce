import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

const panel = { target: 12_000, progress: 7200, can_purchase: false, current_package: 1 };

export default { prepare: () => answerPanels({ [ActivityId.PIGGY_BANK]: panel }) } satisfies Sample;
