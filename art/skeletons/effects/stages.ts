import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { coin, glow, papers, petal, rays, ring, smoke, spark, star, streak } from './lights';
import { burst, rain } from './particles';
import { call, fan } from './shows';

/** Opens a coin match; tells the view when the words have landed. */
function matchBegins(): Rig {
  const rig = new Rig('mj_bisaikaishi', 1);
  const scene = call(rig, 'animation', { word: '比赛开始', tone: 'gold', length: 0.9, size: 150 });
  scene.clip.event(0.3, 'deal');
  return rig;
}

/** Opens a tournament's round. */
function roundBegins(): Rig {
  const rig = new Rig('eff_duijukaishiz', 1);
  fan(rig, 'animation', { word: '对局开始', weather: 'stars', length: 1.9 });
  return rig;
}

/** The stage lights behind the rounds of a tournament: two, three or four platforms. */
function stageLights(): Rig {
  const rig = new Rig('eff_jinji_bg', 1);
  for (const [animation, places] of [
    ['1', 2],
    ['2', 3],
    ['3', 4],
  ] as const) {
    const scene = new Scene(rig, animation);
    const end = 4;
    scene.add('floor', glow('gold'), { y: -150, size: [1300, 260] }).alpha([0, 0.5], [2, 0.75], [end, 0.5]);
    for (let i = 0; i < places; i++) {
      const x = (i - (places - 1) / 2) * (900 / places);
      const lean = i % 2 ? 9 : -9;
      scene
        .add(`beam${i}`, streak, { x, y: 110, rotation: 90, size: [760, 150] })
        .turn([0, -lean], [2, lean], [end, -lean])
        .alpha([0, 0.35], [1, 0.6], [2, 0.35], [3, 0.6], [end, 0.35]);
    }
    for (let i = 0; i < 9; i++)
      scene
        .add(`dust${i}`, spark, { x: (((i * 0.382) % 1) - 0.5) * 1000, y: -120 + ((i * 61) % 200) })
        .move([0, [0, 0]], [end, [0, 130], 'linear'])
        .scale([0, 0], [0.8 + (i % 4) * 0.5, 1], [end, 0]);
  }
  return rig;
}

/** Light on the platform that the player reaches, or waits on. */
function platformLights(): Rig {
  const rig = new Rig('eff_jinji_loop', 1);
  const reached = new Scene(rig, 'jinji_xianjie');
  reached
    .add('rays', rays('gold'), { y: 60, size: [420, 420] })
    .scale([0, 0], [0.35, 1.1, 'out'], [0.7, 1])
    .turn([0, 0], [0.7, 20, 'linear'])
    .alpha([0, 0], [0.2, 1], [0.7, 0.8]);
  reached
    .add('ring', ring('gold'), { size: [280, 90] })
    .scale([0, 0.2], [0.5, 1.5, 'out'])
    .alpha([0, 1], [0.5, 0]);
  burst(reached, 'paper', papers, { count: 14, start: 0.1, life: 0.6, reach: [190, 240], fall: 90, spread: 130, spin: 400 });
  const loop = new Scene(rig, 'jinji_loop');
  loop
    .add('rays', rays('gold'), { y: 60, size: [420, 420] })
    .turn([0, 20], [4, 71.43, 'linear'])
    .alpha([0, 0.8], [2, 0.55], [4, 0.8]);
  for (let i = 0; i < 6; i++)
    loop
      .add(`spark${i}`, spark, { x: -90 + i * 36, y: -10 })
      .move([0, [0, 0]], [4, [0, 190], 'linear'])
      .scale([0, 0], [0.4 + i * 0.5, 1], [4, 0]);
  const waiting = new Scene(rig, 'daiding_taotai');
  for (let i = 0; i < 3; i++) {
    const begin = i * 0.7;
    waiting
      .add(`ring${i}`, ring('sky'), { size: [240, 76] })
      .scale([0, 0.1], [begin, 0.1, 'step'], [begin + 1.3, 1.3, 'out'], [2.8, 0.1, 'step'])
      .alpha([0, 0], [begin, 0.9, 'step'], [begin + 1.3, 0], [2.8, 0]);
  }
  return rig;
}

