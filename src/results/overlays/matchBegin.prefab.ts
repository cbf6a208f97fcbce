import { comp, node, part, Skeleton } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { screen, view } from '../../framework/ui/view';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';

/** The table waits for the words: after this time they go, whatever has become of the animation. */
const LONGEST_MS = 3000;

const tree = () => screen([part(Skeleton, node('spine', { y: 20, comps: [comp(Skeleton, { file: 'mj_bisaikaishi.json' })] }))]);

/** Opens a coin match. Calls back once, when the words have landed: the table is dealt while they fade. */
export class MatchBeginAnim extends BaseView<typeof tree, { callback?: () => void } | void> {
  private hasLanded = false;

  override show(): void {
    const { spine } = this.parts;
    this.hasLanded = false;
    MahjongSoundProxy.Instance.playEffectByName('match_begin.mp3');
    spine.listeners.event = () => this.land();
    spine.listeners.complete = () => this.hide();
    sdkconst.timer.once(LONGEST_MS, this, this.hide);
    if (!spine.setAnimation(0, 'animation', false)) this.hide();
  }

  /** Whoever closed it, nobody must wait any longer. */
  override onDisable(): void {
    super.onDisable();
    this.land();
  }

  private land(): void {
    if (this.hasLanded) return;
    this.hasLanded = true;
    this._data?.callback?.();
  }
}

export default view('matchBegin', MatchBeginAnim, tree);
