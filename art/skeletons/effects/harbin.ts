import { palette } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { box, disc, down, fade, linear, shape } from '../../pipeline/draw';
import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { coin, glow, rays, ring, spark, star } from './lights';
import { burst } from './particles';
import { call, fan } from './shows';

function calls(): Rig {
  const rig = new Rig('haeb_chitingpengting', 1);
  call(rig, 'buhua', { word: '吃听', tone: 'gold', length: 1, size: 104 });
  call(rig, 'qiangganghu', { word: '碰听', tone: 'gold', length: 1, size: 104 });
  return rig;
}
function treasure(name: string, word: string): Rig {
  const rig = new Rig(name, 1);
  fan(rig, 'animation', { word, weather: 'coins', length: 2.2 });
  return rig;
}

const coveredTile: Picture = {
  name: 'tile_back',
  size: [56, 80],
  draw(ctx) {
    box(ctx, 1, 6, 54, 73, 8, down(ctx, 40, 80, palette.jade, palette.jadeDeep));
    box(ctx, 1, 1, 54, 70, 8, down(ctx, 0, 80, '#7ce8bf', palette.jade, palette.jadeDeep), '#ffffff55', 1.5);
  },
};

const chestBody: Picture = {
  name: 'chest',
  size: [190, 120],
  draw(ctx) {
    box(ctx, 8, 6, 174, 108, 14, down(ctx, 6, 114, '#e2563f', palette.redDeep, '#7f1a1e'), '#5c1013', 3);
    for (const x of [26, 146]) box(ctx, x, 6, 18, 108, 3, linear(ctx, x, 0, x + 18, 0, '#fff1c2', palette.gold, palette.goldDeep));
    box(ctx, 8, 2, 174, 14, 6, down(ctx, 2, 16, '#fff1c2', palette.goldDeep), '#8a5016', 2);
    disc(ctx, 95, 34, 18, down(ctx, 16, 52, '#fff1c2', palette.goldDeep), '#8a5016', 2.5);
    shape(ctx, 'M95 28V40', undefined, '#5c1013', 6);
  },
};
const chestLid: Picture = {
  name: 'lid',
  size: [200, 80],
  draw(ctx) {
    shape(ctx, 'M8 74Q6 10 60 8H140Q194 10 192 74Z', down(ctx, 8, 74, '#ff8465', palette.red, palette.redDeep), '#5c1013', 3);
    for (const x of [30, 152]) box(ctx, x, 14, 18, 60, 3, linear(ctx, x, 0, x + 18, 0, '#fff1c2', palette.gold, palette.goldDeep));
    shape(ctx, 'M40 22Q60 14 90 15', undefined, fade('#ffffff', 0.6), 5);
  },
};

