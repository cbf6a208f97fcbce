import { node, type TouchEvent, tween } from '../../../engine';
import { BaseView } from '../../../framework/ui/BaseView';
import { picture, stretch, text } from '../../../framework/ui/kit';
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
  screen([
    node('beside', { size: [1280, 720], comps: [stretch()] }),
    picture('bubble', 'row_ivory_on.png', { size: [200, 48], anchor: [0.5, 0] }, [text('fans', '', { color: palette.goldInk, y: 24 })]),
  ]);

/** Names the fans of a win that is still to come. */
class TingTipView extends BaseView<typeof tree, TingTip> {
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_3;
  }

  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.beside, 'touch-start', this.onTouch);
  }

  /** Whatever the player touches next is meant, and not the way back to it. */
  private onTouch(touch: TouchEvent): void {
    this.hide();
    touch.passThrough();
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
