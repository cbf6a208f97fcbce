import { palette, ramps, type RampName } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import {
  at,
  box,
  clipped,
  darker,
  disc,
  down,
  fade,
  lighter,
  line,
  linear,
  oval,
  radial,
  shadowed,
  shape,
  word,
  type Ctx,
} from '../pipeline/draw';
import { coin } from './coins';
import { host, type HostPose } from './host';
import { footShadow, lantern } from './scenery';

/** A cup; `metal` from its light to its deep side. */
function cup(ctx: Ctx, [light, mid, deep]: [string, string, string], sign = '1') {
  const metal = linear(ctx, -34, 0, 34, 0, mid, light, mid, deep);
  for (const side of [-1, 1]) line(ctx, `M${side * 26}-34C${side * 56}-36 ${side * 52} 2 ${side * 20} 4`, deep, 8);
  for (const side of [-1, 1]) line(ctx, `M${side * 26}-34C${side * 54}-34 ${side * 50} 0 ${side * 20} 2`, mid, 5);
  shape(ctx, 'M-32-46H32Q31 8 8 16V28H18Q24 30 24 38H-24Q-24 30-18 28H-8V16Q-31 8-32-46Z', metal, deep, 2);
  oval(ctx, 0, -46, 32, 7, down(ctx, -53, -39, deep, mid), light, 2);
  box(ctx, -30, 37, 60, 17, 4, down(ctx, 37, 54, '#8a5a3a', '#4f2f1e'));
  box(ctx, -14, 40, 28, 11, 2.5, metal);
  at(ctx, 0, -14, () => {
    disc(ctx, 0, 0, 15, fade(deep, 0.35));
    word(ctx, sign, 0, 0, { size: 24, fill: '#ffffff', lines: [[deep, 4]] });
  });
  oval(ctx, -17, -26, 4.5, 13, 'rgba(255,255,255,.65)', undefined, 0, 0.12);
}
const metals: Record<'gold' | 'silver' | 'bronze' | 'jade', [string, string, string]> = {
  gold: ['#fff6cf', '#ffc94a', '#c27715'],
  silver: ['#ffffff', '#c3cfdd', '#73839a'],
  bronze: ['#ffe0c2', '#dd9a63', '#8f5026'],
  jade: ['#d8fff0', '#4fcfa2', '#12735a'],
};

// --- the host in six roles, beside the matches of the list

