import { randomInt } from 'node:crypto';

/** Numbers from 0 up to 1 that nobody can work out from earlier ones, unlike those of `Math.random`. */
export const secretRandom = (): number => randomInt(2 ** 32) / 2 ** 32;

/** Numbers from 0 up to 1 that follow from the seed alone. */
export function seededRandom(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
