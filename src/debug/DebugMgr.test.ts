import { expect, it, vi } from 'vitest';
import { director, node } from '../engine';
import { resetScene, tap } from '../engine/testing';
import { MsgCenter } from '../framework/event/MsgCenter';
import { sdkconst } from '../framework/sdkconst';
import { host } from '../host';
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

it('opens by taps on a hidden place in a browser, and leaves them to what lies below: the hall has its shop there', () => {
  vi.useFakeTimers();
  resetScene();
  const showInRootAsync = vi.fn();
  Object.assign(sdkconst, { uiManager: { showInRootAsync } });
  Reflect.set(host, 'kind', 'browser');
  const open = vi.fn();
  const shop = node('BtnMall', { size: [80, 96], x: -586, y: -300 });
  shop.on('touch-end', open);
  director.canvas.addChild(shop);
  new DebugMgr().init();
  for (let taps = 0; taps < 6; taps++) tap(shop);
  expect([open, showInRootAsync].map(({ mock }) => mock.calls.length)).toEqual([6, 1]);
  vi.useRealTimers();
});
