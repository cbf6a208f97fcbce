import { Label, type Node } from '../../../engine';
import { BaseView } from '../BaseView';
import { bindPath, useBind } from '../CustomDecorators';
import { popIn } from '../transitions';
import { UILayerType } from '../UIEnum';

/** A small bubble with an explanation, closed by a tap anywhere. */
@useBind
export class CommonPopTips extends BaseView {
  @bindPath('mask') private readonly mask!: Node;
  @bindPath('bubble') private readonly bubble!: Node;
  @bindPath(Label, 'bubble/tips') private readonly label!: Label;

  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_5;
  }

  override onLoad(): void {
    this.mask.on('click', this.hide, this);
  }

  override onEnable(): void {
    super.onEnable();
    this._updateUIData();
  }

  override _updateUIData(): void {
    const { tips = '', x = 0, y = 0 } = (this._data ?? {}) as { tips?: string; x?: number; y?: number };
    this.label.string = tips;
    this.bubble.setContentSize(this.label.node.width + 56, this.label.node.height + 40);
    this.bubble.setPosition(x, y);
    popIn(this.bubble);
  }
}
