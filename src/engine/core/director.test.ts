import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { director } from './director';

const FRAME = 1 / 60;
let now = 0;
let log: string[] = [];

/** Takes some ms. */
const work = (name: string, ms: number) => () => {
  now += ms;
  log.push(name);
};

beforeEach(() => {
  log = [];
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  director.renderer = { render: () => void log.push('drawn'), prepare() {}, drawCalls: 0, textures: 0 };
});

afterEach(() => {
  director.renderer = null;
  vi.restoreAllMocks();
});

test('spreads long work over the next frames, and does short work at once', () => {
  director.tick(FRAME);
  director.inTurn(work('a', 1), work('b', 20), work('c', 1), work('d', 20), work('e', 1));
  expect(log).toEqual(['drawn', 'a', 'b']);
  // the frame that follows such a pause isn't burdened any further
  director.tick(FRAME);
  expect(log.splice(0)).toEqual(['drawn', 'a', 'b', 'drawn']);
  director.tick(FRAME);
  director.tick(FRAME);
  expect(log).toEqual(['c', 'd', 'drawn', 'e', 'drawn']);
});

test('goes on after a task that fails', () => {
  const fail = () => {
    now += 20;
    throw new Error('broken');
  };
  director.tick(FRAME);
  expect(() => director.inTurn(fail, work('next', 1))).toThrow('broken');
  director.tick(FRAME);
  director.tick(FRAME);
  expect(log).toContain('next');
});

test('does everything at once where there is no screen', () => {
  director.renderer = null;
  director.inTurn(work('a', 20), work('b', 20));
  expect(log).toEqual(['a', 'b']);
});
