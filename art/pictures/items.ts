import {
  at,
  box,
  clipped,
  darker,
  disc,
  down,
  lighter,
  linear,
  oval,
  radial,
  shadowed,
  shape,
  word,
  type Ctx,
  type Paint,
} from '../pipeline/draw';
import { coin, sycee } from './coins';
import { frames } from './frames';

/* Things that can be owned, won or bought, drawn around the origin. */

/** Coiled around itself, 64 units wide; its head looks to the left. */
function coiledDragon(ctx: Ctx) {
  const line = '#7a4508';
  const joints = Array.from({ length: 70 }, (_, i) => {
    const along = i / 69;
    const angle = 0.2 + along * 5.6;
    const reach = 13 + 14 * Math.min(1, along * 3.4);
    return { x: Math.cos(angle) * reach, y: Math.sin(angle) * reach + 1, angle, thick: 6.4 * (1 - along) ** 0.7 + 0.8 };
  });
  const fins = joints.filter((_, i) => i > 14 && i % 6 === 0);
  for (const { x, y, angle, thick } of fins)
    at(ctx, x, y, () => shape(ctx, `M${thick - 1}-4L${thick + 5} 3L${thick - 1} 4Z`, '#ff7a45', line, 0.8), {
      angle: (angle * 180) / Math.PI,
    });
  for (const { x, y, thick } of joints) disc(ctx, x, y, thick + 1.2, line);
  for (const { x, y, thick } of joints) disc(ctx, x, y, thick, '#ffc94f');
  for (const { x, y, thick } of joints) disc(ctx, x * 0.95, y * 0.95, thick * 0.45, '#ffe9a6');
  shape(ctx, 'M6-9Q14-13 22-10Q17-7 16-4Q23-3 25 2Q18 1 13 4Q16 9 13 13Q8 9 4 8Z', '#ff7a45', line, 1);
  shape(ctx, 'M1-9Q6-18 16-20M7-15Q7-20 11-24', undefined, line, 4.6);
  shape(ctx, 'M1-9Q6-18 16-20M7-15Q7-20 11-24', undefined, '#ffe9a6', 2.6);
  shape(
    ctx,
    'M10-6Q4-13-4-9Q-9-5-15-7Q-22-7-22-1Q-21 2-15 2L-8 3L-17 6Q-16 10-9 10Q6 13 11 4Z',
    down(ctx, -12, 12, '#fff3c4', '#ffc94f', '#e79a2c'),
    line,
    1.4,
  );
  disc(ctx, -2, -4, 3.2, '#ffffff', line, 0.8);
  disc(ctx, -2.8, -3.8, 1.6, '#22202c');
  disc(ctx, -18, -3.4, 1.1, line);
}

/** A pearl of jade with a dragon in it. */
function dragonBall(ctx: Ctx, r: number) {
  shadowed(ctx, 'rgba(0,50,36,.5)', r * 0.2, r * 0.1, () => disc(ctx, 0, 0, r, '#0c7657'));
  disc(
    ctx,
    0,
    0,
    r,
    radial(ctx, -r * 0.3, -r * 0.35, r * 1.5, '#f0fff6', [0.3, '#9fe8c8'], [0.7, '#2fae84'], '#0a6248'),
    '#0a6248',
    r * 0.04,
  );
  at(ctx, 0, 0, () => coiledDragon(ctx), { scale: r / 41 });
  oval(ctx, -r * 0.4, -r * 0.68, r * 0.3, r * 0.13, 'rgba(255,255,255,.85)', undefined, 0, -0.5);
}

export function star(ctx: Ctx, r: number, fill: Paint, line?: Paint, width = 1.5) {
  const points = Array.from({ length: 10 }, (_, i) => {
    const reach = i % 2 ? r * 0.46 : r;
    const angle = (i * Math.PI) / 5;
    return `${Math.sin(angle) * reach} ${-Math.cos(angle) * reach}`;
  });
  shape(ctx, `M${points.join('L')}Z`, fill, line, width);
}

