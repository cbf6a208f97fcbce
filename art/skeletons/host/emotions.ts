/*
 * Animates the host in four small skeletons: one with three moods, one bowing before burning
 * incense, one crashing a toy car and one running on the spot. Each function creates a rig, has
 * addHost fill it with bones, and then keys clips on those bones by name, so addHost has to run
 * before the first key. Loose pieces such as steam, tears, smoke and stars are added to a scene
 * with timings of their own. The default export offers the functions under skeleton names.
 */
import { palette } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { box, disc, down, linear, radial, shape } from '../../pipeline/draw';
import { glow, heart, papers, smoke, spark, star } from '../effects/lights';
import { burst } from '../effects/particles';
import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { addHost, blink, cycle, feel, swing } from './figure';
import { steam, tear } from './pictures';

/** A host as high as a player's seat, its middle on the origin. */
const SEAT = { y: -100, scaleX: 0.44, scaleY: 0.44 };
/**
 * Overshoots to 1.12 at 0.2, rests at 1 from 0.3 on and shrinks to nothing over the last 0.2. The
 * length must stay above 0.5, or the keys would no longer run in order of time.
 */
const popIn = (scene: Scene, length: number) =>
  scene.clip.scale('place', [0, 0], [0.2, 1.12, 'out'], [0.3, 1], [length - 0.2, 1], [length, 0, 'in']);

/**
 * Three scenes share one host and one length; a mood differs by its keys and its added pieces, not
 * by its bones.
 */
function moods(): Rig {
  const rig = new Rig('majiangzai1', 0.75);
  const length = 2.4;
  addHost(rig, { at: SEAT });

  const angry = new Scene(rig, 'fennu');
  popIn(angry, length);
  feel(angry.clip, [0, 'angry']);
  // 2.4 / 0.12 gives 20 whole rounds. The first and last values are both -1.6, so the rounds join
  // without a jerk.
  const shake = cycle<number>(0.12, length, [0, -1.6], [0.06, 1.6], [0.12, -1.6]);
  angry.clip
    .turn('body', ...shake)
    .move('hat', ...cycle<[number, number]>(0.4, length, [0, [0, 0]], [0.15, [0, 26], 'out'], [0.4, [0, 0], 'in']));
  // Both arms count angles outwards from the body, so the same numbers give a mirrored pose.
  for (const side of ['near', 'far'])
    angry.clip
      .turn(`${side}_arm`, [0, 30], [length, 30])
      .turn(`${side}_fore`, ...cycle<number>(0.3, length, [0, 60], [0.15, 110], [0.3, 60]));
  // Puffs leave left and right in turn, 0.3 apart. The last begins at 0.25 + 5 * 0.3 = 1.75 and
  // has faded by 2.35, within the length of 2.4.
  for (let i = 0; i < 6; i++) {
    const side = i % 2 ? 1 : -1;
    const begin = 0.25 + i * 0.3;
    // Scale 0 at time 0 hides the puff until its turn; the step key then switches it on at 0.2
    // instead of letting it grow slowly from the start of the clip.
    angry
      .add(`steam${i}`, steam, { x: side * 50, y: 62 })
      .move([begin, [0, 0]], [begin + 0.6, [side * 46, 40], 'out'])
      .scale([0, 0], [begin, 0.2, 'step'], [begin + 0.3, 1, 'out'], [begin + 0.6, 1.2])
      .alpha([0, 1], [begin + 0.3, 1], [begin + 0.6, 0]);
  }

  const sad = new Scene(rig, 'weiqu');
  popIn(sad, length);
  feel(sad.clip, [0, 'sad']);
  blink(sad.clip, length, 1.1);
  // The body ends at 3 and not at 0, which does not show as a jump because popIn has shrunk the
  // host to nothing by then. The sobs do not divide the length evenly: the fifth round starts at
  // 2, and cycle pulls its last key from 2.5 back to 2.4.
  sad.clip
    .turn('body', [0, 0], [0.5, 4], [1.1, 2.5], [1.7, 4.5], [length, 3])
    .scale('body', ...cycle<[number, number]>(0.5, length, [0, [1.02, 0.97]], [0.18, [1, 1]], [0.5, [1.02, 0.97]]));
  sad.clip.turn('near_arm', [0, -6], [length, -6]).turn('far_arm', [0, -6], [length, -6]);
  // A tear first rolls 22 down and a little outwards over the cheek, then drops faster to 100 down
  // while it fades. The last one begins at 1.7 and is gone at 2.3.
  for (let i = 0; i < 6; i++) {
    const side = i % 2 ? 1 : -1;
    const begin = 0.3 + i * 0.28;
    sad
      .add(`tear${i}`, tear, { x: side * 28, y: 18 })
      .move([begin, [0, 0]], [begin + 0.25, [side * 5, -22], 'linear'], [begin + 0.6, [side * 26, -100], 'in'])
      .scale([0, 0], [begin, 0.4, 'step'], [begin + 0.2, 0.9])
      .alpha([0, 1], [begin + 0.4, 1], [begin + 0.6, 0]);
  }

  const happy = new Scene(rig, 'gaoxing');
  popIn(happy, length);
  feel(happy.clip, [0, 'laugh']);
  hop(happy, length, 0.6, 70);
  // Start plus life comes to 1.35 here and to 2.05 for the papers below, both before popIn starts
  // to shrink the host at 2.2.
  burst(happy, 'heart', [heart, star], {
    count: 8,
    start: 0.35,
    life: 1,
    from: [0, 20],
    reach: [150, 130],
    spread: 220,
    size: [0.5, 0.9],
    spin: 60,
  });
  burst(happy, 'paper', papers, {
    count: 12,
    start: 0.95,
    life: 1.1,
    from: [0, 40],
    reach: [170, 120],
    fall: 120,
    spread: 200,
    spin: 500,
    seed: 5,
  });
  return rig;
}

