import type { Sample } from '../framework/ui/Sample';
import { toRewards } from './rewards';

export default { data: { rewards: toRewards({ 1000: 12_000, 1001: 10, 3001: 1 }) } } satisfies Sample;
