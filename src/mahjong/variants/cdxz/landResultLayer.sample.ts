import type { Sample } from '../../../framework/ui/Sample';

export default { play: view => void (view.getChildByName('waysOn')!.active = true) } satisfies Sample;
