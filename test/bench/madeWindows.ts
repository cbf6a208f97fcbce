import { comp, node, prefab } from '../../src/engine';
import { BaseView } from '../../src/framework/ui/BaseView';
import { button, dim, input, picture, progress, sheet, text } from '../../src/framework/ui/kit';
import type { PrefabModules } from '../../src/engine/assets/prefabs';
import { prefabs } from '../../src/generated/prefabs';
import index from '../../src/generated/res_map';

/** A window as the program's are: it listens to the bus, to a button and to its own frames. Every second one isn't kept in the pool. */
class MadeWindow extends BaseView {
  number = 0;

  override get usePool(): boolean {
    return this.number % 2 === 0;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(`made-window-${this.number}` as string, this.hide);
    this.tap(this.node.findChild('closeBtn')!, this.hide);
    this.schedule(() => {}, 0.1);
  }

  override removeEvent(): void {
    super.removeEvent();
    this.unscheduleAllCallbacks();
  }
}

/** Fills a list of windows up with ones made for the bench, each with its own texts and its own picture. */
export function makeWindows(count: number): string[] {
  return Array.from({ length: count }, (_, number) => {
    const name = `madeWindow${number}`;
    const portrait = `head_${number + 1}.png`;
    const build = prefab(name, () =>
      node(name, { size: [1280, 720], comps: [comp(MadeWindow, { number })] }, [
        dim(),
        sheet('sheet', { title: `第${number}号窗口` }, [
          picture('portrait', portrait, { x: -200, y: 40 }),
          text('story', `窗口${number}的说明文字`, { x: 80, y: 60, color: '#23303a' }),
          input('field', '请输入', { x: 80, y: 0 }),
          progress('bar', { x: 80, y: -60, value: number / count }),
          button('okBtn', `确定${number}`, { y: -140 }),
        ]),
      ]),
    );
    (prefabs as PrefabModules)[`${name}.prefab`] = async () => ({ default: build });
    index.data[`${name}.prefab`] = index.data['tipWindow.prefab'];
    return `${name}.prefab`;
  });
}
