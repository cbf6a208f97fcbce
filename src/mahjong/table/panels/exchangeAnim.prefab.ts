import { node, part, seal, comp } from '../../../engine';
import { Spine } from '../../../framework/spine/Spine';
import { sprite } from '../../../framework/ui/kit';
import { view } from '../../../framework/ui/view';
import { project } from '../tableGeometry';
import { MahjongExchangeAnim } from './MahjongExchangeAnim';
import { smallTile } from './SmallTile';

const RECEIVED_TILE = 74;
const received = <const N extends string>(name: N) => smallTile(name, RECEIVED_TILE, { active: false });

/** Stacks of covered tiles before the players, the arrows between them, and the tiles that the user gets. */
export const tree = () =>
  node('exchangeAnim', { y: project([0, 0, 0]).y }, [
    seal(part(Spine, node('exchangeAnimNode', { active: false, comps: [comp(Spine)] }))),
    sprite('stack0', {}, { active: false }),
    sprite('stack1', {}, { active: false }),
    sprite('stack2', {}, { active: false }),
    sprite('stack3', {}, { active: false }),
    node('exchangedTiles', { y: -125 }, [received('slot0'), received('slot1'), received('slot2'), received('slot3'), received('slot4')]),
  ]);

export default view('exchangeAnim', MahjongExchangeAnim, tree);
