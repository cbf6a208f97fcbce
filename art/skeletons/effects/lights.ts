import { palette, ramps, type RampName } from '../../palette';
import { picture, type Picture } from '../../pipeline/atlas';
import { at, box, disc, down, fade, linear, oval, radial, shape } from '../../pipeline/draw';

/** What shines is small and soft, and drawn large. Each colour is a picture of its own. */
export function glow(tone: RampName = 'gold'): Picture {
  const { light, mid } = ramps[tone];
  return picture(`glow_${tone}`, 64, 64, ctx =>
    disc(ctx, 32, 32, 32, radial(ctx, 32, 32, 32, fade(light, 0.95), [0.35, fade(mid, 0.5)], [0.7, fade(mid, 0.14)], fade(mid, 0))),
  );
}

export function rays(tone: RampName = 'gold'): Picture {
  const { light, mid } = ramps[tone];
  return picture(`rays_${tone}`, 160, 160, ctx => {
    const paint = (r: number) => radial(ctx, 80, 80, r, fade(light, 0.85), [0.35, fade(mid, 0.6)], fade(mid, 0)) as unknown as string;
    for (let i = 0; i < 14; i++) {
      const width = i % 2 ? 0.07 : 0.13;
      ctx.beginPath();
      ctx.moveTo(80, 80);
      ctx.arc(80, 80, i % 2 ? 66 : 80, (i * Math.PI) / 7 - width, (i * Math.PI) / 7 + width);
      ctx.fillStyle = paint(i % 2 ? 66 : 80);
      ctx.fill();
    }
  });
}

export function ring(tone: RampName = 'gold'): Picture {
  const { light, mid } = ramps[tone];
  return picture(`ring_${tone}`, 150, 150, ctx =>
    disc(
      ctx,
      75,
      75,
      74,
      radial(
        ctx,
        75,
        75,
        74,
        [0, fade(mid, 0)],
        [0.7, fade(mid, 0)],
        [0.92, fade(mid, 0.55)],
        [0.955, fade(light, 1)],
        [0.975, fade(light, 1)],
        fade(light, 0),
      ),
    ),
  );
}

/** A streak of light, brightest in its middle. */
export const streak = picture('streak', 160, 16, ctx => {
  ctx.scale(1, 0.1);
  disc(ctx, 80, 80, 80, radial(ctx, 80, 80, 80, '#ffffffff', [0.2, '#fff2c0cc'], [0.6, '#ffd87a55'], '#ffd87a00'));
});

export const spark = picture('spark', 40, 40, ctx => {
  disc(ctx, 20, 20, 12, radial(ctx, 20, 20, 12, '#fff6d0aa', '#ffd87a00'));
  shape(ctx, 'M20 0Q21.500 18.500 40 20Q21.500 21.500 20 40Q18.500 21.500 0 20Q18.500 18.500 20 0Z', '#fffbe8');
});
export const star = picture('star', 40, 40, ctx =>
  shape(
    ctx,
    'M20 2L25.300 14L38 15.300L28.500 24L31.200 37L20 30.300L8.800 37L11.500 24L2 15.300L14.700 14Z',
    down(ctx, 0, 40, '#fff3b8', '#ffc23a'),
    '#d98a22',
    2,
  ),
);

/** A ribbon across the screen behind a word: quiet in the middle, gone at its ends. */
export function band(tone: RampName = 'red'): Picture {
  const { mid, deep, lip } = ramps[tone];
  return picture(`band_${tone}`, 400, 52, ctx => {
    ctx.fillStyle = linear(
      ctx,
      0,
      0,
      400,
      0,
      fade(lip, 0),
      [0.2, fade(lip, 0.88)],
      [0.38, fade(deep, 0.96)],
      [0.5, fade(mid, 0.94)],
      [0.62, fade(deep, 0.96)],
      [0.8, fade(lip, 0.88)],
      fade(lip, 0),
    ) as unknown as string;
    ctx.fillRect(0, 3, 400, 46);
    ctx.fillStyle = linear(
      ctx,
      0,
      0,
      400,
      0,
      fade(palette.gold, 0),
      [0.3, palette.gold],
      [0.5, '#fff3cf'],
      [0.7, palette.gold],
      fade(palette.gold, 0),
    ) as unknown as string;
    ctx.fillRect(0, 2, 400, 1.6);
    ctx.fillRect(0, 48.4, 400, 1.6);
  });
}

export const coin = picture('coin', 44, 44, ctx => {
  disc(ctx, 22, 23, 20, '#a3641a');
  disc(ctx, 22, 21, 20, down(ctx, 0, 42, '#fff3c4', [0.4, palette.gold], palette.goldDeep));
  disc(ctx, 22, 21, 15, down(ctx, 6, 36, '#f0a93a', '#ffe08d'), '#c77d1e', 1.5);
  ctx.clearRect(17.5, 16.5, 9, 9);
  box(ctx, 17.5, 16.5, 9, 9, 1, undefined, '#a3641a', 2);
  shape(ctx, 'M7 15Q11 7 19 5', undefined, '#ffffff99', 2);
});

