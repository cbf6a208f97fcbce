import { project } from '../../src/mahjong/table/tableGeometry';
import { type Picture } from '../pipeline/atlas';
import { at, box, clipped, down, fade, linear, paint, radial, type Ctx } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { type Emblem, emblems } from './emblems';
import { looseTile } from './entrance';

interface Cloth {
  key: string;
  /** from the lit middle to the corners */
  light: string;
  mid: string;
  deep: string;
  dark: string;
  line: string;
  /** As on the frame around the portrait of the same name. */
  emblem: Emblem;
}

const cloths: Cloth[] = [
  { key: 'face_1_', light: '#23a184', mid: '#137a63', deep: '#0b5445', dark: '#062e27', line: '#ffd87a', emblem: emblems.ruyi },
  { key: 'face_3_', light: '#3cb7d4', mid: '#1b86ad', deep: '#125a85', dark: '#0a2f52', line: '#fff1c4', emblem: emblems.beach },
  { key: 'face_5_', light: '#c9473a', mid: '#a12a2c', deep: '#701a24', dark: '#3b0d17', line: '#ffd87a', emblem: emblems.fortune },
  { key: 'face_4_', light: '#5b5fc0', mid: '#3c3f96', deep: '#272a6d', dark: '#12143d', line: '#ffd87a', emblem: emblems.dragon },
];

const [W, H] = [1600, 720];
const spot = (x: number, y: number): [number, number] => {
  const { x: sx, y: sy } = project([x, y, 0]);
  return [W / 2 + sx, H / 2 - sy];
};

/** The felt seen by the camera of the tiles: its rim runs where the table's edge would be. */
function drawCloth(ctx: Ctx, { light, mid, deep, dark, line, emblem }: Cloth) {
  ctx.fillStyle = radial(ctx, W / 2, 320, 860, [0, light], [0.36, mid], [0.68, deep], [1, dark]) as never;
  ctx.fillRect(0, 0, W, H);

  // the weave: a grid lying on the table
  ctx.strokeStyle = 'rgba(255,255,255,.035)';
  ctx.lineWidth = 1;
  ctx.beginPath();
  for (let i = -34; i <= 34; i++) {
    for (const slope of [1, -1]) {
      ctx.moveTo(...spot(i, -12));
      ctx.lineTo(...spot(i + slope * 24, 12));
    }
  }
  ctx.stroke();

  const rim = (half: number, near: number, far: number, alpha: number, width: number) => {
    const corners = [spot(-half, far), spot(half, far), spot(half, near), spot(-half, near)];
    ctx.beginPath();
    const radius = 34;
    corners.forEach((corner, i) => {
      const next = corners[(i + 1) % 4];
      if (i === 0) ctx.moveTo((corner[0] + corners[3][0]) / 2, (corner[1] + corners[3][1]) / 2);
      ctx.arcTo(...corner, ...next, radius);
    });
    ctx.closePath();
    ctx.strokeStyle = fade(line, alpha);
    ctx.lineWidth = width;
    ctx.stroke();
  };
  rim(14.6, -9.3, 10.2, 0.24, 2.2);
  rim(14.3, -9.05, 9.95, 0.1, 1);

  // the emblem in every corner of the rim, and large on both sides of the table
  for (const [x, y, scale, alpha] of [
    [-13.3, 9, 0.5, 0.3],
    [13.3, 9, 0.5, 0.3],
    [-13.3, -8.1, 0.68, 0.3],
    [13.3, -8.1, 0.68, 0.3],
    [-18.4, 1.5, 2.2, 0.16],
    [18.4, 1.5, 2.2, 0.16],
  ])
    at(ctx, ...spot(x, y), () => emblem(ctx, fade(line, alpha), fade(deep, 0.5)), { scale });
  ctx.save();
  ctx.translate(...spot(0, 0));
  ctx.scale(1, 0.86);
  ctx.strokeStyle = fade(line, 0.09);
  ctx.lineWidth = 2;
  for (const r of [168, 178]) {
    ctx.beginPath();
    ctx.arc(0, 0, r, 0, 7);
    ctx.stroke();
  }
  ctx.restore();

  // a darker ledge carries the own hand
  ctx.fillStyle = down(ctx, 560, H, [0, 'rgba(0,0,0,0)'], [0.3, 'rgba(0,14,12,.22)'], [1, 'rgba(0,14,12,.5)']) as never;
  ctx.fillRect(0, 560, W, H - 560);
}

/** The cloth of one skin. Jpeg: it covers the whole screen and needs no transparency. */
export function drawClothPicture(key: string): OutFile[] {
  const cloth = cloths.find(row => row.key === key)!;
  return [{ path: `${key}play_bg_table.jpg`, data: paint(W, H, 1, ctx => drawCloth(ctx, cloth)).encodeSync('jpeg', 90) }];
}

/** The cloth with a few tiles on it, so that it reads as a table. */
function preview(cloth: Cloth, name: string, width: number, height: number): Picture {
  return {
    name,
    size: [width, height],
    draw: ctx => {
      const scale = height / H;
      clipped(
        ctx,
        () => ctx.roundRect(1, 1, width - 2, height - 2, 12),
        () => {
          at(ctx, (width - W * scale) / 2, 0, () => drawCloth(ctx, cloth), { scale });
          at(ctx, width / 2, height * 0.2, () => cloth.emblem(ctx, fade(cloth.line, 0.8), cloth.mid), { scale: height / 330 });
          for (const [i, rank] of [0, 4, 8].entries())
            at(
              ctx,
              width / 2 + (i - 1) * height * 0.27,
              height * 0.56 + Math.abs(i - 1) * height * 0.03,
              () => looseTile(ctx, [4, 2, 1][i], i ? rank : 0),
              {
                angle: (i - 1) * 9,
                scale: height / 250,
              },
            );
        },
      );
      box(ctx, 1, 1, width - 2, height - 2, 12, undefined, linear(ctx, 0, 0, 0, height, 'rgba(255,255,255,.85)', fade(cloth.line, 0.5)), 2);
    },
  };
}

export const clothPreviews = (): Picture[] =>
  cloths.flatMap(cloth => [
    preview(cloth, `${cloth.key}play_bg_table_s`, 150, 100),
    preview(cloth, `${cloth.key}play_bg_table_m`, 400, 225),
  ]);
