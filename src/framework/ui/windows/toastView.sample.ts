import type { Sample } from '../Sample';

export default { data: { tips: '请输入账号', delay: 60 } } satisfies Sample;
