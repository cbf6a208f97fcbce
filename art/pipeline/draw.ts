import { createCanvas, GlobalFonts, Path2D, type Canvas, type SKRSContext2D } from '@napi-rs/canvas';
import { dirname, join } from 'node:path';
import { createRequire } from 'node:module';

export type Ctx = SKRSContext2D;

const fontFiles = {
  title: ['@expo-google-fonts/zcool-kuaile', '400Regular/ZCOOLKuaiLe_400Regular.ttf'],
  /** letters and digits beside the title font's characters */
  latin: ['@expo-google-fonts/fredoka', '600SemiBold/Fredoka_600SemiBold.ttf'],
  serif: ['@expo-google-fonts/noto-serif-sc', '900Black/NotoSerifSC_900Black.ttf'],
  brush: ['@expo-google-fonts/ma-shan-zheng', '400Regular/MaShanZheng_400Regular.ttf'],
  sans: ['@expo-google-fonts/noto-sans-sc', '700Bold/NotoSansSC_700Bold.ttf'],
} as const;
export type Family = keyof typeof fontFiles;

export function fontPath(family: Family): string {
  const [pack, file] = fontFiles[family];
  return join(dirname(createRequire(import.meta.url).resolve(`${pack}/package.json`)), file);
}

const loaded = new Set<Family>();
function load(family: Family): string {
  if (!loaded.has(family)) {
    GlobalFonts.registerFromPath(fontPath(family), `art-${family}`);
    loaded.add(family);
  }
  return `art-${family}`;
}
export const font = (size: number, family: Family): string =>
  `${size}px ${family === 'title' ? `${load('latin')}, ${load('title')}` : load(family)}`;

/** A canvas of that size in design units, `scale` pixels each. */
export function paint(width: number, height: number, scale: number, draw: (ctx: Ctx) => void): Canvas {
  const canvas = createCanvas(Math.ceil(width * scale - 1e-6), Math.ceil(height * scale - 1e-6));
  const ctx = canvas.getContext('2d');
  ctx.scale(scale, scale);
  ctx.lineCap = ctx.lineJoin = 'round';
  draw(ctx);
  return canvas;
}

type Stops = (string | [number, string])[];
function addStops(gradient: CanvasGradient, stops: Stops): CanvasGradient {
  stops.forEach((stop, i) => {
    if (typeof stop === 'string') gradient.addColorStop(i / (stops.length - 1), stop);
    else gradient.addColorStop(stop[0], stop[1]);
  });
  return gradient;
}
export const linear = (ctx: Ctx, x0: number, y0: number, x1: number, y1: number, ...stops: Stops) =>
  addStops(ctx.createLinearGradient(x0, y0, x1, y1) as CanvasGradient, stops);
export const down = (ctx: Ctx, y0: number, y1: number, ...stops: Stops) => linear(ctx, 0, y0, 0, y1, ...stops);
export const radial = (ctx: Ctx, x: number, y: number, r: number, ...stops: Stops) =>
  addStops(ctx.createRadialGradient(x, y, 0, x, y, r) as CanvasGradient, stops);

export type Paint = string | CanvasGradient | CanvasPattern;

export function box(ctx: Ctx, x: number, y: number, w: number, h: number, r: number, fill?: Paint, line?: Paint, width = 2) {
  ctx.beginPath();
  ctx.roundRect(x, y, w, h, Math.min(r, w / 2, h / 2));
  finish(ctx, fill, line, width);
}
export function disc(ctx: Ctx, x: number, y: number, r: number, fill?: Paint, line?: Paint, width = 2) {
  oval(ctx, x, y, r, r, fill, line, width);
}
export function oval(ctx: Ctx, x: number, y: number, rx: number, ry: number, fill?: Paint, line?: Paint, width = 2, angle = 0) {
  ctx.beginPath();
  ctx.ellipse(x, y, rx, ry, angle, 0, Math.PI * 2);
  finish(ctx, fill, line, width);
}
/** An outline in the notation of SVG paths. */
export function shape(ctx: Ctx, path: string, fill?: Paint, line?: Paint, width = 2) {
  ctx.beginPath();
  const outline = new Path2D(path);
  if (fill) {
    ctx.fillStyle = fill as string;
    ctx.fill(outline);
  }
  if (line) {
    ctx.strokeStyle = line as string;
    ctx.lineWidth = width;
    ctx.stroke(outline);
  }
}
/** An outline without a filling. */
export const line = (ctx: Ctx, path: string, color: Paint, width: number) => shape(ctx, path, undefined, color, width);
function finish(ctx: Ctx, fill?: Paint, line?: Paint, width = 2) {
  if (fill) {
    ctx.fillStyle = fill as string;
    ctx.fill();
  }
  if (line) {
    ctx.strokeStyle = line as string;
    ctx.lineWidth = width;
    ctx.stroke();
  }
}

