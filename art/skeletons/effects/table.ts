import { palette } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { at, disc, down, fade, linear, radial, shape, word } from '../../pipeline/draw';
import type { Makers } from '../load';
import { blank, Rig } from '../rig';
import { Scene } from '../scene';
import { band, cloud, drop, glow, gust, leaf, rays, ring, spark, splash, star, streak } from './lights';
import { burst, rain } from './particles';
import { call } from './shows';

/** The shared frame of a fan beside a seat: the word itself is put into `slot` by the program. */
function namedFan(name: string, animation: string, slot: string, extraSlot?: string): Rig {
  const rig = new Rig(name, 1);
  const scene = new Scene(rig, animation);
  const length = 1.34;
  const gone = length - 0.2;
  // flat, so that the player's own tiles stay clear of it
  const light = scene.group('light', { scaleY: 0.42 });
  scene
    .add('rays', rays('gold'), { parent: light, size: [520, 520] })
    .turn([0, 0], [length, 50, 'linear'])
    .scale([0, 0.2], [0.2, 0.3], [0.42, 1, 'out'], [length, 1.05])
    .alpha([0, 0], [0.15, 0.9], [gone, 0.7], [length, 0]);
  scene
    .add('plate', band('red'), { size: [560, 128] })
    .scale([0, [0, 0.6]], [0.18, [1.06, 1], 'out'], [0.26, 1], [gone, 1], [length, [1.1, 0], 'in'])
    .alpha([0, 0], [0.1, 1], [gone, 1], [length, 0]);
  scene
    .add('ring', ring('gold'), { parent: light, size: [340, 340] })
    .scale([0, 0.2], [0.22, 0.3, 'step'], [0.62, 1.4, 'out'])
    .alpha([0, 0], [0.22, 1, 'step'], [0.62, 0, 'in']);
  rig.part(slot, 'root', {}, { picture: blank('text', 320, 110) });
  if (extraSlot) rig.slot(extraSlot, slot);
  scene.clip.scale(
    slot,
    [0, 2.2],
    [0.1, 2.2],
    [0.24, 0.9, 'in'],
    [0.34, 1.08, 'out'],
    [0.44, 1],
    [gone, 1.04, 'linear'],
    [length, 1.3, 'in'],
  );
  scene.clip.alpha(slot, [0, 0], [0.1, 0, 'step'], [0.2, 1], [gone, 1], [length, 0]);
  burst(scene, 'spark', [spark, star], { count: 10, start: 0.22, life: 0.7, reach: [260, 130], size: [0.5, 1.1], spin: 90 });
  return rig;
}

function wind(): Rig {
  const rig = new Rig('guafeng', 1);
  const scene = call(rig, 'animation', { word: '刮风', tone: 'jade', length: 1.63, size: 104 });
  [
    [-40, 70],
    [30, 5],
    [-10, -70],
    [60, 105],
  ].forEach(([x, y], i) => {
    const begin = i * 0.22;
    scene
      .add(`gust${i}`, gust, { x, y, scaleX: 1.5, scaleY: 1.3 })
      .move([0, [-330, 0]], [begin, [-330, 0]], [begin + 0.75, [300, i % 2 ? 16 : -16], 'out'])
      .alpha([0, 0], [begin, 0, 'step'], [begin + 0.2, 1], [begin + 0.5, 1], [begin + 0.75, 0]);
  });
  burst(scene, 'leaf', [leaf], {
    count: 8,
    start: 0.2,
    life: 1.2,
    from: [-60, 0],
    reach: [260, 120],
    size: [0.6, 1.1],
    spin: 400,
    seed: 4,
  });
  return rig;
}

