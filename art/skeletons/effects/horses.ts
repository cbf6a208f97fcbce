import { palette } from '../../palette';
import { allKinds, drawFace, FACE, faceNumber, HORSE } from '../../pictures/tiles/faces';
import type { Picture } from '../../pipeline/atlas';
import { at, box, down, linear, word } from '../../pipeline/draw';
import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { letter } from './letters';
import { band, glow, rays, ring, spark, star, streak } from './lights';
import { burst } from './particles';
import { fireworks, streamers } from './score';
import { call } from './shows';

const TILE = { width: 118, height: 166 };

const face = (name: string, draw: Picture['draw']): Picture => ({ name, size: [92, 128], draw });
const faceOf = (suit: number, rank: number): Picture =>
  face(`mahjong_${String(faceNumber(suit, rank)).padStart(2, '0')}`, ctx => {
    ctx.scale(92 / FACE.width, 128 / FACE.height);
    drawFace(ctx, suit, rank);
  });
const horse = faceOf(HORSE, 0);

const body = (name: string, back: boolean): Picture => ({
  name,
  size: [TILE.width, TILE.height],
  draw(ctx) {
    const { width: w, height: h } = TILE;
    box(ctx, 2, 12, w - 4, h - 14, 15, down(ctx, h / 2, h, palette.jade, palette.jadeDeep));
    if (back) return box(ctx, 2, 2, w - 4, h - 16, 15, down(ctx, 0, h, '#7ce8bf', palette.jade, palette.jadeDeep), '#ffffff66', 2);
    box(ctx, 2, 2, w - 4, h - 12, 15, palette.ivoryDeep);
    box(ctx, 2, 2, w - 4, h - 18, 15, down(ctx, 0, h, '#ffffff', [0.3, palette.ivory], '#f3ead6'));
  },
});

/** A tile that turns over. Its face is put into the slot `tipai_hongzhong`. */
function flipTile(name: string, ...animations: [animation: string, impact: number | null][]): Rig {
  const rig = new Rig(name, 1);
  const scenes = animations.map(([animation, impact]) => ({ scene: new Scene(rig, animation), impact }));
  for (const { scene, impact } of scenes) {
    if (impact === null) continue;
    scene
      .add('glow', glow('gold'), { size: [300, 340] })
      .scale([0, 0], [impact - 0.05, 0.2], [impact + 0.12, 1.15, 'out'], [impact + 0.6, 0.9])
      .alpha([0, 1], [impact + 0.12, 1], [impact + 0.6, 0.6]);
    scene
      .add('rays', rays('gold'), { size: [360, 360] })
      .scale([0, 0], [impact - 0.02, 0.2], [impact + 0.2, 1, 'out'], [impact + 0.6, 0.9])
      .turn([0, 0], [impact + 0.6, 30])
      .alpha([0, 1], [impact + 0.3, 0.9], [impact + 0.6, 0.4]);
  }
  rig.part('back', 'root', {}, { picture: body('back', true) });
  rig.part('front', 'root', {}, { picture: body('front', false) });
  rig.slot('tipai_hongzhong', 'front', { picture: faceOf(4, 0), y: 5 });
  for (const { scene, impact } of scenes) {
    const { clip } = scene;
    const end = impact === null ? 0.6 : impact + 0.6;
    clip.scale('back', [0, [0.6, 0.6]], [0.1, [1, 1.04], 'out'], [0.2, [0, 1.06], 'in'], [end, [0, 1]]);
    if (impact === null) {
      clip.scale('front', [0, [0, 1]], [0.2, [0, 1.06], 'step'], [0.32, [1, 1.02], 'out'], [end, 0.94]);
      // a miss steps back into the shade
      for (const slot of ['front', 'tipai_hongzhong']) clip.alpha(slot, [0, 1], [0.32, 1], [end, 0.62]);
      continue;
    }
    clip.scale(
      'front',
      [0, [0, 1]],
      [0.2, [0, 1.06], 'step'],
      [0.32, [1, 1.02], 'out'],
      [impact, 0.94, 'in'],
      [impact + 0.12, 1.2, 'out'],
      [impact + 0.3, 1.04],
      [end, 1.06],
    );
    scene
      .add('ring', ring('gold'), { size: [260, 260] })
      .scale([0, 0], [impact, 0.3, 'step'], [impact + 0.45, 1.3, 'out'])
      .alpha([0, 1], [impact, 1], [impact + 0.45, 0]);
    burst(scene, 'star', [star], { count: 7, start: impact, life: 0.6, reach: [150, 150], spin: 160 });
  }
  return rig;
}

