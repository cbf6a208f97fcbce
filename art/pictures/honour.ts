import { palette } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { at, box, darker, disc, down, fade, lighter, linear, radial, shadowed, shape, word, type Ctx } from '../pipeline/draw';
import { star } from './items';

interface Tier {
  key: string;
  name: string;
  light: string;
  mid: string;
  deep: string;
  gem: string;
  /** grows with the rank: wings, then a crown, then rays */
  splendour: number;
}
const tiers: Tier[] = [
  { key: 'bronze', name: '青铜', light: '#f2c39a', mid: '#c07a45', deep: '#7a4420', gem: '#5ec48f', splendour: 0 },
  { key: 'silver', name: '白银', light: '#ffffff', mid: '#b7c3d3', deep: '#6c7a90', gem: '#5aa6ff', splendour: 1 },
  { key: 'gold', name: '黄金', light: '#fff3c0', mid: '#ffc84a', deep: '#b86e12', gem: '#ff6a45', splendour: 2 },
  { key: 'platinum', name: '铂金', light: '#e9fffb', mid: '#7fdccb', deep: '#2b8578', gem: '#ffd062', splendour: 3 },
  { key: 'diamond', name: '钻石', light: '#e8f4ff', mid: '#73b4ff', deep: '#2a58c4', gem: '#d2a2ff', splendour: 4 },
  { key: 'king', name: '王者', light: '#ffe3d2', mid: '#ff7450', deep: '#a81f2c', gem: '#ffd062', splendour: 5 },
  { key: 'mahjong_saint', name: '雀圣', light: '#f6e2ff', mid: '#b26bff', deep: '#56249e', gem: '#ffd062', splendour: 6 },
];

/** The emblem of a rank, 150 × 140 around the origin: a tile-shaped shield that gets grander. */
export function badge(ctx: Ctx, { light, mid, deep, gem, splendour }: Tier) {
  const metal = (y0: number, y1: number) => down(ctx, y0, y1, [0, light], [0.45, mid], [1, deep]);
  const gold = down(ctx, -60, 60, '#fff3c4', '#ffcf55', '#c97f1e');
  if (splendour >= 5) {
    for (let i = 0; i < 12; i++) at(ctx, 0, 0, () => shape(ctx, 'M-6-40L0-68L6-40Z', fade('#ffe08a', 0.55)), { angle: i * 30 });
    disc(ctx, 0, 0, 66, radial(ctx, 0, 0, 66, fade(light, 0.9), fade(light, 0)));
  }
  if (splendour >= 1) {
    const feathers = Math.min(4, splendour + 1);
    for (const side of [-1, 1])
      for (let i = feathers - 1; i >= 0; i--)
        at(ctx, side * 24, 4 + i * 7, () =>
          shape(
            ctx,
            `M0-8Q${side * 22}-22 ${side * (46 - i * 7)}-${22 - i * 6}Q${side * 34} 2 0 9Z`,
            splendour >= 3 ? gold : metal(-24, 10),
            fade(deep, 0.6),
            1.2,
          ),
        );
  }
  const shield = 'M-32-40Q0-50 32-40V14Q32 36 0 52Q-32 36-32 14Z';
  shadowed(ctx, 'rgba(0,0,0,.5)', 6, 3, () => shape(ctx, shield, deep, deep, 7));
  shape(ctx, shield, undefined, splendour >= 2 ? gold : metal(-46, 50), 8);
  shape(ctx, shield, linear(ctx, -32, -44, 32, 50, [0, light], [0.4, mid], [0.62, lighter(mid, 0.2)], [1, deep]));
  shape(ctx, 'M-26-34Q0-42 26-34V-8L-26 18Z', 'rgba(255,255,255,.22)');
  // the tile in its middle
  box(ctx, -17, -26, 34, 46, 6, darker(deep, 0.2));
  box(ctx, -17, -28, 34, 45, 6, down(ctx, -28, 17, '#ffffff', '#f6ecd6'));
  word(ctx, splendour === 6 ? '雀' : '中', 0, -5, { size: 30, family: 'brush', fill: '#c8281f' });
  if (splendour >= 3)
    for (const x of [-1, 1]) disc(ctx, x * 26, 22, 4.5, radial(ctx, x * 26 - 1, 20, 6, '#ffffff', gem), 'rgba(255,255,255,.8)', 0.8);
  shape(ctx, 'M0 26L9 34L0 44L-9 34Z', down(ctx, 26, 44, lighter(gem, 0.6), gem), 'rgba(255,255,255,.9)', 1.2);
  if (splendour >= 2) {
    const peak = splendour >= 4 ? -74 : -66;
    shape(
      ctx,
      `M-22-42L-27-60L-13-52L0${peak}L13-52L27-60L22-42Q0-50-22-42Z`,
      down(ctx, peak, -42, '#fff6cf', '#ffcf55', '#dd8b22'),
      '#9c5a0c',
      1.2,
    );
    disc(ctx, 0, peak + 2, 3.4, gem, '#ffffff', 0.8);
    for (const x of [-27, 27]) disc(ctx, x, -60, 2.4, '#fff3c4');
  }
}

