import { beforeEach, describe, expect, it, vi } from 'vitest';
import { resetScene, tap, touch } from '../testing';
import { Button } from '../widgets/Button';
import { BlockInput } from '../widgets/BlockInput';
import { Mask } from '../widgets/Mask';
import { director } from './director';
import type { Node } from './Node';
import { comp, node, type NodeOptions } from './prefab';
import type { TouchEvent } from './touch';

let heard: string[];

/** A square that notes what it hears. */
function pad(name: string, options: NodeOptions = {}, children: Node[] = []): Node {
  const made = node(name, { size: [100, 100], ...options }, children);
  for (const type of ['start', 'move', 'end', 'cancel'])
    made.on(`touch-${type}`, (e: TouchEvent) => heard.push(`${name}.${type}:${e.over?.name}`));
  return made;
}
const put = (...nodes: Node[]): void => nodes.forEach(n => director.canvas.addChild(n));
const taken = (): string => heard.splice(0).join(' ');

beforeEach(() => {
  resetScene();
  heard = [];
});

describe('touch', () => {
  it('goes to the topmost listening node, transparent ones too, and tells what lies under a drag', () => {
    const top = pad('top', { opacity: 0, zIndex: 1 });
    put(top, pad('below'), pad('side', { x: 200 }), node('deaf', { size: [100, 100], zIndex: 2 }));
    touch('start', top);
    touch('move', { x: 200, y: 0 });
    touch('end', { x: 200, y: 0 });
    expect(taken()).toBe('top.start:top top.move:side top.cancel:side');
    tap(top);
    expect(taken()).toBe('top.start:top top.end:top');
    top.active = false;
    tap({ x: 0, y: 0 });
    expect(taken()).toBe('below.start:below below.end:below');
  });

  it('is passed on by a node that asks for it, or that never swallows', () => {
    const picky = pad('picky');
    const open = pad('open');
    open.swallowTouches = false;
    put(pad('ground'), open, picky);
    tap(picky);
    expect(taken()).toBe('picky.start:picky picky.end:picky');
    picky.on('touch-start', (e: TouchEvent) => e.passThrough());
    tap(picky);
    expect(taken()).toBe('picky.start:picky open.start:picky ground.start:picky picky.end:picky open.end:picky ground.end:picky');
  });

  it('rises to the parents until somebody stops it', () => {
    const child = pad('child');
    const parent = pad('parent', {}, [child]);
    put(parent);
    tap(child);
    expect(taken()).toBe('child.start:child parent.start:child child.end:child parent.end:child');
    child.on('touch-start', (e: TouchEvent) => e.stopPropagation());
    child.on('touch-end', (e: TouchEvent) => e.stopPropagation());
    tap(child);
    expect(taken()).toBe('child.start:child child.end:child');
  });

  it('follows one finger until that rests, touches nothing or comes anew', () => {
    const a = pad('a');
    put(a);
    const told = vi.fn();
    director.on('touch', told);
    touch('start', a, 1);
    touch('start', a, 2);
    touch('end', a, 2);
    expect([taken(), told.mock.calls.length]).toEqual(['a.start:a', 1]);
    director.off('touch', told);
    director.tick(0.3);
    touch('move', { x: 30, y: 0 }, 1);
    director.tick(0.3);
    touch('move', { x: 33, y: 0 }, 1);
    touch('start', a, 2);
    expect(taken()).toBe('a.move:a a.move:a');
    director.tick(0.3);
    touch('start', a, 2);
    touch('end', a, 1);
    expect(taken()).toBe('a.cancel:a a.start:a');
    touch('start', a, 2);
    touch('end', a, 2);
    expect(taken()).toBe('a.cancel:a a.start:a a.end:a');
    touch('start', { x: 300, y: 0 }, 1);
    touch('start', a, 2);
    touch('end', a, 2);
    expect(taken()).toBe('a.start:a a.end:a');
  });

  it('drops a node that dies or goes to sleep on the way, and ends when the app is hidden', () => {
    const [a, b] = [pad('a'), pad('b', { x: 200 })];
    put(a, b);
    touch('start', a);
    a.destroy();
    touch('end', { x: 0, y: 0 });
    touch('start', b);
    director.hide();
    expect(taken()).toBe('a.start:a b.start:b b.cancel:b');
  });

  it('misses what a mask hides and what a cover blocks', () => {
    const inner = pad('inner', { x: 60 });
    put(pad('ground', { x: 60 }), node('window', { size: [100, 100], comps: [comp(Mask)] }, [inner]));
    tap({ x: 80, y: 0 });
    expect(taken()).toBe('ground.start:ground ground.end:ground');
    put(node('cover', { size: [1280, 720], comps: [comp(BlockInput)] }));
    tap({ x: 80, y: 0 });
    expect(taken()).toBe('');
  });

  it('reaches a small node from beside it, the nearest of several, but not past a mask', () => {
    const small = (name: string, x: number) => pad(name, { size: [20, 20], x, leastTouch: 60 });
    const [left, right] = [small('left', -15), small('right', 15)];
    put(
      pad('ground', { size: [400, 400] }, [left, right]),
      node('window', { size: [20, 20], y: 100, comps: [comp(Mask)] }, [small('cut', 0)]),
    );
    const reached = ([x, y]: number[]) => {
      tap({ x, y });
      return taken().split('.')[0];
    };
    expect([[-44, 0], [-15, 29], [-1, 0], [1, 0], [24, 0], [15, 31], [0, 109], [0, 111]].map(reached)) // prettier-ignore
      .toEqual(['left', 'left', 'left', 'right', 'right', 'ground', 'cut', 'ground']);
  });
});

describe('button', () => {
  class Panel extends Button {
    opened: unknown[] = [];
    open(_event: unknown, data: unknown): void {
      this.opened.push(data);
    }
  }

  it('clicks when pressed and released on it, and runs its click records', () => {
    const made = node('b', { size: [100, 100], comps: [comp(Button, { transition: 'scale' })] });
    const panel = node('panel', { comps: [comp(Panel)] });
    put(made, panel);
    const button = made.getComponent(Button)!;
    button.clickEvents.push({ target: panel, component: 'Panel', handler: 'open', customEventData: 'x' });
    const clicks: unknown[] = [];
    made.on('click', b => clicks.push(b));
    tap(made);
    touch('start', made);
    director.tick(0.1);
    expect([made.scale, made.pressLook.scale]).toEqual([1, 0.93]);
    touch('end', { x: 300, y: 0 });
    director.tick(0.1);
    expect(made.pressLook.scale).toBe(1);
    button.interactable = false;
    tap(made);
    expect([clicks, panel.getComponent(Panel)!.opened]).toEqual([[button], ['x']]);
  });

  it('is not needed for a click on a plain node, and silences it while switched off', () => {
    const plain = node('plain', { size: [100, 100] });
    put(plain);
    let clicks = 0;
    plain.on('click', ({ node: clicked }) => (clicks += clicked === plain ? 1 : 0));
    tap(plain);
    expect(clicks).toBe(1);
    plain.addComponent(Button).enabled = false;
    tap(plain);
    expect(clicks).toBe(1);
  });
});
