import { at, box, disc, oval, shape, word, type Ctx } from '../../pipeline/draw';

/** A face is drawn in a box of this size. */
export const FACE = { width: 60, height: 84 } as const;

const WAN = 0;
const TIAO = 1;
const BING = 2;
export const DRAGON = 4;
/** Only drawn, never dealt. */
export const HORSE = 8;
/** How written examples name the suits: `5w`, `1t`, `9b`. */
export const suitLetters: Record<string, number> = { w: WAN, t: TIAO, b: BING };

const [GREEN, RED, BLUE, INK, PAPER] = ['#0b7a4b', '#c62d28', '#1d4b93', '#1c2430', '#fffdf5'];

function ring(ctx: Ctx, x: number, y: number, r: number, color: string) {
  at(ctx, x, y, () => {
    disc(ctx, 0, 0, r, color);
    disc(ctx, 0, 0, r * 0.78, PAPER);
    disc(ctx, 0, 0, r * 0.62, color);
    for (const angle of [0, 45, 90, 135]) at(ctx, 0, 0, () => box(ctx, -r * 0.07, -r * 0.6, r * 0.14, r * 1.2, 0, PAPER), { angle });
    disc(ctx, 0, 0, r * 0.24, PAPER);
    disc(ctx, 0, 0, r * 0.13, color);
  });
}

function flower(ctx: Ctx) {
  at(ctx, 30, 42, () => {
    disc(ctx, 0, 0, 25, GREEN);
    disc(ctx, 0, 0, 21, PAPER);
    for (let i = 0; i < 12; i++) at(ctx, 0, 0, () => oval(ctx, 0, -14.6, 3.7, 6, i % 2 ? GREEN : RED), { angle: i * 30 });
    disc(ctx, 0, 0, 8.8, PAPER);
    disc(ctx, 0, 0, 7.2, RED);
    for (let i = 0; i < 6; i++) at(ctx, 0, 0, () => oval(ctx, 0, -3.6, 1.3, 2.4, PAPER), { angle: i * 60 });
    disc(ctx, 0, 0, 1.7, PAPER);
  });
}

function stick(ctx: Ctx, x: number, y: number, h: number, color: string, angle = 0) {
  at(
    ctx,
    x,
    y,
    () => {
      box(ctx, -3.4, -h / 2, 6.8, h, 3, color);
      for (const [top, height, width] of [
        [-1.8, 3.6, 9.2],
        [-h / 2, 3, 8.8],
        [h / 2 - 3, 3, 8.8],
      ])
        box(ctx, -width / 2, top, width, height, 1.6, color);
      for (const top of [-h / 2 + 4, 3]) box(ctx, -1, top, 2, h / 2 - 7, 1, 'rgba(255,253,245,.8)');
    },
    { angle },
  );
}

/** The one of bamboos is a bird. */
function bird(ctx: Ctx) {
  const line = (path: string, color: string, width: number) => shape(ctx, path, undefined, color, width);
  line('M30 72V61M23.5 73l6.5-5 6.5 5', RED, 3);
  line('M19 50C12 58 10 64 8 73M23 53c-5 7-6 12-7 20M27 55c-3 6-3 10-3 14', BLUE, 3.6);
  shape(ctx, 'M16 52c-6-16 6-30 18-28 10 2 12 10 8 17-5 9-16 18-26 11z', GREEN);
  line('M21 40c4 8 13 8 19 1', PAPER, 2.4);
  line('M23 46.5c4 4 9 4 13 0', PAPER, 2);
  shape(ctx, 'M24 34c5-5 12-4 15 1-5 4-11 4-15-1z', '#e2a72e');
  disc(ctx, 38, 22, 8.2, RED);
  disc(ctx, 40, 20, 2.3, '#ffffff');
  disc(ctx, 40.6, 20, 1.1, INK);
  shape(ctx, 'M45 21l9 3.6-9 3.6z', '#e2a72e');
  line('M35 14c-1-5 2-8 5-8M39 14c1-4 4-6 7-5', GREEN, 2.4);
}

type Spot = [x: number, y: number, color: string];
const dotSpots: Spot[][] = [
  [],
  [
    [30, 23, BLUE],
    [30, 61, GREEN],
  ],
  [
    [16, 19, BLUE],
    [30, 42, RED],
    [44, 65, GREEN],
  ],
  [
    [18, 24, BLUE],
    [42, 24, GREEN],
    [18, 60, GREEN],
    [42, 60, BLUE],
  ],
  [
    [17, 21, BLUE],
    [43, 21, GREEN],
    [30, 42, RED],
    [17, 63, GREEN],
    [43, 63, BLUE],
  ],
  [
    [18, 17, GREEN],
    [42, 17, GREEN],
    [18, 43, RED],
    [42, 43, RED],
    [18, 66, RED],
    [42, 66, RED],
  ],
  [
    [14, 13, GREEN],
    [30, 21, GREEN],
    [46, 29, GREEN],
    [18, 49, RED],
    [42, 49, RED],
    [18, 69, RED],
    [42, 69, RED],
  ],
  [0, 1, 2, 3].flatMap((i): Spot[] => [
    [19, 14 + 18.6 * i, BLUE],
    [41, 14 + 18.6 * i, BLUE],
  ]),
  [0, 1, 2].flatMap((i): Spot[] => [13, 30, 47].map(x => [x, 17 + 25 * i, [GREEN, RED, BLUE][i]])),
];
const dotRadius = [0, 14, 11, 11.4, 10.4, 10.2, 8.8, 8.6, 8];

