import type { Sample } from '../../../framework/ui/Sample';

export default { data: { matchInfo: { gameTypeString: 'mjsc' }, go() {} } } satisfies Sample;
