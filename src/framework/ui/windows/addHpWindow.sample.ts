import type { Sample } from '../Sample';

export default { depsList: ['addHpItem.prefab'] } satisfies Sample;
