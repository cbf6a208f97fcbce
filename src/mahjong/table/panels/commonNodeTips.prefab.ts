import { node, tween } from '../../../engine';
import { picture, text } from '../../../framework/ui/kit';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseView } from '../../../framework/ui/BaseView';
import { fontSize, motion, palette } from '../../../framework/ui/palette';
import { UILayerType } from '../../../framework/ui/UIEnum';
import { view } from '../../../framework/ui/view';

/** How long a tip stays, in ms. */
const STAYS = 2500;

export interface NodeTip {
  tips: string;
  worldX: number;
  worldY: number;
  offsetX: number;
  offsetY: number;
}

export const tree = () =>
  node('commonNodeTips', { size: [1280, 720] }, [
    picture('bubble', 'chat_bubble.png', { size: [120, 64], anchor: [0.25, 0] }, [
      text('lb_tips', '', { fontSize: fontSize.body, color: palette.ink, y: 37 }),
    ]),
  ]);

/** A short word beside something on the screen. */
class CommonNodeTipsView extends BaseView<typeof tree, NodeTip> {
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_3;
  }

  override show({ tips, worldX, worldY, offsetX, offsetY }: NodeTip): void {
    const { bubble, lb_tips } = this.parts;
    const { x, y } = this.node.convertToNodeSpaceAR({ x: worldX, y: worldY });
    lb_tips.string = tips;
    bubble.node.width = lb_tips.node.width + 44;
    lb_tips.node.x = bubble.node.width / 4;
    bubble.node.setPosition(x + offsetX, y + offsetY);
    bubble.node.scale = 0.6;
    tween(bubble.node).to(motion.normal, { scale: 1 }, { easing: 'backOut' }).start();
    sdkconst.timer.once(STAYS, this, this.hide);
  }
}

export default view('commonNodeTips', CommonNodeTipsView, tree);
