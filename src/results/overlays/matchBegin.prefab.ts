import { comp, node, part, Skeleton } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { screen, view } from '../../framework/ui/view';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';

/** The table waits for the end: after this time it is told, whatever has become of the animation. */
const LONGEST_MS = 3000;

const tree = () => screen([part(Skeleton, node('spine', { y: 20, comps: [comp(Skeleton, { file: 'mj_bisaikaishi.json' })] }))]);

/** Opens a coin match. Calls back once, when the table may go on; the table closes it then. */
export class MatchBeginAnim extends BaseView<typeof tree, { callback?: () => void } | void> {
  private isOver = false;

  override show(): void {
    const { spine } = this.parts;
    this.isOver = false;
    MahjongSoundProxy.Instance.playEffectByName('match_begin.mp3');
    spine.listeners.complete = () => this.end();
    sdkconst.timer.once(LONGEST_MS, this, this.end);
    if (!spine.setAnimation(0, 'animation', false)) this.end();
  }

  /** Closed from outside: nobody must wait any longer. */
  override onDisable(): void {
    super.onDisable();
    delete this.parts.spine.listeners.complete;
    this.end();
  }

  private end(): void {
    if (this.isOver) return;
    this.isOver = true;
    this._data?.callback?.();
  }
}

export default view('matchBegin', MatchBeginAnim, tree);
