import { actionManager } from '../actions/ActionManager';
import type { Texture } from '../assets/Texture';
import { clock } from './clock';
import { EventEmitter, type Listener } from './EventEmitter';
import { frameBudget } from './frameBudget';
import { guarded } from './guard';
import { frameList } from './lifecycle';
import { Node } from './Node';
import { componentScheduler } from './Scheduler';
import { settleAll } from './settle';
import { listenersAt, TouchDispatcher, type TouchPhase } from './touch';
import { View } from './View';

/** What draws the scene. Without one everything but the picture works. */
export interface Renderer {
  render(): void;
  /** Brings a texture to the graphics card ahead of its first use. */
  prepare(texture: Texture): void;
  readonly drawCalls: number;
  readonly textures: number;
}

class Director {
  /** The scene's root; the world's origin lies in the middle of the frame. */
  readonly root = new Node('root');
  /** The node "Canvas": as large as what is visible, at least the design size. */
  readonly canvas = new Node('Canvas');
  readonly view = new View();
  renderer: Renderer | null = null;
  /** Work that waits for a frame with time to spare. */
  private readonly waiting: (() => void)[] = [];
  private readonly events = new EventEmitter(() => 'director');
  private readonly touches = new TouchDispatcher(this.root);

  constructor() {
    this.root.setActivity(true);
    this.root.addChild(this.canvas);
    this.fitCanvas();
    this.view.onResize(this.fitCanvas, this);
  }
  get frame(): number {
    return clock.frame;
  }

  /** More work had better wait for the next frame. */
  get isFrameFull(): boolean {
    return !!this.renderer && frameBudget.isFull;
  }

  get stats(): { drawCalls: number; nodes: number; textures: number } {
    const count = (node: Node): number => node.children.reduce((sum, child) => sum + count(child), 1);
    return { drawCalls: this.renderer?.drawCalls ?? 0, nodes: count(this.root), textures: this.renderer?.textures ?? 0 };
  }

  /** One frame. A single long one after a pause catches up with all that was due. */
  tick(dt: number): void {
    frameBudget.begin();
    clock.frame++;
    clock.time += dt;
    this.events.emit('before-update', dt);
    frameList.start();
    frameList.step('update', dt);
    componentScheduler.tick(dt);
    actionManager.tick(dt);
    frameList.step('lateUpdate', dt);
    settleAll();
    this.renderer?.render();
    this.events.emit('after-draw');
    frameBudget.endDuties();
    while (this.waiting.length > 0 && !this.isFrameFull) guarded(() => 'Work that had waited', this.waiting.shift()!);
  }

  /** As soon as a frame has been drawn. Without a screen there is nothing to wait for. */
  afterDraw(task: () => void): void {
    if (this.renderer) this.once('after-draw', task);
    else task();
  }

  /** Before the next frame does anything else. */
  nextFrame(task: () => void): void {
    if (this.renderer) this.once('before-update', task);
    else task();
  }

  /**
   * After the picture of the first frame that has time to spare, which may be the running one. The work and the drawing of what it
   * has changed then fall into different frames.
   */
  whenFree(task: () => void): void {
    if (this.renderer) this.waiting.push(task);
    else task();
  }

  /** `whenFree` for work with a result. */
  later<T>(work: () => T | Promise<T>): Promise<T> {
    return new Promise((resolve, reject) =>
      this.whenFree(() => {
        try {
          resolve(work());
        } catch (error) {
          reject(error);
        }
      }),
    );
  }

  /** Brings textures to the graphics card ahead of their first use, as frames have time for it. */
  prepare(textures: readonly Texture[]): void {
    for (const texture of new Set(textures)) this.whenFree(() => this.renderer?.prepare(texture));
  }

  /** Does the first task at once, and each of the others as soon as a frame has time for it, also when one fails. */
  inTurn(...[first, ...rest]: (() => void)[]): void {
    try {
      first();
    } finally {
      if (rest.length > 0) this.whenFree(() => this.inTurn(...rest));
    }
  }

  /** A raw touch in frame pixels, y downwards, as the device reports it, `late` ms after it happened. */
  dispatchTouch(phase: TouchPhase, id: number, x: number, y: number, late = 0): void {
    const place = this.view.frameToWorld(x, y);
    if (phase === 'start' && this.touches.hears(id)) this.events.emit('touch', place, late);
    this.touches.dispatch(phase, id, place);
  }

  /** A mouse wheel, in frame pixels: the innermost node that hears 'wheel' gets it in world units, positive downwards. */
  dispatchWheel(x: number, y: number, delta: number): void {
    const [top] = listenersAt(this.root, this.view.frameToWorld(x, y));
    for (let node: Node | null = top ?? null; node; node = node.parent) {
      if (node.hasListener('wheel')) return node.emit('wheel', delta / this.view.scale);
    }
  }

  /** A key of a keyboard, outside text fields. */
  dispatchKey(key: string): void {
    this.events.emit('key', key);
  }

  /** The app comes to the front; `options` are the device's launch options, if it has any. */
  show(options?: unknown): void {
    this.events.emit('show', options);
  }
  hide(): void {
    this.touches.cancel();
    this.events.emit('hide');
  }

  /** 'before-update' (dt), 'after-draw', 'show' (options), 'hide', 'key' (its name), 'touch' (where in the world a finger has come down, and how many ms ago). */
  on(type: string, fn: Listener, target?: unknown): void {
    this.events.on(type, fn, target);
  }
  once(type: string, fn: Listener, target?: unknown): void {
    this.events.on(type, fn, target, true);
  }
  off(type: string, fn?: Listener, target?: unknown): void {
    this.events.off(type, fn, target);
  }

  private fitCanvas(): void {
    this.canvas.setContentSize(this.view.visibleWidth, this.view.visibleHeight);
  }
}

export const director = new Director();
