import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { director, node, ScrollView } from '../../../engine';
import { BaseView } from '../BaseView';
import { text } from '../kit';
import { alive } from '../view';
import { column, row } from './line';
import { countdown } from './countdown';
import { list } from './list';
import { tabs } from './tabs';
import { switchButton } from './toggles';

const cell = () => node('cell', { size: [100, 50] }, [text('label', '')]);
class Cell extends BaseView<typeof cell, number> {
  override show(index: number): void {
    this.parts.label.string = String(index);
  }
}
const numbers = (count: number) => Array.from({ length: count }, (_, i) => i);

const tree = () =>
  node('root', {}, [
    list('down', { size: [320, 200], row: () => alive(Cell, cell()), gap: 0 }),
    list('across', { size: [320, 200], row: () => alive(Cell, cell()), gap: 0, across: true, lanes: 1 }),
    list('few', { size: [330, 200], row: () => alive(Cell, cell()), gap: 0, across: true, lanes: 1, widest: 150 }),
    tabs('pages', { coin: '金币', sycee: '元宝' }),
    switchButton('music'),
    countdown('left', { format: seconds => `${seconds}s` }),
    column('stack', { gap: 10 }, [row('line', { gap: 4 }, [text('a', ''), cell(), cell()]), cell()]),
  ]);
class Window extends BaseView<typeof tree, void> {}

let parts: Window['parts'];
const inSight = (of: typeof parts.down) => numbers(200).filter(index => of.rowAt(index)?.parts.label.string === String(index));

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  const root = tree();
  const view = root.addComponent(Window);
  director.canvas.addChild(root);
  ({ parts } = view);
});
afterEach(() => {
  director.canvas.destroyAllChildren();
  vi.useRealTimers();
});

it('lists make rows for what is in sight only, whichever way they run', () => {
  parts.down.setRecords(numbers(100));
  expect(inSight(parts.down)).toEqual(numbers(12));
  parts.down.scrollToOffset(30, 0);
  expect(inSight(parts.down)[0]).toBe(30);
  // as a finger moves it
  parts.down.getComponent(ScrollView)!.scrollToOffset({ x: 0, y: 1000 });
  expect(inSight(parts.down)[0]).toBe(60);
  parts.down.setRecords(numbers(2));
  expect(inSight(parts.down)).toEqual([0, 1]);
  parts.down.setRecords([]);
  expect(inSight(parts.down)).toEqual([]);
  parts.across.setRecords(numbers(10));
  parts.across.scrollToOffset(5, 0);
  expect(inSight(parts.across)).toEqual([5, 6, 7, 8]);
});

it('records that come anew stay in their rows', () => {
  parts.across.setRecords(numbers(10));
  parts.across.scrollToOffset(5, 0);
  parts.across.scrollToOffset(3, 0);
  const rows = () => [3, 4, 5, 6].map(index => parts.across.rowAt(index));
  const before = rows();
  parts.across.setRecords(numbers(10));
  expect(rows().every((row, i) => row === before[i])).toBe(true);
});

it('rows that are few share the width, up to the widest', () => {
  const widths = [2, 3, 4, 2].map(count => {
    parts.few.setRecords(numbers(count));
    return parts.few.rowAt(1)!.node.width;
  });
  expect(widths).toEqual([150, 110, 100, 150]);
});

it('tabs and switches tell of the player’s own taps only', () => {
  const heard: unknown[] = [];
  parts.pages.node.on('choose', key => heard.push(key));
  parts.music.node.on('toggle', ({ isChecked }) => heard.push(isChecked));
  parts.pages.chosen = 'sycee';
  parts.music.isChecked = true;
  expect(heard).toEqual([]);
  for (const key of ['sycee', 'coin'] as const) parts.pages.tab(key).emit('click');
  expect([heard, parts.pages.chosen]).toEqual([['coin'], 'coin']);
});

it('a countdown follows the clock and ends once', () => {
  const ended = vi.fn();
  parts.left.node.on('ended', ended);
  parts.left.until(Date.now() + 2500);
  const seen = [];
  for (let i = 0; i < 4; i++) {
    seen.push(parts.left.getComponent<{ string: string }>('Label')!.string);
    vi.advanceTimersByTime(1000);
    director.tick(1);
  }
  expect([seen, ended.mock.calls.length]).toEqual([['3s', '2s', '1s', '0s'], 1]);
});

it('rows and columns take the size of what they hold', () => {
  director.tick(0.1);
  expect([parts.line.width, parts.stack.height]).toEqual([208, 110]);
});
