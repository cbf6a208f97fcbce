import { afterEach, expect, it, vi } from 'vitest';
import { keepScreenOn } from './keepScreenOn';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it('keeps the screen on for ten minutes after the last touch, also one of two fingers, and again when the page comes back', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const page = new EventTarget();
  const held = new Set<object>();
  let isTouched = false;
  const request = async () => {
    if (!isTouched) throw new Error('not allowed');
    const lock = { release: () => held.delete(lock) };
    held.add(lock);
    return lock;
  };
  vi.stubGlobal('document', page);
  vi.stubGlobal('navigator', { wakeLock: { request } });
  const isOnAfter = async (minutes: number, ...events: string[]) => {
    vi.advanceTimersByTime(minutes * 60_000);
    for (const event of events) page.dispatchEvent(new Event(event));
    await new Promise(setImmediate);
    return held.size > 0;
  };

  keepScreenOn();
  expect(await isOnAfter(0)).toBe(false);
  isTouched = true;
  expect(await isOnAfter(0, 'pointerup', 'pointerup')).toBe(true);
  await isOnAfter(5, 'pointerup');
  expect([await isOnAfter(9), await isOnAfter(1)]).toEqual([true, false]);
  await isOnAfter(0, 'pointerup');
  held.clear();
  expect(await isOnAfter(0, 'visibilitychange')).toBe(true);
});