/** Jumps for joy with both arms up, again and again. */
function hop(scene: Scene, length: number, period: number, height: number) {
  // The length should be a whole number of periods, since cycle clamps late keys to the end. With
  // period 0.6 the feet leave the ground at 0.09, reach the full height at 0.3, land at 0.51 and
  // stay down until 0.6.
  const { clip } = scene;
  clip.move(
    'host',
    ...cycle<[number, number]>(
      period,
      length,
      [0, [0, 0]],
      [period * 0.15, [0, 0]],
      [period * 0.5, [0, height], 'out'],
      [period * 0.85, [0, 0], 'in'],
      [period, [0, 0]],
    ),
  );
  // Squashed while it stands, stretched just after take-off and again at landing, neutral at the
  // top. Width and height change in opposite directions so that the tile seems to keep its bulk.
  clip.scale(
    'body',
    ...cycle<[number, number]>(
      period,
      length,
      [0, [1.06, 0.92]],
      [period * 0.2, [0.95, 1.07]],
      [period * 0.5, [1, 1]],
      [period * 0.85, [0.98, 1.04]],
      [period, [1.06, 0.92]],
    ),
  );
  // The shadow hangs on `place` beside `host`, so it stays on the ground during a jump and has to
  // be shrunk here to suggest the height.
  clip.scale('shadow', ...cycle<number>(period, length, [0, 1], [period * 0.5, 0.7], [period * 0.85, 1], [period, 1]));
  // The hat lags behind: it is highest at 62% of the period, after the body's peak at 50%, and
  // settles at 95%, after the landing at 85%.
  clip.move(
    'hat',
    ...cycle<[number, number]>(period, length, [0, [0, 0]], [period * 0.62, [0, 14]], [period * 0.95, [0, 0], 'in'], [period, [0, 0]]),
  );
  for (const side of ['near', 'far'])
    clip
      .turn(`${side}_arm`, [0, 88], [length, 88])
      .turn(`${side}_fore`, ...cycle<number>(period, length, [0, 10], [period / 2, 42], [period, 10]));
}

