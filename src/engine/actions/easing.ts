/** Maps the share of time passed (0 to 1) to the share of the way done. */
export type Easing = (t: number) => number;

const inOut =
  (easeIn: Easing): Easing =>
  t =>
    t < 0.5 ? easeIn(t * 2) / 2 : 1 - easeIn(2 - t * 2) / 2;
const out =
  (easeIn: Easing): Easing =>
  t =>
    1 - easeIn(1 - t);

const sineIn: Easing = t => 1 - Math.cos((t * Math.PI) / 2);
const quadIn: Easing = t => t * t;
const cubicIn: Easing = t => t ** 3;
const quartIn: Easing = t => t ** 4;
const backIn: Easing = t => t * t * (2.70158 * t - 1.70158);

const elastic = (period: number): Easing => {
  return t => (t <= 0 || t >= 1 ? clampEnds(t) : -(2 ** (10 * (t - 1))) * Math.sin(((t - 1 - period / 4) * 2 * Math.PI) / period));
};
const elasticIn = elastic(0.3);
const clampEnds = (t: number): number => (t <= 0 ? 0 : 1);

const bounceOut: Easing = t => {
  if (t < 1 / 2.75) return 7.5625 * t * t;
  if (t < 2 / 2.75) return 7.5625 * (t - 1.5 / 2.75) ** 2 + 0.75;
  if (t < 2.5 / 2.75) return 7.5625 * (t - 2.25 / 2.75) ** 2 + 0.9375;
  return 7.5625 * (t - 2.625 / 2.75) ** 2 + 0.984375;
};
const bounceIn = out(bounceOut);

export const easing = {
  linear: (t: number): number => t,
  sineIn,
  sineOut: out(sineIn),
  sineInOut: inOut(sineIn),
  quadIn,
  quadOut: out(quadIn),
  cubicIn,
  cubicOut: out(cubicIn),
  quartIn,
  quartOut: out(quartIn),
  backIn,
  backOut: out(backIn),
  elasticIn,
  elasticInOut: inOut(elastic(0.45)),
  bounceIn,
  bounceOut,
};

export type EasingName = keyof typeof easing;

/** Slows down towards the end, the more the higher the rate: t^(1/rate). */
export const easeOut =
  (rate: number): Easing =>
  t =>
    t ** (1 / rate);

export const toEasing = (value: Easing | EasingName | undefined): Easing =>
  typeof value === 'function' ? value : easing[value ?? 'linear'];
