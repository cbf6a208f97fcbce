import { OWN } from '../../src/mahjong/table/tableGeometry';
import { lettersOn, palette, ramps, type RampName } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { at, box, darker, disc, down, fade, line, radial, shadowed, shape, word, type Ctx } from '../pipeline/draw';
import { clock } from './clock';
import { actionButton, doubleButton } from './fans';
import { darkPanel } from './surfaces';
import { drawFace, FACE, HORSE } from './tiles/faces';
import { exchangeStacks } from './tiles/marks';
import { backs } from './tiles/sets';

/* What a table shows besides tiles and cloth. */

// --- actions

const actions: [name: string, text: string, ramp: RampName, size: number][] = [
  ['guo', '过', 'quiet', 84],
  ['cancel', '取消', 'quiet', 84],
  ['discard', '出牌', 'jade', 100],
  ['chi', '吃', 'sky', 100],
  ['peng', '碰', 'jade', 100],
  ['gang', '杠', 'gold', 100],
  ['ting', '听', 'violet', 100],
  ['hu', '胡', 'red', 124],
  // the choice of a suit to do without
  ['wan', '万', 'red', 108],
  ['tiao', '条', 'jade', 108],
  ['tong', '筒', 'blue', 108],
];
/** Claims that declare a ready hand at once. */
const doubleActions: [name: string, text: string, ramp: RampName][] = [
  ['chiting', '吃听', 'sky'],
  ['pengting', '碰听', 'jade'],
];
const actionPictures: Picture[] = [
  ...actions.map(([name, text, ramp, size]): Picture => ({
    name: `action_${name}`,
    size: [size, size + 6],
    draw: ctx => actionButton(ctx, size, text, ramp),
  })),
  ...doubleActions.map(([name, text, ramp]): Picture => ({
    name: `action_${name}`,
    size: [108, 114],
    draw: ctx => doubleButton(ctx, 108, text, [ramp, 'violet']),
  })),
  {
    name: 'action_glow',
    size: [160, 160],
    draw: ctx => {
      disc(
        ctx,
        80,
        80,
        79,
        radial(
          ctx,
          80,
          80,
          79,
          [0, 'rgba(255,216,122,0)'],
          [0.6, 'rgba(255,216,122,.2)'],
          [0.74, 'rgba(255,226,140,.95)'],
          [0.82, 'rgba(255,180,70,.4)'],
          [1, 'rgba(255,180,70,0)'],
        ),
      );
    },
  },
  {
    name: 'hu_tip_bg',
    size: [84, 40],
    border: [18, 14, 18, 20],
    draw: ctx => {
      shape(
        ctx,
        'M14 2H70Q82 2 82 14V20Q82 31 70 31H49L42 38L35 31H14Q2 31 2 20V14Q2 2 14 2Z',
        down(ctx, 2, 36, '#fff3c4', '#ffcf55', '#ee9a28'),
        '#ffffff',
        1.4,
      );
    },
  },
];

// --- seats

/** A small round seal with one character. */
function seal(name: string, text: string, ramp: RampName): Picture {
  const size = 34;
  const { light, mid, deep } = ramps[ramp];
  const r = size / 2;
  return {
    name,
    size: [size, size],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,0,0,.5)', 3, 1.5, () => disc(ctx, r, r, r - 2, darker(deep, 0.2)));
      disc(ctx, r, r, r - 2.6, down(ctx, 2, size - 2, light, mid, deep), 'rgba(255,255,255,.9)', 1.6);
      word(ctx, text, r, r, { size: size * 0.56, ...lettersOn(ramp), maxWidth: size * 0.72 });
    },
  };
}

const card = (name: string, from: string, to: string, line: string): Picture => ({
  name,
  size: [64, 56],
  border: [20, 18, 20, 18],
  draw: ctx => {
    box(ctx, 1, 1, 62, 54, 13, down(ctx, 0, 56, from, to), line, 1.6);
    box(ctx, 2.5, 2.5, 59, 51, 11.5, undefined, down(ctx, 0, 40, 'rgba(255,255,255,.22)', 'rgba(255,255,255,0)'), 1.2);
  },
});

