import type { Action } from '../actions/Action';
import { actionManager } from '../actions/ActionManager';
import { Change } from './changes';
import type { Component, ComponentClass, Ctor } from './Component';
import { EventEmitter, type Listener } from './EventEmitter';
import { adoptComponent, destroyComponent, refreshActivity } from './lifecycle';
import { type Matrix, type Point, type Rect, type Vec2 } from './math';
import { clamp, matrixOf, multiply, transformPoint, transformRect, untransformPoint } from './math';
import { Placed } from './Placed';

export const TOUCH_EVENTS = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'];

/** What the renderer keeps for a node. */
export interface NodeView {
  dispose(): void;
}

/**
 * A place in the scene. Children are placed relative to its anchor point, x to the right, y upwards, in design units;
 * angles are counter-clockwise degrees. Opacity and activity cascade to the children, colour doesn't.
 */
export class Node extends Placed {
  isValid = true;
  readonly children: readonly Node[] = [];
  readonly components: readonly Component[] = [];
  /** Whether a touch that this node hears stays hidden from the nodes beneath it. */
  swallowTouches = true;
  /** Whether touches outside this node's rectangle miss its children too; a mask sets it. */
  clipsTouches = false;
  /** Width and height, in world units, in which a smaller node takes touches as well, unless they are nearer to the next such node. */
  leastTouch = 0;
  /** Whether a button on this node reports its clicks; otherwise a plain tap does. */
  hasButton = false;
  /**
   * For a large tree, before it is first drawn: when a node comes or goes outside it, the renderer doesn't list it anew, nor the rest
   * when one does inside. Costs up to two draw calls.
   */
  isDrawnApart = false;

  /** @internal */ changes: number = Change.ALL;
  /** @internal */ view: NodeView | null = null;

  private parentNode: Node | null = null;
  private wantsActive = true;
  private isActive = false;
  private dying = false;
  private drawOrder: readonly Node[] | null = null;
  private readonly events = new EventEmitter(() => `node '${this.name}'`);
  /** Listeners that hear a touch before the node under the finger does. */
  private captures: EventEmitter | null = null;

  private _zIndex = 0;

  constructor(public name = '') {
    super();
  }

  // --- tree

  get parent(): Node | null {
    return this.parentNode;
  }
  set parent(value: Node | null) {
    if (value) value.addChild(this);
    else this.removeFromParent();
  }

  get active(): boolean {
    return this.wantsActive;
  }
  set active(value: boolean) {
    if (value === this.wantsActive || !this.isValid) return;
    this.wantsActive = value;
    this.parentNode?.changed(Change.CHILDREN);
    refreshActivity(this, this.parentNode?.activeInHierarchy ?? false);
    this.events.emit('active-changed', this);
    this.parentNode?.events.emit('child-active-changed', this);
  }
  get activeInHierarchy(): boolean {
    return this.isActive;
  }
  /** @internal */
  setActivity(value: boolean): void {
    this.isActive = value;
  }

  /** Draw order among the siblings; equal ones keep their order in `children`. */
  get zIndex(): number {
    return this._zIndex;
  }
  set zIndex(value: number) {
    if (value === this._zIndex) return;
    this._zIndex = value;
    this.parentNode?.childrenChanged();
  }
  /** The children from back to front. */
  get childrenInDrawOrder(): readonly Node[] {
    this.drawOrder ??= this.children.every(c => c.zIndex === 0) ? this.children : [...this.children].sort((a, b) => a.zIndex - b.zIndex);
    return this.drawOrder;
  }

  addChild(child: Node, zIndex?: number): void {
    if (zIndex !== undefined) child.zIndex = zIndex;
    this.insertChild(child, Infinity);
  }