function rainfall(name: string, animation: string, text: string): Rig {
  const rig = new Rig(name, 1);
  const length = 1.67;
  const scene = call(rig, animation, { word: text, tone: 'sky', length, size: 104 });
  rain(scene, 'drop', [drop], { count: 16, start: 0, end: length, life: 0.42, area: [360, 300], drift: -24, size: [0.6, 1.1] });
  for (const [i, x] of [-110, 20, 120].entries())
    scene
      .add(`splash${i}`, splash, { x, y: -140 })
      .scale([0, 0.2], [0.25 + i * 0.3, 0.2, 'step'], [0.7 + i * 0.3, 1.3, 'out'])
      .alpha([0, 0], [0.25 + i * 0.3, 1, 'step'], [0.7 + i * 0.3, 0]);
  for (const [i, x] of [-90, 75].entries())
    scene
      .add(`cloud${i}`, cloud, { x, y: 128 })
      .move([0, [i ? 120 : -120, 0]], [0.35, [0, 0], 'out'], [length - 0.25, [i ? -8 : 8, 0]], [length, [i ? 60 : -60, 0], 'in'])
      .alpha([0, 0], [0.2, 1], [length - 0.25, 1], [length, 0]);
  return rig;
}

/** A quiet light below a big effect at the player's own seat. */
function lightBelow(): Rig {
  const rig = new Rig('eff_light_bg', 1);
  for (const tone of ['blue', 'gold'] as const) {
    const scene = new Scene(rig, tone);
    scene
      .add('glow', glow(tone), { size: [620, 300] })
      .scale([0, 0.4], [0.3, 1.05, 'out'], [1.8, 1], [2.3, 0.8])
      .alpha([0, 0], [0.25, 1], [1.9, 0.9], [2.3, 0]);
    scene
      .add('rays', rays(tone), { size: [520, 520] })
      .turn([0, 0], [2.3, 60, 'linear'])
      .alpha([0, 0], [0.3, 0.8], [1.9, 0.7], [2.3, 0]);
  }
  return rig;
}

/** Runs under the own hand when it waits for its winning tile in one suit. */
function readyLight(): Rig {
  const rig = new Rig('eff_tingpai', 1);
  const scene = new Scene(rig, 'animation');
  scene
    .add('glow', glow('gold'), { size: [1300, 170] })
    .scale([0, [0.2, 0.5]], [0.4, [1, 1], 'out'], [1.1, 1], [1.6, [1.1, 0.3]])
    .alpha([0, 0], [0.25, 0.9], [1.1, 0.7], [1.6, 0]);
  for (const [i, y] of [58, -58].entries()) {
    const way = i ? -1 : 1;
    scene
      .add(`streak${i}`, streak, { y, size: [760, 34], blend: 'additive' })
      .move([0, [-760 * way, 0]], [0.9, [760 * way, 0], 'inOut'])
      .alpha([0, 0], [0.15, 1], [0.7, 1], [0.95, 0]);
  }
  for (let i = 0; i < 14; i++) {
    const begin = 0.1 + i * 0.055;
    scene
      .add(`spark${i}`, spark, { x: -600 + i * 92, y: -20 + ((i * 37) % 60) })
      .move([begin, [0, 0]], [begin + 0.7, [0, 90], 'out'])
      .scale([0, 0], [begin, 0, 'step'], [begin + 0.2, 1.2, 'out'], [begin + 0.7, 0]);
  }
  return rig;
}