function blessingCard(ctx: Ctx) {
  at(
    ctx,
    0,
    0,
    () => {
      shadowed(ctx, 'rgba(60,0,0,.5)', 5, 3, () => box(ctx, -25, -34, 50, 68, 8, '#8e1a1c'));
      box(ctx, -25, -34, 50, 68, 8, down(ctx, -34, 34, '#ff7a55', '#e2362c', '#b01f24'), '#ffd87a', 2);
      box(ctx, -18, -18, 36, 36, 3, '#ffe9ad', '#c97f1e', 1.2);
      word(ctx, '福', 0, 0, { size: 30, fill: '#c8281f' });
      for (const y of [-27, 27]) disc(ctx, 0, y, 2.4, '#ffd87a');
    },
    { angle: -8 },
  );
}

function vipBadge(ctx: Ctx) {
  const outline = 'M0-36L12-25L30-28L28-8L36 8L20 16L14 34L0 28L-14 34L-20 16L-36 8L-28-8L-30-28L-12-25Z';
  shadowed(ctx, 'rgba(60,30,0,.5)', 5, 3, () => shape(ctx, outline, '#a3641a', '#a3641a', 5));
  shape(ctx, outline, down(ctx, -36, 34, '#fff3c4', '#ffcf55', '#e08d26'), '#ffe9ad', 3);
  disc(ctx, 0, 0, 21, down(ctx, -21, 21, '#b98cff', '#6a3fc0'), '#fff3c4', 2);
  word(ctx, 'VIP', 0, 0, { size: 21, fill: '#fff3c4', lines: [['#472a85', 4]], maxWidth: 36 });
}

function experience(ctx: Ctx) {
  shadowed(ctx, 'rgba(0,20,70,.5)', 5, 3, () => star(ctx, 34, '#1f5bb8', '#1f5bb8', 8));
  star(ctx, 34, down(ctx, -34, 30, '#c9ecff', '#5ab4ff', '#2b6fd6'), '#eaf7ff', 6);
  star(ctx, 33, down(ctx, -34, 30, '#c9ecff', '#5ab4ff', '#2b6fd6'));
  word(ctx, '经验', 0, 3, { size: 18, fill: '#ffffff', lines: [['#1f5bb8', 4]] });
}

/** A box with a bow. */
export function giftBox(ctx: Ctx, main = '#ee4a33') {
  const band = '#ffd062';
  shadowed(ctx, 'rgba(40,10,0,.5)', 6, 3, () => box(ctx, -28, -10, 56, 42, 5, darker(main, 0.35)));
  box(ctx, -28, -10, 56, 42, 5, linear(ctx, -28, 0, 28, 0, lighter(main, 0.12), main, darker(main, 0.25)));
  box(ctx, -7, -10, 14, 42, 0, down(ctx, -10, 32, lighter(band, 0.4), band, darker(band, 0.2)));
  box(ctx, -33, -20, 66, 16, 5, down(ctx, -20, -4, lighter(main, 0.3), main));
  box(ctx, -8, -20, 16, 16, 0, down(ctx, -20, -4, lighter(band, 0.5), band));
  for (const side of [-1, 1])
    shape(
      ctx,
      `M0-20C${side * 8}-40 ${side * 30}-42 ${side * 27}-28C${side * 25}-20 ${side * 8}-19 0-20Z`,
      down(ctx, -40, -20, lighter(band, 0.5), band),
      darker(band, 0.3),
      1.4,
    );
  disc(ctx, 0, -21, 5, lighter(band, 0.3), darker(band, 0.3), 1.2);
}