/** A short text on a pill. */
function strip(name: string, text: string, ramp: RampName, letters = 20): Picture {
  const { light, mid, deep } = ramps[ramp];
  const width = 30 + text.length * (letters + 1);
  const height = letters + 14;
  const pill = [width - 4, height - 6, (height - 6) / 2] as const;
  return {
    name,
    size: [width, height],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,0,0,.4)', 3, 1.5, () => box(ctx, 2, 3, ...pill, deep));
      box(ctx, 2, 2, ...pill, down(ctx, 2, height - 4, light, mid, deep), 'rgba(255,255,255,.8)', 1.4);
      word(ctx, text, width / 2, height / 2 - 1, { size: letters, fill: '#ffffff', lines: [[darker(deep, 0.25), 4]] });
    },
  };
}

const seats: Picture[] = [
  seal('dealer_mark', '庄', 'gold'),
  seal('que_0', '万', 'red'),
  seal('que_1', '条', 'jade'),
  seal('que_2', '筒', 'blue'),
  seal('ready_mark', '听', 'violet'),
  seal('owner_mark', '房', 'orange'),
  seal('self_mark', '我', 'jade'),
  seal('trust_mark', '托', 'quiet'),
  strip('offline_mark', '离线', 'quiet'),
  strip('gameing_relive_sc_txt_fhz', '复活中', 'jade'),
  strip('gameing_relive_sc_txt_zfz', '支付中', 'orange'),
  strip('land_result_tip', '胡了，可以先去下一局', 'jade', 23),
  strip('ting_quan_hu', '听任意牌', 'red'),
  card('changgui_zhuanyong', 'rgba(4,26,24,.82)', 'rgba(4,26,24,.66)', 'rgba(255,216,122,.35)'),
  // for what opens over tiles
  card('table_panel', 'rgba(9,58,50,.97)', 'rgba(4,30,27,.96)', 'rgba(255,216,122,.5)'),
  card('VIP_zhuanyong', 'rgba(92,44,150,.92)', 'rgba(40,18,82,.86)', '#ffd062'),
  {
    name: 'bankrupt_stamp',
    size: [150, 96],
    draw: ctx =>
      at(
        ctx,
        75,
        48,
        () => {
          box(ctx, -62, -29, 124, 58, 8, 'rgba(140,22,22,.25)', '#ff5c46', 5);
          box(ctx, -55, -22, 110, 44, 4, undefined, fade('#ff5c46', 0.7), 1.8);
          word(ctx, '破产', 0, 0, { size: 44, fill: '#ff6a52', lines: [['rgba(90,8,8,.55)', 3]] });
        },
        { angle: -12 },
      ),
  },
];

// --- exchange, info bar, phone state

function exchangeArrow(name: string, draw: (ctx: Ctx) => void): Picture {
  return {
    name,
    size: [60, 60],
    draw: ctx => {
      darkPanel(ctx, 60, 60, 30, 0.7);
      ctx.strokeStyle = down(ctx, 12, 48, '#fff3c4', palette.gold, palette.goldDeep) as never;
      ctx.lineWidth = 5;
      draw(ctx);
    },
  };
}
const arrowHead = (ctx: Ctx, x: number, y: number, angle: number) =>
  at(ctx, x, y, () => shape(ctx, 'M-7 5L0-8L7 5Z', palette.gold, palette.gold, 2), { angle });
const turning = (clockwise: boolean) => (ctx: Ctx) => {
  for (const half of [0, Math.PI]) {
    ctx.beginPath();
    ctx.arc(30, 30, 15, half + 0.5, half + Math.PI - 0.35);
    ctx.stroke();
    const end = clockwise ? half + Math.PI - 0.25 : half + 0.4;
    arrowHead(ctx, 30 + Math.cos(end) * 15, 30 + Math.sin(end) * 15, (end * 180) / Math.PI + (clockwise ? 180 : 0));
  }
};

/** Round and quiet, for what is seldom needed at a table. */
const tool = (name: string, draw: (ctx: Ctx) => void): Picture => ({
  name,
  size: [60, 60],
  draw: ctx => {
    darkPanel(ctx, 60, 60, 30, 0.7);
    at(ctx, 30, 30, () => draw(ctx));
  },
});

