import { at, disc, line, shape, type Ctx } from '../pipeline/draw';

/** A sign in one colour, about 80 units wide around the origin. `gap` is the ground that shows through it. */
export type Emblem = (ctx: Ctx, color: string, gap: string) => void;

/** A cloud of good fortune. */
const ruyi: Emblem = (ctx, color) =>
  at(
    ctx,
    0,
    0,
    () =>
      shape(
        ctx,
        'M0 12C-6 2-22 6-24 16C-34 12-32-2-20-2C-20-14-4-16 0-6C4-16 20-14 20-2C32-2 34 12 24 16C22 6 6 2 0 12Z',
        undefined,
        color,
        2.4,
      ),
    { scale: 1.3 },
  );

/** A palm on the shore, under the sun. */
const beach: Emblem = (ctx, color) => {
  disc(ctx, -26, -26, 10, color);
  line(ctx, 'M4 32Q-4 8 8-14', color, 6);
  for (const angle of [-178, -138, -92, -46, -4])
    at(ctx, 8, -14, () => shape(ctx, 'M0 0Q14-13 34-4Q16 1 0 0Z', color), { angle: angle + 20 });
  for (const y of [32, 42]) line(ctx, `M-40 ${y}Q-30 ${y - 9}-20 ${y}T0 ${y}T20 ${y}T40 ${y}`, color, 3.4);
};

/** A coin over an ingot. */
const fortune: Emblem = (ctx, color, gap) => {
  shape(ctx, 'M-42 0Q-36 34-18 36H18Q36 34 42 0Q30 10 21 8Q17-12 0-12Q-17-12-21 8Q-30 10-42 0Z', color);
  line(ctx, 'M-21 8Q0 18 21 8', gap, 3);
  disc(ctx, 0, -30, 14, color);
  shape(ctx, 'M-5-35H5V-25H-5Z', gap);
};

/** A dragon's head, seen from the front. */
const dragon: Emblem = (ctx, color, gap) => {
  line(ctx, 'M-12-18Q-20-36-34-34M12-18Q20-36 34-34', color, 6);
  shape(ctx, 'M-22-6Q-38-14-44 0Q-32 4-20 8ZM22-6Q38-14 44 0Q32 4 20 8Z', color);
  shape(ctx, 'M-25-8Q-20-24 0-24Q20-24 25-8Q25 6 13 12Q11 28 0 28Q-11 28-13 12Q-25 6-25-8Z', color);
  line(ctx, 'M-12 24Q-26 40-40 30M12 24Q26 40 40 30', color, 3.4);
  for (const x of [-10, 10]) {
    disc(ctx, x, -6, 4.6, gap);
    disc(ctx, x * 0.45, 17, 2, gap);
  }
};

export const emblems = { ruyi, beach, fortune, dragon };
