import { palette, ramps, type RampName } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { box, down, fade, linear } from '../../pipeline/draw';
import type { Makers } from '../load';
import { blank, Rig } from '../rig';
import { Scene } from '../scene';
import { glow, papers, rays, ring, spark, star, streak } from './lights';
import { burst, rain } from './particles';

const badge = (name: string, tone: RampName): Picture => ({
  name,
  size: [270, 74],
  draw(ctx) {
    const { mid, deep, lip } = ramps[tone];
    box(ctx, 3, 7, 264, 64, 32, lip);
    box(ctx, 3, 3, 264, 64, 32, down(ctx, 3, 67, mid, deep));
    box(ctx, 6, 6, 258, 58, 29, undefined, linear(ctx, 0, 0, 270, 0, fade(palette.gold, 0.3), '#fff3cf', fade(palette.gold, 0.3)), 2);
  },
});

/**
 * The badge of a hand's result beside each seat. The program puts the name of the fan into the slot `huang` (and, shining,
 * into `huang_add`) or `lan`.
 */
function scoreBadge(): Rig {
  const rig = new Rig('score_effect', 1.2);
  const text = (name: string) => blank(name, 200, 56);
  const won = badge('won', 'red');
  const lost = badge('lost', 'quiet');
  const length = 2.4;
  const backdrop = (animation: string, plate: Picture, tone: RampName, kind: 'plain' | 'start' | 'loop') => {
    const scene = new Scene(rig, animation);
    if (kind !== 'plain') {
      const beams = scene.add('rays', rays(tone), { size: [360, 360] });
      if (kind === 'start')
        beams.turn([0, 0], [0.7, 30, 'linear']).scale([0, 0.2], [0.12, 0.2], [0.5, 1, 'out']).alpha([0, 0], [0.2, 0.9], [0.7, 0.7]);
      else beams.turn([0, 30], [3, 55.71, 'linear']).alpha([0, 0.7], [1.5, 0.45], [3, 0.7]);
    }
    const pill = scene.add('plate', plate);
    if (kind === 'loop') pill.scale([0, 1], [1.5, 1.015], [3, 1]);
    else
      pill.scale([0, [0, 0.7]], [0.16, [1.07, 1], 'out'], [0.26, 1]).alpha(
        [0, 0],
        [0.08, 1],
        ...(kind === 'plain'
          ? ([
              [length - 0.2, 1],
              [length, 0],
            ] as [number, number][])
          : []),
      );
    return scene;
  };
  const scenes = {
    huang: backdrop('huang', won, 'gold', 'plain'),
    lan: backdrop('lan', lost, 'sky', 'plain'),
    huangHu_start: backdrop('huangHu_start', won, 'gold', 'start'),
    huangHu_loop: backdrop('huangHu_loop', won, 'gold', 'loop'),
    lanHu_start: backdrop('lanHu_start', lost, 'sky', 'start'),
    lanHu_loop: backdrop('lanHu_loop', lost, 'sky', 'loop'),
  };
  rig.bone('text');
  rig.slot('huang', 'text', { picture: text('huang') });
  rig.slot('huang_add', 'text', { picture: text('huang_add'), blend: 'additive', color: 'ffffff66' });
  rig.slot('lan', 'text', { picture: text('lan') });
  for (const [name, { clip }] of Object.entries(scenes)) {
    if (name.endsWith('_loop')) {
      clip.alpha('huang_add', [0, 0.1], [0.5, 0.55], [1, 0.1], [3, 0.1]);
      continue;
    }
    clip.scale('text', [0, 0], [0.08, 2], [0.24, 0.94, 'in'], [0.34, 1, 'out']);
    if (name === 'huang' || name === 'lan') clip.alpha(name, [0, 1], [length - 0.2, 1], [length, 0]);
    clip.alpha(
      'huang_add',
      [0, 0],
      [0.24, 0.9],
      [0.6, 0.1, 'out'],
      ...(name === 'huang'
        ? ([
            [length - 0.2, 0.1],
            [length, 0],
          ] as [number, number][])
        : []),
    );
  }
  return rig;
}

