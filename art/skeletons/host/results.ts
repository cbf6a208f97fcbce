import { ramps, type RampName } from '../../palette';
import { picture } from '../../pipeline/atlas';
import { fade, radial } from '../../pipeline/draw';
import { papers, petal } from '../effects/lights';
import { rain, type Rain } from '../effects/particles';
import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { addHost, blink, breathe, cycle, feel, type Side, swing } from './figure';
import { tear } from './pictures';

const SIDES: readonly Side[] = ['near', 'far'];
/** How high the upper arms are when it cheers, and where the forearms begin to wave. The jade back would hide a steeper far arm. */
const RAISED: readonly [Side, raised: number, wave: number][] = [
  ['near', 108, -14],
  ['far', 84, 12],
];

/** The host beside a result, standing on the skeleton's origin: it cheers, comforts, or weeps with who has lost everything. */
function resultHost(): Rig {
  const rig = new Rig('result_host', 1.1);
  addHost(rig, { at: { scaleX: 0.78, scaleY: 0.78 } });

  const win = rig.clip('win');
  feel(win, [0, 'happy'], [0.3, 'laugh']);
  win.move('host', [0, [0, 420]], [0.3, [0, 0], 'in'], [0.9, [0, 0]]).scale('shadow', [0, 0.3], [0.3, 1, 'in'], [0.9, 1]);
  win.scale('body', [0, [0.95, 1.06]], [0.3, [0.96, 1.06]], [0.38, [1.12, 0.86], 'out'], [0.56, [0.96, 1.05]], [0.72, 1], [0.9, 1]);
  win.move('hat', [0, [0, 30]], [0.3, [0, 40]], [0.48, [0, 0], 'in'], [0.9, [0, 0]]);
  for (const [side, raised] of RAISED)
    win.turn(`${side}_arm`, [0, 70], [0.3, 122], [0.44, 60], [0.9, raised, 'back']).turn(`${side}_fore`, [0, 10], [0.9, -14]);

  const glad = rig.clip('win_idle');
  const gladEnd = 6;
  feel(glad, [0, 'laugh'], [2.6, 'happy'], [3.4, 'laugh']);
  // it hops now and then, and waves in between
  const hop = (start: number): [number, [number, number], ('in' | 'out')?][] => [
    [start, [0, 0]],
    [start + 0.28, [0, 46], 'out'],
    [start + 0.54, [0, 0], 'in'],
  ];
  glad.move('host', [0, [0, 0]], ...hop(1.2), ...hop(1.8), ...hop(4.6), [gladEnd, [0, 0]]);
  const squash = (start: number): [number, [number, number], 'out'?][] => [
    [start - 0.16, [1, 1]],
    [start, [1.05, 0.93]],
    [start + 0.2, [0.97, 1.04], 'out'],
    [start + 0.54, [1, 1]],
  ];
  glad.scale('body', [0, [1, 1]], ...squash(1.2), [1.8, [1.06, 0.92]], [2, [0.97, 1.04]], [2.34, [1, 1]], ...squash(4.6), [
    gladEnd,
    [1, 1],
  ]);
  glad.turn('body', ...cycle<number>(3, gladEnd, [0, 0], [0.75, -2.5], [2.25, 2.5], [3, 0]));
  for (const [side, raised, first] of RAISED) {
    glad.turn(`${side}_arm`, [0, raised], [gladEnd, raised]);
    glad.turn(`${side}_fore`, [0, -14], [0.4, first], ...cycle<number>(1, 5, [0, first], [0.5, -2 - first], [1, first]).slice(1), [
      gladEnd,
      -14,
    ]);
  }
  swing(glad, gladEnd, 1.5, 9);

  // it leans over, one hand held out to the next game
  const comforts = (name: string, end: number, from: number) => {
    const clip = rig.clip(name);
    feel(clip, [0, 'calm']);
    clip.turn('near_arm', [0, from && 6], [end, 6]).turn('far_arm', [0, from * 78], [0.4, 78], [end, 78]);
    return clip;
  };
  const loss = comforts('loss', 0.6, 0);
  loss.turn('far_fore', [0, 0], [0.6, 20]).turn('body', [0, 0], [0.6, -3]);
  const calm = comforts('loss_idle', 6, 1);
  calm
    .turn('far_fore', [0, 20], [0.3, 34], [0.6, 16], [0.9, 34], [1.2, 20], [6, 20])
    .turn('body', ...cycle<number>(6, 6, [0, -3], [3, 1], [6, -3]));
  breathe(calm, 6);
  blink(calm, 6, 1.6, 3.9, 4.2);
  swing(calm, 6);

  for (const name of ['broke', 'broke_idle']) {
    const scene = new Scene(rig, name);
    const end = name === 'broke' ? 0.5 : 4;
    feel(scene.clip, [0, 'sad']);
    for (const side of SIDES) scene.clip.turn(`${side}_arm`, [0, -4], [end, -4]);
    if (name === 'broke') {
      scene.clip.turn('body', [0, 0], [end, 3]);
      continue;
    }
    scene.clip.turn('body', [0, 3], [2, 1], [end, 3]);
    breathe(scene.clip, end, 2, 0.02);
    blink(scene.clip, end, 1.3, 3.1);
    swing(scene.clip, end, 2, 4);
    scene
      .add('tear', tear, { parent: 'face', x: 62, y: 6 })
      .move([0, [0, 0]], [1.4, [0, 0]], [2.4, [8, -92], 'in'], [end, [8, -92]])
      .scale([0, 0], [0.4, 0], [1.2, 1], [end, 1])
      .alpha([0, 1], [2, 1], [2.4, 0], [end, 0]);
  }
  return rig;
}