interface Role {
  name: string;
  /** the raised hand has something else to do */
  busy?: boolean;
  front(ctx: Ctx): void;
  mood?: HostPose['mood'];
  lean?: number;
}
const roles: Role[] = [
  {
    name: 'cloud_dreamer',
    mood: 'sleeps',
    lean: -7,
    front: ctx => {
      for (const [x, y, r] of [
        [-150, 196, 34],
        [150, 198, 36],
        [-92, 178, 46],
        [96, 178, 48],
        [0, 170, 54],
        [-48, 196, 44],
        [52, 198, 44],
      ])
        disc(ctx, x, y, r, down(ctx, y - r, y + r, '#ffffff', '#d7ecf2'));
      box(ctx, -176, 194, 350, 40, 20, down(ctx, 194, 234, '#f2fbff', '#bfe0ea'));
      for (const [x, y, size] of [
        [150, -150, 34],
        [184, -196, 46],
      ])
        word(ctx, 'z', x, y, { size, fill: '#ffffff', lines: [['#2b55b8', 7]] });
    },
  },
  {
    name: 'drum_celebrant',
    busy: true,
    front: ctx => {
      box(ctx, -86, 92, 172, 104, 30, linear(ctx, -86, 0, 86, 0, '#a81f22', '#f0503c', '#a81f22'));
      oval(ctx, 0, 98, 86, 26, down(ctx, 72, 124, '#fff6df', '#ecd9ae'), '#d9a03c', 6);
      for (let i = -3; i <= 3; i++) disc(ctx, i * 24, 146 - Math.abs(i) * 3, 5, '#ffd87a');
      for (const side of [-1, 1]) {
        line(ctx, `M${side * 150} 8L${side * 42} 92`, '#b8762c', 11);
        disc(ctx, side * 42, 92, 12, '#ffe0a0');
        disc(ctx, side * 150, 8, 20, '#fff8e6');
      }
    },
  },
  {
    name: 'fan_strategist',
    front: ctx => {
      for (const x of [-46, 46]) disc(ctx, x, -72, 30, 'rgba(255,255,255,.22)', '#5a3a26', 6);
      line(ctx, 'M-16-74Q0-82 16-74', '#5a3a26', 6);
      at(
        ctx,
        128,
        96,
        () => {
          for (let i = -3; i <= 3; i++)
            at(ctx, 0, 0, () => shape(ctx, 'M-9-22Q-22-92 0-116Q22-92 9-22Z', down(ctx, -116, -20, '#ffffff', '#cfe6f2'), '#8fb4c8', 2), {
              angle: i * 17,
            });
          disc(ctx, 0, -14, 15, '#ffd87a', '#c97f1e', 3);
          box(ctx, -5, -6, 10, 46, 5, '#8a5a3a');
          disc(ctx, 0, 22, 19, '#fff8e6');
        },
        { angle: 16 },
      );
    },
  },
  {
    name: 'lantern_dancer',
    lean: 6,
    front: ctx => {
      line(ctx, 'M128 50L186-92', '#8a5a3a', 9);
      at(ctx, 186, -96, () => lantern(ctx, 22, false), { scale: 1.15 });
      disc(ctx, 132, 44, 21, '#fff8e6');
      line(ctx, 'M-112 60C-180 20-200 110-150 140S-190 210-130 214', '#ff8f6b', 12);
    },
  },
  {
    name: 'medal_winner',
    mood: 'smiles',
    front: ctx => {
      for (const side of [-1, 1])
        shape(ctx, `M${side * 92}-12L${side * 66}-16L${side * -4} 84L${side * 14} 92Z`, side < 0 ? '#3f86e0' : '#2b62b8');
      disc(ctx, 0, 112, 42, linear(ctx, -30, 70, 30, 154, '#fff6cf', '#ffc94a', '#c27715'), '#a8620c', 4);
      disc(ctx, 0, 112, 31, undefined, 'rgba(255,255,255,.7)', 3);
      word(ctx, '1', 0, 113, { size: 48, fill: '#ffffff', lines: [['#a8620c', 8]] });
      disc(ctx, 146, 96, 20, '#fff8e6');
      for (const [x, y, color] of [
        [-170, -120, '#ff8f6b'],
        [168, -140, '#ffd87a'],
        [196, -40, '#7ce8bf'],
        [-196, -20, '#ffd87a'],
        [140, -206, '#8cc4ff'],
      ] as const)
        at(ctx, x, y, () => box(ctx, -9, -6, 18, 12, 3, color), { angle: x });
    },
  },
  {
    name: 'tea_host',
    front: ctx => {
      at(ctx, 132, 88, () => {
        line(ctx, 'M40-10Q74-14 66 22Q58 40 36 34', '#1c4f9c', 9);
        shape(ctx, 'M-46-14Q-56 44-26 48H26Q56 44 46-14Q0-30-46-14Z', linear(ctx, -50, 0, 50, 0, '#8cc4ff', '#f4faff', '#5a97e0'));
        shape(ctx, 'M-46 6Q-82 4-78-30L-68-32Q-68-12-42-10Z', '#7fb4f0');
        oval(ctx, 0, -18, 30, 9, '#3f83d8');
        disc(ctx, 0, -30, 8, '#ffd87a');
        word(ctx, '茶', 0, 16, { size: 32, fill: '#1c4f9c' });
      });
      for (const x of [46, 66]) line(ctx, `M${x} 22Q${x - 12} 6 ${x} -10T${x} -40`, 'rgba(255,255,255,.75)', 6);
      disc(ctx, 176, 108, 20, '#fff8e6');
    },
  },
  {
    name: 'trophy_sprinter',
    lean: 8,
    front: ctx => {
      at(ctx, 140, -26, () => cup(ctx, metals.gold), { scale: 1.35, angle: 8 });
      disc(ctx, 128, 42, 20, '#fff8e6');
      for (const [y, w] of [
        [40, 60],
        [84, 90],
        [128, 64],
      ])
        line(ctx, `M${-170 - w / 2} ${y}H${-170 + w / 2}`, 'rgba(255,255,255,.8)', 7);
    },
  },
];

