import { ramps, type RampName } from '../palette';
import { centred, type Picture } from '../pipeline/atlas';
import { at, box, disc, down, oval, shadowed, shape, word, type Ctx } from '../pipeline/draw';
import { coin, sycee } from './coins';
import { giftBox, piggy, star } from './items';

const line = (ctx: Ctx, path: string, width = 5, color = '#ffffff') => shape(ctx, path, undefined, color, width);
const gear = (ctx: Ctx) => {
  for (let i = 0; i < 8; i++) at(ctx, 0, 0, () => box(ctx, -4.5, -20, 9, 10, 2.5, '#ffffff'), { angle: i * 45 });
  disc(ctx, 0, 0, 14.5, '#ffffff');
  disc(ctx, 0, 0, 6, '#56788a');
};

/** A rounded button with a little picture, as the hall's entries have it. */
function entry(name: string, ramp: RampName, draw: (ctx: Ctx) => void, scale = 1): Picture {
  const { light, mid, deep, lip } = ramps[ramp];
  return {
    name: `icon_${name}`,
    size: [64, 68],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,20,18,.5)', 5, 2.5, () => box(ctx, 4, 8, 56, 54, 19, lip));
      box(ctx, 3, 6, 58, 57, 19, lip);
      box(ctx, 3, 2, 58, 57, 19, down(ctx, 2, 59, light, mid, deep));
      box(ctx, 4.2, 3.2, 55.6, 54.6, 18, undefined, down(ctx, 2, 59, 'rgba(255,255,255,.9)', 'rgba(255,255,255,.12)'), 2);
      oval(ctx, 32, 15, 23, 9, 'rgba(255,255,255,.16)');
      at(ctx, 32, 31, () => shadowed(ctx, 'rgba(40,10,0,.4)', 3, 1.5, () => draw(ctx)), { scale });
    },
  };
}

export const entryPictures = (): Picture[] => [
  entry('activity', 'red', ctx => {
    box(ctx, -17, -13, 34, 30, 5, '#ffffff');
    box(ctx, -17, -13, 34, 10, 4, '#ffd062');
    line(ctx, 'M-9-18V-10M9-18V-10', 4.4);
    at(ctx, 0, 7, () => star(ctx, 8.5, '#ee4a33'));
  }),
  entry('welfare', 'gold', ctx => giftBox(ctx), 0.62),
  entry('super_vip', 'violet', ctx => {
    shape(ctx, 'M-19 12L-23-10L-9-1L0-17L9-1L23-10L19 12Q0 18-19 12Z', down(ctx, -17, 14, '#fff6cf', '#ffcf55', '#ee9a28'));
    for (const [x, color] of [
      [-10, '#4ab2ff'],
      [0, '#e23b5b'],
      [10, '#4ab2ff'],
    ] as const)
      disc(ctx, x, 7, 3, color, '#ffffff', 0.8);
  }),
  entry('piggy', 'pink', ctx => piggy(ctx), 0.58),
  entry('new_user', 'jade', ctx => {
    shape(ctx, 'M0-20L17-13V2Q17 14 0 21Q-17 14-17 2V-13Z', '#ffffff');
    word(ctx, '新', 0, 0, { size: 23, fill: '#0c7657' });
  }),
  entry('first_charge', 'orange', ctx => {
    at(ctx, 0, 4, () => sycee(ctx, 20));
    word(ctx, '1元', 0, -13, { size: 15, fill: '#ffffff', lines: [['#9c4c10', 4]] });
  }),
  entry('shop', 'gold', ctx => {
    shape(ctx, 'M-16-4H16L13 18H-13Z', '#e2452f');
    line(ctx, 'M-8-3V-9Q-8-17 0-17Q8-17 8-9V-3', 3.6, '#8f2a1c');
    at(ctx, 0, 8, () => coin(ctx, 8));
  }),
  entry('setting', 'quiet', gear, 0.95),
  entry('service', 'jade', ctx => {
    line(ctx, 'M-15 3V-3Q-15-17 0-17Q15-17 15-3V3', 4.6);
    for (const x of [-16, 16]) box(ctx, x - 4.5, -2, 9, 14, 4, '#ffd062');
    line(ctx, 'M15 11Q13 18 3 18', 3.4);
  }),
  entry('more_game', 'violet', ctx => {
    box(ctx, -21, -10, 42, 23, 11, '#ffffff');
    line(ctx, 'M-11-4V6M-16 1H-6', 3.6, '#6a3fc0');
    for (const [x, y, color] of [
      [8, 4, '#ee4a33'],
      [14, -2, '#27b48a'],
    ] as const)
      disc(ctx, x, y, 3.4, color);
  }),
  entry('wheel', 'red', ctx => {
    for (let i = 0; i < 8; i++) {
      ctx.beginPath();
      ctx.moveTo(0, 0);
      ctx.arc(0, 0, 19, (i * Math.PI) / 4, ((i + 1) * Math.PI) / 4);
      ctx.fillStyle = i % 2 ? '#ffd062' : '#ffffff';
      ctx.fill();
    }
    disc(ctx, 0, 0, 19, undefined, '#ffffff', 3);
    disc(ctx, 0, 0, 5, '#e2452f', '#ffffff', 1.6);
  }),
  entry('sign', 'jade', ctx => {
    box(ctx, -17, -14, 34, 31, 5, '#ffffff');
    box(ctx, -17, -14, 34, 9, 4, '#ffd062');
    line(ctx, 'M-8 4L-2 10L9-2', 4.6, '#0c7657');
  }),
  entry('task', 'blue', ctx => {
    box(ctx, -15, -16, 30, 34, 5, '#ffffff');
    box(ctx, -7, -20, 14, 8, 3.5, '#ffd062');
    for (const y of [-4, 7]) line(ctx, `M-9 ${y}L-6.5 ${y + 2.5}L-2 ${y - 3}M3 ${y}H9`, 2.8, '#2b55b8');
  }),
];

