import { comp, node, Widget } from '../../../engine';
import { button, picture, text } from '../../../framework/ui/kit';
import { fontSize } from '../../../framework/ui/palette';
import { BaseView } from '../../../framework/ui/BaseView';
import { view } from '../../../framework/ui/view';

/** Darkens the own hand, with which the server plays now. */
export const tree = () =>
  node('trustView', { size: [1280, 720] }, [
    picture('shade', 'white.png', {
      size: [1280, 420],
      y: -400,
      color: '#021512',
      opacity: 195,
      comps: [comp(Widget, { left: 0, right: 0 })],
    }),
    picture('sign', 'trust_mark.png', { x: -250, y: -282, scale: 1.5 }),
    text('words', '正在为你代打', { family: 'title', fontSize: fontSize.heading, x: -110, y: -282 }),
    button('btn_txt_qxtg', '取消托管', { kind: 'red', size: [236, 78], x: 150, y: -284 }),
  ]);

/** The server plays for the player until he takes over again. */
class TrustView extends BaseView<typeof tree, { callback: () => void }> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn_txt_qxtg, () => this._data?.callback?.());
  }
}

export default view('trustView', TrustView, tree);
