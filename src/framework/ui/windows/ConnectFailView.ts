import { Label, type Node } from '../../../engine';
import { BaseWindow } from '../BaseView';
import { bindPath, useBind } from '../CustomDecorators';
import { popIn } from '../transitions';
import { UILayerType } from '../UIEnum';

export interface ConnectFailData {
  tips: string;
  okBtnCallback?: () => void;
}

/** Tells that the server can't be reached, and offers to try again. */
@useBind
export class ConnectFailView extends BaseWindow {
  @bindPath('sheet') private readonly sheet!: Node;
  @bindPath('sheet/okBtn') private readonly okBtn!: Node;
  @bindPath(Label, 'sheet/tipsLabel') private readonly label!: Label;

  override get layerIndex(): number {
    return UILayerType.Cover;
  }

  override onLoad(): void {
    this.okBtn.on('click', this.retry, this);
  }

  override onEnable(): void {
    super.onEnable();
    this._updateUIData();
    popIn(this.sheet);
  }

  override _updateUIData(): void {
    this.label.string = (this._data as ConnectFailData | null)?.tips ?? '';
  }

  /** Closes first: no new attempt starts while this dialog is open. */
  private retry(): void {
    const data = this._data as ConnectFailData | null;
    this.hide();
    data?.okBtnCallback?.();
  }
}
