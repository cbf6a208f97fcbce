import { palette } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { box, disc, down, fade, linear, shape, word } from '../../pipeline/draw';
import { papers, star } from '../effects/lights';
import { burst } from '../effects/particles';
import type { Makers } from '../load';
import { blank, Rig } from '../rig';
import { Scene } from '../scene';
import { addHost, blink, breathe, cycle, feel, swing } from './figure';
import { tear } from './pictures';

const sign: Picture = {
  name: 'sign',
  size: [170, 170],
  draw(ctx) {
    box(ctx, 80, 80, 10, 88, 5, linear(ctx, 80, 0, 90, 0, '#d99a5c', '#8a4f22'));
    box(ctx, 6, 10, 158, 84, 14, '#a3641a');
    box(ctx, 6, 6, 158, 84, 14, down(ctx, 6, 90, '#fff1c2', palette.gold, palette.goldDeep));
    box(ctx, 15, 15, 140, 66, 9, down(ctx, 15, 81, '#fffdf5', '#f3e6c8'), '#c98a2e', 2);
  },
};

/** The player's figure on the way through a tournament. Its sign carries what the program puts into `wait2`. */
function climber(): Rig {
  const rig = new Rig('anim_jinji', 0.75);
  addHost(rig, { at: { scaleX: 0.42, scaleY: 0.42 } });
  rig.part('sign', 'far_hand', { x: 14, rotation: -96, scaleX: 1.5, scaleY: 1.5 }, { picture: sign, y: 62 });
  rig.slot('wait2', 'sign', { picture: blank('wait2', 126, 54), y: 99 });
  /** the sign is held up beside the hat */
  const holdUp = (scene: Scene, end: number) => scene.clip.turn('far_arm', [0, 82], [end, 82]).turn('far_fore', [0, 42], [end, 42]);
  const ABOVE = 1500;

  const jump = new Scene(rig, 'up_jump');
  holdUp(jump, 0.8);
  feel(jump.clip, [0, 'laugh']);
  jump.clip.scale('body', [0, 1], [0.22, [1.12, 0.82], 'out'], [0.32, [0.9, 1.14], 'in'], [0.8, [0.96, 1.05]]);
  jump.clip.move('host', [0, [0, 0]], [0.24, [0, 0]], [0.8, [0, ABOVE], 'out']).scale('shadow', [0, 1], [0.24, 1.1], [0.6, 0]);
  jump.clip.turn('near_arm', [0, 0], [0.22, -20], [0.34, 96, 'out'], [0.8, 96]);

  const land = new Scene(rig, 'up_down');
  holdUp(land, 1);
  feel(land.clip, [0, 'laugh']);
  land.clip.move('host', [0, [0, ABOVE]], [0.5, [0, 0], 'in'], [1, [0, 0]]).scale('shadow', [0, 0], [0.5, 1.1, 'in'], [0.7, 1]);
  land.clip.scale(
    'body',
    [0, [0.95, 1.06]],
    [0.5, [0.95, 1.08]],
    [0.58, [1.16, 0.8], 'out'],
    [0.74, [0.94, 1.07], 'out'],
    [0.88, 1],
    [1, 1],
  );
  land.clip.move('hat', [0, [0, 60]], [0.5, [0, 60]], [0.7, [0, 0], 'in'], [0.8, [0, 12], 'out'], [0.92, [0, 0], 'in']);
  land.clip.turn('near_arm', [0, 96], [0.5, 96], [0.6, 30], [1, 60]);

  const glad = new Scene(rig, 'up_idle1');
  const end = 2.4;
  holdUp(glad, end);
  breathe(glad.clip, end, 1.2, 0.03);
  feel(glad.clip, [0, 'happy'], [1.2, 'laugh'], [2.2, 'happy']);
  glad.clip.turn('near_arm', [0, 60], [end, 60]).turn('near_fore', ...cycle<number>(0.6, end, [0, 10], [0.3, 40], [0.6, 10]));
  glad.clip.turn('body', ...cycle<number>(1.2, end, [0, -3], [0.6, 3], [1.2, -3]));
  swing(glad.clip, end, 1.2, 10);

  const out = new Scene(rig, 'taotai');
  out.clip.turn('far_arm', [0, 82], [0.6, 10], [1.2, 0]).turn('far_fore', [0, 42], [0.6, 4], [1.2, 0]);
  feel(out.clip, [0, { eyes: 'calm', mouth: 'sad' }], [0.5, 'sad']);
  blink(out.clip, 1.2, 0.42);
  out.clip.scale('body', [0, 1], [0.5, [1.04, 0.93]], [1.2, [1.03, 0.95]]).turn('body', [0, 0], [0.6, 5], [1.2, 4]);
  const tears = new Scene(rig, 'taotai2');
  feel(tears.clip, [0, 'sad']);
  tears.clip
    .scale('body', ...cycle<[number, number]>(1, 2, [0, [1.03, 0.95]], [0.3, [1.01, 0.98]], [1, [1.03, 0.95]]))
    .turn('body', [0, 4], [1, 2], [2, 4]);
  for (let i = 0; i < 4; i++) {
    const side = i % 2 ? 1 : -1;
    const begin = 0.1 + i * 0.45;
    tears
      .add(`tear${i}`, tear, { x: side * 25, y: 112 })
      .move([0, [0, 0]], [begin, [0, 0]], [begin + 0.5, [side * 18, -80], 'in'], [2, [side * 18, -80]])
      .scale([0, 0], [begin, 0.4, 'step'], [begin + 0.2, 0.9], [begin + 0.5, 0, 'in'], [2, 0]);
  }

  const waits = new Scene(rig, 'daiding');
  holdUp(waits, 4);
  breathe(waits.clip, 4);
  blink(waits.clip, 4, 0.9, 2.9);
  feel(waits.clip, [0, 'calm']);
  waits.clip.move('face', [0, [0, 0]], [0.5, [-9, 2]], [1.5, [-9, 2]], [2.1, [9, 2]], [3.2, [9, 2]], [4, [0, 0]]);
  waits.clip.move('near_leg', ...cycle<[number, number]>(1, 4, [0, [0, 0]], [0.15, [0, 12]], [0.3, [0, 0]], [1, [0, 0]]));
  return rig;
}

