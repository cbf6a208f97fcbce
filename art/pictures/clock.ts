import { project, type Vector } from '../../src/mahjong/table/tableGeometry';
import { palette } from '../palette';
import type { Picture } from '../pipeline/atlas';
import { box, clipped, down, linear, oval, radial, shadowed, word, type Ctx, type Paint } from '../pipeline/draw';

/* The clock in the middle: a plate that lies on the cloth, seen by the same camera as the tiles. */

const CLOCK = { halfWidth: 2.5, halfDepth: 2.3, height: 0.45, corner: 0.75 };
/** The clock is drawn in units of its own. */
const SHRINK = 0.55;
const clockSize: [number, number] = [200, 190];

function onClock(x: number, y: number, z: number = CLOCK.height): [number, number] {
  const centre = project([0, 0, CLOCK.height * SHRINK]);
  const spot = project([x * SHRINK, y * SHRINK, z * SHRINK] as Vector);
  return [clockSize[0] / 2 + spot.x - centre.x, clockSize[1] / 2 + centre.y - spot.y];
}

function plate(ctx: Ctx, inset: number, z: number) {
  const { halfWidth, halfDepth, corner } = CLOCK;
  const [w, h, r] = [halfWidth - inset, halfDepth - inset, Math.max(0.1, corner - inset)];
  ctx.beginPath();
  for (let quarter = 0; quarter < 4; quarter++)
    for (let step = 0; step <= 8; step++) {
      const angle = ((quarter + step / 8) * Math.PI) / 2;
      const x = (quarter === 0 || quarter === 3 ? w - r : r - w) + Math.cos(angle) * r;
      const y = (quarter < 2 ? h - r : r - h) + Math.sin(angle) * r;
      ctx.lineTo(...onClock(x, y, z));
    }
  ctx.closePath();
}

/** The part of the plate before one seat, between its edge and the display. Sides as the table numbers them. */
function seatField(ctx: Ctx, side: number) {
  const { halfWidth: w, halfDepth: h } = CLOCK;
  const edge = 0.22;
  const inner = 1.15;
  const corners: Record<number, [number, number][]> = {
    3: [
      [-w + 0.55, -h + edge],
      [w - 0.55, -h + edge],
      [inner, -inner],
      [-inner, -inner],
    ],
    1: [
      [-w + 0.55, h - edge],
      [w - 0.55, h - edge],
      [inner, inner],
      [-inner, inner],
    ],
    0: [
      [-w + edge, -h + 0.5],
      [-w + edge, h - 0.5],
      [-inner, inner],
      [-inner, -inner],
    ],
    2: [
      [w - edge, -h + 0.5],
      [w - edge, h - 0.5],
      [inner, inner],
      [inner, -inner],
    ],
  };
  const points = corners[side].map(([x, y]) => onClock(x * 0.97, y * 0.97));
  ctx.beginPath();
  points.forEach((point, i) => {
    const next = points[(i + 1) % 4];
    const last = points[(i + 3) % 4];
    if (i === 0) ctx.moveTo((point[0] + last[0]) / 2, (point[1] + last[1]) / 2);
    ctx.arcTo(...point, ...next, 7);
  });
  ctx.closePath();
}

const fill = (ctx: Ctx, paint: Paint) => {
  ctx.fillStyle = paint as string;
  ctx.fill();
};
const stroke = (ctx: Ctx, paint: Paint, width: number) => {
  ctx.strokeStyle = paint as string;
  ctx.lineWidth = width;
  ctx.stroke();
};

function clockBody(ctx: Ctx) {
  const height = clockSize[1];
  shadowed(ctx, 'rgba(0,12,10,.7)', 12, 6, () => {
    plate(ctx, 0, 0);
    fill(ctx, '#04110f');
  });
  for (let i = 0; i <= 14; i++) {
    plate(ctx, i > 11 ? (i - 11) * 0.03 : 0, (CLOCK.height * i) / 14);
    fill(ctx, down(ctx, 0, height, '#1d5a52', '#0a2a26'));
  }
  plate(ctx, 0.09, CLOCK.height);
  fill(ctx, down(ctx, 10, height, '#17514a', '#0a2b27'));
  stroke(ctx, linear(ctx, 0, 0, 0, height, 'rgba(255,232,170,.85)', 'rgba(255,216,122,.3)'), 1.8);
  for (const side of [0, 1, 2, 3]) {
    seatField(ctx, side);
    fill(ctx, 'rgba(0,0,0,.28)');
    stroke(ctx, 'rgba(255,255,255,.07)', 1);
  }
  const [left, top] = onClock(-1.02, 1.02);
  const [right, bottom] = onClock(1.02, -1.02);
  box(ctx, left, top, right - left, bottom - top, 13, down(ctx, top, bottom, '#020a09', '#071f1b'), 'rgba(125,255,208,.22)', 1.6);
  clipped(
    ctx,
    () => ctx.roundRect(left, top, right - left, bottom - top, 13),
    () => oval(ctx, (left + right) / 2, top, (right - left) * 0.7, 16, 'rgba(255,255,255,.07)'),
  );
}

function clockLight(ctx: Ctx, side: number) {
  const [x, y] = onClock([-1.8, 0, 1.8, 0][side], [0, 1.7, 0, -1.7][side]);
  shadowed(ctx, 'rgba(255,190,70,.95)', 9, 0, () => {
    seatField(ctx, side);
    fill(ctx, palette.goldDeep);
  });
  seatField(ctx, side);
  fill(ctx, radial(ctx, x, y, 74, '#fff6cf', '#ffcf55', '#ee8b28'));
  stroke(ctx, 'rgba(255,255,255,.7)', 1.2);
}

export const clock: Picture[] = [
  { name: 'clock_bg', size: clockSize, draw: clockBody },
  ...[0, 1, 2, 3].map((side): Picture => ({ name: `clock_focus_${side}`, size: clockSize, draw: ctx => clockLight(ctx, side) })),
  // white, to be tinted
  ...['东', '南', '西', '北'].map((wind, i): Picture => ({
    name: `wind_${i}`,
    size: [28, 28],
    draw: ctx => word(ctx, wind, 14, 14, { size: 23, fill: '#ffffff' }),
  })),
  {
    name: 'clock_warning',
    size: clockSize,
    draw: ctx => {
      shadowed(ctx, 'rgba(255,60,40,1)', 14, 0, () => {
        plate(ctx, 0.05, CLOCK.height);
        stroke(ctx, '#ff4a35', 4);
      });
    },
  },
];
