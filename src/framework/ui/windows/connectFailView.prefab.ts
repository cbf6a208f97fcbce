import { BaseWindow } from '../BaseView';
import { button, dim, sheet, text } from '../kit';
import { fontSize, palette } from '../palette';
import { UILayerType } from '../UIEnum';
import { screen, view } from '../view';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [640, 380], title: '网络连接失败', close: false }, [
      text('tipsLabel', '', { size: [540, 40], y: 16, wrap: true, fontSize: fontSize.lead, lineHeight: 40, color: palette.ink }),
      button('okBtn', '重新连接', { kind: 'red', size: [260, 78], y: -112 }),
    ]),
  ]);

interface ConnectFailData {
  tips: string;
  okBtnCallback?: () => void;
}

/** Tells that the server can't be reached, and offers to try again. */
class ConnectFailView extends BaseWindow<typeof tree, ConnectFailData> {
  override get layerIndex(): number {
    return UILayerType.Cover;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.okBtn, this.retry);
  }

  override show({ tips }: ConnectFailData): void {
    this.parts.tipsLabel.string = tips;
  }

  /** Closes first: no new attempt starts while this dialog is open. */
  private retry(): void {
    const { okBtnCallback } = this._data;
    this.hide();
    okBtnCallback?.();
  }
}

export default view('connectFailView', ConnectFailView, tree);
