import { expect, it } from 'vitest';
import { Label } from '../../../engine';
import { openScene } from '../testing/openScene';

function begin(banker: number) {
  const { table, say, root } = openScene('mjsc');
  say('pbmj.MJGameStartAck', { banker });
  say('qelmahjongconfirmexchangecount_ack_msg');
  const shown = () => root.findChild('exchangeCount')!.children.flatMap(({ name, active }) => (active ? name : []));
  return { table, say, root, shown };
}

it.each([
  ['asks the dealer', 0, 'select'],
  ['lets the others wait for the dealer to say', 1, 'wait'],
])('%s how many tiles everybody exchanges, until the server names the number', (_case, banker, panel) => {
  const { table, say, shown } = begin(banker);
  const asked = shown();
  say('qelmahjongexchangecount_ack_msg', { count: 4 });
  expect([asked, shown(), table.getExchangeCount()]).toEqual([[panel], [], 4]);
});

it('gives the dealer eight seconds, and asks no more once he has chosen', () => {
  const { root, shown } = begin(0);
  expect(root.findChild('exchangeCount')!.findChild('count')!.getComponent(Label)!.string).toBe('8秒');
  root.findChild('btn2')!.emit('click');
  expect(shown()).toEqual([]);
});
