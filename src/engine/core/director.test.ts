import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { director } from './director';

const FRAME = 1 / 60;
let now = 0;
let drawing = 0;
const log: string[] = [];

/** Takes some ms. */
const work = (name: string, ms: number) => () => {
  now += ms;
  log.push(name);
};

/** Runs frames whose pictures take so many ms each. */
function frames(...times: number[]): string {
  for (const ms of times) {
    drawing = ms;
    director.tick(FRAME);
  }
  return log.splice(0).join(' ');
}

const steady = (ms: number) => frames(...Array<number>(10).fill(ms));

beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  director.renderer = { render: () => work('drawn', drawing)(), prepare() {}, drawCalls: 0, textures: 0 };
  steady(1);
});

afterEach(() => {
  director.renderer = null;
  vi.restoreAllMocks();
});

test('does waiting work after the picture, as much of it as the frame has time for', () => {
  director.inTurn(work('a', 1), work('b', 20), work('c', 1), work('d', 20), work('e', 1));
  expect(frames(1, 1, 1)).toBe('a drawn b drawn c d drawn e');
});

test('leaves frames with a long picture alone', () => {
  director.whenFree(work('a', 1));
  expect(frames(40, 40, 40, 40, 1)).toBe('drawn drawn drawn drawn drawn a');
});

test('measures a slow device by its last few frames: hardly any is as short as the shortest', () => {
  steady(40);
  director.inTurn(work('a', 1), work('b', 20), work('c', 1));
  expect(frames(90, 90, 90, 90)).toBe('a drawn drawn drawn b drawn c');
});

test('gets on with the work on a device whose pictures are always long', () => {
  steady(40);
  director.inTurn(work('a', 1), work('b', 1), work('c', 20), work('d', 1));
  expect(frames(40, 40)).toBe('a drawn b c drawn d');
});

test('does more in each frame of a device that shows few of them', () => {
  steady(100);
  director.inTurn(work('a', 1), work('b', 10), work('c', 10), work('d', 10), work('e', 1));
  expect(frames(100, 100)).toBe('a drawn b c d drawn e');
});

test('goes on after a task that fails, and tells whoever waits for its result', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = () => {
    throw new Error('broken');
  };
  director.inTurn(work('a', 1), fail, work('b', 1));
  const [failed, done] = [director.later(fail), director.later(() => 7)];
  expect(frames(1)).toBe('a drawn b');
  expect(logged).toHaveBeenCalledOnce();
  await expect(failed).rejects.toThrow('broken');
  expect(await done).toBe(7);
});

test('does everything at once where there is no screen', () => {
  director.renderer = null;
  director.inTurn(work('a', 20), work('b', 20));
  expect(frames()).toBe('a b');
});
