import type { Sample } from '../../framework/ui/Sample';
import { sampleStage } from '../testing/sampleTable';

export default {
  prepare: () => sampleStage({ round: 0 }),
  states: {
    pending: { prepare: () => sampleStage({ result: 2, rank: 12_345, round: 2 }) },
    out: { prepare: () => sampleStage({ result: 3, rank: 40, round: 1 }) },
  },
} satisfies Sample;