const plaque: Picture = {
  name: 'plaque',
  size: [230, 150],
  draw(ctx) {
    box(ctx, 4, 10, 222, 136, 16, '#7a4310');
    box(ctx, 4, 4, 222, 136, 16, down(ctx, 4, 140, '#fff1c2', palette.gold, '#c77d1e'));
    box(ctx, 16, 16, 198, 112, 9, down(ctx, 16, 128, '#d5382d', '#8f1c1f'), '#fff3cf', 2);
    word(ctx, '第      名', 115, 74, { size: 34, fill: '#fff1c2' });
  },
};
const paper: Picture = {
  name: 'certificate',
  size: [230, 160],
  draw(ctx) {
    box(ctx, 6, 6, 218, 148, 6, down(ctx, 6, 154, '#fffdf5', '#f5e8c8'), '#d9a441', 3);
    box(ctx, 15, 15, 200, 130, 4, undefined, '#d9a441', 1.5);
    word(ctx, '奖状', 115, 38, { size: 30, fill: '#c62d28' });
    word(ctx, '第      名', 115, 84, { size: 26, fill: '#6b3c08' });
    shape(ctx, 'M40 116H140M40 130H120', undefined, fade('#6b3c08', 0.3), 3);
    disc(ctx, 184, 122, 15, down(ctx, 107, 137, '#ff7a5c', '#b51d1d'));
  },
};
const ribbon: Picture = {
  name: 'ribbon',
  size: [260, 64],
  draw(ctx) {
    shape(ctx, 'M4 16H50V60H4L18 38ZM256 16H210V60H256L242 38Z', '#8f1c1f');
    box(ctx, 32, 4, 196, 46, 6, down(ctx, 4, 50, '#ff8a66', palette.red, palette.redDeep), '#fff3cf', 2);
  },
};

