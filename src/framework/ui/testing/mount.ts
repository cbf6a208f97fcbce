import { type Component, director, instantiate, type Node, type Prefab } from '../../../engine';
import { installSpriteLoading } from '../../asset/spriteLoading';
import { sdkconst } from '../../sdkconst';
import type { BaseView } from '../BaseView';

type DataOf<V> = V extends { show(data: infer D): void } ? D : never;

/**
 * Shows a window alone, without the view manager, and hands out its parts with their types:
 * `const { parts, click } = mount(addHpWindow, { reason: '' })`, `click('goBtn')`.
 */
export function mount<V extends BaseView<any, any>>(prefab: Prefab<V>, data?: DataOf<V>) {
  installSpriteLoading();
  const node = instantiate(prefab);
  const view = node.getComponent<V>('BaseView')!;
  view.setData(data);
  director.canvas.addChild(node);
  const parts: V['parts'] = view.parts;
  return {
    view,
    node,
    parts,
    click(name: keyof V['parts']): void {
      const part = parts[name] as Node | Component;
      ('node' in part ? part.node : part).emit('click');
    },
    /** Seconds pass. */
    run(seconds: number): void {
      for (let passed = 0; passed < seconds; passed += 0.05) {
        sdkconst.timer.tick();
        director.tick(0.05);
      }
    },
    close: () => node.destroy(),
  };
}
