import { EventEmitter, type Listener } from './EventEmitter';
import { type Point, type Rect, Vec2 } from './math';

/** Edges of the frame that a notch or rounded corner takes, in frame pixels. */
export interface Insets {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

const NO_INSETS: Insets = { left: 0, right: 0, top: 0, bottom: 0 };

/**
 * How the design space lies in the frame that the device gives. The whole design size always shows: wide frames fit its
 * height, narrow ones its width, and the visible size grows on the other axis. The world's origin is the frame's centre.
 */
export class View {
  readonly designWidth = 1280;
  readonly designHeight = 720;
  /** The frame in its own pixels, y downwards: what touches are reported in. */
  frameWidth = 1280;
  frameHeight = 720;
  /** Device pixels per frame pixel. */
  pixelRatio = 1;
  private insets = NO_INSETS;
  private readonly events = new EventEmitter(() => 'view');

  /** Frame pixels per design unit. */
  get scale(): number {
    return Math.min(this.frameWidth / this.designWidth, this.frameHeight / this.designHeight);
  }
  get visibleWidth(): number {
    return this.frameWidth / this.scale;
  }
  get visibleHeight(): number {
    return this.frameHeight / this.scale;
  }

  resize(frameWidth: number, frameHeight: number, pixelRatio = this.pixelRatio, insets: Insets = NO_INSETS): void {
    // A hidden page reports an empty frame.
    if (!(frameWidth > 0 && frameHeight > 0)) return;
    Object.assign(this, { frameWidth, frameHeight, pixelRatio, insets });
    this.events.emit('resize');
  }

  onResize(fn: Listener, target?: unknown): void {
    this.events.on('resize', fn, target);
  }
  offResize(fn: Listener, target?: unknown): void {
    this.events.off('resize', fn, target);
  }

  /** What no notch covers, in world units from the lower left corner. */
  safeArea(): Rect {
    const { left, right, top, bottom } = this.insets;
    const { scale } = this;
    return {
      x: left / scale - this.visibleWidth / 2,
      y: bottom / scale - this.visibleHeight / 2,
      width: this.visibleWidth - (left + right) / scale,
      height: this.visibleHeight - (top + bottom) / scale,
    };
  }

  frameToWorld(x: number, y: number): Vec2 {
    return new Vec2((x - this.frameWidth / 2) / this.scale, (this.frameHeight / 2 - y) / this.scale);
  }
  worldToFrame(point: Point): Vec2 {
    return new Vec2(point.x * this.scale + this.frameWidth / 2, this.frameHeight / 2 - point.y * this.scale);
  }

  /** A box of the world in frame pixels, from its upper left corner. */
  boxToFrame({ x, y, width, height }: Rect): Rect {
    const corner = this.worldToFrame({ x, y: y + height });
    return { x: corner.x, y: corner.y, width: width * this.scale, height: height * this.scale };
  }
}
