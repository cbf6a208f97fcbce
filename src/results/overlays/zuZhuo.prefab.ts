import { comp, Component, node } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { panel, picture } from '../../framework/ui/kit';
import { fadeIn } from '../../framework/ui/transitions';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';

const HOP_SECONDS = 1.2;

/** Its children hop one after another. */
class Hopping extends Component {
  private time = 0;

  override update(dt: number): void {
    this.time += dt;
    this.node.children.forEach((child, i) => {
      const turn = ((this.time / HOP_SECONDS + 1 - i * 0.16) % 1) * 2;
      child.y = turn < 1 ? 16 * Math.sin(turn * Math.PI) : 0;
    });
  }
}

const dot = <const N extends string>(name: N) => picture(name, 'zuzhuo_dot.png');

const tree = () =>
  screen([
    node('img_label', { y: 20 }, [
      panel('ground', { size: [470, 150] }),
      picture('caption', 'zuzhuo_loading_txt.png', { y: 22 }),
      row('dots', { y: -36, gap: 12, comps: [comp(Hopping)] }, [dot('dot1'), dot('dot2'), dot('dot3')]),
    ]),
  ]);

/** Tells that the server puts a table together. What lies below stays within reach. */
export class ZuZhuoView extends BaseView<typeof tree, void> {
  /** A notice that comes after the hand has begun goes at once. */
  override show(): void {
    const { matchinfo, startMatchinfo } = sdkconst.userMatch;
    const isWaiting = !matchinfo?.isPlaying || matchinfo._keepZuZhuo || startMatchinfo?._keepZuZhuo;
    if (isWaiting) fadeIn(this.parts.img_label);
    else this.hide();
  }
}

export default view('zuZhuo', ZuZhuoView, tree);
