import type { Sample } from '../Sample';

export default { data: { tips: '请检查手机网络' } } satisfies Sample;