/** A chest opens and shows the treasure tile; the event tells when the real tile may appear. */
function reveal(): Rig {
  const rig = new Rig('haeb_bao', 1);
  const scene = new Scene(rig, 'animation');
  const open = 0.55;
  scene
    .add('rays', rays('gold'), { size: [420, 420] })
    .scale([0, 0], [open, 0.1], [open + 0.3, 1, 'out'], [1.5, 1.05])
    .turn([0, 0], [1.5, 40, 'linear'])
    .alpha([0, 1], [1.25, 0.9], [1.5, 0]);
  const chest = scene.group('chest', { y: -40 });
  chest.scale(
    [0, 0],
    [0.18, 1.1, 'out'],
    [0.28, 1],
    [open - 0.04, [1.08, 0.9], 'in'],
    [open + 0.1, [0.96, 1.06], 'out'],
    [open + 0.24, 1],
    [1.3, 1],
    [1.5, 0.6, 'in'],
  );
  const fade = (actor: { alpha(...keys: [number, number][]): unknown }) => actor.alpha([0, 1], [1.3, 1], [1.5, 0]);
  fade(
    scene
      .add('lid', chestLid, { parent: chest, y: 72 })
      .move([0, [0, 0]], [open, [0, 0]], [open + 0.25, [-40, 110], 'out'], [open + 0.6, [-80, 20], 'in'])
      .turn([0, 0], [0.32, -3], [0.4, 3], [0.48, -2], [open, 0], [open + 0.6, 50, 'out']),
  );
  scene
    .add('tile', coveredTile, { parent: chest, size: [76, 108], y: 30 })
    .move([0, [0, -20]], [open, [0, -20]], [open + 0.35, [0, 108], 'out'], [1.5, [0, 112]])
    .scale([0, 0], [open, 0.5, 'step'], [open + 0.35, 1.15, 'back'], [1.18, 1.15], [1.3, [0, 1.2], 'in']);
  fade(scene.add('body', chestBody, { parent: chest, y: -6 }));
  scene
    .add('flash', glow('gold'), { y: 90, size: [340, 340] })
    .scale([0, 0], [1.1, 0.1, 'step'], [1.25, 1.2, 'out'], [1.5, 0.7])
    .alpha([0, 1], [1.25, 1], [1.5, 0]);
  burst(scene, 'coin', [coin, spark], {
    count: 12,
    start: open,
    life: 0.9,
    from: [0, 20],
    reach: [190, 210],
    fall: 160,
    spread: 130,
    spin: 260,
  });
  scene.clip.event(1.24, 'showbao');
  return rig;
}

/** A padlock on a seat whose door is still closed. Nothing of it is left when it has opened. */
function lock(): Rig {
  const rig = new Rig('haeb_lock', 1.5);
  const shackle: Picture = {
    name: 'shackle',
    size: [40, 40],
    draw: ctx => shape(ctx, 'M8 40V20Q8 5 20 5T32 20V40', undefined, linear(ctx, 4, 0, 36, 0, '#ffffff', '#9fb0ba', '#5b6c78'), 6),
  };
  const body: Picture = {
    name: 'lock',
    size: [50, 42],
    draw(ctx) {
      box(ctx, 2, 4, 46, 37, 9, '#a3641a');
      box(ctx, 2, 2, 46, 36, 9, down(ctx, 2, 38, '#fff1c2', palette.gold, palette.goldDeep));
      disc(ctx, 25, 17, 5, '#6b3c08');
      shape(ctx, 'M25 18V28', undefined, '#6b3c08', 5);
    },
  };
  const loop = new Scene(rig, 'loop');
  loop.add('shackle', shackle, { y: 14 });
  loop.add('body', body, { y: -8 }).scale([0, 1], [1, 1.04], [2, 1]);
  const end = new Scene(rig, 'end');
  end
    .add('shackle', shackle, { y: 14 })
    .move([0, [0, 0]], [0.16, [0, 12], 'out'], [0.7, [0, 12]])
    .turn([0, 0], [0.16, 0], [0.34, 34, 'out'])
    .alpha([0, 1], [0.45, 1], [0.7, 0]);
  end
    .add('body', body, { y: -8 })
    .scale([0, 1], [0.12, 0.92], [0.22, 1.12, 'out'], [0.34, 1], [0.7, 0.8])
    .alpha([0, 1], [0.45, 1], [0.7, 0]);
  end
    .add('ring', ring('gold'), { size: [120, 120] })
    .scale([0, 0], [0.14, 0.3, 'step'], [0.5, 1.2, 'out'])
    .alpha([0, 1], [0.5, 0], [0.7, 0]);
  burst(end, 'star', [star], { count: 6, start: 0.14, life: 0.5, reach: [60, 60], size: [0.3, 0.6] });
  return rig;
}

export default {
  haeb_chitingpengting: calls,
  loubao: () => treasure('loubao', '搂宝'),
  baozhongbao: () => treasure('baozhongbao', '宝中宝'),
  haeb_bao: reveal,
  haeb_lock: lock,
} satisfies Makers;
