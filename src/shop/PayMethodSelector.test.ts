import { expect, it } from 'vitest';
import { director } from '../engine';
import { PayMethodSelector } from './PayMethodSelector';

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