/** A band of light that keeps running around whoever has to play. Fits a round avatar of 76. */
function turnMarker(): Rig {
  const rig = new Rig('discard_marker', 1.5);
  const frame: Picture = {
    name: 'frame',
    size: [100, 100],
    draw: ctx => {
      for (const [width, alpha] of [
        [11, 0.16],
        [7, 0.3],
        [3.5, 1],
      ] as const)
        disc(ctx, 50, 50, 41, undefined, fade('#ffe08d', alpha), width);
    },
  };
  const scene = new Scene(rig, 'animation');
  const end = 1.6;
  scene
    .add('frame', frame)
    .scale([0, 1], [end / 2, 1.05], [end, 1])
    .alpha([0, 1], [end / 2, 0.65], [end, 1]);
  scene.add('halo', frame).scale([0, 1], [end, 1.3, 'out']).alpha([0, 0.8], [end, 0, 'out']);
  const STEPS = 12;
  for (const half of [0, 1]) {
    const spot = (i: number): [number, number] => {
      const angle = (half - (2 * i) / STEPS) * Math.PI;
      return [Math.cos(angle) * 41, Math.sin(angle) * 41];
    };
    scene
      .add(`spark${half}`, spark)
      .move(...Array.from({ length: STEPS + 1 }, (_, i): [number, [number, number], 'linear'] => [(end * i) / STEPS, spot(i), 'linear']))
      .turn([0, 0], [end, 180, 'linear']);
  }
  return rig;
}

/** A quarter of a circle that ends in a head, clockwise; it lies on a circle of 96 around the picture's middle. */
const arrow: Picture = {
  name: 'arrow',
  size: [270, 270],
  draw: ctx =>
    at(ctx, 135, 135, () => {
      const paint = linear(ctx, -96, 0, 60, -110, palette.goldDeep, palette.gold, '#fff3c4');
      for (const [color, width, grow] of [
        ['#7a4a10', 36, 6],
        [paint, 24, 0],
      ] as const) {
        ctx.beginPath();
        ctx.arc(0, 0, 96, Math.PI * 1.07, Math.PI * 1.51);
        ctx.strokeStyle = color as string;
        ctx.lineWidth = width;
        ctx.lineCap = 'butt';
        ctx.stroke();
        shape(ctx, `M${-grow} ${-132 - grow * 1.6}L${54 + grow * 1.8} ${-88}L${-grow} ${-60 + grow * 1.6}Z`, color);
      }
    }),
};
/** The arrows in the middle of the table while tiles change hands. */
function exchange(): Rig {
  const rig = new Rig('zhuanpai', 1);
  for (const [animation, way] of [
    ['shun', -1],
    ['ni', 1],
  ] as const) {
    const scene = new Scene(rig, animation);
    const wheel = scene.group('wheel', { scaleX: -way });
    wheel.turn([0, 60], [1.7, -180, 'inOut']).scale([0, 0.5], [0.3, 1.05, 'out'], [0.45, 1], [1.6, 1], [2, 0.7, 'in']);
    for (let i = 0; i < 3; i++)
      scene.add(`arrow${i}`, arrow, { parent: wheel, rotation: i * 120 }).alpha([0, 0], [0.2, 1], [1.6, 1], [2, 0]);
  }
  return rig;
}
function exchangeAcross(): Rig {
  const rig = new Rig('huanpai', 1);
  const straight: Picture = {
    name: 'straight',
    size: [84, 210],
    draw(ctx) {
      const outline = 'M42 6L78 54H57V200H27V54H6Z';
      shape(ctx, outline, '#7a4a10', '#7a4a10', 10);
      shape(ctx, outline, down(ctx, 0, 200, '#fff3c4', palette.gold, palette.goldDeep));
    },
  };
  const scene = new Scene(rig, 'animation');
  for (const way of [1, -1])
    scene
      .add(way > 0 ? 'up' : 'down', straight, { x: way * 52, rotation: way > 0 ? 0 : 180 })
      .move([0, [0, -70 * way]], [0.5, [0, 0], 'out'], [1, [0, -18 * way]], [1.5, [0, 0]], [2, [0, 80 * way], 'in'])
      .alpha([0, 0], [0.25, 1], [1.6, 1], [2, 0]);
  return rig;
}

