import { palette } from '../../palette';
import { allKinds, drawFace, FACE, faceNumber } from '../../pictures/tiles/faces';
import type { Picture } from '../../pipeline/atlas';
import { box, down, word } from '../../pipeline/draw';
import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { letter, wholeWord } from './letters';
import { glow, rays, ring, star } from './lights';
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
const horse = face('mahjong_129', ctx =>
  word(ctx, '馬', 46, 64, { size: 92, family: 'brush', fill: down(ctx, 20, 110, '#e99b2c', '#8a4f12') }),
);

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

/** How many horses hit; the skin is the number. */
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
  rig.bone('number', 'all');
  rig.slot('number', 'number', { shows: 'number' });
  for (let n = 1; n <= 18; n++) rig.attach('number', wholeWord(`n${n}`, String(n), n > 9 ? 104 : 132, 'red'), {}, String(n), 'number');
  scene.clip.scale('all', [0, 2.4], [0.2, 0.92, 'in'], [0.3, 1.05, 'out'], [0.4, 1], [length, 1.02]);
  scene.clip.scale('number', [0, 1], [0.5, 1], [0.62, 1.35, 'out'], [0.78, 1], [length, 1]);
  for (const slot of ['中', '马', 'number']) scene.clip.alpha(slot, [0, 0], [0.12, 1], [length, 1]);
  burst(scene, 'star', [star], { count: 12, start: 0.2, life: 0.8, reach: [280, 150], spin: 160 });
  return rig;
}

function addHorse(name: string, animation: string): Rig {
  const rig = new Rig(name, 1);
  const scene = call(rig, animation, { word: '加马', tone: 'gold', length: 1.3, size: 84 });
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
  dizhuqueren: () => addHorse('dizhuqueren', 'start'),
  quemen_zuihouyizhang01: () => addHorse('quemen_zuihouyizhang01', 'animation'),
} satisfies Makers;
