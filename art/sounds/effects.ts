/*
 * Builds short sound effects from scratch and offers them as functions that synthesise a fresh
 * sample array when called. The helpers above the table shape recurring timbres out of the
 * primitives from `./synth`, and each entry places such sounds in time with `together`, as start
 * in seconds, sound and gain. Many entries then pass the mix through `room`, which lengthens it by
 * `tail`. The first argument of `together` is a hard limit: whatever reaches beyond it is cut, so
 * moving or lengthening a part may mean raising that number too.
 */
import { filter, noise, pitch, pluck, room, struck, together, tone, type Sound } from './synth';

/** Notes of the pentatonic scale on D, from D4 upwards. */
const scale = (step: number) => pitch(-7 + 12 * Math.floor(step / 5) + [0, 2, 4, 7, 9][((step % 5) + 5) % 5]);

/** Tile on wood: a bright click over a dull table. `hard` runs from a finger's touch to a slam. */
function tile(hard = 0.6, seed = 1): Sound {
  // Detunes the upper modes by at most 6 % either way, so that neighbouring seeds sound like
  // different tiles. Seed 1 gives 37 % 11 = 4, hence 1 - 0.012 = 0.988; seeds 11 apart get the
  // same shift.
  const shift = 1 + (((seed * 37) % 11) - 5) * 0.012;
  // The two lowest modes stand for the table, so they ignore `shift` and grow with `hard`. The
  // deepest grows with its square: 0.6 at a slam, but only 0.0375 at `hard` 0.25.
  const body = struck(
    0.16,
    [1850 * shift, 0.5, 0.035],
    [2980 * shift, 0.4, 0.026],
    [4420 * shift, 0.28, 0.018],
    [6650 * shift, 0.14, 0.012],
    [410, 0.35 * hard, 0.07],
    [168, 0.6 * hard * hard, 0.11],
  );
  return together(0.16, [0, body, 0.7], [0, filter(noise(0.03, { decay: 0.012, seed }), 'high', 2400), 0.35 + hard * 0.2]);
}

/**
 * Overtones lie slightly off whole multiples and die sooner the higher they are: at length 1.2 the
 * lowest mode takes 1.08 s to fade by 60 dB, the highest 0.18 s. `soft` scales the overtones only,
 * so a low value makes the bell rounder, not just quieter.
 */
function bell(hertz: number, length = 1.2, soft = 1): Sound {
  return struck(
    length,
    [hertz, 0.6, length * 0.9],
    [hertz * 2.002, 0.28 * soft, length * 0.6],
    [hertz * 3.01, 0.16 * soft, length * 0.4],
    [hertz * 4.2, 0.1 * soft, length * 0.25],
    [hertz * 5.43, 0.05 * soft, length * 0.15],
  );
}
/**
 * The pitch falls from 1.9 times `hertz` to `hertz` over the whole length, 175 to 92 Hz by
 * default, while a short band of noise supplies the stroke.
 */
function drum(hertz = 92, length = 0.5): Sound {
  return together(
    length,
    [0, tone({ from: hertz * 1.9, to: hertz, length, decay: length * 0.9, partials: [1, 0.25] }), 1],
    [0, filter(noise(0.06, { decay: 0.05 }), 'band', 900, 0.8), 0.6],
  );
}
/**
 * The ratios 1.62 and 2.71 are far from whole numbers, which makes this ring like metal rather
 * than like a note.
 */
const coinPing = (hertz: number, length = 0.35) =>
  struck(length, [hertz, 0.5, length * 0.8], [hertz * 1.62, 0.32, length * 0.6], [hertz * 2.71, 0.2, length * 0.35]);
const string = (step: number, length = 1.6, seed = 1) => pluck(scale(step), length, { bright: 0.55, seed });

/** Strings swept upwards or downwards, as on a zither. */
function sweep(from: number, to: number, gap: number, ring = 1.2): [number, Sound, number][] {
  // Both ends are played, so 7 to 12 gives six strings, each louder than the one before. Equal
  // ends give a single string. The result is a list of parts to be spread into `together`.
  const count = Math.abs(to - from) + 1;
  return Array.from({ length: count }, (_, i) => [i * gap, string(from + i * Math.sign(to - from), ring, i + 1), 0.5 + (0.4 * i) / count]);
}
/**
 * The band glides by equal ratios, not equal steps: from 1600 to 3800 Hz it passes about 2466 Hz
 * halfway. Both frequencies must therefore be above zero. `time` counts from the start of the
 * noise itself, wherever `together` places it.
 */