/** The winner, or the one who tried hard, with what was won. The program fills the number slots and the prize. */
function winner(): Rig {
  const rig = new Rig('tournament_host', 1);
  addHost(rig, { at: { y: -230, scaleX: 0.95, scaleY: 0.95 } });
  rig.bone('prize', 'body', { y: 440 });
  rig.slot('rw_12_01', 'prize', { picture: blank('rw_12_01', 200, 200), y: 40 });
  rig.bone('held', 'body', { y: 92 });
  rig.slot('plaque', 'held', { picture: plaque });
  rig.slot('number', 'held', { picture: blank('number', 74, 60) });
  rig.slot('certificate', 'held', { picture: paper });
  rig.slot('number_jz', 'held', { picture: blank('number_jz', 60, 44), y: -4 });
  rig.bone('banner', 'place', { y: 36, x: 6 });
  rig.slot('ribbon', 'banner', { picture: ribbon });
  rig.slot('five', 'banner', { picture: blank('five', 130, 36), y: 4 });

  const shows: [name: string, slots: string[], arms: number, fore: number][] = [
    ['jiesuan', ['rw_12_01', 'ribbon', 'five'], 112, 36],
    ['jiangpai', ['plaque', 'number'], 4, 100],
    ['jiangzhuang', ['certificate', 'number_jz'], 4, 100],
  ];
  const changing = shows.flatMap(([, slots]) => slots);
  for (const [name, slots, arms, fore] of shows) {
    const top = name === 'jiesuan';
    const arrive = new Scene(rig, name);
    const idle = new Scene(rig, `${name}_idle`);
    const length = 1.2;
    const loop = 3;
    for (const slot of changing) {
      const seen = slots.includes(slot) ? 1 : 0;
      arrive.clip.alpha(slot, [0, 0], [0.45, 0], [0.6, seen]);
      idle.clip.alpha(slot, [0, seen]);
    }
    feel(arrive.clip, [0, 'calm'], [0.4, top ? 'laugh' : 'happy']);
    feel(idle.clip, [0, top ? 'laugh' : 'happy'], [1.4, 'calm'], [2.6, top ? 'laugh' : 'happy']);
    blink(idle.clip, loop, 1.33, 2.05, 2.52);
    arrive.clip.move('host', [0, [0, -500]], [0.35, [0, 60], 'out'], [0.5, [0, 0], 'in'], [length, [0, 0]]);
    arrive.clip.scale(
      'body',
      [0, [0.94, 1.08]],
      [0.5, [0.97, 1.04]],
      [0.58, [1.08, 0.9], 'out'],
      [0.74, [0.97, 1.03]],
      [0.86, 1],
      [length, 1],
    );
    arrive.clip.scale(top ? 'prize' : 'held', [0, 0], [0.45, 0], [0.7, 1.15, 'out'], [0.85, 1], [length, 1]);
    if (top) arrive.clip.scale('banner', [0, [0, 1]], [0.6, [0, 1]], [0.85, [1.08, 1], 'out'], [0.95, 1], [length, 1]);
    for (const side of ['near', 'far']) {
      arrive.clip
        .turn(`${side}_arm`, [0, 0], [0.35, 30], [0.6, arms, 'back'], [length, arms])
        .turn(`${side}_fore`, [0, 0], [0.35, 10], [0.6, fore, 'back'], [length, fore]);
      idle.clip
        .turn(`${side}_arm`, [0, arms], [loop / 2, arms + (top ? 5 : 0)], [loop, arms])
        .turn(`${side}_fore`, [0, fore], [loop, fore]);
    }
    breathe(idle.clip, loop, 1.5, 0.018);
    swing(idle.clip, loop, 1.5, 8);
    idle.clip.turn('body', [0, 0], [0.75, -1.6], [2.25, 1.6], [loop, 0]);
    if (name !== 'jiangzhuang')
      burst(arrive, 'paper', [...papers, star], {
        count: 18,
        start: 0.5,
        life: 0.7,
        from: [0, 60],
        reach: [360, 260],
        spread: 240,
        spin: 300,
        size: [0.8, 1.5],
      });
  }
  return rig;
}

export default { anim_jinji: climber, tournament_host: winner } satisfies Makers;
