import {
  BOTTOM,
  LEFT,
  OPPOSITE,
  OWN,
  RIGHT,
  TILE,
  covered,
  discardSpot,
  handSpot,
  lying,
  project,
  standing,
  winSpot,
  type Pose,
  type Vector,
} from '../../../src/mahjong/table/tableGeometry';
import { palette } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { at, box, down, linear, mix, shadowed, type Ctx } from '../../pipeline/draw';
import type { Emblem } from '../emblems';

export interface Shades {
  light: string;
  mid: string;
  deep: string;
}

/** The look of a set's backs. */
export interface BackRamp extends Shades {
  emblem: Emblem;
}

/** The emblem is pressed into the back: lighter than its ground. */
const EMBLEM_COLOR = 'rgba(255,255,255,.5)';
/** Half the width of an emblem, in its own units. */
const EMBLEM_REACH = 50;

const CORNER = 0.13;
const BEVEL = 0.05;
const SLICES = 36;
/** how much of the depth the coloured back takes */
const BACK_SHARE = 0.44;

/** One layer of a body at a depth from -0.5 (back) to 0.5 (face), as points on the screen around the body's centre. */
function outline(pose: Pose, depth: number, ground = false): [number, number][] {
  const centre = project(pose.centre);
  const edge = Math.max(0, Math.abs(depth) * TILE.depth - (TILE.depth / 2 - BEVEL)) / BEVEL;
  const inset = BEVEL * (1 - Math.sqrt(1 - edge * edge));
  const [w, h, r] = [TILE.width / 2 - inset, TILE.height / 2 - inset, CORNER - inset * 0.5];
  const points: [number, number][] = [];
  for (let corner = 0; corner < 4; corner++) {
    for (let step = 0; step <= 6; step++) {
      const angle = ((corner + step / 6) * Math.PI) / 2;
      const x = (corner === 0 || corner === 3 ? w - r : r - w) + Math.cos(angle) * r;
      const y = (corner < 2 ? h - r : r - h) + Math.sin(angle) * r;
      const at = (i: 0 | 1 | 2) => pose.centre[i] + pose.out[i] * depth * TILE.depth + pose.width[i] * x + pose.height[i] * y;
      const spot = project([at(0), at(1), ground ? 0 : at(2)]);
      points.push([spot.x - centre.x, centre.y - spot.y]);
    }
  }
  return points;
}

function trace(ctx: Ctx, points: [number, number][]) {
  ctx.beginPath();
  points.forEach(([x, y], i) => (i ? ctx.lineTo(x, y) : ctx.moveTo(x, y)));
  ctx.closePath();
}

const CAMERA_SPOT: Vector = [0, -22, 40];
const showsFace = ({ centre, out }: Pose) => out.reduce((sum, part, i) => sum + part * (CAMERA_SPOT[i] - centre[i]), 0) > 0;

/** A body as a stack of layers, so that its rounded edges come out right from every side. */
function drawBody(ctx: Ctx, pose: Pose, back: BackRamp) {
  const all = outline(pose, 0.5).concat(outline(pose, -0.5));
  const top = Math.min(...all.map(p => p[1]));
  const foot = Math.max(...all.map(p => p[1]));
  const towards = showsFace(pose) ? 1 : -1;

  shadowed(ctx, 'rgba(0,18,14,.55)', 5, 2.5, () => {
    for (const depth of [-0.5, 0, 0.5]) {
      trace(ctx, outline(pose, depth, true));
      ctx.fillStyle = '#06231d';
      ctx.fill();
    }
  });
  for (let i = 0; i <= SLICES; i++) {
    const depth = towards * (i / SLICES - 0.5);
    const share = depth + 0.5;
    const isBack = share < BACK_SHARE;
    const seam = Math.abs(share - BACK_SHARE) < 0.6 / SLICES ? 0.16 : 0;
    const [lit, dim] = isBack ? [back.mid, back.deep] : ['#f6ecd3', '#cdbf9c'];
    trace(ctx, outline(pose, depth));
    ctx.fillStyle = down(ctx, top, foot, mix(lit, '#20140a', seam), mix(dim, '#20140a', seam)) as never;
    ctx.fill();
  }
  const cap = outline(pose, towards * 0.5);
  const capTop = Math.min(...cap.map(p => p[1]));
  const capFoot = Math.max(...cap.map(p => p[1]));
  trace(ctx, cap);
  ctx.fillStyle = (
    towards > 0
      ? down(ctx, capTop, capFoot, '#ffffff', palette.ivory, '#f6eedb')
      : down(ctx, capTop, capFoot, back.light, back.mid, back.deep)
  ) as never;
  ctx.fill();
  ctx.strokeStyle = towards > 0 ? 'rgba(255,255,255,.9)' : 'rgba(255,255,255,.35)';
  ctx.lineWidth = 0.8;
  ctx.stroke();
  if (towards < 0) pressEmblem(ctx, pose, back);
}

