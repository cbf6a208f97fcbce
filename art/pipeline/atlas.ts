import { createCanvas, type Canvas } from '@napi-rs/canvas';
import { losslessCompressPngSync, pngQuantizeSync } from '@napi-rs/image';
import { createRequire } from 'node:module';
import { at, paint, type Ctx } from './draw';
import type { OutFile } from './job';

// the package's own entries lead Node.js to a file that it can't read as a module
const { MaxRectsPacker } = createRequire(import.meta.url)('maxrects-packer/dist/maxrects-packer.mjs') as typeof import('maxrects-packer');

/** One drawn picture. Sizes are in design units. */
export interface Picture {
  /** file name without `.png`; unique in the whole project */
  name: string;
  size: [width: number, height: number];
  draw(ctx: Ctx): void;
  /** left, top, right, bottom: what keeps its size when the picture is stretched */
  border?: [number, number, number, number];
}

export const picture = (name: string, width: number, height: number, draw: (ctx: Ctx) => void): Picture => ({
  name,
  size: [width, height],
  draw,
});
/** A picture whose middle is the origin. */
export const centred = (name: string, width: number, height: number, draw: (ctx: Ctx) => void, scale = 1): Picture =>
  picture(name, width, height, ctx => at(ctx, width / 2, height / 2, () => draw(ctx), { scale }));

export interface AtlasOptions {
  /** pixels per design unit */
  scale?: number;
  /** Colours of the PNG; 0 keeps every colour. Smooth light over many hues needs them all. */
  colours?: number;
}

const MAX_SIZE = 2048;
const GAP = 3;

/** What takes up room on a sheet. */
export interface Spot {
  width: number;
  height: number;
  x: number;
  y: number;
}

/** Finds a place on one sheet for each of the spots; gives back the sheet's size. */
export function pack(name: string, spots: Spot[], gap: number): { width: number; height: number } {
  const packer = new MaxRectsPacker<Spot>(MAX_SIZE, MAX_SIZE, gap, { smart: true, pot: false, square: false, border: 1 });
  packer.addArray(spots);
  if (packer.bins.length !== 1) throw new Error(`${name} needs ${packer.bins.length} sheets of ${MAX_SIZE}; split it or lower its scale`);
  return packer.bins[0];
}

interface Cell extends Spot {
  picture: Picture;
  canvas: Canvas;
  /** the part of the canvas that isn't empty */
  inner: { x: number; y: number; w: number; h: number };
}

/** Draws the pictures and packs them into one sheet: `<name>.png` and `<name>.plist.json`. */
export function atlas(name: string, pictures: Picture[], { scale = 1.5, colours = 0 }: AtlasOptions = {}): OutFile[] {
  const cells = pictures.map(picture => cell(picture, scale));
  const { width, height } = pack(name, cells, GAP);

  const sheet = createCanvas(width, height);
  const ctx = sheet.getContext('2d');
  const frames: Record<string, unknown> = {};
  for (const { picture, canvas, inner, x, y } of cells.sort((a, b) => (a.picture.name < b.picture.name ? -1 : 1))) {
    // the outermost pixels stand twice, so that nothing shines through at the edges when it is stretched
    for (const [dx, dy] of [
      [-1, 0],
      [1, 0],
      [0, -1],
      [0, 1],
      [0, 0],
    ]) {
      ctx.clearRect(x + dx, y + dy, inner.w, inner.h);
      ctx.drawImage(canvas, inner.x, inner.y, inner.w, inner.h, x + dx, y + dy, inner.w, inner.h);
    }
    frames[`${picture.name}.png`] = {
      frame: { x, y, w: inner.w, h: inner.h },
      rotated: false,
      trimmed: inner.w !== canvas.width || inner.h !== canvas.height,
      spriteSourceSize: inner,
      sourceSize: { w: canvas.width, h: canvas.height },
      ...(picture.border && { border: picture.border }),
    };
  }
  const meta = { image: `${name}.png`, format: 'RGBA8888', size: { w: width, h: height }, scale: String(scale) };
  return [
    { path: `${name}.png`, data: png(sheet, colours) },
    { path: `${name}.plist.json`, data: JSON.stringify({ frames, meta }) },
  ];
}

export function png(canvas: Canvas, colours = 0): Buffer {
  const full = canvas.encodeSync('png');
  // lower speeds take a third longer and look the same; 10 leaves stripes in soft light
  if (colours) return pngQuantizeSync(full, { minQuality: 0, maxQuality: 100, speed: 9, colors: colours } as never);
  return losslessCompressPngSync(full);
}

/** A picture of its own, for backgrounds and what is drawn large. */
export function webp(name: string, width: number, height: number, scale: number, draw: (ctx: Ctx) => void, quality = 86): OutFile {
  return { path: `${name}.webp`, data: paint(width, height, scale, draw).encodeSync('webp', quality) };
}

function cell(picture: Picture, scale: number): Cell {
  const canvas = paint(...picture.size, scale, picture.draw);
  const inner = picture.border ? { x: 0, y: 0, w: canvas.width, h: canvas.height } : visiblePart(canvas);
  return { picture, canvas, inner, width: inner.w, height: inner.h, x: 0, y: 0 };
}

function visiblePart(canvas: Canvas): Cell['inner'] {
  const { width, height } = canvas;
  const { data } = canvas.getContext('2d').getImageData(0, 0, width, height);
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0, i = 3; y < height; y++)
    for (let x = 0; x < width; x++, i += 4)
      if (data[i] > 2) {
        left = Math.min(left, x);
        right = Math.max(right, x + 1);
        top = Math.min(top, y);
        bottom = y + 1;
      }
  return right ? { x: left, y: top, w: right - left, h: bottom - top } : { x: 0, y: 0, w: 1, h: 1 };
}