const mascots = (): Picture[] =>
  roles.map(({ name, front, mood, busy, lean = 0 }): Picture => ({
    name: `match_view_mascot_${name}`,
    size: [220, 236],
    draw: ctx => {
      footShadow(ctx, 110, 222, 74, 12);
      at(
        ctx,
        104,
        120,
        () => {
          at(
            ctx,
            0,
            0,
            () => {
              host(ctx, { leftArm: busy ? 'none' : 'waves', rightArm: 'none', mood: mood ?? 'laughs' });
              front(ctx);
            },
            { angle: lean },
          );
        },
        { scale: 0.47 },
      );
    },
  }));

// --- cards of the list

/** Height of a card. Its lowest fifth is a band for what the match asks. */
const CARD = 490;
/** The few contests share the width of the screen, so theirs is drawn wider. */
function matchCard(name: string, ramp: RampName, width = 256): Picture {
  const { light, mid, deep, lip } = ramps[ramp];
  return {
    name,
    size: [width, CARD],
    draw: ctx => {
      shadowed(ctx, 'rgba(0,20,18,.5)', 6, 3, () => box(ctx, 4, 10, width - 8, CARD - 16, 28, lip));
      box(ctx, 2, 8, width - 4, CARD - 13, 28, lip);
      clipped(
        ctx,
        () => ctx.roundRect(2, 1, width - 4, CARD - 14, 28),
        () => {
          ctx.fillStyle = down(ctx, 0, CARD - 12, mid, deep) as never;
          ctx.fillRect(0, 0, width, CARD - 12);
          disc(ctx, width / 2, 214, 220, radial(ctx, width / 2, 214, 220, fade(light, 0.85), fade(light, 0)));
          for (let i = 0; i < 12; i++)
            at(ctx, width / 2, 214, () => shape(ctx, 'M0 0L-30-340H30Z', 'rgba(255,255,255,.07)'), { angle: i * 30 + 9 });
          ctx.fillStyle = fade(lip, 0.55);
          ctx.fillRect(0, CARD - 112, width, 100);
          ctx.fillStyle = 'rgba(255,255,255,.3)';
          ctx.fillRect(0, CARD - 113, width, 1.6);
        },
      );
      box(
        ctx,
        3.4,
        2.4,
        width - 6.8,
        CARD - 17,
        27,
        undefined,
        linear(ctx, 0, 0, 0, CARD - 12, 'rgba(255,250,226,.95)', 'rgba(255,236,190,.45)'),
        2.4,
      );
    },
  };
}

export const drawMatchList = () => [
  ...atlas('match_mascots', mascots(), { scale: 1.25, colours: 256 }),
  ...atlas(
    'match_cards',
    [matchCard('match_card_coin', 'jade'), matchCard('match_card_cup', 'violet', 380), matchCard('match_card_hot', 'red')],
    { scale: 1 },
  ),
];

// --- results

const statusSeal = (name: string, text: string, ramp: RampName): Picture => ({
  name,
  size: [236, 120],
  draw: ctx =>
    at(
      ctx,
      118,
      60,
      () => {
        const { light, mid, deep } = ramps[ramp];
        shadowed(ctx, 'rgba(0,0,0,.4)', 4, 2, () => box(ctx, -50, -20, 100, 40, 10, deep));
        box(ctx, -50, -20, 100, 40, 10, down(ctx, -20, 20, light, mid, deep), '#ffffff', 2.4);
        word(ctx, text, 0, 0, { size: 27, fill: '#ffffff', lines: [[darker(deep, 0.25), 5]] });
      },
      { angle: -5, scale: 2 },
    ),
});

