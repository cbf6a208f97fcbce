import type { RampName } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import type { Rig } from '../rig';
import { Scene } from '../scene';
import { letter } from './letters';
import { band, coin, glow, leaf, papers, petal, rays, ring, spark, star, streak } from './lights';
import { burst, rain } from './particles';

/** What flies around a big word. */
export type Weather = 'sparks' | 'petals' | 'leaves' | 'coins' | 'papers' | 'stars';
const flying: Record<Weather, Picture[]> = {
  sparks: [spark],
  petals: [petal],
  leaves: [leaf],
  coins: [coin],
  papers,
  stars: [star, spark],
};

export interface Call {
  word: string;
  tone: RampName;
  /** seconds */
  length?: number;
  size?: number;
}

/** A short call beside a seat: the word lands with weight, a ring of light runs out, all is gone in under a second. */
export function call(rig: Rig, name: string, { word, tone, length = 0.84, size = word.length > 2 ? 84 : 118 }: Call): Scene {
  const scene = new Scene(rig, name);
  const gone = length - 0.16;
  const step = size * 0.9;
  const width = step * word.length;
  scene
    .add('glow', glow(tone), { size: [width + 240, 210] })
    .scale([0, 0.3], [0.14, 1.1, 'out'], [0.3, 0.95], [length, 0.8])
    .alpha([0, 0], [0.1, 1], [gone, 0.9], [length, 0]);
  // it runs over the cloth, and not over the player's own tiles
  const cloth = scene.group('cloth', { scaleY: 0.42 });
  scene
    .add('ring', ring(tone), { parent: cloth, size: [290, 290] })
    .scale([0, 0.2], [0.1, 0.35], [0.5, 1.45, 'out'])
    .alpha([0, 0], [0.1, 1, 'step'], [0.5, 0, 'in']);
  burst(scene, 'spark', [spark], {
    count: 9,
    start: 0.1,
    life: 0.5,
    reach: [width / 2 + 110, 130],
    size: [0.5, 1.1],
    blend: 'additive',
    seed: word.length,
  });
  const all = scene.group('word');
  all.scale([0, 1], [gone, 1.04, 'linear'], [length, 1.25, 'in']);
  [...word].forEach((char, i) => {
    const begin = i * 0.05;
    scene
      .add(`char${i}`, letter(char, size, tone), { parent: all, x: (i - (word.length - 1) / 2) * step })
      .scale([0, 2.6], [begin, 2.6, 'step'], [begin + 0.12, 0.9, 'in'], [begin + 0.2, 1.06, 'out'], [begin + 0.28, 1])
      .alpha([0, 0], [begin, 0, 'step'], [begin + 0.08, 1], [gone, 1], [length, 0]);
  });
  return scene;
}

export interface Fan {
  word: string;
  tone?: RampName;
  weather?: Weather;
  length?: number;
}

/** A fan that takes the whole screen: a ribbon opens, the word lands character by character in a burst of light. */
export function fan(rig: Rig, name: string, { word, tone = 'gold', weather = 'sparks', length = 2 }: Fan): Scene {
  const scene = new Scene(rig, name);
  const ribbon: RampName = tone === 'gold' ? 'red' : tone;
  const gone = length - 0.24;
  const size = word.length > 4 ? 140 : word.length > 3 ? 164 : 186;
  const step = size * 0.98;
  const width = step * word.length;
  const impact = 0.34 + word.length * 0.07;

  scene
    .add('band', band(ribbon), { size: [1700, 270] })
    .scale([0, [1, 0]], [0.18, [1, 1.06], 'out'], [0.28, [1, 1]], [gone, [1, 1]], [length, [1, 0], 'in']);
  // flat, so that the player's own tiles stay clear of it
  const light = scene.group('light', { scaleY: 0.42 });
  scene
    .add('rays', rays(tone), { parent: light, size: [1000, 1000] })
    .turn([0, 0], [length, 40, 'linear'])
    .scale([0, 0.2], [impact, 0.5], [impact + 0.25, 1, 'out'], [length, 1.05])
    .alpha([0, 0], [impact - 0.1, 0], [impact + 0.08, 1], [gone - 0.1, 0.75], [length - 0.05, 0]);
  scene
    .add('glow', glow(tone), { size: [width + 460, 420] })
    .alpha([0, 0], [0.2, 0.5], [impact, 0.55], [impact + 0.06, 1], [impact + 0.5, 0.6], [gone, 0.6], [length, 0]);
  scene
    .add('ring', ring(tone), { parent: light, size: [560, 560] })
    .scale([0, 0.1], [impact, 0.3, 'step'], [impact + 0.45, 1.9, 'out'])
    .alpha([0, 0], [impact, 1, 'step'], [impact + 0.45, 0, 'in']);
  for (const side of [-1, 1])
    scene
      .add(side < 0 ? 'streak_top' : 'streak_foot', streak, { y: side * -134, size: [700, 26] })
      .move(
        [0, [side * 1200, 0]],
        [0.1, [side * 1200, 0]],
        [0.75, [side * -1200, 0], 'linear'],
        [gone - 0.5, [side * 1200, 0], 'step'],
        [gone + 0.1, [side * -1200, 0], 'linear'],
      );

  const pieces = flying[weather];
  if (weather === 'sparks' || weather === 'stars')
    burst(scene, 'piece', pieces, {
      count: 16,
      start: impact,
      life: 0.9,
      reach: [width / 2 + 260, 230],
      size: [0.6, 1.5],
      spin: weather === 'stars' ? 120 : 0,
    });
  else {
    burst(scene, 'piece', pieces, {
      count: 14,
      start: impact,
      life: 1.1,
      reach: [width / 2 + 280, 220],
      fall: 160,
      size: [0.8, 1.5],
      spin: 260,
    });
    rain(scene, 'fall', pieces, {
      count: 10,
      start: 0.1,
      end: length,
      life: 1.2,
      area: [1100, 560],
      size: [0.7, 1.3],
      spin: 200,
      drift: 90,
    });
  }

  const all = scene.group('word');
  all.scale([0, 1], [impact, 1], [gone, 1.05, 'linear'], [length, 1.3, 'in']);
  [...word].forEach((char, i) => {
    const begin = 0.2 + i * 0.07;
    scene
      .add(`char${i}`, letter(char, size, 'gold', tone), { parent: all, x: (i - (word.length - 1) / 2) * step })
      .scale([0, 2.2], [begin, 2.2, 'step'], [begin + 0.15, 0.9, 'in'], [begin + 0.24, 1.08, 'out'], [begin + 0.34, 1])
      .alpha([0, 0], [begin, 0, 'step'], [begin + 0.1, 1], [gone, 1], [length, 0]);
  });
  return scene;
}
