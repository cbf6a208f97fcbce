import { expect, it } from 'vitest';
import { comp, director, node, prefab, ScrollView } from '../../engine';
import { GridListView } from './GridListView';

function makeList(across: boolean) {
  const content = node('content');
  const view = node('view', { size: [320, 200] }, [content]);
  const scroll = comp(ScrollView, { horizontal: across, vertical: !across, content });
  const list = node(
    'list',
    { size: [320, 200], comps: [scroll, comp(GridListView, { prefab: prefab('cell', () => node('cell', { size: [100, 50] })) })] },
    [view],
  );
  director.canvas.addChild(list);
  const grid = list.getComponent(GridListView)!;
  const shown = new Map<object, number>();
  grid.setCallback((_, index, cell) => shown.set(cell, index));
  return { grid, content, indices: () => grid.items.map(cell => shown.get(cell)!).sort((a, b) => a - b) };
}

it('fills only the cells in sight and reuses them while it scrolls', () => {
  const { grid, content, indices } = makeList(false);
  grid.setTotalCount(100);
  expect([indices(), content.height]).toEqual([Array.from({ length: 12 }, (_, i) => i), 1700]);
  const cells = new Set(grid.items);
  grid.scrollToOffset(30, 0);
  expect(indices()[0]).toBe(30);
  expect(grid.items.every(cell => cells.has(cell))).toBe(true);
  grid.setTotalCount(2);
  expect([indices(), content.height]).toEqual([[0, 1], 50]);
  grid.setTotalCount(0);
  expect(indices()).toEqual([]);
});

it('runs sideways on a horizontal view', () => {
  const { grid, content, indices } = makeList(true);
  grid.lanes = 1;
  grid.setTotalCount(10);
  expect([indices(), content.width]).toEqual([[0, 1, 2, 3], 1000]);
  grid.scrollToOffset(5, 0);
  expect(indices()).toEqual([5, 6, 7, 8]);
  grid.scrollToOffset(9, 0);
  expect(indices()).toEqual([6, 7, 8, 9]);
});
