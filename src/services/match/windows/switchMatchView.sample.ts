import type { Sample } from '../../../framework/ui/Sample';

export default { data: { type: 2, matchInfo: { gameTypeString: 'mjsc' } } } satisfies Sample;