/** Plain white signs for round buttons and list rows; they can be tinted. */
const sign = (name: string, draw: (ctx: Ctx) => void): Picture => centred(`sign_${name}`, 40, 40, draw);
export const signPictures = (): Picture[] => [
  sign('help', ctx => word(ctx, '?', 0, 0, { size: 34, fill: '#ffffff' })),
  sign('setting', ctx => {
    for (let i = 0; i < 8; i++) at(ctx, 0, 0, () => box(ctx, -3.4, -16, 6.8, 9, 2, '#ffffff'), { angle: i * 45 });
    disc(ctx, 0, 0, 9, undefined, '#ffffff', 6);
  }),
  sign('smile', ctx => {
    disc(ctx, 0, 0, 14, undefined, '#ffffff', 4);
    for (const x of [-5, 5]) disc(ctx, x, -3, 2.2, '#ffffff');
    line(ctx, 'M-6 4Q0 10 6 4', 3);
  }),
  sign('exit', ctx => {
    line(ctx, 'M2-13H-12V13H2', 4);
    line(ctx, 'M-3 0H14M8-7L15 0L8 7', 4);
  }),
  sign('copy', ctx => {
    box(ctx, -12, -13, 17, 20, 3, undefined, '#ffffff', 3.2);
    box(ctx, -5, -6, 17, 20, 3, '#ffffff');
  }),
  sign('edit', ctx => {
    at(
      ctx,
      0,
      0,
      () => {
        box(ctx, -4, -16, 8, 24, 2, '#ffffff');
        shape(ctx, 'M-4 10H4L0 18Z', '#ffffff');
      },
      { angle: 42 },
    );
  }),
  sign('erase', ctx => {
    line(ctx, 'M-16 0L-7-11H15V11H-7Z', 3.6);
    line(ctx, 'M-2-4L6 4M6-4L-2 4', 3.4);
  }),
  sign('share', ctx => {
    line(ctx, 'M-8 1L8-9M-8 1L8 10', 3.2);
    for (const [x, y] of [
      [-9, 1],
      [9, -9],
      [9, 10],
    ])
      disc(ctx, x, y, 5, '#ffffff');
  }),
  sign('lock', ctx => {
    line(ctx, 'M-7-3V-8Q-7-15 0-15Q7-15 7-8V-3', 3.8);
    box(ctx, -12, -4, 24, 18, 4, '#ffffff');
    disc(ctx, 0, 4, 2.8, '#23303a');
  }),
  sign('person', ctx => {
    disc(ctx, 0, -6, 7, '#ffffff');
    shape(ctx, 'M-13 15Q-13 3 0 3Q13 3 13 15Z', '#ffffff');
  }),
  sign('video', ctx => {
    box(ctx, -16, -10, 22, 20, 4, '#ffffff');
    shape(ctx, 'M8-4L16-9V9L8 4Z', '#ffffff');
  }),
];
