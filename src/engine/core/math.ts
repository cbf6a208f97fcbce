/** A point; the engine takes plain `{x, y}` objects everywhere. */
export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** Lower left corner and size; y grows upwards. */
export interface Rect extends Point, Size {}

export class Vec2 implements Point {
  constructor(
    public x = 0,
    public y = 0,
  ) {}
}

export type ColorLike = Color | string | number;

/** Immutable colour, each part 0 to 255. */
export class Color {
  static readonly WHITE = new Color(255, 255, 255);
  static readonly BLACK = new Color(0, 0, 0);

  constructor(
    readonly r: number,
    readonly g: number,
    readonly b: number,
    readonly a = 255,
  ) {}

  /** Reads `#rgb`, `#rrggbb` and `#rrggbbaa`. Anything else gives white. */
  static fromHex(text: string): Color {
    let digits = text.replace('#', '');
    if (digits.length === 3) digits = digits.replace(/./g, '$&$&');
    if (!/^([0-9a-f]{6}|[0-9a-f]{8})$/i.test(digits)) return Color.WHITE;
    const part = (index: number) => parseInt(digits.slice(index * 2, index * 2 + 2), 16);
    return new Color(part(0), part(1), part(2), digits.length === 8 ? part(3) : 255);
  }

  static from(value: ColorLike): Color {
    if (value instanceof Color) return value;
    if (typeof value === 'string') return Color.fromHex(value);
    return new Color((value >> 16) & 255, (value >> 8) & 255, value & 255);
  }

  /** 0xrrggbb */
  toNumber(): number {
    return (this.r << 16) | (this.g << 8) | this.b;
  }

  toHex(): string {
    return `#${this.toNumber().toString(16).padStart(6, '0')}`;
  }

  /** For a 2D canvas. */
  toCss(): string {
    return `rgba(${this.r},${this.g},${this.b},${this.a / 255})`;
  }

  equals(other: Color): boolean {
    return this.r === other.r && this.g === other.g && this.b === other.b && this.a === other.a;
  }
}

/** Affine transform, y upwards: x' = a·x + c·y + tx, y' = b·x + d·y + ty. */
export interface Matrix {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

const RADIANS = Math.PI / 180;

export interface Placement extends Point {
  scaleX: number;
  scaleY: number;
  /** Degrees, counter-clockwise. */
  angle: number;
  /** Degrees; positive leans the upper edge to the right. */
  skewX: number;
  /** Degrees; positive lifts the right edge. */
  skewY: number;
}

export function matrixOf(p: Placement): Matrix {
  const cos = Math.cos(p.angle * RADIANS);
  const sin = Math.sin(p.angle * RADIANS);
  const a = cos * p.scaleX;
  const b = sin * p.scaleX;
  const c = -sin * p.scaleY;
  const d = cos * p.scaleY;
  if (!p.skewX && !p.skewY) return { a, b, c, d, tx: p.x, ty: p.y };
  const leanX = Math.tan(p.skewX * RADIANS);
  const leanY = Math.tan(p.skewY * RADIANS);
  return { a: a + c * leanY, b: b + d * leanY, c: c + a * leanX, d: d + b * leanX, tx: p.x, ty: p.y };
}

/** The transform that applies `inner` first, then `outer`. */
export function multiply(outer: Matrix, inner: Matrix): Matrix {
  return {
    a: outer.a * inner.a + outer.c * inner.b,
    b: outer.b * inner.a + outer.d * inner.b,
    c: outer.a * inner.c + outer.c * inner.d,
    d: outer.b * inner.c + outer.d * inner.d,
    tx: outer.a * inner.tx + outer.c * inner.ty + outer.tx,
    ty: outer.b * inner.tx + outer.d * inner.ty + outer.ty,
  };
}

export function transformPoint(m: Matrix, p: Point): Vec2 {
  return new Vec2(m.a * p.x + m.c * p.y + m.tx, m.b * p.x + m.d * p.y + m.ty);
}

/** The point that `m` maps onto `p`. A flattened transform (scale 0) gives the origin. */
export function untransformPoint(m: Matrix, p: Point): Vec2 {
  const determinant = m.a * m.d - m.b * m.c;
  if (!determinant) return new Vec2();
  const x = p.x - m.tx;
  const y = p.y - m.ty;
  return new Vec2((m.d * x - m.c * y) / determinant, (m.a * y - m.b * x) / determinant);
}

/** Smallest upright rectangle around the transformed one. */
export function transformRect(m: Matrix, r: Rect): Rect {
  const corners = [
    transformPoint(m, { x: r.x, y: r.y }),
    transformPoint(m, { x: r.x + r.width, y: r.y }),
    transformPoint(m, { x: r.x, y: r.y + r.height }),
    transformPoint(m, { x: r.x + r.width, y: r.y + r.height }),
  ];
  const xs = corners.map(c => c.x);
  const ys = corners.map(c => c.y);
  const x = Math.min(...xs);
  const y = Math.min(...ys);
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

export const clamp = (value: number, low: number, high: number): number => Math.min(high, Math.max(low, value));