/** A flash behind a score that flies out. */
function scoreFlash(): Rig {
  const rig = new Rig('numAnimation', 1);
  for (const [animation, tone] of [
    ['yellow', 'gold'],
    ['blue', 'blue'],
  ] as const) {
    const scene = new Scene(rig, animation);
    scene
      .add('glow', glow(tone), { size: [380, 150] })
      .scale([0, [0.2, 0.6]], [0.25, 1, 'out'], [1.2, [1.1, 0.5]])
      .alpha([0, 0], [0.15, 1], [0.8, 0.7], [1.2, 0]);
    scene
      .add('streak', streak, { size: [420, 26], y: -34 })
      .move([0, [-160, 0]], [0.8, [160, 0], 'out'])
      .alpha([0, 0], [0.15, 1], [0.8, 0]);
  }
  return rig;
}

/** One firework: a ball of light opens and rains down. */
function firework(scene: Scene, key: string, tone: RampName, start: number, from: [x: number, y: number], size = 1) {
  const [x, y] = from;
  scene
    .add(`${key}_rise`, streak, { x, y: y - 260 * size, rotation: 90, size: [120, 10] })
    .move([0, [0, 0]], [Math.max(0, start - 0.35), [0, 0]], [start, [0, 260 * size], 'out'])
    .alpha([0, 0], [Math.max(0.01, start - 0.35), 1, 'step'], [start, 0, 'in']);
  scene
    .add(`${key}_glow`, glow(tone), { x, y, size: [360 * size, 360 * size] })
    .scale([0, 0], [start, 0.1, 'step'], [start + 0.16, 1, 'out'], [start + 0.9, 1.2])
    .alpha([0, 0], [start, 1, 'step'], [start + 0.9, 0]);
  scene
    .add(`${key}_ring`, ring(tone), { x, y, size: [300 * size, 300 * size] })
    .scale([0, 0], [start, 0.1, 'step'], [start + 0.5, 1, 'out'])
    .alpha([0, 0], [start, 0.8, 'step'], [start + 0.5, 0]);
  burst(scene, key, [spark, star], {
    count: 12,
    start,
    life: 1,
    from,
    reach: [170 * size, 170 * size],
    fall: 70 * size,
    size: [0.5 * size, 1.1 * size],
    seed: Math.round(start * 100) + 1,
  });
}

/** Fireworks and streamers, each a still screen again at its end. */
export function fireworks(name: string, shows: [animation: string, count: number][]): Rig {
  const rig = new Rig(name, 1);
  const places: [number, number][] = [
    [-230, 60],
    [210, 110],
    [0, 170],
    [-360, 150],
    [350, 30],
    [80, 40],
  ];
  const tones: RampName[] = ['gold', 'red', 'jade', 'violet', 'blue', 'pink'];
  for (const [animation, count] of shows) {
    const scene = new Scene(rig, animation);
    for (let i = 0; i < count; i++) firework(scene, `work${i}`, tones[i], 0.35 + i * 0.24, places[i], i % 2 ? 0.85 : 1.1);
  }
  return rig;
}
export function streamers(name: string, shows: [animation: string, count: number, length: number][]): Rig {
  const rig = new Rig(name, 1);
  for (const [animation, count, length] of shows)
    rain(new Scene(rig, animation), 'paper', papers, {
      count,
      start: 0,
      end: length,
      life: 1.7,
      area: [1200, 760],
      spin: 500,
      drift: 60,
      size: [0.9, 1.5],
    });
  return rig;
}

/** Beams behind a large win; the bigger one has more of them. */
function beams(name: string, strong: boolean): Rig {
  const rig = new Rig(name, 1);
  const scene = new Scene(rig, 'gaoji_guangxin');
  const length = 1.3;
  for (const [i, tone] of (strong ? (['gold', 'red'] as const) : (['gold'] as const)).entries())
    scene
      .add(`rays${i}`, rays(tone), { size: [strong ? 620 : 460, strong ? 620 : 460] })
      .turn([0, 0], [length, i ? -50 : 50, 'linear'])
      .scale([0, 0.2], [0.3, 1, 'out'], [length, 1.1])
      .alpha([0, 0], [0.15, 1], [length - 0.4, 0.8], [length, 0]);
  scene.add('glow', glow('gold'), { size: [420, 240] }).alpha([0, 0], [0.15, 1], [length - 0.4, 0.8], [length, 0]);
  return rig;
}

export default {
  score_effect: scoreBadge,
  numAnimation: scoreFlash,
  mj_piaofen_gaoji_yanhua: () => fireworks('mj_piaofen_gaoji_yanhua', [['gaoji_yanhua', 3]]),
  mj_piaofen_gaoji_guangxian_56: () => beams('mj_piaofen_gaoji_guangxian_56', true),
  mj_piaofen_gaoji_guangxian_234: () => beams('mj_piaofen_gaoji_guangxian_234', false),
} satisfies Makers;
