import { ramps, type RampName } from '../palette';
import { atlas, webp, type Picture } from '../pipeline/atlas';
import { at, box, clipped, disc, down, fade, linear, radial, shadowed, word, type Ctx } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { looseTile } from './entrance';
import { host } from './host';
import { cloud, glow, HEIGHT, hills, lantern, moon, sky, WIDTH } from './scenery';

/** The still picture of the hall, and what moves before it. */
export function drawHallScene(): OutFile[] {
  const layers: Picture[] = [
    { name: 'hall_moon', size: [400, 400], draw: ctx => moon(ctx, 200, 200, 76) },
    { name: 'hall_cloud', size: [260, 90], draw: ctx => cloud(ctx, 130, 66, 1, 0.8) },
    { name: 'hall_lantern', size: [190, 250], draw: ctx => at(ctx, 95, 0, () => lantern(ctx, 110)) },
  ];
  return [
    webp(
      'bg_hall',
      WIDTH,
      HEIGHT,
      1.2,
      ctx => {
        sky(ctx);
        hills(ctx);
      },
      82,
    ),
    // behind windows that fill the screen
    webp('bg_window', WIDTH, HEIGHT, 1, calm, 84),
    ...atlas('hall_scene', layers, { scale: 1.25 }),
  ];
}

function calm(ctx: Ctx) {
  ctx.fillStyle = linear(ctx, 0, 0, 0, HEIGHT, '#0f4c57', '#12665d', '#0a3a35') as never;
  ctx.fillRect(0, 0, WIDTH, HEIGHT);
  glow(ctx, WIDTH / 2, 250, 760, '#39b39a', 0.5);
  ctx.lineWidth = 2;
  for (let row = 0; row < 12; row++)
    for (let column = 0; column < 25; column++)
      for (const r of [28, 19, 10]) {
        ctx.beginPath();
        ctx.arc(column * 68 + (row % 2) * 34, 40 + row * 66, r, Math.PI, 0);
        ctx.strokeStyle = 'rgba(255,255,255,.035)';
        ctx.stroke();
      }
}

/** The host as a still picture, for empty lists, waiting covers and results. */
export function drawHost(): OutFile[] {
  const draw = (ctx: Ctx) => at(ctx, 200, 242, () => host(ctx));
  return atlas('host', [{ name: 'host', size: [400, 460], draw }], { scale: 1, colours: 256 });
}

type Tile = [suit: number, rank: number];
interface Card {
  code: string;
  name: string;
  motto: string;
  ramp: RampName;
  tiles: [Tile, Tile, Tile];
}
const cards: Card[] = [
  {
    code: 'hzmj',
    name: '红中血流',
    motto: '红中当癞子，胡了接着打',
    ramp: 'red',
    tiles: [
      [4, 0],
      [0, 7],
      [1, 0],
    ],
  },
  {
    code: 'xlmj',
    name: '血流麻将',
    motto: '一胡到底，越胡越多',
    ramp: 'orange',
    tiles: [
      [2, 8],
      [0, 0],
      [1, 4],
    ],
  },
  {
    code: 'xzmj',
    name: '血战麻将',
    motto: '先胡先走，三家胡完散场',
    ramp: 'blue',
    tiles: [
      [0, 8],
      [1, 7],
      [2, 2],
    ],
  },
  {
    code: 'tdhmj',
    name: '推倒胡',
    motto: '买马抓马，一推就胡',
    ramp: 'violet',
    tiles: [
      [2, 0],
      [2, 4],
      [0, 2],
    ],
  },
  {
    code: 'dzmj',
    name: '大众麻将',
    motto: '吃碰杠听，老少皆宜',
    ramp: 'jade',
    tiles: [
      [1, 2],
      [1, 3],
      [1, 8],
    ],
  },
  {
    code: 'hebmj',
    name: '哈尔滨麻将',
    motto: '开门报听，看宝搂宝',
    ramp: 'sky',
    tiles: [
      [2, 6],
      [1, 8],
      [0, 4],
    ],
  },
];
const friendRoom: Card = {
  code: 'friend',
  name: '好友房',
  motto: '规则自己定',
  ramp: 'pink',
  tiles: [
    [0, 5],
    [2, 2],
    [4, 0],
  ],
};

const sizes = { large: [344, 320], middle: [374, 153], small: [176, 120], strip: [236, 98] } as const;
type Size = keyof typeof sizes;
const HALL_SIZES = ['large', 'middle', 'small'] as const;

