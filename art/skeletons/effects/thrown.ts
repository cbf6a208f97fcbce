import { HEAD_Y, SEAT_PLACES } from '../../../src/mahjong/table/seats/seatPlaces';
import { palette } from '../../palette';
import { picture } from '../../pipeline/atlas';
import { at, box, disc, down, fade, linear, radial, shape, word } from '../../pipeline/draw';
import type { Key } from '../clip';
import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { glow, heart, petal, ring, rose, smoke, spark, star } from './lights';
import { burst } from './particles';

/*
 * What players throw at each other. `fly` shows the thing on its way while the program moves it; `hit` plays on the seat it
 * reaches. Only the boxing glove flies by itself, since it swings.
 */

/** The player's head at each side of the table. */
const headAt = (side: number): [number, number] => [SEAT_PLACES[side].x, SEAT_PLACES[side].y + HEAD_Y];
const seats = { left: headAt(0), opposite: headAt(1), right: headAt(2), bottom: headAt(3) };
type Side = keyof typeof seats;
const swings: [name: string, older: string, from: Side, to: Side][] = [
  ['a02', 'qjst_a3', 'bottom', 'left'],
  ['a01', 'qjst_a2', 'bottom', 'opposite'],
  ['a00', 'qjst_a1', 'bottom', 'right'],
  ['b01', 'qjst_b3', 'right', 'left'],
  ['b00', 'qjst_b2', 'right', 'opposite'],
  ['b02', 'qjst_b1', 'right', 'bottom'],
  ['c00', 'qjst_c3', 'opposite', 'left'],
  ['c02', 'qjst_c2', 'opposite', 'right'],
  ['c01', 'qjst_c1', 'opposite', 'bottom'],
  ['d02', 'qjst_d2', 'left', 'opposite'],
  ['d01', 'qjst_d1', 'left', 'right'],
  ['d00', 'qjst_d3', 'left', 'bottom'],
];

/** points along x */
const glove = picture('glove', 130, 106, ctx => {
  box(ctx, 2, 26, 36, 54, 8, down(ctx, 26, 80, '#ffffff', '#d8c7a4'), '#8a5a24', 2);
  shape(
    ctx,
    'M30 22Q40 4 76 4Q126 6 127 52Q126 96 82 100Q44 102 30 84Z',
    radial(ctx, 66, 34, 74, '#ff9a78', [0.5, palette.red], palette.redDeep),
    '#7a1519',
    3,
  );
  shape(ctx, 'M46 36Q66 14 92 30Q104 40 94 50Q80 56 62 52', linear(ctx, 46, 20, 96, 54, '#ffb08c', palette.redDeep), '#7a1519', 3);
  shape(ctx, 'M48 14Q66 8 84 10', undefined, fade('#ffffff', 0.8), 5);
});
const bang = picture('bang', 180, 160, ctx => {
  const points = Array.from({ length: 24 }, (_, i) => {
    const r = i % 2 ? 48 : i % 4 ? 84 : 70;
    const angle = (i * Math.PI) / 12;
    return `${90 + Math.cos(angle) * r} ${80 + Math.sin(angle) * r * 0.9}`;
  });
  const outline = `M${points.join('L')}Z`;
  shape(ctx, outline, palette.redDeep, palette.redDeep, 9);
  shape(ctx, outline, radial(ctx, 90, 80, 84, '#ffffff', [0.4, '#fff1a8'], '#ffb42e'));
});

function boxing(): Rig {
  const rig = new Rig('emotion_boxing', 1);
  const flight = 0.55;
  for (const [name, older, from, to] of swings)
    for (const animation of [name, older]) {
      const scene = new Scene(rig, animation);
      const [[x0, y0], [x1, y1]] = [seats[from], seats[to]];
      const angle = (Math.atan2(y1 - y0, x1 - x0) * 180) / Math.PI;
      const back = 60 / Math.hypot(x1 - x0, y1 - y0);
      // gloves that fly to the left stand upside down unless they are mirrored
      const flip = Math.abs(angle) > 90 ? -1 : 1;
      scene
        .add('glove', glove, { x: x0, y: y0, rotation: angle, scaleY: flip })
        .move([0, [0, 0]], [0.2, [(x0 - x1) * back, (y0 - y1) * back], 'out'], [flight, [x1 - x0, y1 - y0], 'in'])
        .scale([0, 0], [0.12, 1.1, 'out'], [0.2, [0.86, 1.08]], [0.4, [1.25, 0.9]], [flight, 1.1])
        .turn([0, 0], [0.2, -12 * flip], [flight, 0, 'out']);
    }
  const hit = new Scene(rig, 'qjst_baozha');
  impact(hit, 'gold');
  hit.add('bang', bang).scale([0, 0.3], [0.1, 1.25, 'out'], [0.2, 1], [0.62, 1.04], [0.8, 0, 'in']).turn([0, -14], [0.2, 4], [0.8, 8]);
  const text = picture('pow', 130, 70, ctx => word(ctx, '嘭！', 68, 35, { size: 52, fill: palette.redDeep, lines: [['#ffffff', 8]] }));
  hit.add('pow', text).scale([0, 0], [0.08, 0], [0.2, 1.2, 'out'], [0.3, 1], [0.62, 1], [0.8, 0, 'in']).turn([0, 10], [0.8, 4]);
  for (let i = 0; i < 4; i++) {
    const way = Array.from({ length: 10 }, (_, k): Key<[number, number]> => {
      const turn = (k / 4.5 + i / 4) * Math.PI * 2;
      return [0.7 + k * 0.1, [Math.cos(turn) * 62, Math.sin(turn) * 16], 'linear'];
    });
    hit
      .add(`dizzy${i}`, star, { y: 52 })
      .move(...way)
      .scale([0, 0], [0.7, 0.1], [0.8, 0.8], [1.5, 0.8], [1.6, 0]);
  }
  return rig;
}

