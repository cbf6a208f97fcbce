import type { Sample } from '../../framework/ui/Sample';
import { sampleRoom } from '../testing/sampleTable';

export default { prepare: () => void sampleRoom() } satisfies Sample;