/** Five stars on an arc, `lit` of them shining. */
export function stars(ctx: Ctx, lit: number, { light, deep }: Tier) {
  for (let i = 0; i < 5; i++) {
    const off = i - 2;
    at(
      ctx,
      off * 25,
      off * off * 2.6,
      () => {
        if (i < lit) {
          shadowed(ctx, 'rgba(0,0,0,.45)', 3, 1.5, () => star(ctx, 11, '#a3641a', '#a3641a', 4));
          star(ctx, 11, '#ffcf55', '#fff3c4', 3.4);
          star(ctx, 10.5, down(ctx, -10, 9, '#fff6cf', '#ffc23e', '#ee8b28'));
        } else star(ctx, 10, fade(deep, 0.55), fade(light, 0.5), 1.6);
      },
      { angle: off * 6, scale: i === 2 ? 1.15 : 1 },
    );
  }
}

function label(ctx: Ctx, { name, mid, deep, light }: Tier) {
  shape(ctx, 'M-58-10H-34V16H-58L-50 3ZM58-10H34V16H58L50 3Z', darker(deep, 0.15));
  shadowed(ctx, 'rgba(0,0,0,.4)', 4, 2, () => box(ctx, -44, -17, 88, 33, 9, deep));
  box(ctx, -44, -17, 88, 33, 9, down(ctx, -17, 16, light, mid, deep), 'rgba(255,255,255,.75)', 1.4);
  word(ctx, name, 0, 0, { size: 24, fill: '#ffffff', lines: [[darker(deep, 0.25), 5]] });
}

export function honourPictures(): Picture[] {
  const levels = Array.from({ length: 31 }, (_, level): Picture => {
    const tier = tiers[Math.floor(level / 5)];
    return {
      name: `honor_${level}`,
      size: [88, 92],
      draw: ctx => {
        at(ctx, 44, 44, () => badge(ctx, tier), { scale: 0.58 });
        if (level < 30) at(ctx, 44, 80, () => stars(ctx, (level % 5) + 1, tier), { scale: 0.5 });
      },
    };
  });
  return [
    ...levels,
    ...tiers.flatMap((tier): Picture[] => [
      { name: `ui_honor_badge_${tier.key}`, size: [160, 156], draw: ctx => at(ctx, 80, 86, () => badge(ctx, tier), { scale: 1.1 }) },
      { name: `ui_honor_label_${tier.key}`, size: [124, 40], draw: ctx => at(ctx, 62, 20, () => label(ctx, tier)) },
    ]),
    ...tiers.slice(0, 6).flatMap(tier =>
      [1, 2, 3, 4, 5].map((lit): Picture => ({
        name: `ui_honor_stars_${tier.key}_${lit}`,
        size: [136, 42],
        draw: ctx => at(ctx, 68, 17, () => stars(ctx, lit, tier)),
      })),
    ),
  ];
}

const vipRamps: [string, string, string][] = [
  ['#c9d2da', '#8696a3', '#4a5a68'],
  ['#ffe0b8', '#e39a54', '#9a551f'],
  ['#ffffff', '#bccadb', '#66788f'],
  ['#fff3c0', '#ffc84a', '#b86e12'],
  ['#e4d2ff', '#a673f2', '#57299c'],
  ['#ffd2c2', '#f2553f', '#8f1a26'],
];