function coinsOnPlatform(): Rig {
  const rig = new Rig('coin_taizi', 1);
  const scene = new Scene(rig, 'animation');
  burst(scene, 'coin', [coin], { count: 16, start: 0, life: 1.2, reach: [170, 250], fall: 200, spread: 100, spin: 300, size: [0.7, 1.1] });
  return rig;
}
function coinsEverywhere(): Rig {
  const rig = new Rig('coin_fullscreen', 1);
  const scene = new Scene(rig, 'animation');
  rain(scene, 'coin', [coin], { count: 34, start: 0, end: 2.6, life: 1.1, area: [1400, 860], spin: 400, size: [0.8, 1.7] });
  return rig;
}

/** Dust under feet that leave a platform. */
function takeOff(): Rig {
  const rig = new Rig('jinji_01', 1);
  const scene = new Scene(rig, 'animation');
  burst(scene, 'dust', [smoke], { count: 9, start: 0, life: 0.6, reach: [130, 34], size: [0.5, 1.2] });
  scene
    .add('streak', streak, { y: 120, rotation: 90, size: [260, 40] })
    .scale([0, 0.2], [0.25, 1, 'out'], [0.55, [1.2, 0.2]])
    .alpha([0, 1], [0.55, 0]);
  return rig;
}
/** Dust and light where they land; tells the view when the platform's own light may start. */
function landing(): Rig {
  const rig = new Rig('jinji_02', 1);
  const scene = new Scene(rig, 'animation');
  burst(scene, 'dust', [smoke], { count: 9, start: 0, life: 0.7, reach: [170, 40], size: [0.6, 1.4], seed: 3 });
  scene
    .add('ring', ring('gold'), { size: [260, 84] })
    .scale([0, 0.2], [0.55, 1.6, 'out'])
    .alpha([0, 1], [0.55, 0]);
  burst(scene, 'star', [star], { count: 8, start: 0.04, life: 0.8, reach: [160, 170], fall: 60, spread: 140, spin: 200 });
  scene.clip.event(0.1, 'jinji_xianjie').event(0.85, 'coin_taizi');
  return rig;
}

/** Light and ribbons around a result; `start` leads into `loop`. */
function resultLight(): Rig {
  const rig = new Rig('eff_jiesuan_01', 1);
  const start = new Scene(rig, 'start');
  start
    .add('rays', rays('gold'), { size: [900, 900] })
    .scale([0, 0], [0.5, 1.05, 'out'], [0.8, 1])
    .turn([0, 0], [0.8, 10, 'linear'])
    .alpha([0, 0], [0.3, 0.9], [0.8, 0.7]);
  const loop = new Scene(rig, 'loop');
  loop
    .add('rays', rays('gold'), { size: [900, 900] })
    .turn([0, 10], [6, 61.43, 'linear'])
    .alpha([0, 0.7], [3, 0.5], [6, 0.7]);
  return rig;
}
function resultRibbons(): Rig {
  const rig = new Rig('eff_jiesuan_02', 1);
  const start = new Scene(rig, 'start');
  for (const side of [-1, 1])
    burst(start, side < 0 ? 'left' : 'right', papers, {
      count: 14,
      start: 0,
      life: 1.6,
      from: [side * 420, -240],
      reach: [260, 560],
      fall: 260,
      spread: 70,
      spin: 700,
      size: [1, 1.7],
      seed: side + 4,
    });
  rain(new Scene(rig, 'loop'), 'paper', [...papers, petal], {
    count: 18,
    start: 0,
    end: 5,
    life: 2.6,
    loop: true,
    area: [1300, 800],
    spin: 500,
    drift: 70,
    size: [0.9, 1.5],
  });
  return rig;
}

export default {
  mj_bisaikaishi: matchBegins,
  eff_duijukaishiz: roundBegins,
  eff_jinji_bg: stageLights,
  eff_jinji_loop: platformLights,
  coin_taizi: coinsOnPlatform,
  coin_fullscreen: coinsEverywhere,
  jinji_01: takeOff,
  jinji_02: landing,
  eff_jiesuan_01: resultLight,
  eff_jiesuan_02: resultRibbons,
} satisfies Makers;
