import { director, instantiate, type Prefab } from '../../engine';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { sdkconst } from '../../framework/sdkconst';
import type { BaseView } from '../../framework/ui/BaseView';

/** Shows a window without the view manager; `close` takes it away again. */
export function mount<V extends BaseView<any, any>>(prefab: Prefab<V>, data?: unknown) {
  installSpriteLoading();
  const node = instantiate(prefab);
  const view = node.getComponent<V>('BaseView')!;
  view.setData(data);
  director.canvas.addChild(node);
  return {
    view,
    click: (part: keyof V['parts']) => (view.parts as Record<keyof V['parts'], { node: typeof node }>)[part].node.emit('click'),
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
