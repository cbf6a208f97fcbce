import { beforeEach, expect, it, vi } from 'vitest';
import { director } from '../engine';
import { tap } from '../engine/testing';
import { isMeant } from '../framework/ui/meant';
import { TestScreen } from '../framework/ui/testing/testScreen';
import { PayMethodSelector } from './PayMethodSelector';

let screen: TestScreen;

beforeEach(() => void (screen = new TestScreen()));

it('asks one question at a time, tells the choice once, and lets no touch through', () => {
  const selector = new PayMethodSelector();
  const open = () => director.canvas.children.filter(({ name }) => name === 'PayMethodSelector');
  const touch = (path: string) => {
    let isStopped = false;
    open()[0]
      .getChildByPath(path)!
      .emit('touch-end', { stopPropagation: () => (isStopped = true) });
    return isStopped;
  };
  const heard: unknown[] = [];
  const hear = (choice: string) => heard.push([choice, open().length]);
  selector.show(() => heard.push('the first question'));
  selector.show(hear);
  expect([open().length, touch('Mask'), touch('Panel'), open().length]).toEqual([1, true, true, 1]);
  for (const path of ['Panel/微信支付', 'Panel/支付宝支付', 'Cancel']) {
    expect(touch(path)).toBe(true);
    selector.show(hear);
  }
  selector.hide();
  expect(heard).toEqual([
    ['wechat', 0],
    ['alipay', 0],
    ['cancel', 0],
  ]);
});

it('takes the second of two quick taps neither for a choice nor for the goods beneath', () => {
  vi.useFakeTimers();
  const choices: string[] = [];
  const place = { x: 0, y: -80 };
  const tapAfter = (seconds: number, where = place) => {
    screen.tick(seconds);
    tap(where);
    return [...choices];
  };
  tapAfter(5);
  screen.tick(0.1);
  const selector = new PayMethodSelector();
  selector.show(choice => choices.push(choice));
  expect([tapAfter(0.1), tapAfter(2)]).toEqual([[], ['wechat']]);
  selector.show(choice => choices.push(choice));
  const cancel = { x: 0, y: -145 };
  expect(tapAfter(2, cancel)).toEqual(['wechat', 'cancel']);
  tapAfter(0.3, cancel);
  expect(isMeant()).toBe(false);
  vi.useRealTimers();
});
