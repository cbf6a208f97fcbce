import type { Node } from '../../../engine';
import { BaseWindow } from '../BaseView';
import { dim, panel, text } from '../kit';
import { UILayerType } from '../UIEnum';
import { screen, view } from '../view';

const tree = () => screen([dim(1), panel('bubble', { size: [360, 80] }, [text('tips', '')])]);

/** A small bubble with an explanation, closed by a tap anywhere. */
class CommonPopTips extends BaseWindow<typeof tree, { tips: string; x?: number; y?: number }> {
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_5;
  }

  protected override get body(): Node {
    return this.parts.bubble.node;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.mask, this.hide);
  }

  override show({ tips, x = 0, y = 0 }: { tips: string; x?: number; y?: number }): void {
    const { node } = this.parts.tips;
    this.parts.tips.string = tips;
    this.body.setContentSize(node.width + 56, node.height + 40);
    this.body.setPosition(x, y);
  }
}

export default view('commonPopTips', CommonPopTips, tree);
