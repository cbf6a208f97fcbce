import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Timer, type TimerHandle } from './Timer';

let timer: Timer;
let calls: string[];
const caller = {};
const call = (name = 'call') => void calls.push(name);

/** One frame after the given time. */
function frame(ms = 0): void {
  vi.setSystemTime(Date.now() + ms);
  timer.tick();
}

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  timer = new Timer();
  calls = [];
});
afterEach(() => vi.useRealTimers());

it('replaces a timer of the same caller and function, unless told not to', () => {
  timer.once(1000, caller, call);
  timer.once(2000, caller, call);
  frame(1500);
  expect(calls).toHaveLength(0);
  frame(500);
  expect(calls).toHaveLength(1);

  timer.once(1000, caller, call, null, false);
  timer.once(2000, caller, call, null, false);
  frame(2000);
  expect(calls).toHaveLength(3);
});

it('loops without a burst after a long frame, and makes up for it only when asked', () => {
  timer.loop(1000, caller, call);
  timer.loop(1000, {}, call, ['catchUp'], true, true);
  frame(999);
  expect(calls).toHaveLength(0);
  frame(9001);
  expect(calls.filter(name => name === 'call')).toHaveLength(1);
  expect(calls.filter(name => name === 'catchUp')).toHaveLength(10);
});

it('calls a timer armed in a frame in a later one', () => {
  timer.frameOnce(1, caller, () => {
    call('first');
    timer.frameOnce(1, {}, call, ['next frame']);
    timer.once(0, {}, call, ['no delay']);
  });
  frame();
  expect(calls).toEqual(['first']);
  frame();
  expect(calls.sort()).toEqual(['first', 'next frame', 'no delay']);
});

it('lets a callback cancel itself and others that are due', () => {
  const handles: TimerHandle[] = [];
  handles.push(
    timer.loop(100, caller, () => {
      call('loop');
      for (const handle of handles) timer.clearHandler(handle);
    }),
    timer.once(100, {}, call, ['victim']),
  );
  frame(100);
  frame(100);
  expect(calls).toEqual(['loop']);
  expect(handles.map(handle => handle.key)).toEqual([0, 0]);
});

it('cancels by caller and by function, and takes finished handles', () => {
  const other = {};
  const done = timer.frameOnce(1, caller, call, ['done']);
  frame();
  expect(done.key).toBe(0);
  timer.once(10, caller, call);
  timer.frameLoop(1, caller, () => call('loop'));
  timer.once(10, other, call, ['other']);
  timer.clearHandler(done);
  timer.clear(caller, call);
  timer.clearAll(caller);
  frame(10);
  expect(calls).toEqual(['done', 'other']);
});

it('goes on when a callback fails and when the clock is set back', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  timer.once(100, caller, () => {
    throw new Error('callback');
  });
  timer.once(100, {}, call);
  frame(100);
  expect(calls).toHaveLength(1);
  expect(error).toHaveBeenCalledOnce();

  timer.once(1000, caller, call);
  const before = timer.currTimer;
  frame(-3_600_000);
  frame(1000);
  expect([calls.length, timer.currTimer - before]).toEqual([2, 1000]);
  vi.restoreAllMocks();
});
