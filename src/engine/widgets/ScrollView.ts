import { easing } from '../actions/easing';
import { Component } from '../core/Component';
import { clamp, type Point } from '../core/math';
import type { Node } from '../core/Node';
import type { TouchEvent } from '../core/touch';
import { restAxis, type AxisState, type Range, stepAxis } from './scrollPhysics';

/** World units that a finger moves before a press becomes a drag. */
const DRAG_THRESHOLD = 10;
/** Share of the finger's way that the content follows beyond its edge. */
const BEYOND_EDGE = 0.45;
/** Weight of the latest frame in the measured speed. */
const SPEED_SMOOTHING = 0.5;

interface Glide {
  from: Point;
  to: Point;
  seconds: number;
  passed: number;
}

/**
 * Moves its content inside the content's parent, the viewport. Emits on its node, each with the scroll view:
 * 'scroll-began', 'scrolling', 'touch-up', then 'bounce-left', -right, -top or -bottom when it was pulled beyond that edge,
 * and 'scroll-ended' when it rests. A press on a child stays with the child until it becomes a drag.
 */
export class ScrollView extends Component {
  horizontal = false;
  vertical = true;
  /** Whether the content can be pulled beyond its edges. */
  elastic = true;
  /** Whether it moves on after the finger has left. */
  inertia = true;
  private _content: Node | null = null;
  private dragging = false;
  private axes: Record<'x' | 'y', AxisState> = { x: restAxis(), y: restAxis() };
  private glide: Glide | null = null;
  private draggedBy: Point = { x: 0, y: 0 };
  /** Kept when the content changes its size. */
  private lastOffset: Point = { x: 0, y: 0 };
  private placing = false;
  /** A finger has stopped moving content; its end is still to be told. */
  private caught = false;

  /** The node that moves; its parent is the viewport. */
  get content(): Node | null {
    return this._content;
  }
  set content(value: Node | null) {
    this._content?.targetOff(this);
    this._content = value;
    if (!value) return;
    value.on('size-changed', this.keepOffset, this);
    value.on('anchor-changed', this.keepOffset, this);
    value.on('position-changed', this.rememberOffset, this);
    this.keepOffset();
  }

  get viewport(): Node {
    return this._content?.parent ?? this.node;
  }

  override onPreload(): void {
    this.keepOffset();
  }

  override onEnable(): void {
    this.node.onCapture('touch-start', this.onTouchStart, this);
    this.node.onCapture('touch-move', this.onTouchMove, this);
    this.node.onCapture('touch-end', this.onTouchUp, this);
    this.node.onCapture('touch-cancel', this.onTouchUp, this);
    this.node.on('wheel', this.onWheel, this);
    this.viewport.on('size-changed', this.keepOffset, this);
  }

  override onDisable(): void {
    this.node.targetOff(this);
    this.viewport.off('size-changed', this.keepOffset, this);
    this.dragging = false;
    this.stopMoving();
  }

  override dispose(): void {
    this._content?.targetOff(this);
  }

  /** How far the content has been moved: from its left edge and from its top. */
  getScrollOffset(): Point {
    const { x, y } = this.edges();
    return { x: x.high - this.position.x, y: this.position.y - y.low };
  }

  getMaxScrollOffset(): Point {
    const { x, y } = this.edges();
    return { x: x.high - x.low, y: y.high - y.low };
  }

  /** Goes to an offset as `getScrollOffset` gives it, at most to the end. */
  scrollToOffset(offset: Point, seconds = 0): void {
    const max = this.getMaxScrollOffset();
    const { x, y } = this.edges();
    const to = { x: x.high - clamp(offset.x, 0, max.x), y: y.low + clamp(offset.y, 0, max.y) };
    this.stopMoving();
    if (seconds > 0) this.glide = { from: this.position, to, seconds, passed: 0 };
    else this.place(to);
  }
  scrollToTop(seconds = 0): void {
    this.scrollToOffset({ x: this.getScrollOffset().x, y: 0 }, seconds);
  }
  stopMoving(): void {
    this.glide = null;
    this.axes = { x: restAxis(), y: restAxis() };
  }

  override update(dt: number): void {
    if (this.dragging) return this.measureSpeed(dt);
    if (!this.moving || !this._content) return;
    const { glide } = this;
    if (glide) {
      glide.passed += dt;
      const share = glide.passed >= glide.seconds ? 1 : easing.quartOut(glide.passed / glide.seconds);
      this.place({ x: glide.from.x + (glide.to.x - glide.from.x) * share, y: glide.from.y + (glide.to.y - glide.from.y) * share });
      if (share === 1) this.glide = null;
    } else {
      this.coast(dt);
    }
    if (!this.moving) this.node.emit('scroll-ended', this);
  }

  private get moving(): boolean {
    return this.glide !== null || this.axes.x.moving || this.axes.y.moving;
  }

  private get position(): Point {
    return { x: this._content?.x ?? 0, y: this._content?.y ?? 0 };
  }

