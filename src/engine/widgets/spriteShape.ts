/*
 * Builds the triangles for a sprite at a given node size. `spriteShape` picks a builder by the
 * sprite's type; the sliced, tiled and straight filled ones describe rectangles by cuts, which
 * pair a place with its picture coordinate, and `addQuad` appends them to one shape. Radial fills
 * build a fan of triangles instead.
 */
import type { SpriteFrame } from '../assets/SpriteFrame';
import { clamp } from '../core/math';
import type { Sprite } from './Sprite';

/** Triangles to draw: places from the node's upper left corner, y downwards, and where in the picture they look (0 to 1). */
export interface Shape {
  positions: number[];
  uvs: number[];
  indices: number[];
}

interface Cut {
  at: number;
  uv: number;
}

function addQuad(shape: Shape, left: Cut, right: Cut, top: Cut, bottom: Cut): void {
  // Cuts that meet or cross add nothing, so an empty border or a fill range of 0 needs no check in
  // the callers.
  if (right.at <= left.at || bottom.at <= top.at) return;
  const first = shape.positions.length / 2;
  shape.positions.push(left.at, top.at, right.at, top.at, right.at, bottom.at, left.at, bottom.at);
  shape.uvs.push(left.uv, top.uv, right.uv, top.uv, right.uv, bottom.uv, left.uv, bottom.uv);
  shape.indices.push(first, first + 1, first + 2, first, first + 2, first + 3);
}

/** The cuts of one axis of a nine-slice picture. Borders share the room when there is too little of it. */
function slices(size: number, source: number, start: number, end: number): Cut[] {
  // Size 30 with borders 20 and 40 gives 0.5: both inner cuts land at 10 and the middle vanishes.
  // `|| 1` avoids dividing by zero without borders.
  const squeeze = Math.min(1, size / (start + end || 1));
  return [
    { at: 0, uv: 0 },
    { at: start * squeeze, uv: start / source },
    { at: size - end * squeeze, uv: 1 - end / source },
    { at: size, uv: 1 },
  ];
}

function sliced(frame: SpriteFrame, width: number, height: number): Shape {
  const [left, top, right, bottom] = frame.border ?? [0, 0, 0, 0];
  const columns = slices(width, frame.width, left, right);
  const rows = slices(height, frame.height, top, bottom);
  const shape: Shape = { positions: [], uvs: [], indices: [] };
  for (let y = 0; y < 3; y++) for (let x = 0; x < 3; x++) addQuad(shape, columns[x], columns[x + 1], rows[y], rows[y + 1]);
  return shape;
}

function tiled(frame: SpriteFrame, width: number, height: number): Shape {
  const shape: Shape = { positions: [], uvs: [], indices: [] };
  for (let y = 0; y < height; y += frame.height) {
    for (let x = 0; x < width; x += frame.width) {
      const right = Math.min(width, x + frame.width);
      const bottom = Math.min(height, y + frame.height);
      // The last tile is cut, not squeezed: at width 250 and frame width 100 it runs from 200 to
      // 250 and its uv ends at 0.5.
      const cut = (at: number, from: number, size: number): Cut => ({ at, uv: (at - from) / size });
      addQuad(shape, cut(x, x, frame.width), cut(right, x, frame.width), cut(y, y, frame.height), cut(bottom, y, frame.height));
    }
  }
  return shape;
}

/** Where a square's corners lie, seen from its middle: counter-clockwise degrees from the right. */
const CORNER_ANGLES = [45, 135, 225, 315];

function pie(start: number, range: number, width: number, height: number): Shape {
  const from = Math.min(start, start + range) * 360;
  const to = Math.max(start, start + range) * 360;
  // Corners strictly inside the arc become points of the outline, or the fan would cut them off.
  // The shifts by a turn cover arcs below 0 or past 360 degrees. Start 0 and range 0.25 give 0, 45
  // and 90.
  const angles = [from, ...CORNER_ANGLES.flatMap(a => [a - 360, a, a + 360]).filter(a => a > from && a < to), to];
  angles.sort((a, b) => a - b);
  const shape: Shape = { positions: [width / 2, height / 2], uvs: [0.5, 0.5], indices: [] };
  for (const angle of angles) {
    const x = Math.cos((angle * Math.PI) / 180);
    const y = Math.sin((angle * Math.PI) / 180);
    // Stretches the direction to the edge of the unit square: 45 degrees gives about 0.707, hence
    // u = 1 and v = 0.
    const reach = 0.5 / Math.max(Math.abs(x), Math.abs(y));
    const u = 0.5 + x * reach;
    const v = 0.5 - y * reach;
    shape.positions.push(u * width, v * height);
    shape.uvs.push(u, v);
  }
  for (let i = 1; i < angles.length; i++) shape.indices.push(0, i, i + 1);
  return shape;
}

function filled({ fillType, fillStart, fillRange }: Sprite, width: number, height: number): Shape {
  if (fillType === 'radial') return pie(fillStart, fillRange, width, height);
  // Straight fills stop at the picture's edge instead of wrapping: start 0.75 with range 0.5 shows
  // 0.75 to 1.
  const from = clamp(Math.min(fillStart, fillStart + fillRange), 0, 1);
  const to = clamp(Math.max(fillStart, fillStart + fillRange), 0, 1);
  const shape: Shape = { positions: [], uvs: [], indices: [] };
  const cut = (share: number, size: number): Cut => ({ at: share * size, uv: share });
  // Vertical shares count from the bottom but y runs downwards, so 0 to 0.25 becomes 0.75 to 1.
  if (fillType === 'horizontal') addQuad(shape, cut(from, width), cut(to, width), cut(0, height), cut(1, height));
  else addQuad(shape, cut(0, width), cut(1, width), cut(1 - to, height), cut(1 - from, height));
  return shape;
}

/** Null when the whole picture simply covers the node. */
export function spriteShape(sprite: Sprite, width: number, height: number): Shape | null {
  const frame = sprite.spriteFrame;
  if (!frame) return null;
  if (sprite.type === 'sliced' && frame.border) return sliced(frame, width, height);
  if (sprite.type === 'tiled') return tiled(frame, width, height);
  if (sprite.type === 'filled') return filled(sprite, width, height);
  return null;
}
