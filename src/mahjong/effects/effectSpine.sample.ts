/*
 * Sample that plays `dealer.json` on the view's `Spine`, which must exist.
 */
import { Spine } from '../../framework/spine/Spine';
import type { Sample } from '../../framework/ui/Sample';

export default { play: view => view.getComponent(Spine)!.playAnimation('dealer.json', '', true) } satisfies Sample;
