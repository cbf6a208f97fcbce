import type { Sample } from '../../framework/ui/Sample';

export default { data: { showAgreeBtn: true, onAgreeCallback: () => console.log('agreed') } } satisfies Sample;
