import { beforeEach, describe, expect, it } from 'vitest';
import { director } from '../core/director';
import type { Node } from '../core/Node';
import { comp, node } from '../core/prefab';
import { advance, resetScene, tap, touch } from '../testing';
import { Button } from './Button';
import { ScrollView } from './ScrollView';

let events: string[];
let view: ScrollView;
let content: Node;

/** A window of 200 by 100 over content of `width` by `height` with one button in its upper left corner. */
function build(settings: Partial<ScrollView>, width: number, height: number): void {
  content = node('content', { size: [width, height] }, [
    node('cell', { x: -width / 2 + 25, y: height / 2 - 25, size: [50, 50], comps: [comp(Button)] }),
  ]);
  const list = node('list', { size: [200, 100], comps: [comp(ScrollView, { ...settings, content })] }, [content]);
  view = list.getComponent(ScrollView)!;
  director.canvas.addChild(list);
  for (const type of ['scroll-began', 'touch-up', 'scroll-ended', 'bounce-left', 'bounce-right', 'bounce-top', 'bounce-bottom']) {
    list.on(type, () => events.push(type));
  }
  content.children[0].on('click', () => events.push('click'));
}

/** Moves a finger by steps of one frame each. */
function swipe(dx: number, dy: number, steps: number, from = { x: -80, y: 30 }): void {
  touch('start', from);
  for (let i = 1; i <= steps; i++) {
    touch('move', { x: from.x + (dx * i) / steps, y: from.y + (dy * i) / steps });
    advance();
  }
  touch('end', { x: from.x + dx, y: from.y + dy });
}

beforeEach(() => {
  resetScene();
  events = [];
});

describe('scroll view', () => {
  it('starts at the top left, follows the finger, rolls out and comes to rest inside', () => {
    build({}, 200, 1000);
    expect(view.getScrollOffset()).toEqual({ x: 0, y: 0 });
    swipe(0, 60, 6);
    const released = view.getScrollOffset().y;
    expect(released).toBeGreaterThan(40);
    advance(3);
    expect(view.getScrollOffset().y).toBeGreaterThan(released + 50);
    expect(view.getScrollOffset().x).toBe(0);
    expect(events).toEqual(['scroll-began', 'touch-up', 'scroll-ended']);
  });

  it('tells a pull beyond its edge in order, and finds back even in one long frame', () => {
    build({ horizontal: true, vertical: false }, 600, 100);
    swipe(90, 0, 5);
    expect(view.getScrollOffset().x).toBeLessThan(-20);
    director.tick(30);
    expect(view.getScrollOffset().x).toBeCloseTo(0);
    expect(events).toEqual(['scroll-began', 'touch-up', 'bounce-left', 'scroll-ended']);
    events = [];
    view.scrollToOffset({ x: Infinity, y: 0 });
    expect(view.getScrollOffset().x).toBe(400);
    swipe(-150, 0, 3, { x: 50, y: 0 });
    advance(3);
    expect([view.getScrollOffset().x, events.includes('bounce-right')]).toEqual([expect.closeTo(400), true]);
  });

  it('stays inside without elasticity', () => {
    build({ elastic: false }, 200, 150);
    swipe(0, -80, 4);
    expect(view.getScrollOffset().y).toBeCloseTo(0);
    swipe(0, 80, 4);
    advance(1);
    expect(view.getScrollOffset().y).toBeCloseTo(50);
  });

  it('leaves a press to the child and takes it back when it becomes a drag', () => {
    build({}, 200, 400);
    tap(content.children[0]);
    expect(events.filter(e => e === 'click').length).toBe(1);
    swipe(0, 40, 4);
    // Across its way nothing scrolls, so the button keeps the touch.
    view.scrollToTop();
    swipe(20, 2, 2, { x: -90, y: 30 });
    expect(events.filter(e => e === 'click').length).toBe(2);
  });

  it('glides to an offset, and keeps it when the content grows', () => {
    build({}, 200, 400);
    view.scrollToOffset({ x: 0, y: Infinity }, 0.5);
    advance(0.25);
    expect(view.getScrollOffset().y).toBeLessThan(300);
    advance(0.3);
    expect([view.getScrollOffset().y, events]).toEqual([300, ['scroll-ended']]);
    content.height = 1000;
    expect(view.getScrollOffset().y).toBe(300);
    content.height = 50;
    expect(view.getScrollOffset().y).toBe(0);
  });
});
