import { expect, it, vi } from 'vitest';
import { Node } from '../../engine';
import { NodePool } from './NodePool';

it('uses nodes again, without their parents, and goes on after its end', () => {
  const make = vi.fn(() => new Node('cell'));
  const onRecycle = vi.fn();
  const pool = new NodePool(make);
  pool.init(1, 1, onRecycle);
  const cells = [pool.allocate(), pool.allocate(), pool.allocate()];
  expect(make).toHaveBeenCalledTimes(3);
  const list = new Node();
  for (const cell of cells) {
    list.addChild(cell);
    pool.recycle(cell);
    pool.recycle(cell);
  }
  expect([list.children, onRecycle.mock.calls, cells.map(cell => cell.isValid)]).toEqual([
    [],
    cells.map(cell => [cell]),
    [true, true, false],
  ]);
  expect(pool.allocate()).toBe(cells[1]);
  pool.dispose();
  expect([cells[0].isValid, pool.allocate().isValid, make.mock.calls.length]).toEqual([false, true, 4]);
});