const whoosh = (length: number, from: number, to: number, seed = 2) =>
  filter(noise(length, { attack: length * 0.45, decay: length * 1.4, seed }), 'band', time => from * (to / from) ** (time / length), 1.1);

/**
 * The inner `gong` and `drum` calls reach the functions of this module, since a key of the object
 * creates no variable. `satisfies` checks the entries yet keeps their exact names in the type.
 */
export const effects = {
  click: () =>
    together(
      0.12,
      [0, struck(0.1, [980, 0.6, 0.04], [1960, 0.25, 0.025]), 1],
      [0, filter(noise(0.015, { decay: 0.008 }), 'high', 2500), 0.25],
    ),
  clickBack: () => together(0.14, [0, struck(0.1, [720, 0.6, 0.045], [1440, 0.2, 0.025]), 1], [0.035, struck(0.1, [540, 0.45, 0.05]), 0.8]),
  notice: () => room(together(0.9, [0, bell(scale(12), 0.7), 0.7], [0.13, bell(scale(14), 0.75), 0.8]), { wet: 0.2 }),
  coin: () => room(together(0.6, [0, coinPing(2350), 0.8], [0.07, coinPing(3140, 0.5), 1]), { wet: 0.15, tail: 0.2 }),

  // Nine clicks at uneven gaps, fading from 0.9 to 0.42 as the throw comes to rest. The tuple type
  // on the callback is needed, as `map` would otherwise infer a plain mixed array that `together`
  // rejects.
  dice: () =>
    together(
      1.05,
      ...[0, 0.09, 0.17, 0.28, 0.36, 0.47, 0.6, 0.69, 0.8].map((time, i): [number, Sound, number] => [
        time,
        tile(0.25, i + 3),
        0.9 - i * 0.06,
      ]),
    ),
  draw: () => together(0.26, [0, whoosh(0.1, 1600, 3800), 0.25], [0.07, tile(0.22, 2), 0.8]),
  lift: () => together(0.16, [0, tile(0.1, 4), 0.8], [0, tone({ from: 620, to: 980, length: 0.07, decay: 0.08 }), 0.3]),
  discard: () => room(tile(0.95, 1), { wet: 0.12, size: 0.6, tail: 0.14 }),
  // Three tiles land 25 ms apart, close enough to be heard as one set, and the drum starts with
  // the first of them.
  claim: () =>
    room(
      together(
        0.6,
        [0, whoosh(0.14, 700, 2400), 0.35],
        [0.1, tile(1, 1), 1],
        [0.125, tile(0.9, 5), 0.9],
        [0.15, tile(0.9, 8), 0.9],
        [0.1, drum(130, 0.3), 0.5],
      ),
      { wet: 0.15, tail: 0.25 },
    ),
  // Seeds 1, 5, 9 and 13 give four different detunings, so the tiles don't merge into one louder
  // click.
  kong: () =>
    room(
      together(
        1,
        [0, whoosh(0.16, 500, 2600), 0.4],
        ...[0, 1, 2, 3].map((i): [number, Sound, number] => [0.12 + i * 0.03, tile(1, i * 4 + 1), 0.9]),
        [0.12, drum(84, 0.6), 1],
        [0.16, string(2, 0.7), 0.5],
        [0.16, string(4, 0.7, 2), 0.4],
      ),
      { wet: 0.2, tail: 0.4 },
    ),
  // Slower and softer than `kong`: tiles 65 ms apart, with the drum just after the last one at
  // 0.195 s.
  kongHidden: () =>
    room(
      together(
        0.9,
        ...[0, 1, 2, 3].map((i): [number, Sound, number] => [i * 0.065, tile(0.6, i * 4 + 2), 0.7]),
        [0.2, drum(70, 0.6), 0.9],
        [0.22, string(-1, 0.6), 0.5],
      ),
      { wet: 0.22, tail: 0.4 },
    ),
  exchange: () =>
    room(
      together(
        0.8,
        [0, whoosh(0.5, 500, 3200), 0.6],
        ...[0, 1, 2].map((i): [number, Sound, number] => [0.38 + i * 0.06, tile(0.5, i + 2), 0.8]),
      ),
      { wet: 0.15, tail: 0.25 },
    ),

  tick: () => together(0.14, [0, struck(0.13, [1180, 0.7, 0.06], [2390, 0.3, 0.03], [3600, 0.12, 0.02]), 1]),
  trustOn: () => room(together(0.55, [0, string(5, 0.5), 0.8], [0.1, string(7, 0.45), 0.8]), { wet: 0.18, tail: 0.25 }),
  trustOff: () => room(together(0.55, [0, string(7, 0.5), 0.8], [0.1, string(5, 0.45), 0.8]), { wet: 0.18, tail: 0.25 }),
  wind: () => {
    // One gust feeds both filters, so the low and the high whistle swell together. `filter` writes
    // to a new array, which leaves the gust intact for the second use.
    const gust = noise(1.5, { attack: 0.4, decay: 2, seed: 9 });
    return together(
      1.5,
      [0, filter(gust, 'band', time => 520 + 420 * Math.sin(time * 5.2) + 260 * time, 2.4), 1],
      [0, filter(gust, 'band', time => 1500 + 500 * Math.sin(time * 3.7 + 1), 4), 0.5],
    );
  },
  // Multiples of 0.618, taken modulo 1, scatter the drops evenly without a visible pattern or a
  // random source. Drop 1 falls at 0.04 + 0.618 * 1.35 = 0.87 s, rises from 1297 to 2097 Hz and
  // has gain 0.4. The last possible drop ends by 1.44 s, inside the 1.6 s.
  rain: () =>
    together(
      1.6,
      [0, filter(noise(1.6, { attack: 0.25, decay: 3, seed: 4 }), 'high', 2600), 0.16],
      ...Array.from({ length: 34 }, (_, i): [number, Sound, number] => [
        0.04 + ((i * 0.618) % 1) * 1.35,
        tone({ from: 900 + ((i * 397) % 1300), to: 1700 + ((i * 397) % 1300), length: 0.05, decay: 0.05 }),
        0.16 + ((i * 13) % 7) * 0.04,
      ]),
    ),
  coins: () =>
    room(
      together(
        0.75,
        ...Array.from({ length: 9 }, (_, i): [number, Sound, number] => [
          i * 0.045,
          coinPing(2050 + ((i * 617) % 1500), 0.3),
          0.45 + (i % 3) * 0.15,
        ]),
      ),
      { wet: 0.15, tail: 0.2 },
    ),
  // The steps climb in a zigzag, and `soft` at 0.5 keeps the overlapping bells from turning
  // shrill.
  sparkle: () =>
    room(
      together(
        1.2,
        ...[0, 2, 1, 4, 3, 6, 5, 8].map((step, i): [number, Sound, number] => [i * 0.06, bell(scale(15 + step), 0.6, 0.5), 0.4]),
      ),
      { wet: 0.3, tail: 0.6 },
    ),
  result: () =>
    room(
      together(0.8, ...[0, 0.08, 0.16, 0.24].map((time, i): [number, Sound, number] => [time, tile(0.7, i + 1), 0.8]), [
        0.26,
        string(5, 0.5),
        0.6,
      ]),
      { wet: 0.2, tail: 0.4 },
    ),
  gong: () => room(together(2.4, [0, gong(118, 2.3), 1], [0, drum(60, 0.8), 0.6]), { wet: 0.25, tail: 0.8 }),

  flip: () =>
    together(0.7, ...[0, 0.05, 0.11, 0.16, 0.23].map((time, i): [number, Sound, number] => [time, tile(0.5, i + 6), 0.8]), [
      0,
      whoosh(0.3, 900, 3400),
      0.4,
    ]),
  horseHit: () =>
    room(together(0.8, [0, bell(scale(12), 0.6), 0.7], [0.05, bell(scale(15), 0.7), 0.7], [0, tile(0.7, 3), 0.5]), { wet: 0.2, tail: 0.3 }),
  // Two groups of three beats, each falling through 820, 690 and 560 Hz, with a longer pause
  // between the groups.
  hooves: () =>
    room(
      together(
        1.1,
        ...[0, 0.1, 0.2, 0.42, 0.52, 0.62].map((time, i): [number, Sound, number] => [
          time,
          struck(0.09, [820 - (i % 3) * 130, 0.8, 0.05], [1730, 0.25, 0.02]),
          0.8,
        ]),
        [0.72, bell(scale(12), 0.4), 0.4],
      ),
      { wet: 0.15, tail: 0.25 },
    ),

  // A vibrato of 32 Hz is too fast to be heard as wavering and makes the tone growl instead.
  angry: () =>
    together(
      0.9,
      ...[0, 0.22, 0.44].map((time): [number, Sound, number] => [
        time,
        tone({ from: 210, to: 130, length: 0.2, attack: 0.01, partials: [1, 0.7, 0.5, 0.35, 0.25], vibrato: [32, 0.05] }),
        0.5,
      ]),
      [0.6, whoosh(0.3, 2600, 5200), 0.6],
    ),
  sad: () =>
    room(
      together(
        1.3,
        ...[0, 0.3, 0.6].map((time, i): [number, Sound, number] => [
          time,
          tone({
            from: 640 - i * 60,
            to: 480 - i * 60,
            length: 0.36,
            decay: 0.7,
            attack: 0.03,
            partials: [1, 0.3, 0.12],
            vibrato: [6.5, 0.025],
          }),
          0.6,
        ]),
      ),
      { wet: 0.22 },
    ),
  happy: () =>
    room(
      together(
        0.95,
        ...[10, 12, 14, 15].map((step, i): [number, Sound, number] => [
          i * 0.09,
          tone({ from: scale(step), length: 0.2, decay: 0.28, partials: [1, 0.4, 0.25, 0.1] }),
          0.5,
        ]),
        [0.36, bell(scale(17), 0.6), 0.5],
      ),
      { wet: 0.2 },
    ),
  incense: () => room(together(2.2, [0, bell(scale(2), 2), 0.9], [1, bell(scale(2), 1.2), 0.5]), { wet: 0.35, tail: 0.8 }),
  // The rising tone hardly fades, because its decay of 4 s is far longer than its 0.5 s. Noise and
  // drum start exactly where it stops; shift all three together.
  crash: () =>
    room(
      together(
        1.3,
        [0, tone({ from: 300, to: 720, length: 0.5, attack: 0.1, decay: 4, partials: [1, 0.5, 0.4, 0.2] }), 0.22],
        [0.5, noise(0.5, { decay: 0.35, seed: 8 }), 0.7],
        [0.5, drum(66, 0.5), 1],
        ...[0.56, 0.66, 0.8].map((time, i): [number, Sound, number] => [time, coinPing(1400 + i * 470, 0.3), 0.4]),
      ),
      { wet: 0.18, tail: 0.3 },
    ),
  punch: () =>
    together(
      0.9,
      [0, whoosh(0.5, 300, 2600), 0.7],
      [0.5, drum(76, 0.34), 1.2],
      [0.5, filter(noise(0.1, { decay: 0.07, seed: 6 }), 'band', 1400, 0.7), 0.9],
    ),
  kiss: () =>
    together(
      0.55,
      [0.1, tone({ from: 900, to: 2300, length: 0.08, decay: 0.12 }), 0.6],
      [0.17, filter(noise(0.05, { decay: 0.03 }), 'band', 3000, 1.5), 0.9],
      [0.24, bell(scale(15), 0.3), 0.4],
    ),
  // The stretch ends at 0.25 s, the release follows, and the whoosh from 0.28 s lasts 0.3 s, so
  // that tile and drum strike at 0.58 s just as it ends.
  sling: () =>
    together(
      0.95,
      [0, tone({ from: 220, to: 420, length: 0.25, attack: 0.12, decay: 2, vibrato: [28, 0.06], partials: [1, 0.4] }), 0.3],
      [0.25, tone({ from: 520, to: 180, length: 0.2, decay: 0.25, partials: [1, 0.6, 0.3] }), 0.8],
      [0.28, whoosh(0.3, 2500, 900), 0.5],
      [0.58, tile(1, 2), 1],
      [0.58, drum(120, 0.25), 0.7],
    ),
  cheer: () =>
    room(
      together(
        1.3,
        ...Array.from({ length: 26 }, (_, i): [number, Sound, number] => [
          0.02 + ((i * 0.618) % 1) * 0.95,
          filter(noise(0.04, { decay: 0.03, seed: i + 1 }), 'band', 1100 + ((i * 331) % 900), 1.1),
          0.8,
        ]),
        ...sweep(7, 12, 0.05, 0.7),
      ),
      { wet: 0.25, tail: 0.4 },
    ),
  lash: () =>
    together(0.6, [0, whoosh(0.26, 700, 5000), 0.7], [0.24, noise(0.12, { decay: 0.05, seed: 3 }), 0.9], [0.25, tile(0.8, 7), 0.6]),
} satisfies Record<string, () => Sound>;

/**
 * Higher partials are quieter and shorter; the seventh lasts 0.4 of `length`. The strike starts at
 * 55 % and reaches full level after 3800 samples, about 0.12 s at 32000 a second.
 */
function gong(hertz: number, length: number): Sound {
  const partials: [number, number, number][] = [1, 1.52, 2.03, 2.71, 3.39, 4.17, 5.28].map((ratio, i) => [
    hertz * ratio * (1 + i * 0.003),
    0.5 / (1 + i * 0.45),
    length * (1 - i * 0.1),
  ]);
  const sound = struck(length, ...partials);
  // a gong speaks a moment after it is struck
  return sound.map((value, i) => value * (0.55 + 0.45 * Math.min(1, i / 3800)));
}
