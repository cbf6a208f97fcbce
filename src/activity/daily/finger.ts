import { pointingHand } from '../../framework/ui/kit';
import { comp, Component, node, part, seal, type Tree, tween } from '../../engine';
import type { NodeProps } from '../../framework/ui/kit';

/** Seconds from one end of its way to the other. */
const STROKE = 0.4;

/** A finger that taps where something can be collected. */
export class Finger extends Component {
  /** How far it moves to either side. */
  reach = 15;

  point(isShown: boolean): void {
    const { node, reach } = this;
    const hand = node.children[0]!;
    node.active = isShown;
    hand.stopAllActions();
    hand.setPosition(0, 0);
    if (!isShown) return;
    const stroke = tween(hand).to(STROKE, { x: -reach, y: reach }).to(STROKE, { x: 0, y: 0 });
    stroke.repeatForever().start();
  }

  override onDisable(): void {
    this.node.children[0]!.stopAllActions();
  }
}

export const finger = <const N extends string>(
  name: N,
  { reach = 15, ...props }: NodeProps & { reach?: number } = {},
): Tree<N, Finger, never> =>
  seal(part(Finger, node(name, { active: false, ...props, comps: [comp(Finger, { reach })] }, [pointingHand('hand')])));