function giftCard(ctx: Ctx, value: string, color: string) {
  at(
    ctx,
    0,
    0,
    () => {
      shadowed(ctx, 'rgba(40,10,0,.5)', 5, 3, () => box(ctx, -36, -24, 72, 48, 8, darker(color, 0.4)));
      box(
        ctx,
        -36,
        -24,
        72,
        48,
        8,
        linear(ctx, -36, -24, 36, 24, lighter(color, 0.35), color, darker(color, 0.25)),
        'rgba(255,255,255,.8)',
        1.6,
      );
      clipped(
        ctx,
        () => ctx.roundRect(-36, -24, 72, 48, 8),
        () => disc(ctx, 30, -26, 24, 'rgba(255,255,255,.16)'),
      );
      word(ctx, value, -4, -2, { size: 32, fill: '#fff6d8', lines: [[darker(color, 0.45), 5]] });
      word(ctx, '元', 24, 5, { size: 15, fill: '#ffffff', lines: [[darker(color, 0.45), 4]] });
      word(ctx, '购物卡', -18, 17, { size: 10, fill: '#ffffff', lines: [[darker(color, 0.45), 3]] });
    },
    { angle: -7 },
  );
}

function riceBag(ctx: Ctx) {
  const bag = 'M-26-18Q-34 32-24 34H24Q34 32 26-18Q12-12 0-12Q-12-12-26-18Z';
  shadowed(ctx, 'rgba(40,24,0,.5)', 6, 3, () => shape(ctx, bag, '#a98b52'));
  shape(ctx, bag, linear(ctx, -30, 0, 30, 0, '#fff8e6', '#f0dfb6', '#cfb478'));
  shape(ctx, 'M-24-16Q-30-34-14-34Q0-28 14-34Q30-34 24-16Q0-8-24-16Z', down(ctx, -34, -12, '#fff8e6', '#dcc48c'));
  shape(ctx, 'M-25-17Q0-8 25-17', undefined, '#d8422f', 5);
  disc(ctx, 0, 12, 16, '#e2452f');
  word(ctx, '米', 0, 12, { size: 23, fill: '#fff6d8', lines: [['#8f1c1f', 3]] });
}

function riceBowl(ctx: Ctx) {
  const grain = (x: number, y: number, angle: number) => oval(ctx, x, y, 5.4, 2.9, '#fffdf5', '#dccfa8', 0.9, angle);
  for (let i = 0; i < 34; i++) {
    const row = Math.floor(i / 9);
    grain(-25 + (i % 9) * 6.4 + row * 2.6, 3 - row * 6.6 - Math.sin(((i % 9) / 8) * Math.PI) * 9, i * 1.7);
  }
  const bowl = 'M-36 2H36Q34 32 12 34H-12Q-34 32-36 2Z';
  shadowed(ctx, 'rgba(0,20,60,.4)', 5, 3, () => shape(ctx, bowl, '#1c4f9c'));
  shape(ctx, bowl, linear(ctx, -36, 0, 36, 0, '#8cc4ff', '#3f83d8', '#1c4f9c'));
  box(ctx, -38, -1, 76, 7, 3.5, down(ctx, -1, 6, '#ffffff', '#bfe0ff'));
  for (const x of [-18, 0, 18]) disc(ctx, x, 18, 4, undefined, 'rgba(255,255,255,.7)', 1.8);
}

/** A decoration in its wrapping: its frame, and how long it stays. */
function decoration(ctx: Ctx, frameName: string, stay: string) {
  const picture = frames().find(({ name }) => name === frameName)!;
  at(ctx, -42, -46, () => picture.draw(ctx), { scale: 84 / 128 });
  disc(ctx, 0, -4, 28, 'rgba(255,255,255,.16)');
  const isForEver = stay === '永久';
  const [light, deep] = isForEver ? ['#ff8d6a', '#cf2b2b'] : ['#7fb4ff', '#2b62c4'];
  box(ctx, -25, 22, 50, 19, 9.5, down(ctx, 22, 41, light, deep), '#ffffff', 1.4);
  word(ctx, stay, 0, 31.5, { size: 14, fill: '#ffffff', lines: [[darker(deep, 0.25), 3.5]] });
}