const trophy = (name: string, metal: keyof typeof metals, sign: string, text: string): Picture => ({
  name: `tournamet_result_trophy_${name}`,
  size: [300, 300],
  draw: ctx => {
    const [light, mid, deep] = metals[metal];
    disc(ctx, 150, 130, 140, radial(ctx, 150, 130, 140, fade(light, 0.8), fade(mid, 0.25), fade(mid, 0)));
    // a wreath on both sides
    for (const side of [-1, 1])
      for (let i = 0; i < 7; i++) {
        const angle = 2.5 - i * 0.32;
        at(
          ctx,
          150 + side * Math.sin(angle) * 108,
          132 - Math.cos(angle) * 108,
          () => oval(ctx, 0, 0, 9, 22, down(ctx, -22, 22, lighter('#2f9a56', 0.45), '#2f9a56')),
          { angle: side * ((angle * 180) / Math.PI - 60) },
        );
      }
    at(ctx, 150, 128, () => cup(ctx, metals[metal], sign), { scale: 2 });
    shape(ctx, 'M34 226H70V268H34L48 247ZM266 226H230V268H266L252 247Z', darker(deep, 0.3));
    box(ctx, 58, 216, 184, 46, 12, down(ctx, 216, 262, lighter(mid, 0.15), deep), light, 2.4);
    word(ctx, text, 150, 239, { size: 32, fill: '#ffffff', lines: [[darker(deep, 0.35), 6]] });
  },
});

const rowOf = (name: string, from: string, to: string, edge: string): Picture => ({
  name,
  size: [64, 64],
  border: [22, 22, 22, 22],
  draw: ctx => {
    box(ctx, 1.5, 1.5, 61, 61, 16, down(ctx, 0, 64, from, to), edge, 2);
    box(ctx, 3.5, 3.5, 57, 57, 14, undefined, down(ctx, 0, 40, 'rgba(255,255,255,.7)', 'rgba(255,255,255,0)'), 1.4);
  },
});

export function drawResults() {
  const pictures: Picture[] = [
    statusSeal('promote_status_advance', '晋级', 'red'),
    statusSeal('promote_status_pending', '待定', 'orange'),
    statusSeal('promote_status_eliminated_light', '淘汰', 'quiet'),
    rowOf('zhanji_lanse', '#dcecff', '#a8ccf6', '#5a97e0'),
    {
      name: 'game_common_check',
      size: [44, 44],
      draw: ctx => {
        disc(ctx, 22, 22, 19, down(ctx, 3, 41, '#7ce8bf', palette.jade, palette.jadeDeep), '#ffffff', 2.4);
        line(ctx, 'M13 23L20 30L32 15', '#ffffff', 5);
      },
    },
    {
      name: 'zuzhuo_dot',
      size: [22, 22],
      draw: ctx => disc(ctx, 11, 11, 9, radial(ctx, 8, 7, 13, '#fff6cf', palette.gold, palette.goldDeep)),
    },
    {
      name: 'zuzhuo_loading_txt',
      size: [320, 64],
      draw: ctx =>
        word(ctx, '正在为您组桌', 160, 32, { size: 46, fill: down(ctx, 8, 56, '#ffffff', palette.gold), lines: [['#0c4a3e', 9]] }),
    },
  ];
  const trophies = [
    trophy('champion', 'gold', '1', '冠军'),
    trophy('runner_up', 'silver', '2', '亚军'),
    trophy('third', 'bronze', '3', '季军'),
    trophy('excellence', 'jade', '赛', '参赛留念'),
  ];
  return [
    ...atlas('game_common_popu_ui', pictures, { scale: 1.25 }).map(file => ({ ...file, path: `img/${file.path}` })),
    ...atlas('trophies', trophies, { scale: 1.25, colours: 256 }),
  ];
}

/** The winner's prize, held up by the figure of the result; one for each of the first three ranks. */
export const drawPrizes = () =>
  [1, 2, 3].flatMap(rank =>
    atlas(`module_game_rw_${rank}`, [
      {
        name: `prize_${rank}`,
        size: [200, 200],
        draw: ctx => {
          at(ctx, 100, 100, () => cup(ctx, metals[(['gold', 'silver', 'bronze'] as const)[rank - 1]], String(rank)), { scale: 1.6 });
          for (const [x, y] of [
            [36, 176],
            [166, 178],
            [100, 186],
          ])
            at(ctx, x, y, () => coin(ctx, 14));
        },
      },
    ]).filter(file => file.path.endsWith('.png')),
  );