function impact(scene: Scene, tone: 'gold' | 'pink' | 'red') {
  scene
    .add('flash', glow(tone), { size: [320, 320] })
    .scale([0, 0.3], [0.14, 1.1, 'out'], [0.5, 0.8])
    .alpha([0, 1], [0.2, 0.9], [0.5, 0]);
  scene
    .add('ring', ring(tone), { size: [220, 220] })
    .scale([0, 0.2], [0.4, 1.3, 'out'])
    .alpha([0, 1], [0.4, 0]);
}

const lips = picture('lips', 120, 84, ctx => {
  shape(
    ctx,
    'M6 40Q30 2 50 12Q60 18 70 12Q90 2 114 40Q94 78 60 78Q26 78 6 40Z',
    down(ctx, 6, 80, '#ff8aa4', '#f0375f', '#b31840'),
    '#ffffff',
    3,
  );
  shape(ctx, 'M10 40Q36 34 60 41Q84 34 110 40Q84 52 60 49Q36 52 10 40Z', '#8f1230');
  shape(ctx, 'M30 24Q38 15 47 18M40 64Q58 70 76 65', undefined, fade('#ffffff', 0.85), 4);
});
function kiss(): Rig {
  const rig = new Rig('emotion_kiss', 1);
  const fly = new Scene(rig, 'fly');
  fly
    .add('heart', heart, { size: [88, 79] })
    .scale([0, 0.9], [0.15, 1.1], [0.3, 0.9])
    .turn([0, -8], [0.15, 8], [0.3, -8]);
  fly
    .add('spark', spark, { x: -46, y: 10 })
    .scale([0, 1], [0.3, 0])
    .move([0, [0, 0]], [0.3, [-30, 0]]);
  const hit = new Scene(rig, 'hit');
  impact(hit, 'pink');
  hit
    .add('lips', lips)
    .scale([0, 2], [0.12, 0.85, 'in'], [0.24, 1.12, 'out'], [0.36, 1], [1.3, 1], [1.6, 0.6, 'in'])
    .alpha([0, 0], [0.08, 1], [1.3, 1], [1.6, 0]);
  burst(hit, 'heart', [heart], { count: 9, start: 0.16, life: 1.2, reach: [130, 130], spread: 200, size: [0.4, 0.9], spin: 50 });
  return rig;
}

const slingshot = picture('slingshot', 110, 140, ctx => {
  shape(
    ctx,
    'M20 8Q18 52 46 66V132H64V66Q92 52 90 8L74 6Q76 40 55 48Q34 40 36 6Z',
    linear(ctx, 18, 0, 92, 0, '#e0a063', '#a8612c', '#7a4018'),
    '#4f280e',
    3,
  );
  box(ctx, 42, 98, 26, 34, 6, down(ctx, 98, 132, palette.red, palette.redDeep));
});
const stone = picture('stone', 46, 46, ctx =>
  disc(ctx, 23, 23, 20, radial(ctx, 17, 15, 28, '#eef3f5', '#9fb0ba', '#5b6c78'), '#3c4a54', 2),
);
const crack = picture('crack', 150, 150, ctx => {
  for (let i = 0; i < 7; i++)
    at(ctx, 75, 75, () => shape(ctx, 'M4 0L24 5L38 -3L66 3', undefined, fade('#ffffff', 0.95), 4), { angle: i * 51.4 + 10 });
  disc(ctx, 75, 75, 9, '#ffffff');
});
function sling(): Rig {
  const rig = new Rig('emotion_sling', 1);
  const aim = new Scene(rig, 'aim');
  aim
    .add('slingshot', slingshot)
    .scale([0, 0], [0.15, 1.1, 'out'], [0.25, 1], [0.7, 1])
    .turn([0, 0], [0.5, 10], [0.56, -14, 'out'], [0.7, 0]);
  aim
    .add('stone', stone, { y: 44 })
    .scale([0, 0], [0.2, 1], [0.5, 1], [0.52, 0])
    .move([0, [0, 0]], [0.5, [-34, -26]], [0.56, [30, 20]]);
  const fly = new Scene(rig, 'fly');
  fly.add('stone', stone).turn([0, 0], [0.3, -360, 'linear']);
  const hit = new Scene(rig, 'hit');
  impact(hit, 'gold');
  hit.add('crack', crack).scale([0, 0.2], [0.1, 1.1, 'out'], [0.2, 1], [1, 1], [1.2, 1.05]).alpha([0, 1], [0.9, 1], [1.2, 0]);
  burst(hit, 'dust', [smoke, star], { count: 10, start: 0.02, life: 0.8, reach: [130, 120], fall: 40, spin: 200 });
  return rig;
}

