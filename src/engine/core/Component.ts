import type { Node } from './Node';
import { disableComponent, enableIfActive } from './lifecycle';
import { componentScheduler } from './Scheduler';

export type Ctor<T> = new (...args: any[]) => T;
/** Any class to look a component up by, abstract bases included. */
export type ComponentClass<T> = abstract new (...args: any[]) => T;

/**
 * A part of a node's behaviour. The engine calls, in this order:
 * `onPreload` of a whole subtree, then every `onLoad` (once), then every `onEnable`; `start` before the first frame;
 * `update` and `lateUpdate` each frame; `onDisable` and `onEnable` with each change of activity; `onDestroy` last.
 */
export class Component {
  /** Components with a lower number come first within one activation and one frame. */
  static executionOrder = 0;

  /** Set before any hook runs, and kept after `destroy`. */
  node!: Node;
  /** @internal */ readonly life = { loaded: false, enabled: false, started: false, destroyed: false };
  private wantsEnabled = true;

  /** The files that it shows as it was built; a prefab's are fetched with it, so that a window shows complete. */
  get files(): readonly string[] {
    return [];
  }

  onPreload(): void {}
  onLoad(): void {}
  start(): void {}
  update(_dt: number): void {}
  lateUpdate(_dt: number): void {}
  onEnable(): void {}
  onDisable(): void {}
  onDestroy(): void {}
  /** @internal Lets go of what an engine component holds; runs also when it was never loaded. */
  dispose(): void {}

  get enabled(): boolean {
    return this.wantsEnabled;
  }
  set enabled(value: boolean) {
    if (this.wantsEnabled === value) return;
    this.wantsEnabled = value;
    if (value) enableIfActive(this);
    else disableComponent(this);
  }

  get enabledInHierarchy(): boolean {
    return this.wantsEnabled && this.isValid && this.node.activeInHierarchy;
  }

  get isValid(): boolean {
    return !this.life.destroyed;
  }

  /** @internal Whether any per-frame hook is written at all. */
  get needsFrames(): boolean {
    const { start, update, lateUpdate } = Component.prototype;
    return this.start !== start || this.update !== update || this.lateUpdate !== lateUpdate;
  }

  getComponent<T = Component>(type: ComponentClass<T> | string): T | null {
    return this.node.getComponent<T>(type);
  }

  addComponent<T extends Component>(type: Ctor<T>, init?: Partial<T> | ((c: T) => void)): T {
    return this.node.addComponent(type, init);
  }

  destroy(): void {
    this.node.removeComponent(this);
  }

  /** Calls `fn` every `interval` seconds (0: each frame), `repeat` more times after the first. Waits while disabled. */
  schedule(fn: (dt: number) => void, interval = 0, repeat = Infinity, delay = 0): void {
    componentScheduler.add(this, fn, interval, repeat, delay);
  }

  /** Calls `fn` once after `delay` seconds; 0 means the next frame. */
  scheduleOnce(fn: (dt: number) => void, delay = 0): void {
    componentScheduler.add(this, fn, 0, 0, delay);
  }

  unschedule(fn: (dt: number) => void): void {
    componentScheduler.remove(this, fn);
  }

  unscheduleAllCallbacks(): void {
    componentScheduler.removeAll(this);
  }
}
