import type { Sample } from '../../framework/ui/Sample';
import { sampleHand } from '../testing/sampleHand';

export default {
  prepare: () => sampleHand(),
  states: {
    won: { prepare: () => sampleHand({ bonus: { bonus_type: 'rank', cond: 1, bonus: { 1000: 3000, 1001: 2 } } }) },
    last: { prepare: () => sampleHand({ bonus: { bonus_type: 'rank', cond: 4, bonus: {} } }) },
  },
} satisfies Sample;
