import { tween } from '../../../engine';
import { BaseView } from '../../../framework/ui/BaseView';
import { dim, panel, text } from '../../../framework/ui/kit';
import { motion, palette } from '../../../framework/ui/palette';
import { UILayerType } from '../../../framework/ui/UIEnum';
import { screen, view } from '../../../framework/ui/view';
import { currentTable } from '../../model/currentTable';

export interface TingTip {
  /** the fans that a win would have */
  fanType: readonly number[];
  /** where the tip points to, in the world */
  pos: { x: number; y: number };
}

const tree = () =>
  screen([dim(1), panel('bubble', { size: [200, 48], anchor: [0.5, 0] }, [text('fans', '', { color: palette.gold, y: 24 })])]);

/** Names the fans of a win that is still to come. */
class TingTipView extends BaseView<typeof tree, TingTip> {
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_3;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.mask, this.hide);
  }

  override show({ fanType, pos }: TingTip): void {
    const { bubble, fans } = this.parts;
    fans.string =
      currentTable()
        ?.getHuDesc({ hu_types: [...fanType] })
        .replaceAll(',', ' · ') || '平胡';
    bubble.node.width = fans.node.width + 40;
    bubble.node.setPosition(this.node.convertToNodeSpaceAR(pos));
    bubble.node.scale = 0.6;
    tween(bubble.node).to(motion.normal, { scale: 1 }, { easing: 'backOut' }).start();
  }
}

export default view('tingTipView', TingTipView, tree);
