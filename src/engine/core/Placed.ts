import { Change } from './changes';
import { clamp, Color, type ColorLike, type Point } from './math';

/** Where a node lies in its parent and how it looks: what all of its setters and getters have in common. */
export abstract class Placed {
  /** @internal Works out the size when it depends on content that has changed, such as a label's text. */
  measure: (() => void) | null = null;
  /** How a pressed button looks: drawn smaller or lower, while its place stays what it is. */
  private press = { scale: 1, y: 0 };

  private _x = 0;
  private _y = 0;
  private _scaleX = 1;
  private _scaleY = 1;
  private _angle = 0;
  private _skewX = 0;
  private _skewY = 0;
  private _opacity = 255;
  private _color = Color.WHITE;
  private _anchorX = 0.5;
  private _anchorY = 0.5;
  private _width = 0;
  private _height = 0;

  abstract emit(type: string, ...args: unknown[]): void;
  /** @internal Tells the renderer. */
  abstract changed(bits: number): void;

  get x(): number {
    return this._x;
  }
  set x(value: number) {
    this.setPosition(value, this._y);
  }
  get y(): number {
    return this._y;
  }
  set y(value: number) {
    this.setPosition(this._x, value);
  }
  setPosition(x: number | Point, y = 0): void {
    if (typeof x === 'object') return this.setPosition(x.x, x.y);
    if (x === this._x && y === this._y) return;
    this._x = x;
    this._y = y;
    this.changed(Change.TRANSFORM);
    this.emit('position-changed', this);
  }

  /** Sets both scales; reads the horizontal one. */
  get scale(): number {
    return this._scaleX;
  }
  set scale(value: number) {
    this.scaleX = value;
    this.scaleY = value;
  }
  get scaleX(): number {
    return this._scaleX;
  }
  set scaleX(value: number) {
    if (value === this._scaleX) return;
    this._scaleX = value;
    this.scaled();
  }
  get scaleY(): number {
    return this._scaleY;
  }
  set scaleY(value: number) {
    if (value === this._scaleY) return;
    this._scaleY = value;
    this.scaled();
  }
  get angle(): number {
    return this._angle;
  }
  set angle(value: number) {
    this._angle = value;
    this.changed(Change.TRANSFORM);
  }
  get skewX(): number {
    return this._skewX;
  }
  set skewX(value: number) {
    this._skewX = value;
    this.changed(Change.TRANSFORM);
  }
  get skewY(): number {
    return this._skewY;
  }
  set skewY(value: number) {
    this._skewY = value;
    this.changed(Change.TRANSFORM);
  }

  get opacity(): number {
    return this._opacity;
  }
  set opacity(value: number) {
    this._opacity = clamp(value, 0, 255);
    this.changed(Change.STYLE);
  }
  get color(): Color {
    return this._color;
  }
  set color(value: ColorLike) {
    this._color = Color.from(value);
    this.changed(Change.STYLE);
  }

  get anchorX(): number {
    return this._anchorX;
  }
  set anchorX(value: number) {
    this.setAnchorPoint(value, this._anchorY);
  }
  get anchorY(): number {
    return this._anchorY;
  }
  set anchorY(value: number) {
    this.setAnchorPoint(this._anchorX, value);
  }
  setAnchorPoint(x: number, y: number): void {
    if (x === this._anchorX && y === this._anchorY) return;
    this._anchorX = x;
    this._anchorY = y;
    this.changed(Change.CONTENT);
    this.emit('anchor-changed', this);
  }

  get width(): number {
    this.measure?.();
    return this._width;
  }
  set width(value: number) {
    this.setContentSize(value, this.height);
  }
  get height(): number {
    this.measure?.();
    return this._height;
  }
  set height(value: number) {
    this.setContentSize(this.width, value);
  }
  setContentSize(width: number, height: number): void {
    // A size that is still to come from the content counts as older than this one.
    this.measure?.();
    if (width === this._width && height === this._height) return;
    this._width = width;
    this._height = height;
    this.changed(Change.CONTENT);
    this.emit('size-changed', this);
  }

  get pressLook(): Readonly<{ scale: number; y: number }> {
    return this.press;
  }
  set pressLook(value: { scale: number; y: number }) {
    this.press = value;
    this.changed(Change.TRANSFORM);
  }

  private scaled(): void {
    this.changed(Change.TRANSFORM);
    this.emit('scale-changed', this);
  }
}
