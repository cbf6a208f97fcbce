import { comp, node, part, Skeleton } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { screen, view } from '../../framework/ui/view';

const DELAY_MS = 500;

const tree = () => screen([part(Skeleton, node('spine', { y: 20, comps: [comp(Skeleton, { file: 'eff_duijukaishiz.json' })] }))]);

/** Announces a new round of a tournament and goes by itself. */
export class MatchBeginView extends BaseView<typeof tree, void> {
  override get layerIndex(): number {
    return 1000;
  }

  override show(): void {
    this.parts.spine.node.active = false;
    sdkconst.timer.once(DELAY_MS, this, this.play);
  }

  override onDisable(): void {
    super.onDisable();
    delete this.parts.spine.listeners.complete;
  }

  private play(): void {
    const { spine } = this.parts;
    spine.node.active = true;
    spine.listeners.complete = () => this.hide();
    if (!spine.setAnimation(0, 'animation', false)) this.hide();
  }
}

export default view('matchBeginView', MatchBeginView, tree);