/** The cloth: light that wanders slowly, and gold dust once the player has won. It covers a table of 1560 by 720. */
function cloth(): Rig {
  const rig = new Rig('table_cloth', 1);
  const soft: Picture = {
    name: 'soft',
    size: [64, 64],
    draw: ctx => disc(ctx, 32, 32, 32, radial(ctx, 32, 32, 32, '#ffffff3a', [0.5, '#ffffff18'], '#ffffff00')),
  };
  const end = 12;
  for (const [animation, won] of [
    ['normal', false],
    ['hu', true],
  ] as const) {
    const scene = new Scene(rig, animation);
    scene
      .add('light0', soft, { size: [1100, 620] })
      .move([0, [-240, 60]], [end / 2, [240, -40]], [end, [-240, 60]])
      .alpha([0, 0.8], [end / 2, 0.5], [end, 0.8]);
    scene
      .add('light1', soft, { size: [760, 460] })
      .move([0, [320, -100]], [end / 2, [-300, 90]], [end, [320, -100]])
      .alpha([0, 0.5], [end / 2, 0.9], [end, 0.5]);
    if (!won) continue;
    scene.add('gold', glow('gold'), { size: [1300, 560] }).alpha([0, 0.2], [3, 0.34], [6, 0.2], [9, 0.34], [end, 0.2]);
    for (let i = 0; i < 14; i++) {
      const begin = (i * end) / 14;
      const life = Math.min(2.6, end - begin);
      scene
        .add(`dust${i}`, spark, { x: (((i * 0.382) % 1) - 0.5) * 1100, y: (((i * 0.618) % 1) - 0.5) * 420 })
        .move([begin, [0, 0]], [begin + life, [0, 46], 'linear'])
        .scale([0, 0], [begin, 0, 'step'], [begin + life / 2, 0.9], [begin + life, 0]);
    }
  }
  return rig;
}

/** A hand that taps on what it points at; its finger tip touches the origin. */
function finger(): Rig {
  const rig = new Rig('finger', 1.5);
  const hand: Picture = {
    name: 'hand',
    size: [92, 104],
    draw(ctx) {
      const outline =
        'M10 12C7 4 18 -1 23 7L44 42C48 36 56 37 58 43C63 38 71 41 72 47C78 44 86 49 86 57C88 74 84 92 72 98C56 106 38 98 31 84L13 66C6 58 14 48 23 53L31 59Z';
      at(ctx, 2, 4, () => shape(ctx, outline, fade('#04251f', 0.4), fade('#04251f', 0.4), 7));
      shape(ctx, outline, linear(ctx, 10, 0, 80, 100, '#ffffff', '#fff6e2', '#f0d9ae'), '#8a5a24', 3.5);
      shape(ctx, 'M45 43L51 56M59 45L64 57M73 50L75 60', undefined, fade('#8a5a24', 0.7), 3);
      shape(ctx, 'M34 90Q50 104 74 94', undefined, palette.red, 9);
    },
  };
  const tap = new Scene(rig, 'animation');
  const end = 1.1;
  for (const [i, begin] of [0.34, 0.5].entries())
    tap
      .add(`ring${i}`, ring('gold'), { size: [120, 120] })
      .scale([0, 0.1], [begin, 0.1, 'step'], [end - 0.02, 1 - i * 0.3, 'out'], [end, 0.1, 'step'])
      .alpha([0, 0], [begin, 1, 'step'], [end - 0.02, 0, 'in'], [end, 0]);
  const arm = tap.group('arm');
  arm.move([0, [22, -26]], [0.34, [0, 0], 'in'], [0.5, [2, -3]], [end, [22, -26]]).turn([0, -6], [0.34, 4, 'in'], [0.5, 3], [end, -6]);
  tap.add('hand', hand, { parent: arm, x: 32, y: -46 }).scale([0, 1], [0.34, 0.94, 'in'], [0.55, 1, 'out'], [end, 1]);
  return rig;
}

