import { comp, node, prefab, Skeleton } from '../../engine';
import { Spine } from '../../framework/spine/Spine';

/** What every effect of a skeleton plays on. */
export default prefab('effectSpine', () => node('effectSpine', { comps: [comp(Skeleton), comp(Spine)] }));