/** Runs `draw` in a moved, turned and scaled frame (degrees, clockwise) and restores everything after it. */
export function at(ctx: Ctx, x: number, y: number, draw: () => void, { angle = 0, scale = 1, alpha = 1 } = {}) {
  ctx.save();
  ctx.translate(x, y);
  ctx.rotate((angle * Math.PI) / 180);
  ctx.scale(scale, scale);
  ctx.globalAlpha *= alpha;
  draw();
  ctx.restore();
}

/** Everything `draw` fills throws a soft shadow; lengths in design units. */
export function shadowed(ctx: Ctx, color: string, blur: number, dy: number, draw: () => void) {
  const { a, b } = ctx.getTransform();
  const scale = Math.hypot(a, b);
  ctx.save();
  ctx.shadowColor = color;
  ctx.shadowBlur = blur * scale;
  ctx.shadowOffsetY = dy * scale;
  draw();
  ctx.restore();
}

export function clipped(ctx: Ctx, outline: () => void, draw: () => void) {
  ctx.save();
  ctx.beginPath();
  outline();
  ctx.clip();
  draw();
  ctx.restore();
}

export interface WordStyle {
  size: number;
  family?: Family;
  fill: Paint;
  align?: CanvasTextAlign;
  /** outlines from the widest to the narrowest, drawn below the fill */
  lines?: [Paint, number][];
  shadow?: [color: string, blur: number, dy: number];
  /** the text is drawn smaller when it would be wider */
  maxWidth?: number;
  spacing?: number;
}
/** A text whose visible height is centred on `y`. */
export function word(ctx: Ctx, text: string, x: number, y: number, style: WordStyle) {
  const { family = 'title', fill, align = 'center', lines = [], shadow, maxWidth = Infinity, spacing = 0 } = style;
  ctx.save();
  ctx.textAlign = align;
  ctx.textBaseline = 'alphabetic';
  ctx.letterSpacing = `${spacing}px`;
  ctx.lineJoin = 'round';
  ctx.font = font(style.size, family);
  const width = ctx.measureText(text).width;
  const size = style.size * Math.min(1, maxWidth / width);
  ctx.font = font(size, family);
  const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: below } = ctx.measureText(/[一-鿿]/.test(text) ? '国' : '0');
  const base = y + (up - below) / 2;
  const put = () => {
    for (const [paint, lineWidth] of lines) {
      ctx.strokeStyle = paint as string;
      ctx.lineWidth = lineWidth;
      ctx.strokeText(text, x, base);
    }
    ctx.fillStyle = fill as string;
    ctx.fillText(text, x, base);
  };
  if (shadow) shadowed(ctx, ...shadow, put);
  if (!shadow || lines.length) put();
  ctx.restore();
}
export function textWidth(ctx: Ctx, text: string, size: number, family: Family = 'title'): number {
  ctx.save();
  ctx.font = font(size, family);
  const { width } = ctx.measureText(text);
  ctx.restore();
  return width;
}

/** Numbers from 0 to 1, the same row for the same seed. */
export function dice(seed: number): () => number {
  let state = (seed * 2654435761) >>> 0 || 1;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    return (state >>> 0) / 4294967296;
  };
}

/** Between two colours written #rrggbb. */
export function mix(from: string, to: string, share: number): string {
  const part = (color: string, i: number) => parseInt(color.slice(1 + i * 2, 3 + i * 2), 16);
  return `#${[0, 1, 2]
    .map(i =>
      Math.round(part(from, i) + (part(to, i) - part(from, i)) * share)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}
export const darker = (color: string, share: number) => mix(color, '#000000', share);
export const lighter = (color: string, share: number) => mix(color, '#ffffff', share);
export const fade = (color: string, alpha: number) =>
  color +
  Math.round(alpha * 255)
    .toString(16)
    .padStart(2, '0');
