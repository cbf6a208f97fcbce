import { at, box, dice, disc, down, fade, mix, oval, radial, shape, type Ctx } from '../pipeline/draw';

/*
 * The evening that the hall and the entrance share: a warm moon over misty hills, a town by the water, lanterns.
 * Wide enough for the longest phones; the middle 1280 units are always visible.
 */
export const WIDTH = 1600;
export const HEIGHT = 720;

export function sky(ctx: Ctx) {
  ctx.fillStyle = down(ctx, 0, HEIGHT, [0, '#0a2446'], [0.3, '#10496a'], [0.56, '#1d7b7c'], [0.74, '#4fa58b'], [1, '#0d4a40']) as never;
  ctx.fillRect(0, 0, WIDTH, HEIGHT);
  const roll = dice(5);
  for (let i = 0; i < 90; i++) {
    const [x, y, r] = [roll() * WIDTH, roll() * roll() * 330, 0.7 + roll() * 1.3];
    disc(ctx, x, y, r, `rgba(255,244,214,${0.25 + roll() * 0.6})`);
  }
}

export function moon(ctx: Ctx, x: number, y: number, r: number) {
  disc(
    ctx,
    x,
    y,
    r * 2.6,
    radial(
      ctx,
      x,
      y,
      r * 2.6,
      [0, 'rgba(255,236,180,.75)'],
      [0.38, 'rgba(255,226,150,.42)'],
      [0.7, 'rgba(255,216,122,.12)'],
      [1, 'rgba(255,216,122,0)'],
    ),
  );
  disc(ctx, x, y, r, radial(ctx, x - r * 0.3, y - r * 0.35, r * 1.5, '#fffbe9', '#fff0c2', '#ffdf95'));
  for (const [dx, dy, dr] of [
    [0.3, -0.2, 0.2],
    [-0.28, 0.3, 0.26],
    [0.34, 0.42, 0.13],
    [-0.42, -0.34, 0.12],
  ])
    disc(ctx, x + dx * r, y + dy * r, dr * r, 'rgba(240,196,110,.28)');
}

/** A drifting cloud with a curl, as on old porcelain. */
export function cloud(ctx: Ctx, x: number, y: number, scale: number, alpha: number) {
  at(
    ctx,
    x,
    y,
    () => {
      const body = 'M-120 18Q-128 0-104-2Q-104-24-78-22Q-66-48-36-38Q-18-62 14-46Q40-58 54-32Q84-36 86-10Q118-12 116 18Z';
      shape(ctx, body, down(ctx, -56, 18, 'rgba(255,250,232,.95)', 'rgba(190,232,222,.12)'));
      for (const path of ['M-40-8Q-46-26-28-26Q-14-24-18-12Q-24-6-30-12', 'M30-4Q26-24 46-22Q60-18 54-6Q48-2 42-8'])
        shape(ctx, path, undefined, 'rgba(70,150,140,.35)', 3);
    },
    { scale, alpha },
  );
}

function ridge(ctx: Ctx, points: [number, number][], fill: unknown) {
  ctx.beginPath();
  ctx.moveTo(-10, HEIGHT + 10);
  ctx.lineTo(-10, points[0][1]);
  for (let i = 0; i < points.length - 1; i++) {
    const [[x0, y0], [x1, y1]] = [points[i], points[i + 1]];
    ctx.bezierCurveTo(x0 + (x1 - x0) * 0.45, y0, x1 - (x1 - x0) * 0.45, y1, x1, y1);
  }
  ctx.lineTo(WIDTH + 10, HEIGHT + 10);
  ctx.closePath();
  ctx.fillStyle = fill as never;
  ctx.fill();
}

