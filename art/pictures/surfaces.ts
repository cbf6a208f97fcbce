import { palette, type Ramp } from '../palette';
import { box, clipped, disc, down, fade, radial, shadowed, type Ctx } from '../pipeline/draw';

/** The two measures of everything that can be pressed: how thick its lower lip is and how far its shadow reaches below that. */
const LIP = 5;
const CAST = 4;

/** A capsule or rounded block that can be pressed: lit top edge, solid lower lip, soft shadow. Fills w × h. */
export function block(ctx: Ctx, w: number, h: number, ramp: Ramp, { r = 999, lip = LIP } = {}) {
  const face = h - lip - CAST;
  const round = Math.min(r, face / 2, w / 2 - 1);
  shadowed(ctx, 'rgba(3,20,18,.45)', 4, 2, () => box(ctx, 2, lip + 1, w - 4, face, round, ramp.lip));
  box(ctx, 1, lip, w - 2, face, round, down(ctx, 0, h, ramp.lip, ramp.lip));
  box(ctx, 1, 0.5, w - 2, face, round, down(ctx, 0, face, [0, ramp.light], [0.42, ramp.mid], [1, ramp.deep]));
  clipped(
    ctx,
    () => ctx.roundRect(1, 0.5, w - 2, face, round),
    () => {
      // a rim of light that fades towards the sides and the foot
      box(
        ctx,
        2,
        1.5,
        w - 4,
        face - 2,
        round - 1,
        undefined,
        down(ctx, 0, face, [0, 'rgba(255,255,255,.8)'], [0.35, 'rgba(255,255,255,.18)'], [1, 'rgba(255,255,255,.06)']),
        2,
      );
      box(
        ctx,
        6,
        4,
        w - 12,
        face * 0.4,
        Math.min(round, face * 0.2),
        down(ctx, 4, face * 0.42, 'rgba(255,255,255,.28)', 'rgba(255,255,255,.02)'),
      );
    },
  );
}

/** A round block, as for table actions and small tools. Fills d × (d + lip). */
export function roundBlock(ctx: Ctx, d: number, ramp: Ramp, lip = 6) {
  const r = d / 2 - 1;
  const x = d / 2;
  shadowed(ctx, 'rgba(3,20,18,.45)', 4, 2, () => disc(ctx, x, r + 1 + lip - 3, r - 1, ramp.lip));
  disc(ctx, x, r + 1 + lip - 2, r, ramp.lip);
  disc(ctx, x, r + 1, r, down(ctx, 0, d, [0, ramp.light], [0.45, ramp.mid], [1, ramp.deep]));
  disc(
    ctx,
    x,
    r + 1,
    r - 1.2,
    undefined,
    down(ctx, 0, d, [0, 'rgba(255,255,255,.85)'], [0.4, 'rgba(255,255,255,.2)'], [1, 'rgba(255,255,255,.05)']),
    2.2,
  );
  disc(ctx, x, r * 0.72, r * 0.74, radial(ctx, x, r * 0.3, r, 'rgba(255,255,255,.34)', 'rgba(255,255,255,0)'));
}

/** A quiet dark surface over the picture. */
export function darkPanel(ctx: Ctx, w: number, h: number, r: number, alpha = 0.7) {
  box(ctx, 0.75, 0.75, w - 1.5, h - 1.5, r, `rgba(4,26,24,${alpha})`, 'rgba(255,216,122,.35)', 1.5);
  box(
    ctx,
    2.2,
    2.2,
    w - 4.4,
    h - 4.4,
    r - 1.5,
    undefined,
    down(ctx, 0, h, [0, 'rgba(255,255,255,.12)'], [0.3, 'rgba(255,255,255,0)'], [1, 'rgba(255,255,255,0)']),
    1,
  );
}

/** An ivory sheet like the face of a tile, with its jade back showing as a thin edge below. */
export function ivorySheet(ctx: Ctx, w: number, h: number, r: number) {
  shadowed(ctx, 'rgba(2,16,14,.5)', 12, 5, () => box(ctx, 8, 6, w - 16, h - 20, r, palette.jadeDeep));
  box(ctx, 6, 8, w - 12, h - 18, r, down(ctx, 0, h, palette.jade, palette.jadeDeep));
  box(ctx, 6, 4, w - 12, h - 20, r, palette.ivoryDeep);
  box(ctx, 6, 4, w - 12, h - 23, r, down(ctx, 4, h, [0, '#ffffff'], [0.3, palette.ivory], [1, '#f7efdc']));
  box(ctx, 11, 9, w - 22, h - 33, r - 5, undefined, fade('#d9caa4', 0.6), 1.5);
}

/** A row of a list on an ivory sheet. */
export function ivoryRow(ctx: Ctx, w: number, h: number, r: number) {
  box(ctx, 1, 1, w - 2, h - 2, r, down(ctx, 0, h, '#f6edd8', '#efe3c8'), '#e0d1ac', 1.5);
  box(
    ctx,
    2.5,
    2.5,
    w - 5,
    h - 5,
    r - 1.5,
    undefined,
    down(ctx, 0, h, [0, 'rgba(255,255,255,.9)'], [0.4, 'rgba(255,255,255,0)'], [1, 'rgba(255,255,255,0)']),
    1.2,
  );
}