/** Below a seat: a tile, and room for "X 12" beside it. */
const countBadge = (name: string, face: (ctx: Ctx) => void): Picture => ({
  name,
  size: [92, 38],
  draw: ctx => {
    box(ctx, 10, 4, 80, 30, 15, 'rgba(4,26,24,.82)', palette.gold, 1.6);
    shadowed(ctx, 'rgba(0,0,0,.5)', 3, 1.5, () => box(ctx, 3, 2, 27, 34, 5, palette.jadeDeep));
    box(ctx, 3, 1, 27, 32, 5, down(ctx, 1, 33, '#ffffff', palette.ivory, '#f3ead6'));
    at(ctx, 6, 2.5, () => face(ctx), { scale: 0.345 });
  },
});

const infos: Picture[] = [
  tool('table_menu', ctx => line(ctx, 'M-11-9H11M-11 0H11M-11 9H11', '#ffffff', 4.4)),
  tool('table_exit', ctx => line(ctx, 'M2-13H-11V13H2M-3 0H13M7-7L14 0L7 7', '#ffffff', 4.2)),
  tool('table_flow', ctx => line(ctx, 'M-11-9H-10.9M-3-9H11M-11 0H-10.9M-3 0H11M-11 9H-10.9M-3 9H11', palette.gold, 4.4)),
  exchangeArrow('mahjong_scene_exchange_clockwise_clickable', turning(true)),
  exchangeArrow('mahjong_scene_exchange_anticloclwise_clickable', turning(false)),
  exchangeArrow('mahjong_scene_exchange_oppose_clickable', ctx => {
    shape(ctx, 'M22 18V42M38 18V42', undefined, ctx.strokeStyle as string, 5);
    arrowHead(ctx, 22, 17, 0);
    arrowHead(ctx, 38, 43, 180);
  }),
  {
    name: 'battery_bg',
    size: [40, 20],
    draw: ctx => {
      box(ctx, 2, 2, 32, 16, 4, 'rgba(0,0,0,.3)', 'rgba(255,255,255,.85)', 1.8);
      box(ctx, 35.5, 7, 3, 6, 1.5, 'rgba(255,255,255,.85)');
    },
  },
  { name: 'battery_bar', size: [26, 10], draw: ctx => box(ctx, 0, 0, 26, 10, 2, down(ctx, 0, 10, '#a9f5cf', '#3ad18c')) },
  {
    // the same in every set of tiles
    name: 'mahjong_129',
    size: [OWN.face.width, OWN.face.height],
    draw: ctx => {
      ctx.scale(OWN.face.width / FACE.width, OWN.face.height / FACE.height);
      drawFace(ctx, HORSE, 0);
    },
  },
  countBadge('horse_count', ctx => drawFace(ctx, HORSE, 0)),
  countBadge('zhong_count', ctx => word(ctx, '中', 30, 43, { size: 68, fill: ramps.red.deep })),
];

/** What the exchange shows before the player's own tile set is known. */
function plainStacks(): Picture[] {
  const stacks = exchangeStacks(backs.face_1_);
  const as = (name: string, source: string): Picture => ({ ...stacks.find(stack => stack.name === source)!, name });
  return [as('04', 'huanpai_1'), as('hlxl_mj_3zuo', 'huanpai_4'), as('hlxl_mj_3you', 'huanpai_2')];
}

/** Tile backs on the buttons that choose how many tiles are exchanged. */
const countIcons = (): Picture[] =>
  Object.entries(backs).map(([key, back]): Picture => ({
    name: `exchangecount_${key}icon`,
    size: [52, 70],
    draw: ctx => {
      box(ctx, 3, 8, 46, 58, 7, '#cdbf9c');
      box(ctx, 3, 3, 46, 57, 7, down(ctx, 3, 60, back.light, back.mid, back.deep), 'rgba(255,255,255,.5)', 1.4);
      box(ctx, 9, 9, 34, 45, 4, undefined, 'rgba(255,255,255,.25)', 1.4);
    },
  }));

export const drawTableSigns = () =>
  atlas('table_signs', [...clock, ...actionPictures, ...seats, ...infos, ...plainStacks(), ...countIcons()]);
