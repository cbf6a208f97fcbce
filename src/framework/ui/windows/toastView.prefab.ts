import { node } from '../../../engine';
import { sdkconst } from '../../sdkconst';
import { time } from '../../timer/ZorvTime';
import { BaseView } from '../BaseView';
import { picture, text } from '../kit';
import { fontSize } from '../palette';
import { fadeAway, popIn } from '../transitions';
import { UILayerType, type ToastData } from '../UIEnum';
import { view } from '../view';

const STAYS_SECONDS = 2;
/** ms that a text is left alone when another one follows. */
const READING_TIME = 1300;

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

/** A short text that goes away by itself, above what stands in the screen's middle. A newer one takes its place as soon as it has been read. */
class ToastView extends BaseView<typeof tree, ToastData> {
  /** ms since the epoch */
  private readUntil = 0;

  override get layerIndex(): number {
    return UILayerType.Toast;
  }

  override onDisable(): void {
    super.onDisable();
    this.readUntil = 0;
  }

  override show(data: ToastData): void {
    const left = this.readUntil - time.getCurrentMillis();
    if (left > 0 && data.tips !== this.parts.tips.string) sdkconst.timer.once(Math.min(left, READING_TIME), this, this.display, [data]);
    else this.display(data);
  }

  private display({ tips, x = 0, y, delay = STAYS_SECONDS, scale = 1 }: ToastData): void {
    this.readUntil = time.getCurrentMillis() + READING_TIME;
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
