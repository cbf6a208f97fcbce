import { Label } from '../../../engine';
import { sdkconst } from '../../sdkconst';
import { BaseView } from '../BaseView';
import { bindPath, useBind } from '../CustomDecorators';
import { fadeAway, popIn } from '../transitions';
import { UILayerType, type ToastData } from '../UIEnum';

const STAYS_SECONDS = 2;
const PADDING = { x: 44, y: 22 };

/** A short text that goes away by itself. A newer one takes its place. */
@useBind
export class ToastView extends BaseView {
  @bindPath('bg') private readonly bg!: BaseView['node'];
  @bindPath(Label, 'bg/tips') private readonly label!: Label;

  override get layerIndex(): number {
    return UILayerType.Toast;
  }

  override onEnable(): void {
    super.onEnable();
    this._updateUIData();
  }

  override _updateUIData(): void {
    const { tips, x = 0, y = 40, delay = STAYS_SECONDS, scale = 1 } = (this._data ?? { tips: '' }) as ToastData;
    this.label.string = tips;
    this.bg.setContentSize(this.label.node.width + 2 * PADDING.x, this.label.node.height + 2 * PADDING.y);
    this.bg.setPosition(x, y);
    this.node.stopAllActions();
    this.node.opacity = 255;
    this.node.scale = scale;
    popIn(this.bg);
    sdkconst.timer.once(delay * 1000, this, this.leave);
  }

  private leave(): void {
    fadeAway(this.node, () => this.hide());
  }
}
