import { palette, ramps, type RampName } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { at, box, clipped, disc, down, fade, line, oval, radial, shadowed, type Ctx } from '../pipeline/draw';
import { block, darkPanel, ivoryRow, ivorySheet, roundBlock } from './surfaces';
import { coin, sycee } from './coins';

const buttonKinds = ['red', 'jade', 'gold', 'quiet'] as const;

const buttons: Picture[] = buttonKinds.flatMap((kind): Picture[] => [
  { name: `btn_${kind}`, size: [88, 72], border: [42, 34, 42, 36], draw: ctx => block(ctx, 88, 72, ramps[kind]) },
  { name: `btn_round_${kind}`, size: [72, 76], draw: ctx => roundBlock(ctx, 72, ramps[kind], 5) },
]);

function roundTool(name: string, size: number, ramp: RampName, sign: string, width: number): Picture {
  return {
    name,
    size: [size, size + 3],
    draw: ctx => {
      roundBlock(ctx, size, ramps[ramp], 4);
      at(ctx, size / 2, size / 2, () => {
        at(ctx, 0, 1.2, () => line(ctx, sign, fade(ramps[ramp].lip, 0.6), width));
        line(ctx, sign, '#ffffff', width);
      });
    },
  };
}

const tools: Picture[] = [
  roundTool('btn_close', 52, 'red', 'M-9-9L9 9M9-9L-9 9', 5.5),
  roundTool('btn_back', 56, 'quiet', 'M5-10L-6 0L5 10', 6),
  roundTool('btn_add', 36, 'jade', 'M-8 0H8M0-8V8', 4.6),
  roundTool('btn_minus', 36, 'quiet', 'M-8 0H8', 4.6),
];

