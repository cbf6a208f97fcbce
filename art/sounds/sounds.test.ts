/*
 * Checks the synthesised sounds by measuring their samples: the tuning of plucked strings, the
 * result of levelling, and each row of the sound table. The last test really synthesises the whole
 * table, so its time grows with it.
 */
import { describe, expect, test } from 'vitest';
import { levelled, loudness } from './loudness';
import { pluck, RATE, tone } from './synth';
import { sounds } from './table';

/** How strongly a frequency sounds in the second tenth of a second and after. */
function strength(sound: Float32Array, hertz: number): number {
  let [re, im] = [0, 0];
  // Skips the first tenth of a second, where the burst of the pluck would blur the measurement.
  for (let i = RATE / 10; i < sound.length; i++) {
    re += sound[i] * Math.cos((2 * Math.PI * hertz * i) / RATE);
    im += sound[i] * Math.sin((2 * Math.PI * hertz * i) / RATE);
  }
  return Math.hypot(re, im);
}

describe('sounds', () => {
  test.each([146.83, 293.66, 659.26])('a string of %d Hz is in tune', hertz => {
    const sound = pluck(hertz, 1.5);
    // Tries -40 to 40 cents in steps of one; the strongest may lie at most 6 off.
    const cents = Array.from({ length: 81 }, (_, i) => i - 40);
    const best = cents.reduce((a, b) => (strength(sound, hertz * 2 ** (a / 1200)) > strength(sound, hertz * 2 ** (b / 1200)) ? a : b));
    expect(Math.abs(best)).toBeLessThanOrEqual(6);
  });

  test('levelling reaches the loudness asked for and keeps peaks below full scale', () => {
    const quiet = tone({ from: 500, length: 2, decay: 20 }).map(value => value * 0.02);
    const sound = levelled(quiet, RATE, -18);
    expect(loudness(sound, RATE)).toBeCloseTo(-18, 0);
    // The ceiling in `levelled` is 0.68, so 0.7 leaves a little room.
    expect(Math.max(...sound.map(Math.abs))).toBeLessThan(0.7);
  });

  test('every sound of the table is audible, and no file is made twice', () => {
    expect(new Set(sounds.map(row => row.file)).size).toBe(sounds.length);
    // Far below the target of -17, because very short sounds reach the peak limit first.
    for (const row of sounds) expect(loudness(levelled(row.make(), RATE, -17), RATE), row.file).toBeGreaterThan(-30);
  });
});
