import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { frameBudget } from '../core/frameBudget';
import { firstDraws } from './firstDraws';

let now = 0;

/** How many nodes are drawn for the first time in a frame, of a hundred that take some ms each. */
function drawnOf100(ms: number): number {
  let count = 0;
  for (; count < 100 && firstDraws.mayGoOn; count++) {
    firstDraws.countNode();
    now += ms;
  }
  return count;
}

beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  frameBudget.begin();
  firstDraws.beginFrame();
});
afterEach(() => void vi.restoreAllMocks());

it.each([
  ['what a frame has room for', 0, 40],
  ['what it has time for', 1, 9],
  ['a little even when each piece takes long', 20, 5],
])('draws %s', (_case, ms, count) => expect(drawnOf100(ms)).toBe(count));

it('draws a picture that has to be whole at once, however long that takes', () => {
  firstDraws.allowAll();
  expect(drawnOf100(20)).toBe(100);
});