const surfaces: Picture[] = [
  {
    name: 'panel_dark',
    size: [48, 48],
    border: [20, 20, 20, 20],
    draw: ctx => darkPanel(ctx, 48, 48, 16),
  },
  { name: 'panel_pill', size: [60, 44], border: [22, 21, 22, 21], draw: ctx => darkPanel(ctx, 60, 44, 22) },
  { name: 'sheet_ivory', size: [96, 96], border: [40, 40, 40, 44], draw: ctx => ivorySheet(ctx, 96, 96, 28) },
  {
    name: 'sheet_title_jade',
    size: [96, 76],
    border: [40, 0, 40, 0],
    draw: ctx => {
      // sits on the upper edge of the sheet and shares its corners
      const outline = () => ctx.roundRect(6, 4, 84, 68, [28, 28, 0, 0]);
      clipped(ctx, outline, () => {
        ctx.fillStyle = down(ctx, 4, 72, [0, '#5ad6a8'], [0.4, palette.jade], [1, palette.jadeDeep]) as never;
        ctx.fillRect(0, 0, 96, 76);
        ctx.fillStyle = palette.gold;
        ctx.fillRect(0, 67, 96, 2);
        ctx.fillStyle = 'rgba(5,70,52,.5)';
        ctx.fillRect(0, 69, 96, 3);
      });
      box(ctx, 7.2, 5.2, 81.6, 90, 27, undefined, down(ctx, 4, 40, 'rgba(255,255,255,.75)', 'rgba(255,255,255,0)'), 2);
      ctx.clearRect(0, 72, 96, 4);
    },
  },
  { name: 'row_ivory', size: [48, 48], border: [18, 18, 18, 18], draw: ctx => ivoryRow(ctx, 48, 48, 14) },
  {
    name: 'row_ivory_on',
    size: [48, 48],
    border: [18, 18, 18, 18],
    draw: ctx => box(ctx, 1.5, 1.5, 45, 45, 14, down(ctx, 0, 48, '#fff6d8', '#ffe6a8'), palette.goldDeep, 2.5),
  },
  {
    name: 'row_dark',
    size: [48, 48],
    border: [18, 18, 18, 18],
    draw: ctx => box(ctx, 0.5, 0.5, 47, 47, 14, 'rgba(4,26,24,.45)', 'rgba(255,255,255,.1)', 1),
  },
  {
    name: 'tab_on',
    size: [72, 60],
    border: [28, 28, 28, 28],
    draw: ctx => {
      const { gold } = ramps;
      box(ctx, 1, 4, 70, 55, 20, gold.lip);
      box(ctx, 1, 1, 70, 54, 20, down(ctx, 0, 56, [0, gold.light], [0.45, gold.mid], [1, gold.deep]));
      box(ctx, 2.2, 2.2, 67.6, 51.6, 19, undefined, down(ctx, 0, 50, 'rgba(255,255,255,.9)', 'rgba(255,255,255,.1)'), 2);
    },
  },
  {
    name: 'tab_off',
    size: [72, 60],
    border: [28, 28, 28, 28],
    draw: ctx => {
      box(ctx, 1, 1, 70, 54, 20, down(ctx, 0, 56, '#14594c', '#0d463c'), 'rgba(255,255,255,.12)', 1.5);
    },
  },
  {
    name: 'input_bg',
    size: [56, 56],
    border: [22, 22, 22, 22],
    draw: ctx => {
      box(ctx, 1, 1, 54, 54, 16, '#ffffff', '#cdbb8f', 2);
      box(ctx, 2.5, 2.5, 51, 51, 14.5, undefined, down(ctx, 2, 30, 'rgba(110,84,36,.28)', 'rgba(110,84,36,0)'), 2.5);
    },
  },
  {
    name: 'toast_bg',
    size: [80, 60],
    border: [30, 28, 30, 28],
    draw: ctx => darkPanel(ctx, 80, 60, 30, 0.88),
  },
  {
    name: 'bar_bg',
    size: [44, 22],
    border: [12, 10, 12, 10],
    draw: ctx => {
      box(ctx, 0.5, 0.5, 43, 21, 11, 'rgba(2,20,18,.72)', 'rgba(255,255,255,.16)', 1);
      box(ctx, 1.5, 1.5, 41, 19, 9.5, undefined, down(ctx, 0, 14, 'rgba(0,0,0,.5)', 'rgba(0,0,0,0)'), 2);
    },
  },
  {
    name: 'bar_fill',
    size: [36, 16],
    border: [8, 7, 8, 7],
    draw: ctx => {
      box(ctx, 0, 0, 36, 16, 8, down(ctx, 0, 16, [0, '#fff0b8'], [0.45, palette.gold], [1, palette.goldDeep]));
      box(ctx, 3, 2, 30, 5, 2.5, 'rgba(255,255,255,.5)');
    },
  },
  {
    name: 'shadow_soft',
    size: [64, 64],
    border: [28, 28, 28, 28],
    draw: ctx => shadowed(ctx, 'rgba(0,0,0,.9)', 18, 0, () => box(ctx, 18, 18, 28, 28, 8, '#000')),
  },
  {
    name: 'glow_soft',
    size: [96, 96],
    draw: ctx =>
      disc(
        ctx,
        48,
        48,
        48,
        radial(
          ctx,
          48,
          48,
          48,
          'rgba(255,255,255,.95)',
          [0.35, 'rgba(255,255,255,.42)'],
          [0.7, 'rgba(255,255,255,.1)'],
          [1, 'rgba(255,255,255,0)'],
        ),
      ),
  },
];