/** Carries the faces for the tiles above: every attachment of its first slot is one. */
function faces(): Rig {
  const rig = new Rig('horse_faces', 1);
  const [first, ...others] = allKinds.map(([suit, rank]) => faceOf(suit, rank));
  rig.slot('face', 'root', { picture: first });
  for (const picture of [...others, horse]) rig.attach('face', picture);
  rig.clip('animation').scale('root', [0, 1], [1, 1]);
  return rig;
}

/** As many as can be turned over at once. */
const MOST_HITS = 20;

/** What the hits make of the win. */
const factor = (hits: number): Picture => ({
  name: `times${hits}`,
  size: [236, 60],
  draw(ctx) {
    box(ctx, 3, 6, 230, 52, 26, '#7a1114');
    box(ctx, 3, 2, 230, 52, 26, down(ctx, 2, 54, '#ff8d6a', '#e2362c', '#a81f22'), palette.gold, 3);
    word(ctx, '赢分', 72, 28, { size: 30, family: 'sans', fill: '#fff3c4' });
    word(ctx, `×${hits + 1}`, 160, 28, {
      size: 42,
      fill: down(ctx, 10, 46, '#ffffff', palette.gold),
      lines: [['#7a1114', 6]],
    });
  },
});

/** How many horses hit, and below it what that makes of the win; the skin is the number of hits. */
function counter(): Rig {
  const rig = new Rig('ef_ma_number0_18', 1);
  const scene = new Scene(rig, 'animation');
  const length = 2;
  scene
    .add('rays', rays('gold'), { size: [480, 480] })
    .scale([0, 0.2], [0.2, 0.3], [0.45, 1, 'out'], [length, 1])
    .turn([0, 0], [length, 50, 'linear'])
    .alpha([0, 0], [0.2, 1], [length, 0.7]);
  rig.bone('all');
  for (const [char, x] of [
    ['中', -122],
    ['马', 122],
  ] as const)
    rig.slot(char, 'all', { picture: letter(char, 120), x });
  // for the game in which any tile can hit
  rig.attach('马', letter('牌', 120), { x: 122 }, 'default', '牌');
  rig.bone('number', 'all');
  rig.slot('number', 'number', { shows: 'number' });
  rig.bone('times', 'root', { y: -88 });
  rig.slot('times', 'times', { shows: 'times' });
  for (let n = 1; n <= MOST_HITS; n++) {
    rig.attach('number', letter(String(n), n > 9 ? 112 : 132, 'red'), {}, String(n), 'number');
    rig.attach('times', factor(n), {}, String(n), 'times');
  }
  scene.clip.scale('all', [0, 2.4], [0.2, 0.92, 'in'], [0.3, 1.05, 'out'], [0.4, 1], [length, 1.02]);
  scene.clip.scale('number', [0, 1], [0.5, 1], [0.62, 1.35, 'out'], [0.78, 1], [length, 1]);
  scene.clip.scale('times', [0, 0], [0.2, [0.3, 1], 'step'], [0.36, 1.12, 'out'], [0.48, 1], [length, 1]);
  for (const slot of ['中', '马', 'number']) scene.clip.alpha(slot, [0, 0], [0.12, 1], [length, 1]);
  scene.clip.alpha('times', [0, 0], [0.2, 0, 'step'], [0.28, 1], [length, 1]);
  burst(scene, 'star', [star], { count: 12, start: 0.2, life: 0.8, reach: [280, 150], spin: 160 });
  return rig;
}