  /** A child that moves between two active parents stays active and hears nothing. */
  insertChild(child: Node, index: number): void {
    if (!this.isValid || !child.isValid)
      return console.error(`Node '${this.name}': child '${child.name}' not added, one of them is destroyed`);
    if (child.contains(this)) throw new Error(`Node '${child.name}' can't be put inside itself`);
    const from = child.parentNode;
    from?.dropChild(child);
    const list = [...this.children];
    list.splice(clamp(index, 0, list.length), 0, child);
    this.setChildren(list);
    child.parentNode = this;
    child.changed(Change.ALL);
    refreshActivity(child, this.isActive);
    if (from !== this) from?.events.emit('child-removed', child);
    if (from !== this && child.parentNode === this) this.events.emit('child-added', child);
  }

  /** Takes the node out without destroying it; it can be added again. */
  removeFromParent(): void {
    const from = this.parentNode;
    if (!from) return;
    from.dropChild(this);
    refreshActivity(this, false);
    from.events.emit('child-removed', this);
  }
  removeAllChildren(): void {
    for (const child of this.children) child.removeFromParent();
  }
  destroyAllChildren(): void {
    for (const child of this.children) child.destroy();
  }

  /** Ends the subtree at once. A second call does nothing. */
  destroy(): void {
    if (this.dying) return;
    this.dying = true;
    refreshActivity(this, false);
    const from = this.parentNode;
    from?.dropChild(this);
    this.end();
    from?.events.emit('child-removed', this);
  }
  setSiblingIndex(index: number): void {
    const parent = this.parentNode;
    if (!parent) return;
    const list = parent.children.filter(c => c !== this);
    list.splice(index < 0 ? list.length : index, 0, this);
    parent.setChildren(list);
  }

  getChildByName(name: string): Node | null {
    return this.children.find(c => c.name === name) ?? null;
  }
  /** Follows child names: 'content/layout/title'. */
  getChildByPath(path: string): Node | null {
    return path.split('/').reduce<Node | null>((node, name) => (name ? (node?.getChildByName(name) ?? null) : node), this);
  }
  /** Searches the whole subtree depth first, from the last child backwards. */
  findChild(name: string): Node | null {
    for (let i = this.children.length - 1; i >= 0; i--) {
      const child = this.children[i];
      const found = child.name === name ? child : child.findChild(name);
      if (found) return found;
    }
    return null;
  }
  /** Whether `other` is this node or lies below it. */
  contains(other: Node | null): boolean {
    for (let n = other; n; n = n.parentNode) if (n === this) return true;
    return false;
  }

  // --- components

  /** On an active node `onLoad`, then `onEnable` run before this returns. `init` is applied before both. */
  addComponent<T extends Component>(type: Ctor<T>, init?: Partial<T> | ((c: T) => void)): T {
    const component = new type();
    component.node = this;
    (this as { components: readonly Component[] }).components = [...this.components, component];
    if (typeof init === 'function') init(component);
    else if (init) Object.assign(component, init);
    adoptComponent(component);
    return component;
  }
  /** By class, base classes included, or by class name. */
  getComponent<T = Component>(type: ComponentClass<T> | string): T | null {
    return (this.components.find(c => isA(c, type)) as T | undefined) ?? null;
  }
  getComponents<T = Component>(type: ComponentClass<T> | string): T[] {
    return this.components.filter(c => isA(c, type)) as T[];
  }
  getComponentInChildren<T = Component>(type: ComponentClass<T> | string): T | null {
    let found = this.getComponent<T>(type);
    for (let i = 0; !found && i < this.children.length; i++) found = this.children[i].getComponentInChildren<T>(type);
    return found;
  }
  getComponentsInChildren<T = Component>(type: ComponentClass<T> | string): T[] {
    return [...this.getComponents<T>(type), ...this.children.flatMap(c => c.getComponentsInChildren<T>(type))];
  }
  removeComponent(component: Component | ComponentClass<Component>): void {
    const gone = typeof component === 'function' ? this.getComponent(component) : component;
    if (!gone || !this.components.includes(gone)) return;
    destroyComponent(gone);
    (this as { components: readonly Component[] }).components = this.components.filter(c => c !== gone);
  }

