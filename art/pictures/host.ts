import { at, box, clipped, disc, down, linear, oval, radial, shape, word, type Ctx } from '../pipeline/draw';

/** What of the host is drawn; parts are separate pictures where they move on their own. */
export interface HostParts {
  body?: boolean;
  leftArm?: boolean;
  rightArm?: boolean;
  legs?: boolean;
  /** without a face, for a blink laid over it */
  blank?: boolean;
}

/**
 * The host: a red-dragon tile with a face and a festive cap. The body is 232 × 340 around the origin, its right side shows
 * the jade back.
 */
export function host(ctx: Ctx, { body, leftArm, rightArm, legs, blank }: HostParts) {
  if (legs) for (const x of [-52, 44]) leg(ctx, x);
  if (leftArm) arm(ctx, -112, 36, -36, -90);
  if (rightArm) arm(ctx, 118, 46, 44, 58);
  if (!body) return;

  box(ctx, -96, -172, 236, 348, 44, linear(ctx, 100, 0, 140, 0, '#2fc297', '#0c7657'));
  box(ctx, -100, -170, 226, 346, 42, '#d9caa4');
  box(ctx, -116, -170, 232, 344, 42, down(ctx, -170, 174, '#ffffff', '#fffaf0', '#efe3c8'));
  box(ctx, -112, -166, 224, 336, 38, undefined, down(ctx, -170, 170, '#ffffff', 'rgba(255,255,255,0)'), 4);
  box(ctx, -100, -154, 200, 312, 30, undefined, 'rgba(217,202,164,.8)', 3);
  oval(ctx, -60, -128, 34, 12, 'rgba(255,255,255,.9)', undefined, 0, -0.35);
  word(ctx, '中', 0, 72, { size: 176, family: 'brush', fill: down(ctx, -10, 150, '#dc3a30', '#b81f1f') });
  if (!blank) hostFace(ctx);
  cap(ctx);
}

export function hostFace(ctx: Ctx) {
  for (const x of [-44, 44]) {
    oval(ctx, x, -78, 14, 19, '#23303a');
    disc(ctx, x + 5, -86, 5.6, '#ffffff');
    disc(ctx, x - 4, -70, 2.6, 'rgba(255,255,255,.8)');
  }
  shape(ctx, 'M-22-52Q0-46 22-52Q20-24 0-24Q-20-24-22-52Z', '#7d2424');
  clipped(
    ctx,
    () => ctx.ellipse(0, -20, 20, 13, 0, 0, 7),
    () => shape(ctx, 'M-22-52Q0-46 22-52Q20-24 0-24Q-20-24-22-52Z', '#ff8a80'),
  );
  for (const x of [-78, 78]) oval(ctx, x, -46, 17, 10, radial(ctx, x, -46, 17, 'rgba(255,130,115,.85)', 'rgba(255,130,115,.25)'));
}

function cap(ctx: Ctx) {
  shape(ctx, 'M-70-158C-62-214 62-214 70-158Z', down(ctx, -206, -158, '#ff6a4d', '#d5382d', '#a81f22'));
  for (const x of [-30, 0, 30]) shape(ctx, `M${x * 0.3}-200Q${x * 1.2}-184 ${x * 1.45}-162`, undefined, 'rgba(255,216,122,.55)', 2.5);
  shape(ctx, 'M-86-154Q0-186 86-154L82-138Q0-166-82-138Z', down(ctx, -180, -140, '#ffe08a', '#f0b146', '#c97f1e'));
  disc(ctx, 0, -204, 11, radial(ctx, -3, -208, 12, '#fff2c0', '#f0b146'));
}

/** An arm as a thick stroke from the shoulder to a mitten. */
function arm(ctx: Ctx, x: number, y: number, dx: number, dy: number) {
  at(ctx, x, y, () => {
    shape(ctx, `M0 0C${dx * 1.1} ${dy * 0.05} ${dx * 1.3} ${dy * 0.5} ${dx} ${dy}`, undefined, '#cdbd95', 30);
    shape(ctx, `M0 0C${dx * 1.1} ${dy * 0.05} ${dx * 1.3} ${dy * 0.5} ${dx} ${dy}`, undefined, '#f3e8cd', 26);
    disc(ctx, dx, dy, 21, radial(ctx, dx - 6, dy - 8, 26, '#ffffff', '#f1e4c6'));
    oval(ctx, dx + (dx > 0 ? -16 : 16), dy - 8, 9, 7, '#fff8e6');
  });
}

function leg(ctx: Ctx, x: number) {
  box(ctx, x - 13, 160, 26, 34, 8, '#e4d5b0');
  shape(
    ctx,
    `M${x - 16} 186H${x + 14}Q${x + 18} 214 ${x + 16} 216H${x - 40}Q${x - 44} 200 ${x - 16} 186Z`,
    down(ctx, 186, 216, '#f0503c', '#b3262a'),
  );
}
