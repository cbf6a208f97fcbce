import { expect, it, vi } from 'vitest';
import { Node, node, prefab } from '../../engine';
import { NodePool } from './NodePool';

it('reuses recycled nodes, without their parent, and goes on after a dispose', () => {
  const build = vi.fn(() => node('cell'));
  const onRecycle = vi.fn();
  const pool = new NodePool(prefab('cell', build));
  pool.init(1, 1, onRecycle);
  const first = pool.allocate();
  new Node().addChild(first);
  pool.recycle(first);
  pool.recycle(first);
  expect([first.parent, onRecycle.mock.calls]).toEqual([null, [[first]]]);
  expect(pool.allocate()).toBe(first);
  pool.recycle(first);
  pool.dispose();
  expect([first.isValid, pool.allocate().isValid, build.mock.calls.length]).toEqual([false, true, 2]);
});
