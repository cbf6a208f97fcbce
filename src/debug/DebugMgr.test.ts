import { expect, it, vi } from 'vitest';
import { MsgCenter } from '../framework/event/MsgCenter';
import { sdkconst } from '../framework/sdkconst';
import { DebugMgr } from './DebugMgr';

it('opens its panel by six quick taps', () => {
  vi.useFakeTimers({ now: 1_000_000 });
  const showInRootAsync = vi.fn();
  Object.assign(sdkconst, { uiManager: { showInRootAsync } });
  const debug = new DebugMgr();
  const tap = (times: number, pause: number) => {
    for (let i = 0; i < times; i++) {
      vi.advanceTimersByTime(pause);
      debug.clickToOpen();
    }
  };
  tap(5, 200);
  tap(1, 201);
  tap(4, 150);
  expect(showInRootAsync).not.toHaveBeenCalled();
  tap(1, 150);
  expect(showInRootAsync).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it('keeps the last hundred lines', () => {
  sdkconst.msgCenter = new MsgCenter();
  const debug = new DebugMgr();
  for (let i = 1; i <= 101; i++) debug.addLog(`line ${i}`);
  expect([debug.logs.length, debug.logs[0].endsWith(' line 2')]).toEqual([100, true]);
});
