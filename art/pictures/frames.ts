import type { Picture } from '../pipeline/atlas';
import { at, box, darker, disc, down, linear, oval, radial, shadowed, shape, word, type Ctx } from '../pipeline/draw';
import { coin, sycee } from './coins';

/*
 * Frames around a round portrait. A frame is 128 × 128 and its opening 88 wide; where the opening lies off the centre, the
 * decoration's table moves the frame back by as much.
 */
const OPENING = 44;

/** A ring around the opening, shaded like metal. */
function ring(ctx: Ctx, width: number, light: string, mid: string, deep: string) {
  const r = OPENING + width / 2 - 1;
  shadowed(ctx, 'rgba(0,0,0,.45)', 5, 2, () => disc(ctx, 0, 0, r, undefined, deep, width));
  disc(ctx, 0, 0, r, undefined, linear(ctx, -r, -r, r, r, [0, light], [0.35, mid], [0.55, light], [1, deep]), width);
  disc(ctx, 0, 0, r + width / 2 - 0.8, undefined, 'rgba(255,255,255,.55)', 1.2);
  disc(ctx, 0, 0, r - width / 2 + 0.8, undefined, darker(deep, 0.35), 1.2);
}

const around = (ctx: Ctx, radius: number, angles: number[], draw: (i: number) => void) =>
  angles.forEach((angle, i) =>
    at(ctx, Math.sin((angle * Math.PI) / 180) * radius, -Math.cos((angle * Math.PI) / 180) * radius, () => draw(i), { angle }),
  );

function vip(ctx: Ctx) {
  ring(ctx, 9, '#f3dcff', '#a26be8', '#4b2592');
  ring(ctx, 4, '#fff3c4', '#ffd062', '#c97f1e');
  around(ctx, 50, [-70, -45, 45, 70, 110, -110], () => disc(ctx, 0, 0, 2.6, '#fff2c0'));
  at(ctx, 0, -51, () => {
    shadowed(ctx, 'rgba(0,0,0,.4)', 3, 1.5, () => shape(ctx, 'M-20 7L-24-8L-11-1L0-13L11-1L24-8L20 7Z', '#c97f1e'));
    shape(ctx, 'M-20 7L-24-8L-11-1L0-13L11-1L24-8L20 7Q0 11-20 7Z', down(ctx, -13, 9, '#fff6cf', '#ffcf55', '#dd8b22'), '#9c5a0c', 1);
    for (const [x, y, color] of [
      [0, 2, '#e23b5b'],
      [-11, 3, '#4ab2ff'],
      [11, 3, '#4ab2ff'],
    ] as const)
      disc(ctx, x, y, 2.4, color, '#ffffff', 0.8);
  });
  ribbon(ctx, 51, 'VIP', '#7a3fd0', '#4b2592');
}

function ribbon(ctx: Ctx, y: number, text: string, light: string, deep: string) {
  shape(
    ctx,
    `M-36 ${y - 5}L-24 ${y - 3}V${y + 10}L-36 ${y + 8}L-31 ${y + 2}ZM36 ${y - 5}L24 ${y - 3}V${y + 10}L36 ${y + 8}L31 ${y + 2}Z`,
    darker(deep, 0.2),
  );
  box(ctx, -26, y - 9, 52, 18, 6, down(ctx, y - 9, y + 9, light, deep), '#ffd87a', 1.4);
  word(ctx, text, 0, y, { size: 14, fill: '#fff2c0', lines: [[darker(deep, 0.25), 3.5]], maxWidth: 44 });
}