export const ingot = picture('ingot', 64, 44, ctx => {
  shape(
    ctx,
    'M3 12Q10 40 20 41H44Q54 40 61 12Q50 25 32 25T3 12Z',
    down(ctx, 10, 42, '#ffe9a6', [0.5, palette.gold], '#d07f1f'),
    '#a3641a',
    1.6,
  );
  oval(ctx, 32, 17, 17, 11, radial(ctx, 27, 11, 20, '#fffbe0', [0.4, '#ffd972'], '#e09a30'), '#c17a20', 1.4);
});

export const rose = picture('rose', 120, 150, ctx => {
  shape(ctx, 'M60 70Q64 110 52 146', undefined, '#1f8a5f', 7);
  shape(ctx, 'M58 108Q84 86 98 98Q88 120 58 112ZM56 124Q30 104 20 116Q28 134 54 130Z', down(ctx, 90, 132, '#5ed3a6', '#0c7657'));
  shape(
    ctx,
    'M60 6Q104 4 104 44Q102 82 60 84Q18 82 16 44Q16 4 60 6Z',
    radial(ctx, 52, 32, 56, '#ff8aa4', '#e8325a', '#a3123a'),
    '#7a0d2b',
    2,
  );
  shape(
    ctx,
    'M40 32Q60 14 80 32Q84 52 62 56Q40 54 48 40Q58 32 68 42M22 40Q32 72 60 72M98 40Q90 70 62 74',
    undefined,
    fade('#7a0d2b', 0.7),
    4,
  );
});

export const petal = picture('petal', 30, 24, ctx =>
  shape(ctx, 'M2 14Q8 0 20 3Q30 6 28 14Q22 24 10 21Q4 19 2 14Z', linear(ctx, 0, 0, 30, 24, '#fff0f4', '#ff9dbb', '#e8557f')),
);
export const leaf = picture('leaf', 36, 20, ctx => {
  shape(ctx, 'M1 12Q12 -3 35 8Q22 23 1 12Z', linear(ctx, 0, 0, 36, 20, '#b5f0cf', '#2fb985', '#0c7657'));
  shape(ctx, 'M3 12Q16 8 31 8.500', undefined, '#ffffff88', 1.2);
});
export const drop = picture('drop', 8, 64, ctx => box(ctx, 2, 0, 4, 64, 2, down(ctx, 0, 64, '#a9dcff00', [0.7, '#a9dcffcc'], '#ffffff')));
export const splash = picture('splash', 56, 20, ctx => oval(ctx, 28, 10, 26, 8, undefined, '#cfeaffcc', 2.4));
export const smoke = picture('smoke', 64, 64, ctx =>
  disc(ctx, 32, 32, 32, radial(ctx, 32, 32, 32, '#ffffff99', [0.5, '#ffffff44'], '#ffffff00')),
);
export const gust = picture('gust', 180, 56, ctx => {
  for (const [y, from, curl] of [
    [14, 40, 1],
    [30, 4, 0.8],
    [44, 62, 0.6],
  ])
    shape(
      ctx,
      `M${from} ${y}Q${from + 60} ${y + 8} 140 ${y}Q168 ${y - 10 * curl} 158 ${y - 16 * curl}Q146 ${y - 20 * curl} 146 ${y - 8 * curl}`,
      undefined,
      linear(ctx, from, 0, 175, 0, '#ffffff00', '#d6fff0cc', '#ffffff'),
      4.5,
    );
});
export const cloud = picture('cloud', 150, 70, ctx => {
  const paint = down(ctx, 0, 70, '#ffffff', [0.6, '#e6f4ff'], '#a9c8e8');
  for (const [x, y, r] of [
    [34, 45, 21],
    [60, 32, 28],
    [94, 34, 26],
    [118, 46, 20],
  ])
    disc(ctx, x, y, r, paint);
  box(ctx, 16, 44, 120, 24, 12, paint);
  at(ctx, 60, 32, () => shape(ctx, 'M-12 6a12 12 0 1 1 18 6', undefined, '#8fb6dcaa', 3));
  at(ctx, 98, 40, () => shape(ctx, 'M-9 5a9 9 0 1 1 14 4', undefined, '#8fb6dcaa', 3));
});
const paperColours = ['#ff6a45', '#ffd87a', '#27b48a', '#5aa6ff', '#f08aa8'];
export const papers = paperColours.map((color, i) =>
  picture(`paper${i}`, 16, 22, ctx => box(ctx, 2, 2, 12, 18, 2, down(ctx, 0, 22, '#ffffff', [0.3, color], color))),
);
export const heart = picture('heart', 40, 36, ctx => {
  shape(
    ctx,
    'M20 34C4 22 1 14 3 8C6 0 17 0 20 9C23 0 34 0 37 8C39 14 36 22 20 34Z',
    down(ctx, 0, 36, '#ff9db0', '#f0375f'),
    '#ffffffcc',
    2,
  );
  shape(ctx, 'M8 12Q9 6 14 6', undefined, '#ffffffcc', 3);
});