/** The badge of two VIP levels, 88 × 36. */
function vipBadge(ctx: Ctx, place: number) {
  const [light, mid, deep] = vipRamps[place];
  shadowed(ctx, 'rgba(0,0,0,.4)', 3, 1.5, () => box(ctx, 14, 5, 70, 26, 13, deep));
  box(ctx, 14, 4, 70, 26, 13, down(ctx, 4, 30, light, mid, deep), 'rgba(255,255,255,.8)', 1.4);
  shape(ctx, 'M5 26L1 9L10 15L17 4L24 15L33 9L29 26Q17 30 5 26Z', down(ctx, 4, 28, '#fff6cf', '#ffcf55', '#dd8b22'), '#9c5a0c', 1.2);
  disc(ctx, 17, 21, 2.8, place ? '#e23b5b' : '#8696a3', '#ffffff', 0.7);
  word(ctx, 'VIP', 46, 17, { size: 15, fill: '#ffffff', lines: [[darker(deep, 0.2), 3.6]] });
}
const vipNumber = (ctx: Ctx, level: number, x: number, y: number) =>
  word(ctx, String(level), x, y, { size: 19, family: 'sans', fill: '#fff3c4', lines: [['#5a2c10', 4]], maxWidth: 20 });

/** The number lies on the badge as a picture of its own. */
export function vipPictures(): Picture[] {
  return [
    ...vipRamps.map((_, i): Picture => ({ name: `vip_badge_${i}`, size: [88, 36], draw: ctx => vipBadge(ctx, i) })),
    ...Array.from({ length: 11 }, (_, level): Picture => ({
      name: `vip_level_${level}`,
      size: [24, 24],
      draw: ctx => vipNumber(ctx, level, 12, 12),
    })),
  ];
}

const vipCard = (name: string, [top, bottom]: [string, string], lip: string): Picture => ({
  name: `vip_card_${name}`,
  size: [96, 110],
  border: [44, 40, 44, 54],
  draw: ctx => {
    shadowed(ctx, 'rgba(2,16,14,.5)', 10, 5, () => box(ctx, 10, 12, 76, 84, 24, lip));
    box(ctx, 8, 10, 80, 88, 26, lip);
    box(ctx, 8, 4, 80, 86, 26, down(ctx, 4, 90, top, bottom));
    box(ctx, 9.5, 5.5, 77, 83, 24.5, undefined, down(ctx, 4, 60, 'rgba(255,255,255,.9)', 'rgba(255,255,255,0)'), 2);
  },
});

/** What the pages of all levels show: VIP badges in large, their cards, and light. */
export const drawLevels = () =>
  atlas('levels', [
    ...Array.from({ length: 10 }, (_, i): Picture => ({
      name: `vip_sign_${i + 1}`,
      size: [176, 72],
      draw: ctx =>
        at(
          ctx,
          0,
          0,
          () => {
            vipBadge(ctx, Math.ceil((i + 1) / 2));
            vipNumber(ctx, i + 1, 70, 17);
          },
          { scale: 2 },
        ),
    })),
    vipCard('next', ['#fffbe9', '#ffd87a'], '#d98a22'),
    vipCard('done', ['#fffef8', '#efe4ca'], palette.jadeDeep),
    vipCard('far', ['#dfe6dc', '#a9c0b6'], '#47685f'),
    {
      name: 'rays',
      size: [480, 480],
      draw: ctx =>
        at(ctx, 240, 240, () => {
          const light = (alpha: number) =>
            radial(ctx, 0, 0, 240, fade('#ffe9a8', alpha), [0.4, fade('#ffe096', alpha * 0.6)], [1, '#ffd87a00']);
          disc(ctx, 0, 0, 240, light(0.6));
          for (let i = 0; i < 16; i++) at(ctx, 0, 0, () => shape(ctx, 'M0 0L-26-240H26Z', light(0.7)), { angle: i * 22.5 });
        }),
    },
  ]);