function beach(ctx: Ctx) {
  ring(ctx, 10, '#d9f7ff', '#4dc3ec', '#1a78bd');
  around(
    ctx,
    50,
    Array.from({ length: 20 }, (_, i) => i * 18),
    () => shape(ctx, 'M-8 3Q-4-5 0 1Q4-5 8 3', undefined, 'rgba(255,255,255,.75)', 2),
  );
  // palm leaves and a sun above, shells below
  at(ctx, 30, -44, () => {
    for (const angle of [-66, -28, 10, 48, 86])
      at(ctx, 0, 0, () => shape(ctx, 'M0 0Q10-14 26-8Q14-4 0 0Z', down(ctx, -14, 0, '#8fe07a', '#2f9a56')), { angle: angle - 60 });
    disc(ctx, 0, 1, 4, '#8a5a2e');
  });
  at(ctx, -34, -40, () => {
    for (let i = 0; i < 8; i++) at(ctx, 0, 0, () => shape(ctx, 'M-3-10L0-17L3-10Z', '#ffc24a'), { angle: i * 45 });
    disc(ctx, 0, 0, 10, radial(ctx, -3, -3, 13, '#fff6c8', '#ffc24a'));
  });
  at(ctx, -28, 46, () => starfish(ctx), { angle: -14 });
  at(ctx, 22, 50, () => shell(ctx), { angle: 10 });
}
function starfish(ctx: Ctx) {
  for (let i = 0; i < 5; i++) at(ctx, 0, 0, () => oval(ctx, 0, -6.5, 4.2, 8, down(ctx, -14, 0, '#ffb07a', '#f2704a')), { angle: i * 72 });
  disc(ctx, 0, 0, 3, '#ffd0a8');
}
function shell(ctx: Ctx) {
  shape(ctx, 'M0 9L-13-3Q-12-12 0-12Q12-12 13-3Z', down(ctx, -12, 9, '#fff0f4', '#ff9db4'), '#e0708e', 1);
  for (const x of [-7, 0, 7]) shape(ctx, `M0 8L${x}-10`, undefined, 'rgba(224,112,142,.7)', 1.2);
}

function fortune(ctx: Ctx) {
  ring(ctx, 11, '#ff9d7a', '#dd3a30', '#8e1a20');
  ring(ctx, 3.5, '#fff3c4', '#ffd062', '#c97f1e');
  around(ctx, 51, [-120, -90, -60, 60, 90, 120], () => coin(ctx, 7.5, '¥'));
  around(ctx, 52, [-32, 32], i => shape(ctx, i ? 'M-8 4Q-2-10 12-6Q4 0-8 4Z' : 'M8 4Q2-10-12-6Q-4 0 8 4Z', '#ffd062', '#b56a14', 1));
  at(ctx, 0, -50, () => sycee(ctx, 16));
  ribbon(ctx, 52, '财', '#ff7a55', '#b81f26');
}

function dragon(ctx: Ctx) {
  ring(ctx, 11, '#c9d6ff', '#5f6fe0', '#272a6d');
  // scales around, growing towards the head
  const gold = down(ctx, -8, 6, '#fff3c4', '#ffcf55', '#c97f1e');
  around(
    ctx,
    50,
    Array.from({ length: 26 }, (_, i) => 30 + i * 11.6),
    () => shape(ctx, 'M-6 4Q-6-6 0-7Q6-6 6 4Q0 1-6 4Z', gold, '#a3641a', 0.8),
  );
  at(ctx, 0, -53, () => {
    shape(ctx, 'M-12-4Q-20-16-30-14M12-4Q20-16 30-14', undefined, '#ffe08a', 3.4);
    shape(ctx, 'M-16 0Q-26-2-30 6Q-22 6-15 7ZM16 0Q26-2 30 6Q22 6 15 7Z', '#59c8b0', '#1d7b6c', 1);
    shape(
      ctx,
      'M-17-2Q-14-12 0-12Q14-12 17-2Q17 6 9 9Q7 17 0 17Q-7 17-9 9Q-17 6-17-2Z',
      down(ctx, -12, 17, '#fff3c4', '#ffc94f', '#d9862a'),
      '#8f4d10',
      1.2,
    );
    for (const x of [-7, 7]) {
      disc(ctx, x, -1, 3.4, '#ffffff');
      disc(ctx, x, -0.6, 1.9, '#22202c');
      disc(ctx, x * 0.45, 10.5, 1.2, '#8f4d10');
    }
    disc(ctx, 0, -14, 4, radial(ctx, -1, -15, 5, '#ffffff', '#ff6a45'));
  });
}

const frame = (name: string, dx: number, dy: number, draw: (ctx: Ctx) => void): Picture => ({
  name,
  size: [128, 128],
  draw: ctx => at(ctx, 64 + dx, 64 + dy, () => draw(ctx)),
});

export const frames = (): Picture[] => [
  frame('txk_m_01', 1, -2, ctx => ring(ctx, 6, '#fff3c4', '#ffd062', '#c97f1e')),
  frame('headbox_vip', 0, 0, vip),
  frame('headbox_xiarihaitan', 0, -1, beach),
  frame('headbox_caiyunhengtong', 0, 2, fortune),
  frame('headbox_longyinjiuxiao', 0, 7, dragon),
  // round frame without decoration, for seats and lists
  frame('head_frame_default', 0, 0, ctx => ring(ctx, 5, '#fff3c4', '#ffd062', '#c97f1e')),
];