function drawCard(ctx: Ctx, { name, motto, ramp, tiles }: Card, size: Size) {
  const [w, height] = sizes[size];
  const { light, mid, deep, lip } = ramps[ramp];
  const h = height - 10;
  const r = size === 'small' || size === 'strip' ? 20 : 26;
  shadowed(ctx, 'rgba(0,20,18,.5)', 5, 3, () => box(ctx, 3, 9, w - 6, h - 4, r, lip));
  box(ctx, 1, 7, w - 2, h - 1, r, lip);
  const face = () => ctx.roundRect(1, 1, w - 2, h - 1, r);
  clipped(ctx, face, () => {
    ctx.fillStyle = linear(ctx, 0, 0, w * 0.6, h, mid, deep) as never;
    ctx.fillRect(0, 0, w, h + 2);
    glow(ctx, w * 0.78, h * 0.42, h * 0.95, light, 0.75);
    rays(ctx, w * 0.74, h * 0.62, Math.hypot(w, h));
    // scattered petals of light
    for (const [dx, dy, dr] of [
      [0.07, 0.82, 0.1],
      [0.3, 1.02, 0.16],
      [0.92, 0.08, 0.12],
    ])
      disc(ctx, w * dx, h * dy, h * dr, 'rgba(255,255,255,.1)');
    const spread = {
      large: { x: 172, y: 222, scale: 1.62, step: 92, list: tiles },
      middle: { x: 262, y: 92, scale: 1.16, step: 56, list: tiles },
      small: { x: 124, y: 88, scale: 0.74, step: 38, list: tiles.slice(0, 2) },
      strip: { x: 196, y: 70, scale: 0.62, step: 32, list: tiles.slice(0, 2) },
    }[size];
    spread.list.forEach((tile, i) => {
      const off = i - (spread.list.length - 1) / 2;
      at(ctx, spread.x + off * spread.step, spread.y + off * off * 7 * spread.scale, () => looseTile(ctx, ...tile), {
        angle: off * 11,
        scale: spread.scale,
      });
    });
  });
  box(ctx, 2.2, 2.2, w - 4.4, h - 3.4, r - 1.2, undefined, linear(ctx, 0, 0, 0, h, 'rgba(255,250,226,.95)', 'rgba(255,236,190,.45)'), 2.4);
  const text = { large: [24, 50, 54, 20], middle: [20, 42, 38, 20], small: [14, 28, 26, 0], strip: [18, 44, 28, 0] }[size];
  const shade: [string, number, number] = [fade(lip, 0.9), 5, 3];
  word(ctx, name, text[0], text[1], {
    size: text[2],
    fill: down(ctx, text[1] - text[2] / 2, text[1] + text[2] / 2, '#ffffff', '#fff0c8'),
    align: 'left',
    lines: [[fade(lip, 0.85), text[2] * 0.13]],
    shadow: shade,
    maxWidth: size === 'small' ? w - 26 : size === 'middle' ? 190 : w - 40,
  });
  // the tiles leave room for half a motto in a line
  const lines = { large: [motto], middle: motto.split('，'), small: [], strip: [] }[size];
  lines.forEach((line, i) =>
    word(ctx, line, text[0] + 2, text[1] + text[2] * 0.92 + i * 26, {
      maxWidth: size === 'middle' ? 144 : undefined,
      size: text[3],
      family: 'sans',
      fill: '#ffffff',
      align: 'left',
      lines: [[fade(lip, 0.85), 4]],
      shadow: [fade(lip, 0.9), 3, 1],
    }),
  );
}

function rays(ctx: Ctx, x: number, y: number, reach: number) {
  for (let i = 0; i < 14; i++) {
    const [a, b] = [((i + 0.2) / 14) * Math.PI * 2, ((i + 0.65) / 14) * Math.PI * 2];
    ctx.beginPath();
    ctx.moveTo(x, y);
    ctx.lineTo(x + Math.cos(a) * reach, y + Math.sin(a) * reach);
    ctx.lineTo(x + Math.cos(b) * reach, y + Math.sin(b) * reach);
    ctx.closePath();
    ctx.fillStyle = radial(ctx, x, y, reach, 'rgba(255,255,255,.16)', 'rgba(255,255,255,0)') as never;
    ctx.fill();
  }
}

const cardPicture = (card: Card, size: Size, name: string): Picture => ({
  name,
  size: [...sizes[size]],
  draw: ctx => drawCard(ctx, card, size),
});

/** The cards of one game, each on a sheet of its own: the hall shows one size of a game. The red-dragon game's large one is called otherwise. */
export function drawGameCards(code: string): OutFile[] {
  const card = cards.find(row => row.code === code);
  if (!card) throw new Error(`${code} has no card in art/pictures/hall.ts`);
  const nameOf = (size: Size) => `hallscene_${code === 'hzmj' && size === 'large' ? 'hzxl' : code}_${size}`;
  const draw = (size: Size) => atlas(`hall_card_${code}_${size}`, [cardPicture(card, size, nameOf(size))], { colours: 256 });
  return HALL_SIZES.flatMap(draw);
}

export const drawFriendCard = (): OutFile[] =>
  atlas('hall_card_friend', [cardPicture(friendRoom, 'small', 'hallscene_friend_room')], { colours: 256 });

/** The ticket of a friend room: its left part in the game's colour, to be stretched, and the game's tiles on it. */
function ticketPictures({ code, ramp, tiles }: Card): Picture[] {
  const { mid, deep, lip } = ramps[ramp];
  return [
    {
      name: `ticket_${code}`,
      size: [110, 150],
      border: [40, 40, 4, 48],
      draw: ctx => {
        const part = (bottom: number) => () => ctx.roundRect(6, 4, 104, bottom - 4, [28, 0, 0, 28]);
        clipped(ctx, part(140), () => box(ctx, 0, 0, 110, 150, 0, lip));
        clipped(ctx, part(131), () => {
          // white words stand above, the tiles in the light below
          box(ctx, 0, 0, 110, 150, 0, deep);
          glow(ctx, 66, 120, 70, mid, 0.75);
        });
      },
    },
    {
      name: `ticket_tiles_${code}`,
      size: [300, 216],
      draw: ctx => {
        const [middle, left, right] = tiles;
        at(ctx, 66, 112, () => looseTile(ctx, ...left), { angle: -14, scale: 1.55 });
        at(ctx, 234, 112, () => looseTile(ctx, ...right), { angle: 13, scale: 1.55 });
        at(ctx, 150, 92, () => looseTile(ctx, ...middle), { angle: -2, scale: 1.8 });
      },
    },
  ];
}

/** The games that friends may play, as they choose them and on the tickets of their rooms. */
export function drawRoomCards(): OutFile[] {
  const open = cards.filter(({ code }) => code !== 'hzmj');
  const strips = open.map(card => cardPicture(card, 'strip', `room_${card.code}`));
  return [...atlas('room_games', strips, { colours: 256 }), ...atlas('room_tickets', open.flatMap(ticketPictures))];
}
