import type { Sample } from '../Sample';

export default { data: { tips: '每天登录都有金币可领' } } satisfies Sample;