/** Soft beams that fan out, for large surfaces: their edges stay clean when they are drawn large. */
const beams = (tone: RampName, count: number) =>
  picture(`beams_${tone}`, 440, 440, ctx => {
    const { light, mid } = ramps[tone];
    ctx.fillStyle = radial(ctx, 220, 220, 220, fade(light, 0.5), [0.4, fade(mid, 0.26)], [0.75, fade(mid, 0.08)], fade(mid, 0)) as never;
    for (let i = 0; i < count; i++) {
      const [angle, half] = [(i * 2 * Math.PI) / count, i % 2 ? 0.08 : 0.13];
      ctx.beginPath();
      ctx.moveTo(220, 220);
      ctx.arc(220, 220, 220, angle - half, angle + half);
      ctx.fill();
    }
    ctx.beginPath();
    ctx.arc(220, 220, 220, 0, 2 * Math.PI);
    ctx.fill();
  });

/** What shines behind a result, around the skeleton's origin: beams, and paper that falls through them when there is something to celebrate. */
function resultLights(): Rig {
  const rig = new Rig('result_lights', 1);
  const END = 12;
  const scene = (name: string, tone: RampName, size: number, fall?: Pick<Rain, 'count' | 'area'>) => {
    const made = new Scene(rig, name);
    const count = fall ? 16 : 12;
    made
      .add('beams', beams(tone, count), { size: [size, size] })
      // by two beams, after which it looks as at the start
      .turn([0, 0], [END, 720 / count, 'linear'])
      .alpha([0, 1], [END / 2, 0.75], [END, 1]);
    if (fall)
      rain(made, 'paper', [...papers, petal], {
        start: 0,
        end: END,
        life: END,
        size: [0.7, 1.25],
        spin: 360,
        drift: 60,
        loop: true,
        ...fall,
      });
  };
  scene('win', 'gold', 880, { count: 22, area: [330, 640] });
  scene('podium', 'gold', 1000, { count: 32, area: [1160, 300] });
  scene('loss', 'sky', 760);
  return rig;
}

export default { result_host: resultHost, result_lights: resultLights } satisfies Makers;
