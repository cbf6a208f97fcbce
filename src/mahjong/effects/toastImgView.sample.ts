import type { Sample } from '../../framework/ui/Sample';

export default { data: { img: 'common_tips_02.png', delay: 20 } } satisfies Sample;