/** A pagoda or a house with lit windows; `floors` roofs high, its foot at the origin. */
function tower(ctx: Ctx, x: number, y: number, floors: number, scale: number, color: string) {
  at(
    ctx,
    x,
    y,
    () => {
      for (let i = 0; i < floors; i++) {
        const w = 44 - i * 6;
        const top = -i * 30;
        box(ctx, -w / 2, top - 22, w, 24, 1, color);
        for (const dx of floors === 1 ? [-12, 0, 12] : [-8, 8]) {
          disc(ctx, dx, top - 10, 13, radial(ctx, dx, top - 10, 13, 'rgba(255,196,96,.5)', 'rgba(255,196,96,0)'));
          box(ctx, dx - 3, top - 15, 6, 9, 1, '#ffd98a');
        }
        const r = w / 2 + 13;
        shape(
          ctx,
          `M${-r} ${top - 24}Q${-w / 2} ${top - 26} ${-w / 3} ${top - 36}H${w / 3}Q${w / 2} ${top - 26} ${r} ${top - 24}Q${r + 4} ${top - 29} ${r + 5} ${top - 32}Q${r - 4} ${top - 17} ${w / 2} ${top - 18}H${-w / 2}Q${-r + 4} ${top - 17} ${-r - 5} ${top - 32}Q${-r - 4} ${top - 29} ${-r} ${top - 24}Z`,
          mix(color, '#06201d', 0.35),
        );
      }
      shape(ctx, `M0 ${-floors * 30 - 4}V${-floors * 30 - 24}`, undefined, color, 3);
    },
    { scale },
  );
}

/** Mountains, mist, the town and the near meadow. Everything above them stays clear. */
export function hills(ctx: Ctx) {
  ridge(
    ctx,
    [
      [0, 360],
      [170, 300],
      [360, 392],
      [560, 318],
      [760, 380],
      [980, 292],
      [1200, 376],
      [1400, 316],
      [1600, 372],
    ],
    down(ctx, 290, 520, 'rgba(38,122,124,.95)', 'rgba(46,138,126,.2)'),
  );
  ridge(
    ctx,
    [
      [0, 440],
      [200, 398],
      [420, 462],
      [700, 404],
      [930, 456],
      [1180, 396],
      [1420, 452],
      [1600, 408],
    ],
    down(ctx, 390, 600, '#1a6c68', '#1f7a70'),
  );
  for (const [x, y, floors, scale] of [
    [262, 432, 5, 0.72],
    [322, 446, 1, 0.9],
    [214, 440, 1, 0.7],
    [1292, 430, 1, 0.8],
    [1352, 440, 4, 0.66],
    [1412, 446, 1, 0.9],
  ])
    tower(ctx, x, y, floors, scale, '#12504d');
  ctx.fillStyle = down(ctx, 430, 560, 'rgba(170,228,208,0)', 'rgba(170,228,208,.3)', 'rgba(170,228,208,0)') as never;
  ctx.fillRect(0, 430, WIDTH, 130);
  ridge(
    ctx,
    [
      [0, 530],
      [260, 478],
      [520, 540],
      [820, 500],
      [1120, 548],
      [1380, 492],
      [1600, 530],
    ],
    down(ctx, 480, 720, '#10594f', '#0b4239'),
  );
  trees(ctx);
  ridge(
    ctx,
    [
      [0, 632],
      [400, 602],
      [800, 588],
      [1200, 602],
      [1600, 632],
    ],
    down(ctx, 590, 720, [0, '#0d4a40'], [0.35, '#08372f'], [1, '#05231e']),
  );
  for (const [dy, alpha] of [
    [16, 0.16],
    [34, 0.1],
  ]) {
    ctx.beginPath();
    ctx.moveTo(0, 632 + dy);
    ctx.bezierCurveTo(500, 576 + dy, 1100, 576 + dy, 1600, 632 + dy);
    ctx.strokeStyle = `rgba(255,216,122,${alpha})`;
    ctx.lineWidth = 2;
    ctx.stroke();
  }
}

/** Bushes along the meadow's edge, thicker towards the sides. */
function trees(ctx: Ctx) {
  const roll = dice(21);
  for (let i = 0; i < 74; i++) {
    const x = roll() * WIDTH;
    const aside = Math.abs(x - WIDTH / 2) / (WIDTH / 2);
    if (roll() > 0.25 + aside) continue;
    const r = 9 + roll() * 17 * (0.4 + aside);
    const y = 598 - aside * aside * 8;
    const tone = mix('#16695a', '#0f5044', roll());
    for (const [dx, dy, size] of [
      [-r * 0.9, r * 0.25, 0.8],
      [r * 0.9, r * 0.3, 0.75],
      [0, -r * 0.2, 1],
    ])
      disc(ctx, x + dx, y + dy, r * size, down(ctx, y - r, y + r * 0.9, tone, '#0a3f36'));
  }
}

