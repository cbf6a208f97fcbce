import type { Sample } from '../../framework/ui/Sample';
import { sampleRoom } from '../../results/testing/sampleTable';

export default { prepare: () => void sampleRoom({ hands: 3 }) } satisfies Sample;
