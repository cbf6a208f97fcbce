import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Label, type Node } from '../../../engine';
import { tap, touch } from '../../../engine/testing';
import { UIUtil } from '../../helpers/UIUtil';
import { sdkconst } from '../../sdkconst';
import { TestScreen } from '../testing/testScreen';
import type { TipsData } from '../UIEnum';
import connectFailView from './connectFailView.prefab';
import tipWindow from './tipWindow.prefab';

const name = 'tipWindow.prefab';
const buttonNames = ['closeBtn', 'cancelBtn', 'okBtn', 'reloginBtn', 'qwBtn'];
let screen: TestScreen;

beforeEach(() => {
  vi.useFakeTimers();
  screen = new TestScreen();
  screen.add(tipWindow);
});
afterEach(() => void vi.useRealTimers());

const show = async (data: TipsData) => (await screen.open(name, { data }))!;
const press = (dialog: Node, button: string) => dialog.findChild(button)!.emit('click');
const read = (dialog: Node, label: string) => dialog.findChild(label)!.getComponent(Label)!.string;
/** The buttons that show, with their x where the dialog places them. */
const layout = (dialog: Node) =>
  Object.fromEntries(
    buttonNames.map(button => dialog.findChild(button)!).flatMap(b => (b.active ? [[b.name, b.name === 'closeBtn' ? 'corner' : b.x]] : [])),
  );

const fn = () => {};

describe('tips window', () => {
  it.each<[Partial<TipsData>, Record<string, unknown>]>([
    [{}, { okBtn: 0 }],
    [
      { okBtnCallback: fn, closeBtnCallback: fn },
      { closeBtn: 'corner', okBtn: 155, cancelBtn: -155 },
    ],
    [{ okBtnCallback: fn, reloginBtnCallback: fn }, { okBtn: 0 }],
    [{ closeBtnCallback: fn }, { closeBtn: 'corner', cancelBtn: 0 }],
    [{ reloginBtnCallback: fn }, { reloginBtn: 0 }],
    [{ qwBtnCallback: fn }, { closeBtn: 'corner', qwBtn: 0 }],
    [
      { okBtnCallback: fn, closeBtnCallback: fn, hideAllBtn: true },
      { closeBtn: 'corner', okBtn: 0 },
    ],
  ])('offers the buttons that its data asks for: %o', async (data, expected) => {
    const dialog = await show({ tips: 'text', ...data });
    expect(layout(dialog)).toEqual(expected);
    expect([dialog.findChild('title')!.active, dialog.findChild('tishiTitle')!.active]).toEqual([false, true]);
  });

  it('offers a way out before something that can’t be taken back', async () => {
    const stay = vi.fn();
    UIUtil.showNoticeWindow('离开牌桌', '确定离开吗？', fn, stay);
    await screen.settle();
    const dialog = sdkconst.uiManager.getNodeByName(name)!;
    expect(layout(dialog)).toEqual({ closeBtn: 'corner', okBtn: 155, cancelBtn: -155 });
    press(dialog, 'cancelBtn');
    expect(stay).toHaveBeenCalledOnce();
  });

  it('asks two questions one after the other, each with its own callbacks', async () => {
    const answers: string[] = [];
    const ask = (tips: string): TipsData => ({
      title: `${tips} title`,
      tips,
      okBtnCallback: () => answers.push(`${tips} ok`),
      closeBtnCallback: () => answers.push(`${tips} no`),
    });
    const dialog = await show(ask('first'));
    await show(ask('second'));
    await show(ask('second'));
    const shown = () => ['title', 'tipsLabel'].map(label => read(dialog, label));
    expect(shown()).toEqual(['first title', 'first']);
    expect([dialog.findChild('title')!.active, dialog.findChild('tishiTitle')!.active]).toEqual([true, false]);
    press(dialog, 'okBtn');
    expect(shown()).toEqual(['second title', 'second']);
    press(dialog, 'cancelBtn');
    expect(answers).toEqual(['first ok', 'second no']);
    expect(sdkconst.uiManager.hasInView(name)).toBe(false);
  });

  it('leads where its button says', async () => {
    const qwBtnCallback = vi.fn();
    press(await show({ tips: 'sign up?', qwBtnCallback }), 'qwBtn');
    expect([qwBtnCallback.mock.calls.length, sdkconst.uiManager.hasInView(name)]).toEqual([1, false]);
  });

  it.each([
    ['the last taps of a burst that began before the question', 0.3, [0, 0, 0, 0]],
    ['the second of two slow taps, but hears the third', 0.45, [0, 1]],
  ])('spends nothing for %s', async (_case, pause, heard) => {
    const okBtnCallback = vi.fn();
    const dialog = await show({ tips: 'buy?', okBtnCallback, spends: true });
    const okBtn = dialog.findChild('okBtn')!;
    touch('start', okBtn);
    touch('cancel', okBtn);
    const calls = heard.map(() => {
      screen.tick(pause);
      tap(okBtn);
      return okBtnCallback.mock.calls.length;
    });
    expect(calls).toEqual(heard);
    screen.tick(1);
    tap(okBtn);
    expect(okBtnCallback).toHaveBeenCalledOnce();
  });

  it('shows what still waits when it is closed from outside, and the only way back in again and again', async () => {
    await show({ tips: 'old' });
    const relogin = vi.fn();
    await show({ tips: 'kicked', reloginBtnCallback: relogin });
    await show({ tips: 'later' });
    const rest = async () => {
      screen.tick();
      await screen.settle();
    };
    for (let times = 0; times < 2; times++) {
      sdkconst.uiManager.hideByName(name);
      await rest();
    }
    for (const button of ['reloginBtn', 'okBtn']) press(sdkconst.uiManager.getNodeByName(name)!, button);
    await rest();
    expect([relogin.mock.calls.length, sdkconst.uiManager.hasInView(name)]).toEqual([1, false]);
  });

  it('counts down and then answers like the close button, once', async () => {
    const closeBtnCallback = vi.fn();
    const dialog = await show({ tips: 'wait', closeBtnCallback, isshowtime: true, time: 3 });
    const seen = [read(dialog, 'label_time')];
    for (let second = 0; second < 3; second++) {
      screen.tick(1);
      seen.push(read(dialog, 'label_time'));
    }
    expect(seen).toEqual(['(3)', '(2)', '(1)', '(0)']);
    screen.tick(5);
    expect(closeBtnCallback).toHaveBeenCalledOnce();
    expect(sdkconst.uiManager.hasInView(name)).toBe(false);
    await show({ tips: 'no time given', closeBtnCallback, isshowtime: true });
    screen.tick(5);
    expect(closeBtnCallback).toHaveBeenCalledOnce();
  });
});

it('the dialog of a lost connection says why, and is closed by the time it has a new one made', async () => {
  const lost = screen.add(connectFailView);
  const okBtnCallback = vi.fn(() => sdkconst.uiManager.hasInView(lost));
  const dialog = (await screen.open(lost, { data: { tips: '请检查手机网络', okBtnCallback } }))!;
  expect(read(dialog, 'tipsLabel')).toBe('请检查手机网络');
  press(dialog, 'okBtn');
  expect(okBtnCallback.mock.results).toEqual([{ type: 'return', value: false }]);
});
