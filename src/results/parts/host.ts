import { comp, Component, part, seal, Skeleton, node, type Tree } from '../../engine';
import type { NodeProps } from '../../framework/ui/kit';

export type Mood = 'win' | 'loss' | 'broke';

/** The host feels with whoever reads a result. It stands on its node's place. */
export class Host extends Component {
  private felt: Mood | '' = '';

  set mood(mood: Mood) {
    if (mood === this.felt) return;
    this.felt = mood;
    const skeleton = this.getComponent(Skeleton)!;
    const idle = `${mood}_idle`;
    // what comes later than the window begins with it
    skeleton.defaultAnimation = idle;
    if (!skeleton.skeletonData) return;
    // nothing is to be mixed with what it hasn't shown yet
    skeleton.clearTracks();
    skeleton.setToSetupPose();
    skeleton.setAnimation(0, mood);
    skeleton.addAnimation(0, idle, true);
  }
}

export const host = <const N extends string>(name: N, mood: Mood, props: NodeProps = {}): Tree<N, Host, never> => {
  const recipe = [comp(Skeleton, { defaultAnimation: `${mood}_idle`, file: 'result_host.json' }), comp(Host)];
  return seal(part(Host, node(name, { ...props, comps: [...recipe, ...(props.comps ?? [])] })));
};

/** Light behind a result; with something to celebrate paper falls through it. */
export const lights = <const N extends string>(
  name: N,
  shine: 'win' | 'podium' | 'loss',
  props: NodeProps = {},
): Tree<N, Skeleton, never> =>
  part(Skeleton, node(name, { ...props, comps: [comp(Skeleton, { defaultAnimation: shine, file: 'result_lights.json' })] }));

/** Changes how they shine. */
export function shine(of: Skeleton, animation: 'win' | 'loss'): void {
  of.defaultAnimation = animation;
  if (of.skeletonData && of.animation !== animation) of.setAnimation(0, animation, true);
}