  // --- spaces

  get localMatrix(): Matrix {
    return matrixOf(this);
  }
  get worldMatrix(): Matrix {
    let matrix = this.localMatrix;
    for (let n = this.parentNode; n; n = n.parentNode) matrix = multiply(n.localMatrix, matrix);
    return matrix;
  }
  convertToNodeSpaceAR(worldPoint: Point): Vec2 {
    return untransformPoint(this.worldMatrix, worldPoint);
  }
  /** Without a point: the place of this node's anchor. */
  convertToWorldSpaceAR(localPoint: Point = { x: 0, y: 0 }): Vec2 {
    return transformPoint(this.worldMatrix, localPoint);
  }
  /** The node's rectangle around its own anchor. */
  getLocalRect(): Rect {
    const { width, height } = this;
    return { x: -this.anchorX * width, y: -this.anchorY * height, width, height };
  }
  getBoundingBoxToWorld(): Rect {
    return transformRect(this.worldMatrix, this.getLocalRect());
  }

  // --- events

  on(type: string, fn: Listener, target?: unknown): void {
    this.events.on(type, fn, target);
  }
  once(type: string, fn: Listener, target?: unknown): void {
    this.events.on(type, fn, target, true);
  }
  off(type: string, fn?: Listener, target?: unknown): void {
    this.events.off(type, fn, target);
  }
  targetOff(target: unknown): void {
    this.events.targetOff(target);
    this.captures?.targetOff(target);
  }
  emit(type: string, ...args: unknown[]): void {
    this.events.emit(type, ...args);
  }
  hasListener(type: string): boolean {
    return this.events.has(type);
  }
  get listenerCount(): number {
    return this.events.size + (this.captures?.size ?? 0);
  }
  /** Hears touches of the whole subtree before the touched node does. */
  onCapture(type: string, fn: Listener, target?: unknown): void {
    this.captures ??= new EventEmitter(() => `node '${this.name}'`);
    this.captures.on(type, fn, target);
  }
  emitCapture(type: string, ...args: unknown[]): void {
    this.captures?.emit(type, ...args);
  }
  get listensToTouch(): boolean {
    return this.events.has('click') || TOUCH_EVENTS.some(type => this.events.has(type) || this.captures?.has(type));
  }

  // --- actions

  runAction(action: Action): Action {
    actionManager.run(this, action);
    return action;
  }
  /** Stops tweens of this node as well. */
  stopAllActions(): void {
    actionManager.stop(this);
  }

  // --- internals

  /** @internal Tells the renderer, which looks below a node only where something has changed. */
  changed(bits: number): void {
    this.changes |= bits;
    for (let n = this.parentNode; n && !(n.changes & Change.BELOW); n = n.parentNode) n.changes |= Change.BELOW;
  }

  private childrenChanged(): void {
    this.drawOrder = null;
    this.changed(Change.CHILDREN);
    this.events.emit('child-reorder', this);
  }

  /** The list is replaced, never changed, so that loops over it may add and remove. */
  private setChildren(list: readonly Node[]): void {
    (this as { children: readonly Node[] }).children = list;
    this.childrenChanged();
  }

  /** @internal */
  dropChild(child: Node): void {
    this.setChildren(this.children.filter(c => c !== child));
    child.parentNode = null;
  }

  private end(): void {
    this.dying = true;
    this.isValid = false;
    for (const component of this.components) destroyComponent(component);
    for (const child of this.children) child.end();
    actionManager.stop(this);
    this.events.emit('destroyed', this);
    this.events.clear();
    this.captures?.clear();
    this.view?.dispose();
    this.view = null;
  }
}

function isA(component: Component, type: ComponentClass<unknown> | string): boolean {
  if (typeof type !== 'string') return component instanceof type;
  for (let c = component.constructor; c?.name; c = Object.getPrototypeOf(c)) if (c.name === type) return true;
  return false;
}
