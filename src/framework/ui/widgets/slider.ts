import { comp, part, seal, Slider } from '../../../engine';
import { type NodeProps, picture } from '../kit';

/** A handle on a line from 0 to 1. The part emits 'slide' for the player's own moves. */
export function slider<const N extends string>(name: N, props: NodeProps & { progress?: number } = {}) {
  const { progress = 0, size = [320, 22], ...rest } = props;
  const handle = picture('handle', 'slider_handle.png');
  const comps = [comp(Slider, { handle, progress }), ...(rest.comps ?? [])];
  return seal(part(Slider, picture(name, 'bar_bg.png', { ...rest, size, comps }, [handle])));
}
