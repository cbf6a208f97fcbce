import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sdkconst } from '../../sdkconst';
import { LoadingCover } from '../LoadingCover';
import { TestScreen } from '../testing/testScreen';
import { UIHelper } from '../UIHelper';
import loadingView from './loadingView.prefab';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('stays over what a weak line still brings, and ends sooner when somebody has only forgotten it', async () => {
  const screen = new TestScreen();
  const cover = screen.add(loadingView);
  const isSeenAfter = (seconds: number) => {
    screen.tick(seconds);
    return sdkconst.uiManager.hasInView(cover);
  };
  const wheel = (await screen.open(cover))!.findChild('wait')!;
  expect([isSeenAfter(0.2), wheel.active, isSeenAfter(0.2), wheel.active]).toEqual([true, false, true, true]);
  expect([isSeenAfter(19), isSeenAfter(1)]).toEqual([true, false]);

  UIHelper.showLoading({ type: 1, delayTime: 3000 });
  await screen.settle();
  expect([isSeenAfter(2), isSeenAfter(1)]).toEqual([true, false]);

  // a button has opened it before what it leads to begins to load
  await screen.open(cover);
  const table = {};
  LoadingCover.hold(table);
  await screen.settle();
  expect(isSeenAfter(40)).toBe(true);
  LoadingCover.release(table);
  expect(isSeenAfter(0)).toBe(false);
});