/** Opens the reveal above the tiles, and has left before the first one can be counted. */
function title(): Rig {
  const rig = new Rig('horse_title', 1);
  for (const [animation, text] of [
    ['maima', '翻马'],
    ['zhongpai', '翻中牌'],
  ] as const) {
    const scene = new Scene(rig, animation);
    const length = 1.1;
    const gone = length - 0.2;
    scene
      .add('band', band('red'), { size: [900, 130] })
      .scale([0, [0.4, 0]], [0.16, [1, 1.08], 'out'], [0.26, 1], [gone, 1], [length, [1.1, 0], 'in']);
    for (const side of [-1, 1])
      scene
        .add(`streak${side}`, streak, { y: side * 64, size: [560, 20] })
        .move([0, [side * 420, 0]], [0.8, [side * -420, 0], 'out'])
        .alpha([0, 0], [0.12, 1], [0.5, 1], [0.8, 0]);
    const size = 104;
    [...text].forEach((char, i) => {
      const begin = 0.06 + i * 0.06;
      scene
        .add(`char${i}`, letter(char, size, 'gold', 'red'), { x: (i - (text.length - 1) / 2) * size * 1.02 })
        .scale(
          [0, 2],
          [begin, 2, 'step'],
          [begin + 0.13, 0.92, 'in'],
          [begin + 0.22, 1.05, 'out'],
          [begin + 0.3, 1],
          [gone, 1],
          [length, 1.2, 'in'],
        )
        .alpha([0, 0], [begin, 0, 'step'], [begin + 0.08, 1], [gone, 1], [length, 0]);
    });
    burst(scene, 'spark', [spark], { count: 8, start: 0.16, life: 0.6, reach: [300, 90], size: [0.5, 1.1] });
  }
  return rig;
}

/** A small tile that leaps up and stays while the words below it tell what the player gets. */
const prize = (name: string, draw: Picture['draw']): Picture => ({
  name,
  size: [64, 90],
  draw(ctx) {
    box(ctx, 1, 8, 62, 80, 9, linear(ctx, 0, 80, 0, 88, palette.jade, palette.jadeDeep));
    box(ctx, 1, 2, 62, 80, 9, palette.ivoryDeep);
    box(ctx, 1, 1, 62, 77, 9, down(ctx, 0, 78, '#ffffff', [0.3, palette.ivory], '#f3ead6'));
    at(ctx, 7, 4, () => draw(ctx), { scale: 0.84 });
  },
});

function extra(name: string, animation: string, text: string, tile: Picture): Rig {
  const rig = new Rig(name, 1.2);
  const length = 1.3;
  const scene = call(rig, animation, { word: text, tone: 'gold', length, size: text.length > 2 ? 64 : 84 });
  scene
    .add('tile', tile)
    .move([0, [0, 0]], [0.12, [0, 20]], [0.36, [0, 118], 'out'], [0.5, [0, 96], 'in'], [length - 0.16, [0, 96]], [length, [0, 130], 'in'])
    .scale([0, 0], [0.12, 0.3, 'step'], [0.34, [0.94, 1.1], 'out'], [0.5, [1.08, 0.92], 'in'], [0.62, 1, 'out'], [length, 1])
    .turn([0, -14], [0.36, 8, 'out'], [0.5, 0], [length, 0])
    .alpha([0, 1], [length - 0.16, 1], [length, 0]);
  burst(scene, 'star', [star], { count: 8, start: 0.3, life: 0.8, reach: [170, 110], spin: 160, seed: 3 });
  return rig;
}

/** Hits flash one after the other, eight frames apart. */
const hits = Array.from({ length: 8 }, (_, i): [string, number] => [`baozha_pai0${i + 1}`, (4 + 8 * (i + 1)) / 30]);

export default {
  horse_hit: () => flipTile('horse_hit', ...hits),
  horse_miss: () => flipTile('horse_miss', ['anpai', null]),
  horse_faces: faces,
  ef_ma_number0_18: counter,
  horse_fireworks: () =>
    fireworks('horse_fireworks', [
      ['2ji_yanhua', 3],
      ['3ji_yanhua', 6],
    ]),
  horse_streamers: () =>
    streamers('horse_streamers', [
      ['2ji_caidai', 18, 2.4],
      ['3ji_caidai', 34, 3],
    ]),
  horse_title: title,
  dizhuqueren: () =>
    extra(
      'dizhuqueren',
      'start',
      '加马',
      prize('horse', ctx => drawFace(ctx, HORSE, 0)),
    ),
  quemen_zuihouyizhang01: () =>
    extra(
      'quemen_zuihouyizhang01',
      'animation',
      '多翻1张',
      prize('zhong', ctx => word(ctx, '中', 30, 43, { size: 66, fill: '#c62d28' })),
    ),
} satisfies Makers;