  /** Where the content may rest, as places of its anchor. */
  private edges(): Record<'x' | 'y', Range> {
    const content = this._content;
    if (!content) return { x: { low: 0, high: 0 }, y: { low: 0, high: 0 } };
    const view = this.viewport.getLocalRect();
    const width = content.width * content.scaleX;
    const height = content.height * content.scaleY;
    // Content smaller than the viewport stays at the left and at the top.
    const high = view.x + content.anchorX * width;
    const low = view.y + view.height - (1 - content.anchorY) * height;
    return {
      x: { low: high - Math.max(0, width - view.width), high },
      y: { low, high: low + Math.max(0, height - view.height) },
    };
  }

  private place(to: Point): void {
    if (!this._content) return;
    const { x, y } = this._content;
    this._content.setPosition(to.x, to.y);
    if (x !== to.x || y !== to.y) this.node.emit('scrolling', this);
  }

  private rememberOffset(): void {
    if (!this.placing) this.lastOffset = this.getScrollOffset();
  }

  private keepOffset(): void {
    if (!this._content || this.dragging || this.moving) return;
    const { x, y } = this.edges();
    const max = this.getMaxScrollOffset();
    this.placing = true;
    this._content.setPosition(x.high - clamp(this.lastOffset.x, 0, max.x), y.low + clamp(this.lastOffset.y, 0, max.y));
    this.placing = false;
  }

  private onWheel(delta: number): void {
    if (this.dragging) return;
    const { x, y } = this.getScrollOffset();
    this.scrollToOffset(this.vertical ? { x, y: y + delta } : { x: x + delta, y });
  }

  private onTouchStart(): void {
    this.draggedBy = { x: 0, y: 0 };
    // A finger on moving content holds it; let go, it finds its edge again.
    this.caught = this.moving;
    if (this.moving) this.stopMoving();
  }

  private onTouchMove(event: TouchEvent): void {
    if (!this.dragging && !this.begins(event)) return;
    const delta = event.getDelta();
    const edges = this.edges();
    const along = (axis: 'x' | 'y', enabled: boolean): number => {
      const at = this.position[axis];
      if (!enabled) return at;
      const { low, high } = edges[axis];
      const outside = at < low || at > high;
      const to = at + delta[axis] * (outside && this.elastic ? BEYOND_EDGE : 1);
      return this.elastic ? to : clamp(to, low, high);
    };
    const before = this.position;
    this.place({ x: along('x', this.horizontal), y: along('y', this.vertical) });
    this.draggedBy.x += this.position.x - before.x;
    this.draggedBy.y += this.position.y - before.y;
  }

  /** A press becomes a drag once it has gone far enough along a way that scrolls. */
  private begins(event: TouchEvent): boolean {
    if (event.claimedBy && event.claimedBy !== this.node) return false;
    const start = event.getStartLocation();
    const now = event.getLocation();
    const x = Math.abs(now.x - start.x);
    const y = Math.abs(now.y - start.y);
    const along = Math.max(this.horizontal ? x : 0, this.vertical ? y : 0);
    const across = Math.max(this.horizontal ? 0 : x, this.vertical ? 0 : y);
    if (along < DRAG_THRESHOLD || along < across) return false;
    this.dragging = true;
    event.claim(this.node);
    this.node.emit('scroll-began', this);
    return true;
  }

  private onTouchUp(): void {
    const wasDragging = this.dragging;
    this.dragging = false;
    this.node.emit('touch-up', this);
    const edges = this.edges();
    for (const axis of ['x', 'y'] as const) {
      const state = this.axes[axis];
      const { low, high } = edges[axis];
      const at = this.position[axis];
      if (!wasDragging || !this.inertia) state.speed = 0;
      state.bouncing = at < low || at > high;
      state.moving = state.bouncing || state.speed !== 0;
      if (state.bouncing) this.tellBounce(axis, at > high);
    }
    if ((wasDragging || this.caught) && !this.moving) this.node.emit('scroll-ended', this);
  }

  private tellBounce(axis: 'x' | 'y', beyondHigh: boolean): void {
    const edge = axis === 'x' ? (beyondHigh ? 'left' : 'right') : beyondHigh ? 'bottom' : 'top';
    this.node.emit(`bounce-${edge}`, this);
  }

  private measureSpeed(dt: number): void {
    if (dt <= 0) return;
    for (const axis of ['x', 'y'] as const) {
      const { speed } = this.axes[axis];
      this.axes[axis].speed = speed + (this.draggedBy[axis] / dt - speed) * SPEED_SMOOTHING;
    }
    this.draggedBy = { x: 0, y: 0 };
  }

  private coast(dt: number): void {
    const edges = this.edges();
    const to = this.position;
    const reached: (() => void)[] = [];
    for (const axis of ['x', 'y'] as const) {
      const state = this.axes[axis];
      const wasBouncing = state.bouncing;
      to[axis] = stepAxis(state, to[axis], edges[axis], this.elastic, dt);
      const beyondHigh = to[axis] > edges[axis].high;
      if (state.bouncing && !wasBouncing) reached.push(() => this.tellBounce(axis, beyondHigh));
    }
    this.place(to);
    for (const tell of reached) tell();
  }
}
