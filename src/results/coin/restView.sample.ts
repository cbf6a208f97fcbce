import type { Sample } from '../../framework/ui/Sample';
import { SAMPLE_MATCH, sampleMatch } from '../testing/sampleTable';

export default { data: { matchid: SAMPLE_MATCH, serverid: 's1' }, prepare: () => void sampleMatch() } satisfies Sample;
