import { comp, node, SafeArea, Widget } from '../../../engine';
import { button, picture, text } from '../../../framework/ui/kit';
import { fontSize } from '../../../framework/ui/palette';
import { BaseView } from '../../../framework/ui/BaseView';
import { view } from '../../../framework/ui/view';

/** Darkens the own hand, with which the server plays now. */
export const tree = () =>
  node('trustView', { size: [1280, 720] }, [
    picture('shade', 'white.png', {
      size: [1280, 170],
      color: '#021512',
      opacity: 120,
      comps: [comp(Widget, { left: 0, right: 0, bottom: 0 })],
    }),
    // over the hand that he can't touch now, where it covers nothing else
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      picture('bar', 'table_panel.png', { size: [430, 76], comps: [comp(Widget, { bottom: 6 })] }, [
        picture('sign', 'trust_mark.png', { x: -182 }),
        text('words', '正在为您代打', { family: 'title', fontSize: fontSize.lead, align: 'left', x: -154 }),
        button('btn_txt_qxtg', '取消托管', { kind: 'red', size: [188, 60], fontSize: 28, x: 108, y: -1 }),
      ]),
    ]),
  ]);

/** The server plays for the player until he takes over again. */
class TrustView extends BaseView<typeof tree, { callback: () => void }> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn_txt_qxtg, () => this._data?.callback?.());
  }
}

export default view('trustView', TrustView, tree);
