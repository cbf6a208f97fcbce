import { dice } from '../pipeline/draw';

/** samples a second of everything that is synthesised */
export const RATE = 32000;

export type Sound = Float32Array;
export const seconds = (time: number) => Math.round(time * RATE);
export const silence = (time: number): Sound => new Float32Array(seconds(time));

/** Frequency of a note: semitones from A4. */
export const pitch = (semitones: number) => 440 * 2 ** (semitones / 12);

/** Adds a sound into another one, from `time` on. What reaches over its end is cut. */
export function put(into: Sound, time: number, sound: Sound, gain = 1): Sound {
  const start = seconds(time);
  const count = Math.min(sound.length, into.length - start);
  for (let i = 0; i < count; i++) into[start + i] += sound[i] * gain;
  return into;
}

/** Several sounds at their times, as one. */
export function together(length: number, ...parts: [time: number, sound: Sound, gain?: number][]): Sound {
  const all = silence(length);
  for (const [time, sound, gain] of parts) put(all, time, sound, gain);
  return all;
}

export interface Tone {
  /** Hz, or a way from one to another */
  from: number;
  to?: number;
  length: number;
  /** seconds until it has faded by 60 dB; the length unless given */
  decay?: number;
  attack?: number;
  /** loudness of the overtones 1, 2, 3 ... */
  partials?: number[];
  vibrato?: [hertz: number, share: number];
}
export function tone({ from, to = from, length, decay = length, attack = 0.002, partials = [1], vibrato }: Tone): Sound {
  const sound = silence(length);
  let phase = 0;
  for (let i = 0; i < sound.length; i++) {
    const time = i / RATE;
    const share = i / sound.length;
    const shake = vibrato ? 1 + Math.sin(time * vibrato[0] * 2 * Math.PI) * vibrato[1] : 1;
    phase += (2 * Math.PI * from * (to / from) ** share * shake) / RATE;
    const level = Math.min(1, time / attack) * 10 ** ((-3 * time) / decay) * Math.min(1, (sound.length - i) / 160);
    let value = 0;
    partials.forEach((loud, n) => (value += loud * Math.sin(phase * (n + 1))));
    sound[i] = value * level;
  }
  return sound;
}

/** Something hard that is struck: a few damped vibrations at free frequencies. */
export function struck(length: number, ...modes: [hertz: number, loud: number, decay: number][]): Sound {
  const sound = silence(length);
  for (const [hertz, loud, decay] of modes) {
    const fall = 10 ** (-3 / (decay * RATE));
    let level = loud;
    for (let i = 0; i < sound.length; i++, level *= fall) sound[i] += Math.sin((2 * Math.PI * hertz * i) / RATE) * level;
  }
  for (let i = 0; i < Math.min(160, sound.length); i++) sound[sound.length - 1 - i] *= i / 160;
  return sound;
}

export function noise(length: number, { decay = length, attack = 0.001, seed = 1 } = {}): Sound {
  const random = dice(seed * 7919 + 3);
  const sound = silence(length);
  for (let i = 0; i < sound.length; i++)
    sound[i] =
      (random() * 2 - 1) * Math.min(1, i / RATE / attack) * 10 ** ((-3 * i) / RATE / decay) * Math.min(1, (sound.length - i) / 320);
  return sound;
}

/** A plucked string: a burst that runs round and loses its brightness. */
export function pluck(hertz: number, length: number, { bright = 0.5, damp = 0.996, seed = 1 } = {}): Sound {
  const random = dice(seed * 31 + Math.round(hertz));
  // the averaging below holds the wave back by half a sample
  const period = RATE / hertz - 0.5;
  const whole = Math.ceil(period);
  const share = whole - period;
  const line = new Float32Array(whole);
  let soft = 0;
  for (let i = 0; i < line.length; i++) {
    soft += (random() * 2 - 1 - soft) * bright;
    line[i] = soft;
  }
  // plucked at a fifth of the string: its own overtone is missing there
  const gap = Math.round(whole / 5);
  const excited = line.map((value, i) => value - line[(i + gap) % line.length] * 0.8);
  const sound = silence(length);
  // low strings would ring far longer than they may: a hand is laid on them
  const release = sound.length * 0.45;
  let at = 0;
  let last = 0;
  for (let i = 0; i < sound.length; i++) {
    const next = (at + 1) % excited.length;
    const value = excited[at] * (1 - share) + excited[next] * share;
    sound[i] = value * Math.min(1, (sound.length - i) / release) ** 2;
    const kept = (value + last) * 0.5 * damp;
    last = value;
    excited[at] = kept;
    at = next;
  }
  return sound;
}

/** A second-order filter. */
export function filter(sound: Sound, kind: 'low' | 'high' | 'band', hertz: number | ((time: number) => number), q = 0.707): Sound {
  const out = new Float32Array(sound.length);
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  let [b0, b1, b2, a1, a2] = [0, 0, 0, 0, 0];
  for (let i = 0; i < sound.length; i++) {
    if (i === 0 || (typeof hertz === 'function' && i % 32 === 0)) {
      const w = (2 * Math.PI * Math.min(RATE * 0.45, typeof hertz === 'function' ? hertz(i / RATE) : hertz)) / RATE;
      const alpha = Math.sin(w) / (2 * q);
      const c = Math.cos(w);
      const a0 = 1 + alpha;
      const [n0, n1, n2] =
        kind === 'low' ? [(1 - c) / 2, 1 - c, (1 - c) / 2] : kind === 'high' ? [(1 + c) / 2, -1 - c, (1 + c) / 2] : [alpha, 0, -alpha];
      [b0, b1, b2, a1, a2] = [n0 / a0, n1 / a0, n2 / a0, (-2 * c) / a0, (1 - alpha) / a0];
    }
    const x = sound[i];
    const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    [x2, x1, y2, y1] = [x1, x, y1, y];
    out[i] = y;
  }
  return out;
}

/** A small room. `tail` seconds are added for what rings on. */
export function room(sound: Sound, { wet = 0.2, size = 1, tail = 0.5, damp = 0.35 } = {}): Sound {
  const out = new Float32Array(sound.length + seconds(tail));
  const wetSound = new Float32Array(out.length);
  for (const delay of [0.0297, 0.0371, 0.0411, 0.0437, 0.0503, 0.0571]) {
    const line = new Float32Array(seconds(delay * size));
    const keep = 0.8;
    let soft = 0;
    for (let i = 0, at = 0; i < out.length; i++, at = (at + 1) % line.length) {
      const value = line[at];
      soft += (value - soft) * (1 - damp);
      line[at] = (sound[i] ?? 0) + soft * keep;
      wetSound[i] += value / 6;
    }
  }
  for (const delay of [0.005, 0.0017]) {
    const line = new Float32Array(seconds(delay));
    for (let i = 0, at = 0; i < out.length; i++, at = (at + 1) % line.length) {
      const value = line[at];
      const next = wetSound[i] + value * 0.5;
      line[at] = next;
      wetSound[i] = value - next * 0.5;
    }
  }
  for (let i = 0; i < out.length; i++) out[i] = (sound[i] ?? 0) + wetSound[i] * wet;
  const end = Math.min(out.length, 1600);
  for (let i = 0; i < end; i++) out[out.length - 1 - i] *= i / end;
  return out;
}
