import { dice } from '../pipeline/draw';
import { filter, pitch, pluck, put, room, seconds, silence, type Sound } from './synth';

/**
 * Two quiet pieces on the five tones of D. Both begin out of silence and ring out before their end, so that they repeat
 * without a seam in any player.
 */
interface Piece {
  /** quarter notes a minute */
  tempo: number;
  /** One text a bar of four beats. `5` is a tone of the scale 1 2 3 5 6, `5'` an octave higher, `5,` lower, `-` a rest; `:2` its beats. */
  melody: string[];
  /** one chord a bar */
  chords: (keyof typeof chords)[];
  /** beats between the notes of the accompaniment */
  step: number;
  /** loudness of strings that accompany, of the held chord, and of the flute that joins in the second half */
  mix: [strings: number, pad: number, flute: number];
  bright: number;
}

const tones: Record<string, number> = { 1: -7, 2: -5, 3: -3, 5: 0, 6: 2 };
/** semitones from A4: root first */
const chords = {
  D: [-31, -24, -19, -15, -12],
  G: [-26, -19, -14, -10, -7],
  A: [-24, -17, -12, -8, -5],
  Bm: [-22, -15, -10, -7, -3],
  Em: [-29, -22, -17, -14, -10],
  'F#m': [-27, -20, -15, -12, -8],
};

function read(bar: string): { semitones: number | null; beats: number }[] {
  return bar.split(' ').map(note => {
    const [, tone, octaves, beats] = /^([\d-])([',]*)(?::([\d.]+))?$/.exec(note)!;
    const shift = [...octaves].reduce((sum, mark) => sum + (mark === "'" ? 12 : -12), 0);
    return { semitones: tone === '-' ? null : tones[tone] + shift, beats: Number(beats ?? 1) };
  });
}

/** Soft as breath: two slightly different voices and a little air. */
function flute(hertz: number, length: number, seed: number): Sound {
  const sound = silence(length);
  const random = dice(seed);
  let phase = 0;
  let air = 0;
  for (let i = 0; i < sound.length; i++) {
    const time = i / seconds(1);
    const shake = 1 + Math.sin(time * 31) * 0.006 * Math.min(1, time * 1.5);
    phase += (2 * Math.PI * hertz * shake) / seconds(1);
    air += (random() * 2 - 1 - air) * 0.25;
    const level = Math.min(1, time / 0.11) * Math.min(1, (length - time) / 0.22);
    sound[i] = (Math.sin(phase) + 0.22 * Math.sin(2 * phase) + 0.07 * Math.sin(3 * phase) + air * 0.05) * level;
  }
  return sound;
}

function pad(hertz: number, length: number): Sound {
  const sound = silence(length);
  for (let i = 0; i < sound.length; i++) {
    const time = i / seconds(1);
    const level = Math.sin(Math.min(1, time / 1.1) * (Math.PI / 2)) * Math.sin(Math.min(1, (length - time) / 1.3) * (Math.PI / 2));
    let value = 0;
    for (const off of [0.997, 1, 1.0035])
      value +=
        Math.sin(2 * Math.PI * hertz * off * time) +
        0.35 * Math.sin(4 * Math.PI * hertz * off * time + off) +
        0.12 * Math.sin(6 * Math.PI * hertz * off * time);
    sound[i] = value * level * 0.3;
  }
  return sound;
}

function play({ tempo, melody, chords: harmony, step, mix: [strings, held, wind], bright }: Piece): Sound {
  const beat = 60 / tempo;
  const bar = beat * 4;
  const ring = 3.2;
  const all = silence(bar * melody.length + ring);
  const random = dice(tempo * 7);
  const human = () => (random() - 0.5) * 0.018 + 0.02;

  melody.forEach((text, index) => {
    const start = index * bar;
    const last = index === melody.length - 1;
    let time = start;
    for (const [n, { semitones, beats }] of read(text).entries()) {
      if (semitones !== null) {
        const length = Math.min(beats * beat + 1.4, 3.4);
        put(all, time + human(), pluck(pitch(semitones), length, { bright, damp: 0.9972, seed: index * 9 + n + 1 }), n ? 0.62 : 0.72);
        // an answer an octave below keeps long notes warm
        if (beats >= 2)
          put(all, time + beat * 0.5 + human(), pluck(pitch(semitones - 12), 2, { bright: bright * 0.7, damp: 0.997, seed: n + 40 }), 0.2);
        if (wind && index >= melody.length / 2 && beats >= 1.5)
          put(all, time, flute(pitch(semitones), beats * beat + 0.15, index + 5), wind);
      }
      time += beats * beat;
    }
    const chord = chords[harmony[index]];
    const pattern = [0, 1, 3, 2, 4, 2, 3, 1];
    for (let at = 0, i = 0; at < (last ? 2 : 4); at += step, i++)
      put(
        all,
        start + at * beat + human(),
        pluck(pitch(chord[pattern[i % 8]]), 2.2, { bright: 0.3, damp: 0.9965, seed: i + index }),
        strings * (i ? 0.75 + random() * 0.2 : 1),
      );
    for (const tone of chord.slice(1, 4)) put(all, start, pad(pitch(tone), last ? bar + ring - 1 : bar + 1.1), held);
  });

  const mixed = room(filter(filter(all, 'low', 7800), 'high', 70), { wet: 0.5, size: 1.5, tail: 0, damp: 0.5 });
  const fade = seconds(1.2);
  for (let i = 0; i < fade; i++) mixed[mixed.length - 1 - i] *= (i / fade) ** 1.5;
  return mixed;
}

const lobby: Piece = {
  tempo: 84,
  melody: [
    '5 6:.5 5:.5 3 5',
    '2:3 -',
    '3 5:.5 3:.5 2 1',
    '6,:3 -',
    '1 2:.5 3:.5 5 3',
    '6:2 5:2',
    '3 2:.5 3:.5 1 6,',
    '1:3 -',
    "6:1.5 1':.5 6 5",
    '3:3 -',
    '5 6:.5 5:.5 3 2',
    '5:3 -',
    "1' 6:.5 5:.5 6 5",
    '3 5 2:2',
    '3:.5 2:.5 1 2 6,',
    '1:4',
  ],
  chords: ['D', 'Bm', 'G', 'A', 'D', 'G', 'A', 'D', 'Bm', 'F#m', 'G', 'A', 'G', 'D', 'Em', 'D'],
  step: 0.5,
  mix: [0.32, 0.05, 0.075],
  bright: 0.5,
};

const table: Piece = {
  tempo: 62,
  melody: [
    '3:2 5:2',
    '6,:3 -',
    '2:1.5 3:.5 5:2',
    '3:4',
    '6:2 5 3',
    '2:3 -',
    '1:1.5 2:.5 3 6,',
    '5,:4',
    '1:2 2 3',
    '5:3 -',
    '3:1.5 2:.5 1:2',
    '6,:4',
  ],
  chords: ['D', 'Bm', 'G', 'D', 'Bm', 'G', 'Em', 'A', 'D', 'G', 'Em', 'Bm'],
  step: 1,
  mix: [0.24, 0.065, 0],
  bright: 0.34,
};

export const music = { lobby: () => play(lobby), table: () => play(table) };