/** The dealer of the hand is shown to everybody. */
function dealer(): Rig {
  const rig = new Rig('dealer', 1.2);
  const seal: Picture = {
    name: 'seal',
    size: [150, 150],
    draw(ctx) {
      disc(ctx, 75, 78, 68, '#8f1c1f');
      disc(ctx, 75, 73, 68, down(ctx, 5, 141, '#ffa27a', palette.red, palette.redDeep), palette.gold, 6);
      disc(ctx, 75, 73, 55, undefined, fade('#fff3cf', 0.7), 2);
      word(ctx, '庄', 75, 73, { size: 78, fill: '#fff6d8', lines: [[fade(palette.redInk, 0.7), 7]] });
    },
  };
  const scene = new Scene(rig, 'animation');
  scene
    .add('rays', rays('gold'), { size: [420, 420] })
    .turn([0, 0], [1.4, 60, 'linear'])
    .scale([0, 0.2], [0.18, 0.3], [0.4, 1, 'out'])
    .alpha([0, 0], [0.2, 1], [1.15, 0.8], [1.4, 0]);
  scene
    .add('seal', seal)
    .scale([0, 2.6], [0.2, 0.88, 'in'], [0.32, 1.08, 'out'], [0.42, 1], [1.15, 1], [1.4, 0.4, 'in'])
    .alpha([0, 0], [0.12, 1], [1.2, 1], [1.4, 0]);
  burst(scene, 'spark', [star], { count: 10, start: 0.2, life: 0.7, reach: [200, 170], spin: 120 });
  return rig;
}

/** Hands that keep their good tiles, at the own seat with its words, at the others as a small seal. */
function keeps(name: string, animation: string, text: string, size: number): Rig {
  const rig = new Rig(name, 1.2);
  const scene = call(rig, animation, { word: text, tone: 'gold', length: 1.8, size });
  burst(scene, 'star', [star], { count: 8, start: 0.5, life: 0.8, reach: [size * text.length * 0.6 + 40, 120], spin: 120, seed: 7 });
  return rig;
}

/** Several kongs' worth of roots in one win. */
function roots(): Rig {
  const rig = new Rig('lianggen', 1);
  for (const [animation, text] of [
    ['liang', '两根'],
    ['san', '三根'],
    ['si', '四根'],
  ])
    call(rig, animation, { word: text, tone: 'gold', length: 2, size: 110 });
  return rig;
}

function ready(): Rig {
  const rig = new Rig('dapaiNew', 1.2);
  const scene = call(rig, 'YH_ting', { word: '听', tone: 'gold', length: 1.17, size: 124 });
  scene
    .add('sweep', streak, { y: -62, size: [300, 20], blend: 'additive' })
    .move([0, [-200, 0]], [0.3, [-200, 0]], [0.8, [200, 0]])
    .alpha([0, 0], [0.35, 1], [0.65, 1], [0.8, 0]);
  return rig;
}

/** Replaced flower tiles. */
function flowers(): Rig {
  const rig = new Rig('mj_wt_bh', 1.2);
  call(rig, 'buhua', { word: '补花', tone: 'pink', length: 1.1, size: 104 });
  return rig;
}

export default {
  tongyongpaixing: () => namedFan('tongyongpaixing', 'tongyongpaixing', '@chengse_001'),
  tongyongpaixing_legacy: () => namedFan('tongyongpaixing_legacy', 'animation', 'text', 'animation'),
  guafeng: wind,
  xiayuWeima: () => rainfall('xiayuWeima', 'XY', '下雨'),
  dapai: () => rainfall('dapai', 'd_Tuiyu', '退雨'),
  eff_light_bg: lightBelow,
  eff_tingpai: readyLight,
  discard_marker: turnMarker,
  zhuanpai: exchange,
  huanpai: exchangeAcross,
  table_cloth: cloth,
  finger,
  dealer,
  haopaibuhuan: () => keeps('haopaibuhuan', 'haopaibuhuan', '好牌不换', 92),
  skeleton: () => keeps('skeleton', 'animation', '不换', 74),
  lianggen: roots,
  dapaiNew: ready,
  mj_wt_bh: flowers,
} satisfies Makers;