/** Incense for better luck; the host bows to it. */
function incense(): Rig {
  const rig = new Rig('shaoxiang_baifo01', 0.75);
  const length = 3;
  const burner: Picture = {
    name: 'burner',
    size: [130, 150],
    // The sticks come first so that the pot and its rim cover their lower ends.
    draw(ctx) {
      for (const [x, top] of [
        [50, 16],
        [65, 6],
        [80, 16],
      ]) {
        box(ctx, x - 2, top, 4, 76, 2, '#b5552a');
        disc(ctx, x, top, 4.5, radial(ctx, x, top, 5, '#fff0a0', '#ff6a2a'));
      }
      shape(
        ctx,
        'M14 78H116Q112 122 96 130H34Q18 122 14 78Z',
        linear(ctx, 14, 0, 116, 0, '#c77d1e', '#ffe08d', '#e99b2c', '#9c5a16'),
        '#7a4310',
        2,
      );
      box(ctx, 8, 70, 114, 14, 7, down(ctx, 70, 84, '#fff0b8', palette.goldDeep), '#7a4310', 2);
      for (const x of [36, 94]) box(ctx, x - 7, 126, 14, 20, 5, down(ctx, 126, 146, palette.goldDeep, '#8a4f12'));
      shape(ctx, 'M38 100q10 -12 20 0t20 0t14 -2', undefined, '#8a4f12', 4);
    },
  };
  addHost(rig, { at: { x: -60, y: -100, scaleX: 0.4, scaleY: 0.4 } });
  const scene = new Scene(rig, 'animation');
  popIn(scene, length);
  feel(scene.clip, [0, 'shut']);
  // One bow per round: wait until 0.2, go down by 0.5, hold until 0.7, rise by 1. Three rounds
  // fill the length of 3. A negative size turns the other way, so the hat tips 4 against the
  // body's 15.
  const bow = (size: number) => cycle<number>(1, length, [0, 0], [0.2, 0], [0.5, -size], [0.7, -size], [1, 0]);
  scene.clip.turn('body', ...bow(15)).turn('hat', ...bow(-4));
  for (const side of ['near', 'far'])
    scene.clip
      .turn(`${side}_arm`, [0, side === 'far' ? 62 : 20], [length, side === 'far' ? 62 : 20])
      .turn(`${side}_fore`, [0, side === 'far' ? 30 : 0], [length, side === 'far' ? 30 : 0]);
  // The burner pops up 0.05 after the host and leaves together with it, so these keys have to
  // follow popIn when that changes.
  const stand = scene.group('stand', { x: 76, y: -52 });
  stand.scale([0, 0], [0.25, 1.1, 'out'], [0.35, 1], [length - 0.2, 1], [length, 0, 'in']);
  scene.add('burner', burner, { parent: stand, size: [104, 120] });
  // i % 3 picks a stick. The picture is shown at 104 / 130 = 0.8 of its drawn size, so sticks 15
  // apart stand 12 apart around x 76: at 64, 76 and 88. Changing the burner's size or place means
  // changing these numbers too.
  for (let i = 0; i < 9; i++) {
    const begin = 0.3 + i * 0.24;
    const way = i % 2 ? 12 : -12;
    scene
      .add(`smoke${i}`, smoke, { x: 64 + (i % 3) * 12, y: 6 })
      .move([begin, [0, 0]], [begin + 0.4, [way, 40], 'linear'], [begin + 0.8, [-way, 90], 'linear'])
      .scale([0, 0], [begin, 0.15, 'step'], [begin + 0.8, 1.1])
      .alpha([0, 0], [begin, 0.9, 'step'], [begin + 0.8, 0]);
  }
  return rig;
}

/** A toy car that hits harder than its driver thought. */
function crash(): Rig {
  const rig = new Rig('mjzzzhuangche', 0.75);
  const length = 2.2;
  const car: Picture = {
    name: 'car',
    size: [250, 120],
    draw(ctx) {
      shape(
        ctx,
        'M10 74Q8 46 40 42H150Q168 14 206 30Q236 42 240 74V86H10Z',
        down(ctx, 18, 90, '#ffa27a', palette.red, palette.redDeep),
        '#8f1c1f',
        3,
      );
      shape(ctx, 'M30 56H146', undefined, '#ffe6d8', 5);
      disc(ctx, 228, 62, 9, radial(ctx, 225, 59, 11, '#ffffff', '#ffd87a'));
      for (const x of [58, 192]) {
        disc(ctx, x, 88, 26, '#23303a');
        disc(ctx, x, 88, 13, down(ctx, 76, 102, '#ffffff', '#a9b8c4'));
        disc(ctx, x, 88, 4, '#23303a');
      }
    },
  };
  addHost(rig, { at: { x: -20, y: -64, scaleX: 0.34, scaleY: 0.34 } });
  const scene = new Scene(rig, 'mjzz_zhuangche');
  // The moment of impact; the keys for the bounce, the face, the flash and the stars are counted
  // from it, so the crash can be moved by this one number.
  const hit = 0.55;
  // Host and car are moved separately with the same times and the same x values, or the driver
  // would slide out of the car. They differ in the bounce: the host is thrown 18 up, the car 10.
  scene.clip.move(
    'place',
    [0, [-420, 0]],
    [hit, [60, 0], 'in'],
    [hit + 0.14, [14, 18], 'out'],
    [hit + 0.3, [20, 0], 'in'],
    [length, [20, 0]],
  );
  scene.clip.turn('body', [0, 6], [hit, 9], [hit + 0.1, -22, 'out'], [hit + 0.4, 8], [hit + 0.6, -4], [length, 0]);
  // The hat flies off at the hit, is farthest away at 0.9 and is back on the head at 1.25.
  scene.clip.move('hat', [0, [0, 0]], [hit, [0, 0]], [hit + 0.35, [60, 130], 'out'], [hit + 0.7, [0, 0], 'in'], [length, [0, 0]]);
  feel(scene.clip, [0, 'happy'], [hit, 'sad']);
  blink(scene.clip, length, 1.3, 1.6);
  swing(scene.clip, length, 0.5, 14);
  // The car crumples to 0.8 of its length right after the hit and springs back.
  scene
    .add('car', car, { x: -10, y: -66, size: [190, 91] })
    .move([0, [-420, 0]], [hit, [60, 0], 'in'], [hit + 0.14, [14, 10], 'out'], [hit + 0.3, [20, 0], 'in'], [length, [20, 0]])
    .scale([0, 1], [hit, 1], [hit + 0.06, [0.8, 1.12], 'out'], [hit + 0.25, 1, 'back'], [length - 0.2, 1], [length, 0, 'in']);
  // The host drives in from the left at full size, so popIn is not used; this keeps just its
  // shrinking end, in step with the car's.
  scene.clip.scale('place', [0, 1], [length - 0.2, 1], [length, 0, 'in']);
  scene
    .add('flash', glow('gold'), { x: 130, y: -40, size: [260, 260] })
    .scale([0, 0], [hit, 0.3, 'step'], [hit + 0.15, 1.2, 'out'], [hit + 0.4, 0.4])
    .alpha([0, 1], [hit + 0.15, 1], [hit + 0.4, 0]);
  burst(scene, 'star', [star, spark], {
    count: 12,
    start: hit,
    life: 0.9,
    from: [120, -40],
    reach: [150, 140],
    fall: 60,
    size: [0.6, 1.2],
    spin: 240,
  });
  for (let i = 0; i < 3; i++) {
    // Nine keys, a quarter turn apart, make two rounds on a flat ellipse about the head; i / 3
    // sets the three stars a third of a circle apart. For i = 0 the offsets begin (56, 0), (0,
    // 13), (-56, 0). The last key falls at 0.55 + 0.35 + 8 * 0.15 = 2.1.
    const way = Array.from({ length: 9 }, (_, k): [number, [number, number], 'linear'] => {
      const angle = (k / 4 + i / 3) * Math.PI * 2;
      return [hit + 0.35 + k * 0.15, [Math.cos(angle) * 56, Math.sin(angle) * 13], 'linear'];
    });
    scene
      .add(`dizzy${i}`, star, { x: 0, y: 92 })
      .move(...way)
      .scale([0, 0], [hit + 0.35, 0.1, 'step'], [hit + 0.5, 0.8, 'out'], [length - 0.2, 0.8], [length, 0]);
  }
  return rig;
}