const beachFrame = 'headbox_xiarihaitan';
const fortuneFrame = 'headbox_caiyunhengtong';
const dragonFrame = 'headbox_longyinjiuxiao';
/** By item id; drawn around the origin, 84 units wide at most. */
export const itemPictures: Record<number, (ctx: Ctx) => void> = {
  1000: ctx => coin(ctx, 36),
  1001: ctx => sycee(ctx, 38),
  1002: ctx => dragonBall(ctx, 35),
  1003: blessingCard,
  1004: vipBadge,
  1005: experience,
  1006: ctx => giftBox(ctx, '#8a5be0'),
  2000: ctx => giftCard(ctx, '1', '#e8503a'),
  2001: ctx => giftCard(ctx, '5', '#3c8fe0'),
  2002: ctx => giftCard(ctx, '10', '#8a5be0'),
  2003: riceBag,
  2004: riceBowl,
  3001: ctx => decoration(ctx, beachFrame, '3日'),
  3002: ctx => decoration(ctx, beachFrame, '永久'),
  3003: ctx => decoration(ctx, fortuneFrame, '永久'),
  3004: ctx => decoration(ctx, dragonFrame, '永久'),
  3005: ctx => decoration(ctx, dragonFrame, '3日'),
  3007: ctx => decoration(ctx, fortuneFrame, '3日'),
  3008: ctx => decoration(ctx, dragonFrame, '3日'),
};

/** A heap that grows with its price, 1 to 6. */
export function heap(ctx: Ctx, what: 'coin' | 'sycee', level: number) {
  disc(ctx, 0, 12, 54, radial(ctx, 0, 12, 54, `rgba(255,224,130,${0.15 + level * 0.08})`, 'rgba(255,224,130,0)'));
  const one = (x: number, y: number, r: number) => at(ctx, x, y, () => (what === 'coin' ? coin(ctx, r) : sycee(ctx, r * 1.25)));
  const rows = [[1], [2], [2, 1], [3, 2], [4, 3, 1], [5, 4, 3, 1]][level - 1];
  const r = [30, 24, 21, 18, 16, 15][level - 1];
  rows.forEach((count, row) => {
    for (let i = 0; i < count; i++) one((i - (count - 1) / 2) * r * 1.42, 30 - r * 0.4 - row * r * 1.02 + (rows.length === 1 ? -14 : 0), r);
  });
  if (level >= 5)
    for (const [x, y, size] of [
      [-46, -22, 7],
      [44, -28, 9],
      [30, -46, 5],
    ])
      at(ctx, x, y, () => star(ctx, size, '#fff6cf'));
}

/** The piggy bank. */
export function piggy(ctx: Ctx) {
  shadowed(ctx, 'rgba(80,0,30,.45)', 6, 3, () => oval(ctx, 0, 6, 34, 27, '#c9466e'));
  for (const x of [-17, 15]) box(ctx, x - 6, 24, 13, 14, 5, '#d9567e');
  shape(ctx, 'M33 2Q44 0 41-9', undefined, '#d9567e', 4);
  oval(ctx, 0, 6, 34, 27, radial(ctx, -10, -10, 52, '#ffd0de', '#ff8fb2', '#de5a86'));
  for (const [x, angle] of [
    [-25, -0.5],
    [-4, 0.3],
  ])
    oval(ctx, x, -18, 7, 11, '#f2749b', undefined, 0, angle);
  oval(ctx, -26, 8, 10, 8, '#ffb3c9', '#d9567e', 1.4);
  for (const x of [-29, -23]) oval(ctx, x, 8, 1.7, 2.8, '#a8335a');
  for (const x of [-22, -6]) {
    disc(ctx, x, -5, 3.3, '#3b1c2c');
    disc(ctx, x + 1, -6.2, 1.2, '#ffffff');
  }
  box(ctx, 2, -20, 22, 5, 2.5, '#a8335a');
  at(ctx, 13, -30, () => coin(ctx, 12));
}
