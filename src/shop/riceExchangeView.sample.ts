import type { Sample } from '../framework/ui/Sample';

export default { data: { count: 5400 } } satisfies Sample;