/** The small host that runs on the spot while the game loads. */
function loading(): Rig {
  const rig = new Rig('login_loading', 0.62);
  addHost(rig, { at: { scaleX: 0.46, scaleY: 0.46 } });
  const clip = rig.clip('animation');
  // A whole number of steps (6) and of double steps (3) fits into 2.4, and the movements end on
  // the values they start with, so the clip can repeat without a jump.
  const end = 2.4;
  const step = 0.4;
  // The eyes are open from 1.2 to 2.2, which is where the blink at 1.7 falls.
  feel(clip, [0, 'happy'], [1.2, { eyes: 'calm', mouth: 'laugh' }], [2.2, 'happy']);
  blink(clip, end, 1.7);
  clip.move('host', ...cycle<[number, number]>(step, end, [0, [0, 0]], [step / 2, [0, 26], 'out'], [step, [0, 0], 'in']));
  clip.scale('body', ...cycle<[number, number]>(step, end, [0, [1.04, 0.95]], [step / 2, [0.98, 1.03]], [step, [1.04, 0.95]]));
  clip.turn('body', ...cycle<number>(step * 2, end, [0, -3.5], [step, 3.5], [step * 2, -3.5]));
  clip.move('hat', ...cycle<[number, number]>(step, end, [0, [0, 0]], [step * 0.65, [0, 13]], [step, [0, 0], 'in']));
  clip.scale('shadow', ...cycle<number>(step, end, [0, 1], [step / 2, 0.8], [step, 1]));
  swing(clip, end, step * 2, 16);
  // Both arms count angles outwards, so opposite signs are needed to make one swing up while the
  // other swings down. The legs alternate too: near is lifted 26 at time 0, far one step later.
  for (const [side, way] of [
    ['near', 1],
    ['far', -1],
  ] as const) {
    clip.turn(`${side}_arm`, ...cycle<number>(step * 2, end, [0, 40 * way], [step, -40 * way], [step * 2, 40 * way]));
    clip.turn(`${side}_fore`, [0, 52], [end, 52]);
    clip.move(
      `${side}_leg`,
      ...cycle<[number, number]>(
        step * 2,
        end,
        [0, [0, way > 0 ? 26 : 0]],
        [step, [0, way > 0 ? 0 : 26]],
        [step * 2, [0, way > 0 ? 26 : 0]],
      ),
    );
  }
  return rig;
}

/**
 * The keys repeat the names the functions give their rigs, so a renamed skeleton has to change in
 * both places.
 */
export default {
  majiangzai1: moods,
  shaoxiang_baifo01: incense,
  mjzzzhuangche: crash,
  login_loading: loading,
} satisfies Makers;