/** The emblem lies flat on the back, whichever way that is turned. */
function pressEmblem(ctx: Ctx, pose: Pose, { emblem, mid }: BackRamp) {
  const centre = project(pose.centre);
  const spot = (x: number, y: number): [number, number] => {
    const at = (i: 0 | 1 | 2) => pose.centre[i] - (pose.out[i] * TILE.depth) / 2 + pose.width[i] * x + pose.height[i] * y;
    const { x: sx, y: sy } = project([at(0), at(1), at(2)]);
    return [sx - centre.x, centre.y - sy];
  };
  const half = TILE.width * 0.4;
  const [middle, right, foot] = [spot(0, 0), spot(half, 0), spot(0, -half)];
  ctx.save();
  ctx.transform(
    (right[0] - middle[0]) / EMBLEM_REACH,
    (right[1] - middle[1]) / EMBLEM_REACH,
    (foot[0] - middle[0]) / EMBLEM_REACH,
    (foot[1] - middle[1]) / EMBLEM_REACH,
    ...middle,
  );
  emblem(ctx, EMBLEM_COLOR, mid);
  ctx.restore();
}

/** Half the size of a body's picture; the same for a whole family, so that tiles of a row line up. */
function reach(poses: Pose[]): [number, number] {
  const points = poses.flatMap(pose => [-0.5, 0.5].flatMap(depth => outline(pose, depth)));
  return [Math.ceil(Math.max(...points.map(p => Math.abs(p[0])))) + 3, Math.ceil(Math.max(...points.map(p => Math.abs(p[1])))) + 5];
}

/** A body's picture and where on the table it was drawn for. */
export interface BodyPicture extends Picture {
  pose: Pose;
}

function family(prefix: string, back: BackRamp, poses: [number, Pose][]): BodyPicture[] {
  const [w, h] = reach(poses.map(([, pose]) => pose));
  return poses.map(([number, pose]) => ({
    name: `${prefix}_${number}`,
    pose,
    size: [w * 2, h * 2],
    draw: ctx => {
      ctx.translate(w, h);
      drawBody(ctx, pose, back);
    },
  }));
}

const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);

/** Hand pictures are numbered from the player's right, 1 being the place of the drawn tile. */
const handFamily = (
  prefix: string,
  back: BackRamp,
  side: number,
  count: number,
  pose: (side: number, x: number, y: number, size?: number) => Pose,
) =>
  family(
    prefix,
    back,
    numbers(1, count).map(n => [n, pose(side, ...handSpot(side, 15 - n))]),
  );

const discards = (side: number, columns: number[], perRow: number): [number, Pose][] =>
  [0, 1].flatMap(row =>
    columns.map((column): [number, Pose] => [row * perRow + column + 1, lying(side, ...discardSpot(side, column, row))]),
  );

export function seatBodies(back: BackRamp): BodyPicture[] {
  return [
    ...handFamily('left_stand', back, LEFT, 14, standing),
    ...handFamily('left_lay', back, LEFT, 14, lying),
    ...handFamily('left_cover', back, LEFT, 14, covered),
    ...handFamily('top_stand', back, OPPOSITE, 8, standing),
    ...handFamily('top_lay', back, OPPOSITE, 8, lying),
    ...handFamily('top_cover', back, OPPOSITE, 8, covered),
    ...family('bottom_discard', back, discards(BOTTOM, numbers(0, 4), 9)),
    // the opposite player's first discard lies at the right end, the pictures show the left half
    ...family(
      'top_discard',
      back,
      discards(OPPOSITE, numbers(4, 8), 9).map(([n, pose]) => [n > 9 ? 28 - n : 10 - n, pose]),
    ),
    ...family('left_discard', back, discards(LEFT, numbers(0, 7), 8)),
    ...(
      [
        ['bottom_hu', BOTTOM],
        ['top_hu', OPPOSITE],
        ['right_hu', RIGHT],
      ] as const
    ).flatMap(([prefix, side]) =>
      family(
        prefix,
        back,
        numbers(1, 10).map(n => [n, lying(side, ...winSpot(side, n - 1))]),
      ),
    ),
  ];
}

