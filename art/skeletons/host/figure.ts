import type { Clip, Ease, Key, Pair } from '../clip';
import type { Picture } from '../../pipeline/atlas';
import type { Place, Rig } from '../rig';
import * as p from './pictures';

const { width, height } = p.FRONT;

/** Which arm: 'near' is the one at the viewer's left, 'far' the one beside the jade back. */
export type Side = 'near' | 'far';

/**
 * The host, a smiling red-dragon tile, standing on `at`. Bones a clip moves: `host` (all of it), `body` (from the feet up),
 * `face`, `eyes`, `mouth`, `hat`, `tassel`, and for each side `near_arm`, `near_fore`, `near_hand`, `near_leg`.
 * Angles of both arms count the same way: 0 points outwards, 90 up, -90 down.
 */
export function addHost(rig: Rig, { at = {}, lantern = false }: { at?: Place; lantern?: boolean } = {}) {
  rig.bone('place', 'root', at);
  rig.part('shadow', 'place', { x: 6, y: 6 }, { picture: p.shadow, size: [330, 50] });
  rig.bone('host', 'place');
  rig.bone('body', 'host', { y: 44 });
  armBones(rig, 'near', { x: -width / 2 + 16, y: 150, scaleX: -1 });
  armBones(rig, 'far', { x: width / 2 - 14, y: 150 }, lantern ? [-50, 60] : undefined);
  if (lantern) lanternGlow(rig);
  armSlots(rig, 'near', p.hand);
  armSlots(rig, 'far', p.fist);
  if (lantern) rig.slot('lantern', 'lantern_string', { picture: p.lantern, y: -60 });
  addLeg(rig, 'near', { x: -58, y: 33 });
  addLeg(rig, 'far', { x: 66, y: 33, scaleX: -1 });

  rig.slot('body', 'body', { picture: p.body, x: 12, y: p.body.size[1] / 2 - 10 });
  rig.bone('face', 'body', { y: 214 });
  for (const [i, x] of [-76, 76].entries()) rig.part(`cheek${i}`, 'face', { x, y: -8 }, { picture: p.cheek });
  rig.bone('eyes', 'face', { y: 24 });
  for (const [i, x] of [-46, 46].entries()) {
    // drawn for the left eye; the right one is its mirror, but its light comes from the same side
    const slot = rig.part(`eye${i}`, 'eyes', { x }, { picture: p.eye });
    for (const look of [p.eyeHappy, p.eyeShut, p.eyeSad]) rig.attach(slot, look);
    rig.attach(slot, p.eyeAngry, { scaleX: i ? -1 : 1 });
  }
  rig.part('mouth', 'face', { y: -16 }, { picture: p.mouthSmile });
  rig.attach('mouth', p.mouthOpen, { y: -3 });
  for (const look of [p.mouthSad, p.mouthAngry]) rig.attach('mouth', look);

  rig.bone('hat', 'body', { x: 2, y: height - 20, rotation: 4 });
  rig.bone('tassel', 'hat', { x: -86, y: 12, rotation: -94 });
  rig.bone('tassel_end', 'tassel', { x: 38 });
  rig.slot('tassel', 'hat');
  rig.bend('tassel', { picture: p.tassel, bones: ['tassel', 'tassel_end'], joints: [0, 38] });
  rig.slot('hat', 'hat', { picture: p.hat, y: 38 });
}

function armBones(rig: Rig, side: Side, at: Place, [shoulder, elbow] = [-60, 32]) {
  rig.bone(`${side}_shoulder`, 'body', at);
  rig.bone(`${side}_arm`, `${side}_shoulder`, { rotation: shoulder });
  rig.bone(`${side}_fore`, `${side}_arm`, { x: 54, rotation: elbow });
  rig.bone(`${side}_hand`, `${side}_fore`, { x: 54 });
}
function armSlots(rig: Rig, side: Side, hand: Picture) {
  rig.slot(`${side}_hand`, `${side}_hand`, { picture: hand, x: 14 });
  rig.slot(`${side}_arm`, `${side}_arm`);
  rig.bend(`${side}_arm`, { picture: p.arm, bones: [`${side}_arm`, `${side}_fore`], joints: [0, 54] });
}

function addLeg(rig: Rig, side: Side, at: Place) {
  rig.part(`${side}_leg`, 'host', at, { picture: p.leg, x: -4 });
}

function lanternGlow(rig: Rig) {
  rig.bone('lantern_string', 'far_hand', { x: 14, rotation: LANTERN_HELD, scaleX: 0.84, scaleY: 0.84 });
  rig.part('lantern_glow', 'lantern_string', { y: -56 }, { picture: p.glow, size: [230, 230], blend: 'additive' });
}

/** the lantern hangs upright from a forearm that points up by as much */
const LANTERN_HELD = -12;

/** Repeats a movement that starts and ends at the same value until `end`. */
export function cycle<V>(period: number, end: number, ...keys: Key<V>[]): Key<V>[] {
  const all: Key<V>[] = [];
  for (let start = 0; start < end - 0.01; start += period)
    for (const [time, value, ease] of keys) if (!all.length || time > 0) all.push([Math.min(start + time, end), value, ease]);
  return all;
}

/** Calm breathing of the whole tile; the hat rides along a little later. */
export function breathe(clip: Clip, end: number, period = 2, depth = 0.014) {
  clip.scale('body', ...cycle<Pair>(period, end, [0, [1, 1]], [period / 2, [1 - depth * 0.7, 1 + depth]], [period, [1, 1]]));
  clip.move('hat', ...cycle<[number, number]>(period, end, [0, [0, 0]], [period * 0.6, [0, 2.5]], [period, [0, 0]]));
}

/** Both eyes close and open at each time. */
export function blink(clip: Clip, end: number, ...times: number[]) {
  const keys: Key<Pair>[] = [[0, 1]];
  for (const time of times) keys.push([time, 1], [time + 0.07, [1.08, 0.06], 'in'], [time + 0.16, 1, 'out']);
  clip.scale('eyes', ...keys, [end, 1]);
}

/** The tassel swings by itself and never quite rests. */
export function swing(clip: Clip, end: number, period = 2, width = 7) {
  const way = (size: number, ease: Ease = 'inOut') =>
    cycle<number>(period, end, [0, -size], [period / 2, size, ease], [period, -size, ease]);
  clip.turn('tassel', ...way(width));
  clip.turn('tassel_end', ...way(-width * 1.6));
}

export type Mood = 'happy' | 'shut' | 'sad' | 'angry' | 'laugh' | 'calm';
const looks: Record<Mood, [eye: string, mouth: string]> = {
  calm: ['eye', 'mouth_smile'],
  happy: ['eye_happy', 'mouth_smile'],
  laugh: ['eye_happy', 'mouth_open'],
  shut: ['eye_shut', 'mouth_smile'],
  sad: ['eye_sad', 'mouth_sad'],
  angry: ['eye_angry', 'mouth_angry'],
};
/** The face from each time on. */
export function feel(clip: Clip, ...moods: [time: number, mood: Mood | { eyes: Mood; mouth: Mood }][]) {
  const part = (which: 0 | 1) =>
    moods.map(([time, mood]): [number, string] => [time, looks[typeof mood === 'string' ? mood : which ? mood.mouth : mood.eyes][which]]);
  clip
    .show('eye0', ...part(0))
    .show('eye1', ...part(0))
    .show('mouth', ...part(1));
}
