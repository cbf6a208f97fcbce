import { comp, node, part } from '../../../engine';
import { BaseView } from '../../../framework/ui/BaseView';
import { Spine, SPINE_EVENTS } from '../../../framework/spine/Spine';
import { view } from '../../../framework/ui/view';

export const tree = () => node('dealerview', { size: [1280, 720] }, [part(Spine, node('spine_dealer', { y: -60, comps: [comp(Spine)] }))]);

/** Tells the player that he deals. */
class DealerView extends BaseView<typeof tree, void> {
  override show(): void {
    const { spine_dealer } = this.parts;
    const close = () => this.hide();
    spine_dealer.on(SPINE_EVENTS.COMPLETE, close);
    spine_dealer.playAnimation('dealer.json', 'animation', false, close);
  }
}

export default view('dealerview', DealerView, tree);
