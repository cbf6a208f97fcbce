import type { Sample } from '../../framework/ui/Sample';
import { sampleHand } from '../testing/sampleHand';
import { loseAll } from '../testing/sampleTable';

export default {
  prepare: () => {
    sampleHand();
    loseAll();
  },
} satisfies Sample;