const ivory = (ctx: Ctx, y0: number, y1: number) => down(ctx, y0, y1, [0, '#ffffff'], [0.3, palette.ivory], [1, '#f3ead6']);

function ownStanding(ctx: Ctx, back: BackRamp) {
  const { width: w, height: h } = OWN;
  const edge = 16;
  box(ctx, 0.5, 0.5, w - 1, h - 1, 11, linear(ctx, 0, 0, w, 0, back.deep, back.mid, back.deep));
  box(ctx, 1.2, 1, w - 2.4, edge, 10, down(ctx, 0, edge, [0, back.light], [0.35, back.mid], [1, back.deep]));
  box(ctx, 0.5, edge * 0.55, w - 1, h - edge * 0.55 - 0.5, 10, down(ctx, edge * 0.55, edge + 8, '#cbbc97', '#efe5cc'));
  box(ctx, 0.5, edge, w - 1, h - edge - 0.5, 10, ivory(ctx, edge, h));
  box(
    ctx,
    1.5,
    edge + 1,
    w - 3,
    h - edge - 2.5,
    9,
    undefined,
    down(ctx, edge, h, [0, 'rgba(255,255,255,1)'], [0.5, 'rgba(190,165,110,.25)'], [1, 'rgba(150,120,64,.5)']),
    1.6,
  );
  box(ctx, 3, h - 8, w - 6, 5, 2.5, 'rgba(140,112,60,.16)');
}

function ownLying(ctx: Ctx, back: BackRamp, isCovered: boolean) {
  const { width: w, lyingHeight: h } = OWN;
  const edge = 17;
  const [upper, lower] = isCovered ? [['#f0e6cd', '#cfc09b'], null] : [null, ['#f0e6cd', '#cfc09b']];
  // the front edge: what lies below is seen in full, what lies above as its rim
  const colours = upper ? [back.mid, back.deep, ...upper] : [lower![0], lower![1], back.mid, back.deep];
  shadowed(ctx, 'rgba(0,18,14,.5)', 4, 1, () => box(ctx, 2.5, 6, w - 5, h - 10, 11, '#06231d'));
  box(ctx, 0.5, 4, w - 1, h - 6, 11, down(ctx, h - edge, h - 2, [0, colours[0]], [0.5, colours[1]], [0.54, colours[2]], [1, colours[3]]));
  const face = h - edge - 1;
  box(ctx, 0.5, 0.5, w - 1, face, 10, isCovered ? down(ctx, 0, face, back.light, back.mid, back.deep) : ivory(ctx, 0, face));
  box(
    ctx,
    1.5,
    1.5,
    w - 3,
    face - 2,
    9,
    undefined,
    down(ctx, 0, face, 'rgba(255,255,255,.95)', isCovered ? 'rgba(255,255,255,.12)' : 'rgba(190,165,110,.35)'),
    1.6,
  );
  if (!isCovered) return;
  box(ctx, 10, 10, w - 20, face - 20, 7, undefined, 'rgba(255,255,255,.16)', 1.5);
  at(ctx, w / 2, face / 2, () => back.emblem(ctx, EMBLEM_COLOR, back.mid), { scale: (w - 30) / 2 / EMBLEM_REACH });
}

function ownBodies(back: BackRamp): Picture[] {
  const lyingSize: [number, number] = [OWN.width, OWN.lyingHeight];
  return [
    { name: 'bottom_stand', size: [OWN.width, OWN.height], draw: ctx => ownStanding(ctx, back) },
    ...numbers(1, 9).map((n): Picture => ({ name: `bottom_lay_${n}`, size: lyingSize, draw: ctx => ownLying(ctx, back, false) })),
    ...numbers(1, 9).map((n): Picture => ({ name: `bottom_cover_${n}`, size: lyingSize, draw: ctx => ownLying(ctx, back, true) })),
  ];
}

export const bodies = (back: BackRamp): Picture[] => [...ownBodies(back), ...seatBodies(back)];
