/*
 * Describes the pictures of the `haeb_signs` sheet as data and hands them to `atlas`. Each entry
 * in `panel` pairs a name and a size with a callback that paints within that size, and `badges`
 * adds further entries made from the `ways` table. Loading the module paints nothing; the work
 * starts with `drawHarbinSigns`.
 */
import { palette, ramps } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { box, disc, down, fade, radial, shadowed, word, type Ctx } from '../pipeline/draw';
import { badges } from './fans';
import { darkPanel } from './surfaces';

/* The treasure tile of the Harbin game, and the names of its ways to win. */

const treasure = (ctx: Ctx, x: number, y: number, size: number) =>
  word(ctx, '宝', x, y, {
    size,
    fill: down(ctx, y - size / 2, y + size / 2, '#ffffff', '#ffe49a', palette.gold, palette.goldDeep),
    lines: [['#7a1114', size * 0.16]],
  });

const panel: Picture[] = [
  {
    // a title, and room for one tile of 60 × 84 around (0, -14)
    name: 'haeb_bao_panel',
    size: [96, 134],
    draw: ctx => {
      darkPanel(ctx, 96, 134, 16, 0.78);
      // The gradient runs from 6 to 32, the box's top plus its height of 26, so moving the plate
      // means changing both.
      box(ctx, 8, 6, 80, 26, 13, down(ctx, 6, 32, ramps.red.light, ramps.red.mid, ramps.red.deep), palette.gold, 1.6);
      word(ctx, '宝牌', 48, 19, { size: 21, fill: '#fff6d8', lines: [['#8c1616', 3]] });
    },
  },
  {
    name: 'haeb_bao_cover',
    size: [60, 84],
    draw: ctx => {
      // The pale plate starts 6 lower than the red face and has the same height, so it ends at 82
      // against 76 and shows as the tile's thickness.
      shadowed(ctx, 'rgba(0,0,0,.5)', 4, 2, () => box(ctx, 2, 8, 56, 74, 8, '#cdbf9c'));
      box(ctx, 2, 2, 56, 74, 8, down(ctx, 2, 76, '#ff9d74', '#dd3a2c', '#9c1f22'), fade('#ffe6a6', 0.9), 1.6);
      disc(ctx, 30, 39, 24, radial(ctx, 30, 39, 24, 'rgba(255,220,130,.5)', 'rgba(255,220,130,0)'));
      box(ctx, 7, 7, 46, 64, 5, undefined, 'rgba(255,226,150,.55)', 1.4);
    },
  },
  { name: 'mahjong_bao', size: [48, 48], draw: ctx => treasure(ctx, 24, 24, 38) },
  {
    // on a corner of the tile itself
    name: 'haeb_icon_baopai',
    size: [40, 40],
    draw: ctx => {
      // The red disc of 15.6 goes on top and leaves a pale rim 1.9 wide.
      shadowed(ctx, 'rgba(0,0,0,.45)', 3, 1.5, () => disc(ctx, 20, 20, 17.5, '#ffe28c'));
      disc(ctx, 20, 20, 15.6, down(ctx, 4, 36, ramps.red.light, ramps.red.mid, ramps.red.deep));
      word(ctx, '宝', 20, 20, { size: 23, fill: '#fff6d8', lines: [['#8c1616', 3]] });
    },
  },
];

const ways: Record<string, string> = {
  pinghu: '平胡',
  kadang: '卡当',
  zimo: '自摸',
  mobao: '摸宝',
  loubao: '搂宝',
  guadafeng: '刮大风',
  baozhongbao: '宝中宝',
  qiangganghu: '抢杠胡',
};

export const drawHarbinSigns = () => atlas('haeb_signs', [...panel, ...badges('haeb_txt_', ways)], { colours: 256 });