function cheer(): Rig {
  const rig = new Rig('emotion_cheer', 1);
  const fly = new Scene(rig, 'fly');
  fly.add('rose', rose, { size: [84, 105] }).turn([0, 20], [0.5, -340, 'linear']);
  const hit = new Scene(rig, 'hit');
  impact(hit, 'red');
  hit
    .add('rose', rose)
    .scale([0, 0.4], [0.16, 1.15, 'out'], [0.28, 1], [1.5, 1.03], [1.8, 0.6, 'in'])
    .turn([0, -14], [0.3, 6], [0.7, -4], [1.1, 4], [1.8, 0])
    .alpha([0, 1], [1.5, 1], [1.8, 0]);
  burst(hit, 'petal', [petal, heart], {
    count: 14,
    start: 0.12,
    life: 1.5,
    reach: [170, 130],
    fall: 110,
    spread: 220,
    spin: 300,
    size: [0.7, 1.3],
  });
  return rig;
}

const whip = picture('whip', 260, 90, ctx => {
  shape(ctx, 'M40 62C90 84 120 4 176 22S224 62 254 30', undefined, '#4f280e', 9);
  shape(ctx, 'M40 62C90 84 120 4 176 22S224 62 254 30', undefined, '#c0783c', 5);
  at(ctx, 28, 60, () => box(ctx, -26, -8, 56, 16, 7, linear(ctx, -26, 0, 30, 0, palette.redDeep, palette.red), '#5c1013', 2), {
    angle: 12,
  });
});
const slash = picture('slash', 230, 40, ctx =>
  shape(ctx, 'M2 20Q115 -6 228 18Q115 50 2 20Z', linear(ctx, 0, 0, 230, 0, '#ffffff00', '#ffffff', [0.6, '#ffd87a'], '#ff6a4500')),
);
function lash(): Rig {
  const rig = new Rig('emotion_lash', 1);
  const strike = new Scene(rig, 'daji_2_3');
  strike
    .add('whip', whip, { x: -90, y: 40 })
    .turn([0, 70], [0.16, 84, 'out'], [0.32, -24, 'in'], [0.5, -8], [0.7, 0])
    .scale([0, 0], [0.1, 1], [0.26, [0.8, 1.3]], [0.34, [1.15, 0.8]], [0.5, 1], [0.7, 0.4, 'in'])
    .alpha([0, 1], [0.5, 1], [0.7, 0]);
  const hit = new Scene(rig, 'baozha_13_23');
  impact(hit, 'red');
  for (const [i, angle] of [-28, 24].entries())
    hit
      .add(`slash${i}`, slash, { rotation: angle })
      .scale([0, [0, 1]], [i * 0.1, [0, 1]], [i * 0.1 + 0.12, [1.1, 1], 'out'], [0.7, [1.1, 0.2]])
      .alpha([0, 1], [0.4, 1], [0.7, 0]);
  const after = new Scene(rig, 'chuxian_13_23_43');
  const plaster = picture('plaster', 130, 130, ctx => {
    for (const angle of [45, -45])
      at(ctx, 65, 65, () => box(ctx, -56, -15, 112, 30, 14, down(ctx, -15, 15, '#ffe6c4', '#f0bd85'), '#a8683a', 2.5), { angle });
    box(ctx, 50, 50, 30, 30, 4, '#fff4e2');
  });
  after
    .add('plaster', plaster)
    .scale([0, 2], [0.14, 0.88, 'in'], [0.26, 1.06, 'out'], [0.36, 1], [1.1, 1], [1.4, 0.5, 'in'])
    .alpha([0, 0], [0.08, 1], [1.1, 1], [1.4, 0])
    .turn([0, 14], [0.3, 0]);
  return rig;
}

export default {
  emotion_boxing: boxing,
  emotion_kiss: kiss,
  emotion_sling: sling,
  emotion_cheer: cheer,
  emotion_lash: lash,
} satisfies Makers;