type Stick = [x: number, y: number, height: number, color: string, angle?: number];
const rowOf = (xs: number[], y: number, height: number, colors: string | string[]): Stick[] =>
  xs.map((x, i) => [x, y, height, typeof colors === 'string' ? colors : colors[i]]);
const sticks: Stick[][] = [
  [],
  [...rowOf([30], 23, 32, GREEN), ...rowOf([30], 61, 32, BLUE)],
  [...rowOf([30], 23, 32, BLUE), ...rowOf([18, 42], 61, 32, GREEN)],
  [...rowOf([18, 42], 23, 32, [GREEN, BLUE]), ...rowOf([18, 42], 61, 32, [BLUE, GREEN])],
  [...rowOf([14, 46], 23, 32, [GREEN, BLUE]), ...rowOf([30], 42, 34, RED), ...rowOf([14, 46], 61, 32, [BLUE, GREEN])],
  [...rowOf([13, 30, 47], 23, 32, GREEN), ...rowOf([13, 30, 47], 61, 32, BLUE)],
  [...rowOf([30], 14, 21, RED), ...rowOf([13, 30, 47], 41, 23, GREEN), ...rowOf([13, 30, 47], 68, 23, [GREEN, BLUE, GREEN])],
  [
    [11, 23, 30, GREEN],
    [49, 23, 30, GREEN],
    [23.5, 24, 30, GREEN, 28],
    [36.5, 24, 30, GREEN, -28],
    [11, 61, 30, BLUE],
    [49, 61, 30, BLUE],
    [23.5, 60, 30, BLUE, -28],
    [36.5, 60, 30, BLUE, 28],
  ],
  [...rowOf([13, 30, 47], 15, 23, RED), ...rowOf([13, 30, 47], 42, 23, BLUE), ...rowOf([13, 30, 47], 69, 23, GREEN)],
];

/** The horse of the push-down game: a head with a flying mane, drawn as boldly as the other faces so that it reads when small. */
function drawHorse(ctx: Ctx) {
  const line = (path: string, color: string, width: number) => shape(ctx, path, undefined, color, width);
  // mane and neck
  shape(ctx, 'M29 9C48 9 58 24 57 44C57 58 54 68 56 78L44 76L30 40Z', '#8a1c20');
  shape(
    ctx,
    'M26 14L31 4L35 14C45 22 48 36 46 50C45 62 42 70 44 78H14C14 66 22 60 23 49C18 53 14 57 9 57C4 57 2 52 4 47L16 27C18 20 21 16 26 14Z',
    RED,
  );
  line('M47 20L54 26M51 32L58 38M52 46L58 52M51 60L57 65', PAPER, 2);
  // bridle, eye and mouth
  line('M11 37L22 47M19 24L38 30M22 47L36 29', '#f2b233', 3);
  disc(ctx, 24, 29, 3.4, PAPER);
  disc(ctx, 23.4, 29.4, 2, INK);
  disc(ctx, 8.4, 47.5, 1.5, PAPER);
  // a saddle cloth closes the neck
  shape(ctx, 'M13 70H45L44 80H13Z', '#f2b233');
  line('M14 75H44', RED, 2);
}

/** `rank` counts from 0. */
export function drawFace(ctx: Ctx, suit: number, rank: number) {
  if (suit === WAN) {
    word(ctx, '一二三四五六七八九'[rank], 30, 22, { size: 37, family: 'serif', fill: INK });
    word(ctx, '萬', 30, 61, { size: 39, family: 'serif', fill: RED });
  } else if (suit === TIAO) {
    if (rank === 0) bird(ctx);
    else for (const spot of sticks[rank]) stick(ctx, ...spot);
  } else if (suit === BING) {
    if (rank === 0) flower(ctx);
    else for (const [x, y, color] of dotSpots[rank]) ring(ctx, x, y, dotRadius[rank], color);
  } else if (suit === HORSE) {
    drawHorse(ctx);
  } else {
    word(ctx, '中', 30, 43, { size: 66, family: 'brush', fill: RED });
  }
}

/** Number in the file name of a kind: `mahjong_<n>.png`. */
export const faceNumber = (suit: number, rank: number) => suit * 16 + rank + 1;

export const allKinds: [suit: number, rank: number][] = [
  ...[WAN, TIAO, BING].flatMap(suit => Array.from({ length: 9 }, (_, rank): [number, number] => [suit, rank])),
  [DRAGON, 0],
];
