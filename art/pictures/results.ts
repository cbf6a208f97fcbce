import { palette, ramps, type RampName } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { box, down, fade, shadowed, shape, word } from '../pipeline/draw';
import { darkPanel } from './surfaces';

/* What a result is put together from: names of fans, the ring around a winning tile, what the host says, games played. */

const fan = (name: string, ramp: RampName): Picture => ({
  name,
  size: [44, 40],
  border: [20, 18, 20, 20],
  draw: ctx => {
    const { light, mid, deep, lip } = ramps[ramp];
    shadowed(ctx, 'rgba(0,0,0,.45)', 3, 1.5, () => box(ctx, 2, 4, 40, 32, 16, lip));
    box(ctx, 2, 2, 40, 33, 16.5, down(ctx, 2, 35, light, [0.5, mid], deep));
    box(ctx, 3.2, 3.2, 37.6, 30, 15, undefined, down(ctx, 3, 24, 'rgba(255,255,255,.75)', 'rgba(255,255,255,0)'), 1.4);
  },
});

const pictures: Picture[] = [
  fan('fan_gold', 'gold'),
  fan('fan_red', 'red'),
  {
    // whose seat it is, and which entry is looked at
    name: 'result_card_on',
    size: [52, 52],
    border: [20, 20, 20, 20],
    draw: ctx => {
      darkPanel(ctx, 52, 52, 17, 0.5);
      box(ctx, 1.5, 1.5, 49, 49, 17, down(ctx, 0, 52, fade(palette.gold, 0.3), fade(palette.gold, 0.16)), palette.gold, 2.4);
    },
  },
  {
    name: 'won_ring',
    size: [76, 76],
    border: [28, 28, 28, 28],
    draw: ctx => {
      shadowed(ctx, fade(palette.gold, 0.9), 13, 0, () => box(ctx, 16, 16, 44, 44, 10, undefined, palette.gold, 4));
      box(ctx, 16, 16, 44, 44, 10, undefined, down(ctx, 16, 60, '#fff6d8', palette.gold), 4);
    },
  },
  {
    name: 'speech',
    size: [76, 84],
    border: [34, 30, 34, 42],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,0,0,.4)', 8, 4, () => box(ctx, 6, 8, 64, 66, 26, palette.ivoryDeep));
      box(ctx, 6, 4, 64, 64, 26, down(ctx, 4, 68, '#ffffff', [0.5, palette.ivory]));
    },
  },
  {
    name: 'speech_tail',
    size: [32, 20],
    draw: ctx => shape(ctx, 'M1 0H31Q24 6 17 18Q16 20 15 18Q8 6 1 0Z', palette.ivoryDeep),
  },
  {
    name: 'game_played',
    size: [30, 42],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,0,0,.4)', 3, 2, () => box(ctx, 3, 8, 24, 31, 5, palette.jadeDeep));
      box(ctx, 3, 2, 24, 33, 5, down(ctx, 2, 35, '#ffffff', [0.4, palette.ivory], palette.ivoryDeep));
      word(ctx, '中', 15, 18, { size: 22, family: 'brush', fill: '#c62d28' });
    },
  },
  {
    name: 'game_to_play',
    size: [30, 42],
    draw: ctx => box(ctx, 4, 3, 22, 31, 4.5, 'rgba(255,255,255,.08)', fade(palette.gold, 0.45), 2),
  },
  {
    // darkens the foot of a table's cloth, where the buttons stand
    name: 'result_shade',
    size: [8, 64],
    border: [2, 0, 2, 0],
    draw: ctx => box(ctx, 0, 0, 8, 64, 0, down(ctx, 0, 64, 'rgba(4,26,24,0)', [0.5, 'rgba(4,26,24,.3)'], 'rgba(4,26,24,.82)')),
  },
];

export const drawResultPieces = () => atlas('result_pieces', pictures);
