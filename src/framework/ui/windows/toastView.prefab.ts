import { node } from '../../../engine';
import { sdkconst } from '../../sdkconst';
import { BaseView } from '../BaseView';
import { picture, text } from '../kit';
import { fontSize } from '../palette';
import { fadeAway, popIn } from '../transitions';
import { UILayerType, type ToastData } from '../UIEnum';
import { view } from '../view';

const STAYS_SECONDS = 2;

interface Place {
  y: number;
  padding: { x: number; y: number };
  /** Longer texts take several lines. */
  width: number;
}
const PLACE: Place = { y: 190, padding: { x: 44, y: 22 }, width: 1000 };
/** At a table it covers the clock for a moment, and no tiles: the discards lie close around it. */
const AT_TABLE: Place = { y: 62, padding: { x: 22, y: 16 }, width: 312 };

const tree = () => node('toast', {}, [picture('bg', 'toast_bg.png', { size: [400, 80] }, [text('tips', '', { fontSize: fontSize.lead })])]);

/** A short text that goes away by itself, above what stands in the screen's middle. A newer one takes its place. */
class ToastView extends BaseView<typeof tree, ToastData> {
  override get layerIndex(): number {
    return UILayerType.Toast;
  }

  override show({ tips, x = 0, y, delay = STAYS_SECONDS, scale = 1 }: ToastData): void {
    const place = sdkconst.sceneManager.getCurSceneData()?.isGameScene ? AT_TABLE : PLACE;
    const label = this.parts.tips;
    const bg = this.parts.bg.node;
    label.overflow = 'none';
    label.string = tips;
    if (label.node.width > place.width) {
      label.overflow = 'resizeHeight';
      label.node.width = place.width;
    }
    bg.setContentSize(label.node.width + 2 * place.padding.x, label.node.height + 2 * place.padding.y);
    bg.setPosition(x, y ?? place.y);
    this.node.stopAllActions();
    this.node.opacity = 255;
    this.node.scale = scale;
    popIn(bg);
    sdkconst.timer.once(delay * 1000, this, this.leave);
  }

  private leave(): void {
    fadeAway(this.node, () => this.hide());
  }
}

export default view('toastView', ToastView, tree);
