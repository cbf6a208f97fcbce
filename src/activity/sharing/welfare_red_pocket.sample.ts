import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

const at = (status: number) => ({ prepare: () => answerPanels({ [ActivityId.SHARE_RED_PACKET]: { status, shared: status > 0 } }) });

export default { ...at(0), states: { shared: at(1), opened: at(2) } } satisfies Sample;
