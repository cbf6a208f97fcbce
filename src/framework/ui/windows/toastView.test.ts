import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sdkconst } from '../../sdkconst';
import { TestScreen } from '../testing/testScreen';
import { mount } from '../testing/mount';
import toastView from './toastView.prefab';

let screen: TestScreen;

beforeEach(() => {
  vi.useFakeTimers();
  screen = new TestScreen();
});
afterEach(() => void vi.useRealTimers());

it('leaves a text time to be read before the next one takes its place', () => {
  const { view, parts, close } = mount(toastView, { tips: '您离开后输了14800金币' });
  const after = (ms: number) => {
    vi.advanceTimersByTime(ms);
    sdkconst.timer.tick();
    return parts.tips.string;
  };
  after(500);
  view.show({ tips: '正在进入比赛' });
  view.show({ tips: '第1轮，共3轮' });
  expect([after(500), after(500)]).toEqual(['您离开后输了14800金币', '第1轮，共3轮']);
  after(1400);
  view.show({ tips: '报名比赛成功' });
  expect(parts.tips.string).toBe('报名比赛成功');
  close();
});

it('stands lower at a table, where it covers no hand', () => {
  const [inHall, atTable] = [false, true].map(isTable => {
    sdkconst.sceneManager.setCurScene('scene.prefab', isTable);
    const { parts, close } = mount(toastView, { tips: '报名比赛成功' });
    close();
    return parts.bg.node.y;
  });
  expect(atTable).toBeLessThan(inHall!);
});

it('goes by itself', async () => {
  const name = screen.add(toastView);
  await screen.open(name, { data: { tips: '报名比赛成功' } });
  const isThereAfter = (frames: number) => {
    for (let frame = 0; frame < frames; frame++) screen.tick();
    return sdkconst.uiManager.hasInView(name);
  };
  expect([isThereAfter(15), isThereAfter(15)]).toEqual([true, false]);
});