const marks: Picture[] = [
  { name: 'white', size: [8, 8], border: [2, 2, 2, 2], draw: ctx => box(ctx, 0, 0, 8, 8, 0, '#ffffff') },
  { name: 'round_white', size: [64, 64], draw: ctx => disc(ctx, 32, 32, 31.5, '#ffffff') },
  {
    name: 'check_off',
    size: [44, 44],
    draw: ctx => {
      box(ctx, 4, 4, 36, 36, 11, '#fffdf5', '#bfa974', 2.5);
      box(ctx, 6, 6, 32, 32, 9, undefined, down(ctx, 4, 26, 'rgba(110,84,36,.3)', 'rgba(110,84,36,0)'), 2);
    },
  },
  {
    name: 'check_on',
    size: [44, 44],
    draw: ctx => {
      const { jade } = ramps;
      box(ctx, 3.5, 3.5, 37, 37, 11.5, down(ctx, 3, 41, jade.light, jade.mid, jade.deep), '#0a6a4f', 1.5);
      line(ctx, 'M11 24L19 32L33.5 14.5', 'rgba(4,60,44,.5)', 5.5);
      line(ctx, 'M11 22.5L19 30.5L33.5 13', '#ffffff', 5.5);
    },
  },
  {
    name: 'switch_off',
    size: [84, 44],
    draw: ctx => {
      box(ctx, 2, 4, 80, 36, 18, down(ctx, 4, 40, '#a79d88', '#c2b8a2'));
      knob(ctx, 21);
    },
  },
  {
    name: 'switch_on',
    size: [84, 44],
    draw: ctx => {
      box(ctx, 2, 4, 80, 36, 18, down(ctx, 4, 40, palette.jadeDeep, palette.jade));
      knob(ctx, 63);
    },
  },
  {
    name: 'slider_handle',
    size: [44, 44],
    draw: ctx => knob(ctx, 22, 18),
  },
  {
    name: 'red_dot',
    size: [22, 22],
    draw: ctx => {
      disc(ctx, 11, 11, 10, '#ffffff');
      disc(ctx, 11, 11, 7.8, down(ctx, 3, 19, '#ff7a66', '#f5362a', '#d81f1f'));
      oval(ctx, 9.2, 7.4, 3, 1.8, 'rgba(255,255,255,.75)', undefined, 0, -0.5);
    },
  },
  {
    name: 'spinner',
    size: [72, 72],
    draw: ctx => {
      // a ring whose light end leads
      const tail = ctx.createConicGradient(0, 36, 36);
      for (let i = 0; i <= 10; i++) tail.addColorStop((i / 10) * 0.82, fade(palette.gold, (i / 10) ** 1.4));
      tail.addColorStop(0.83, fade(palette.gold, 0));
      ctx.lineWidth = 7;
      ctx.strokeStyle = tail as never;
      ctx.beginPath();
      ctx.arc(36, 36, 28, 0, 0.82 * 2 * Math.PI);
      ctx.stroke();
      const end = 0.82 * 2 * Math.PI;
      disc(ctx, 36 + 28 * Math.cos(end), 36 + 28 * Math.sin(end), 3.5, palette.gold);
    },
  },
  {
    name: 'arrow_right',
    size: [28, 36],
    draw: ctx => line(ctx, 'M8 6L20 18L8 30', '#ffffff', 6),
  },
  {
    name: 'arrow_down',
    size: [36, 28],
    draw: ctx => line(ctx, 'M6 8L18 20L30 8', '#ffffff', 6),
  },
  { name: 'icon_coin', size: [52, 52], draw: ctx => at(ctx, 26, 26, () => coin(ctx, 24)) },
  { name: 'icon_sycee', size: [52, 52], draw: ctx => at(ctx, 26, 27, () => sycee(ctx, 24)) },
];

function knob(ctx: Ctx, x: number, r = 16) {
  shadowed(ctx, 'rgba(40,28,8,.5)', 4, 2, () => disc(ctx, x, 22, r, '#ffffff'));
  disc(ctx, x, 22, r, down(ctx, 22 - r, 22 + r, '#ffffff', '#efe4cc'));
  disc(ctx, x, 22, r - 1, undefined, 'rgba(180,150,90,.35)', 1);
}

/** What every window is made of, and all that the screens up to the login need. */
export const drawKit = () => atlas('kit', [...buttons, ...tools, ...surfaces, ...marks]);
