import type { Sample } from '../framework/ui/Sample';

export default { data: { count: 1250 } } satisfies Sample;
