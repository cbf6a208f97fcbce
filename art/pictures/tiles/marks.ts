import { RED_DRAGONS } from '../../../src/mahjong/model/def/wildTiles';
import { OWN } from '../../../src/mahjong/table/tableGeometry';
import { lettersOn, palette, ramps, type RampName } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { at, box, clipped, disc, down, shadowed, shape, word, type Ctx } from '../../pipeline/draw';
import { bodies, type BackRamp } from './bodies';

/*
 * Small signs on tiles. Their sizes are those of an own hand tile; on smaller tiles they shrink with the face.
 */

const arrowPath = 'M0-13L12 1H5V12H-5V1H-12Z';

/** Points to the seat the tile came from. */
function arrow(name: string, angle: number): Picture {
  return {
    name,
    size: [32, 32],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,0,0,.5)', 3, 1.5, () => disc(ctx, 16, 16, 14, '#ffffff'));
      disc(ctx, 16, 16, 12.6, down(ctx, 3, 29, '#ffb35c', '#f0782c', '#d4501a'));
      at(ctx, 16, 16, () => shape(ctx, arrowPath, '#ffffff', '#ffffff', 1.5), { angle, scale: 0.66 });
    },
  };
}

/** A badge with one or two characters. */
function seal(name: string, text: string, size: number, ramp: RampName): Picture {
  const { light, mid, deep } = ramps[ramp];
  return {
    name,
    size: [size, size],
    draw: ctx => {
      const r = size / 2;
      shadowed(ctx, 'rgba(0,0,0,.45)', 3, 1.5, () => disc(ctx, r, r, r - 2.5, '#ffffff'));
      disc(ctx, r, r, r - 4.5, down(ctx, 4, size - 4, light, mid, deep));
      word(ctx, text, r, r, { size: size * 0.56, ...lettersOn(ramp), maxWidth: size * 0.66 });
    },
  };
}

/** The little flag over a hand tile whose discard leaves a ready hand. */
function readySign(name: string, text: string, ramp: RampName): Picture {
  const { light, mid, deep } = ramps[ramp];
  return {
    name,
    size: [60, 44],
    draw: ctx => {
      const outline = 'M8 3H52Q57 3 57 8V27Q57 32 52 32H36L30 40L24 32H8Q3 32 3 27V8Q3 3 8 3Z';
      shadowed(ctx, 'rgba(0,0,0,.45)', 4, 2, () => shape(ctx, outline, deep));
      shape(ctx, outline, down(ctx, 3, 38, light, mid, deep), 'rgba(255,255,255,.75)', 1.4);
      word(ctx, text, 30, 17.5, { size: text.length > 1 ? 21 : 26, ...lettersOn(ramp) });
    },
  };
}

/** A ribbon over the upper left corner of the face. */
function cornerRibbon(ctx: Ctx, text: string, ramp: RampName) {
  const { light, mid, deep } = ramps[ramp];
  clipped(
    ctx,
    () => ctx.roundRect(0, 0, 44, 44, [8, 0, 0, 0]),
    () => {
      shadowed(ctx, 'rgba(0,0,0,.4)', 3, 1, () => shape(ctx, 'M0 0H42L0 42Z', mid));
      shape(ctx, 'M0 0H42L0 42Z', down(ctx, 0, 40, light, mid, deep));
      shape(ctx, 'M42 0L0 42', undefined, 'rgba(255,255,255,.85)', 2);
    },
  );
  word(ctx, text, 14.5, 14, { size: 23, ...lettersOn(ramp) });
}

export const marks = (): Picture[] => [
  arrow('hu_up', 0),
  arrow('hu_right', 90),
  arrow('hu_down', 180),
  arrow('hu_left', -90),
  seal('hu_zimo', '摸', 40, 'red'),
  seal('arrow_bu', '补', 40, 'orange'),
  seal('arrow_Afterbu', '后', 40, 'quiet'),
  seal('ting_mark', '听', 34, 'gold'),
  seal('sign_dingque', '缺', 36, 'quiet'),
  seal('chi_mark', '吃', 36, 'jade'),
  ...Array.from({ length: RED_DRAGONS }, (_, i) => i + 1).map(n => seal(`ting_remain_count_${n}`, String(n), 34, 'red')),
  readySign('ting_sign_common', '听', 'gold'),
  readySign('ting_sign_recommend', '荐', 'red'),
  { name: 'face_icon_lain', size: [46, 46], draw: ctx => cornerRibbon(ctx, '癞', 'orange') },
  {
    name: 'exchange_point',
    size: [52, 14],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,0,0,.45)', 3, 1, () => shape(ctx, 'M6 3H46A4 4 0 0 1 46 11H6A4 4 0 0 1 6 3Z', palette.goldDeep));
      shape(ctx, 'M6 4H46A3 3 0 0 1 46 10H6A3 3 0 0 1 6 4Z', palette.gold);
    },
  },
  {
    // around the face of the newest discard
    name: 'discard_ring',
    size: [118, 148],
    draw: ctx => {
      shadowed(ctx, 'rgba(255,190,60,1)', 10, 0, () => box(ctx, 14, 14, 90, 120, 13, undefined, palette.gold, 7));
      box(ctx, 14, 14, 90, 120, 13, undefined, down(ctx, 10, 138, '#fff3c2', palette.gold, palette.goldDeep), 7);
    },
  },
];

/** Face-down stacks of the tile exchange. The seats at the sides see them turned. */
export function exchangeStacks(back: BackRamp): Picture[] {
  const flat = bodies(back).find(picture => picture.name === 'bottom_cover_1')!;
  const scale = 0.52;
  const [w, h] = [OWN.width * scale, OWN.lyingHeight * scale];
  const inRow = (name: string, count: number): Picture => ({
    name,
    size: [w * count + 4, h + 4],
    draw: ctx => {
      for (let i = 0; i < count; i++) at(ctx, 2 + i * w, 2, () => flat.draw(ctx), { scale });
    },
  });
  // turned tiles lie across: as broad as the others are long, one below the other
  const [long, short, edge] = [h - 9, w * 0.86, 8];
  const inColumn = (name: string, count: number): Picture => ({
    name,
    size: [long + 6, short * count + edge + 6],
    draw: ctx => {
      for (let i = 0; i < count; i++) {
        const y = 2 + i * short;
        shadowed(ctx, 'rgba(0,18,14,.45)', 4, 2, () => box(ctx, 4, y + 3, long - 2, short + edge - 4, 6, '#06231d'));
        box(ctx, 3, y + 2, long, short + edge - 3, 6, down(ctx, y + short, y + short + edge, '#f0e6cd', '#cfc09b'));
        box(ctx, 3, y, long, short, 6, down(ctx, y, y + short, back.light, back.mid, back.deep), 'rgba(255,255,255,.3)', 1);
      }
    },
  });
  const counts: [row: number, left: number, right: number, tiles: number][] = [
    [5, 11, 8, 2],
    [1, 4, 2, 3],
    [6, 12, 9, 4],
    [7, 13, 10, 5],
  ];
  return [
    ...counts.flatMap(([row, left, right, tiles]) => [
      inRow(`huanpai_${row}`, tiles),
      inColumn(`huanpai_${left}`, tiles),
      inColumn(`huanpai_${right}`, tiles),
    ]),
    inRow('huanpai_3', 1),
  ];
}