/** A lantern hanging from the origin; `length` of cord above it. */
export function lantern(ctx: Ctx, length: number, withGlow = true) {
  const y = length + 34;
  if (withGlow) disc(ctx, 0, y, 92, radial(ctx, 0, y, 92, 'rgba(255,170,80,.5)', [0.5, 'rgba(255,170,80,.18)'], [1, 'rgba(255,170,80,0)']));
  shape(ctx, `M0 0V${length}`, undefined, '#5a2c18', 3);
  box(ctx, -17, length - 2, 34, 9, 3.5, down(ctx, length - 2, length + 7, '#ffe08a', '#c97f1e'));
  oval(ctx, 0, y, 42, 32, radial(ctx, -8, y - 4, 46, '#ff9a5c', [0.45, '#ee4a33'], [1, '#b3221f']));
  for (const w of [34, 17]) oval(ctx, 0, y, w, 32, undefined, 'rgba(255,196,120,.5)', 1.8);
  shape(ctx, `M0 ${y - 32}V${y + 32}`, undefined, 'rgba(255,196,120,.5)', 1.8);
  oval(ctx, -16, y - 14, 9, 5, 'rgba(255,255,255,.5)', undefined, 0, -0.5);
  box(ctx, -17, y + 27, 34, 9, 3.5, down(ctx, y + 27, y + 36, '#ffe08a', '#c97f1e'));
  for (const x of [-9, -3, 3, 9]) shape(ctx, `M${x} ${y + 36}V${y + 60 + (Math.abs(x) < 5 ? 10 : 0)}`, undefined, '#f0a93c', 2.6);
  disc(ctx, 0, y + 40, 4, '#ffd87a');
}

/** A blossoming branch reaching in from the left, its root at the origin. */
export function branch(ctx: Ctx) {
  const wood = (path: string, width: number) => shape(ctx, path, undefined, '#3a2420', width);
  wood('M-20 20C60 26 120 52 170 46', 13);
  wood('M80 36C130 20 170-4 232 2', 8);
  wood('M150 48C200 58 240 84 292 80', 8);
  wood('M200 2C230-8 250-26 280-24M240 76C262 96 282 104 310 102', 4.5);
  const roll = dice(9);
  const spots: [number, number][] = [
    [96, 30],
    [128, 18],
    [166, 10],
    [204, 0],
    [236, 2],
    [262, -18],
    [284, -26],
    [150, 52],
    [186, 58],
    [222, 72],
    [252, 84],
    [290, 78],
    [276, 100],
    [312, 102],
    [60, 30],
    [24, 22],
  ];
  for (const [x, y] of spots) {
    at(
      ctx,
      x + roll() * 8 - 4,
      y + roll() * 8 - 4,
      () => {
        for (let i = 0; i < 5; i++)
          at(ctx, 0, 0, () => oval(ctx, 0, -7, 5.4, 6.8, down(ctx, -14, 0, '#ffd3dd', '#ff8fa8')), { angle: i * 72 });
        disc(ctx, 0, 0, 3, '#ffe27a');
      },
      { angle: roll() * 70, scale: 0.8 + roll() * 0.6 },
    );
  }
  for (const [x, y] of [
    [222, -12],
    [300, 62],
    [330, 96],
    [110, 44],
    [184, -6],
  ])
    disc(ctx, x, y, 4.6, '#ff9bb2');
}

/** A shadow under something that stands on the meadow. */
export function footShadow(ctx: Ctx, x: number, y: number, rx: number, ry: number) {
  oval(ctx, x, y, rx, ry, radial(ctx, x, y, rx, 'rgba(0,16,12,.55)', [0.6, 'rgba(0,16,12,.32)'], [1, 'rgba(0,16,12,0)']));
}

export const glow = (ctx: Ctx, x: number, y: number, r: number, color: string, alpha = 0.6) =>
  disc(ctx, x, y, r, radial(ctx, x, y, r, fade(color, alpha), fade(color, 0)));
