import { beforeEach, describe, expect, it } from 'vitest';
import { director } from '../core/director';
import { Node } from '../core/Node';
import { advance, resetScene } from '../testing';
import { bezierTo, callFunc, delayTime, fadeTo, moveBy, moveTo, repeat, repeatForever, scaleTo, sequence, spawn } from './Action';
import { actionManager } from './ActionManager';
import { easeOut, easing } from './easing';
import { tween } from './tween';

let node: Node;
let log: string[];
const note = (text: string) => callFunc(() => void log.push(text));

beforeEach(() => {
  resetScene();
  log = [];
  node = new Node('n');
  director.canvas.addChild(node);
});

describe('actions', () => {
  it('run one after another and side by side, to the exact end', () => {
    node.runAction(sequence(spawn(moveTo(0.2, 10, 20), scaleTo(0.4, 2)), note('there'), moveBy(0.1, -5, 0), note('back')));
    advance(0.2);
    expect([node.x, node.y, node.scale]).toEqual([10, 20, expect.closeTo(1.5)]);
    advance(0.2);
    expect([node.scale, log]).toEqual([2, ['there']]);
    // One long frame finishes all that was due.
    director.tick(100);
    expect([node.x, log, actionManager.size]).toEqual([5, ['there', 'back'], 0]);
  });

  it('of no length take effect in the next frame, without NaN', () => {
    node.runAction(sequence(moveTo(0, 7, 8), fadeTo(0, 76.5), note('done')));
    director.tick(0);
    expect([node.x, node.y, node.opacity, log]).toEqual([7, 8, 76.5, ['done']]);
  });

  it('repeat, also without any length', () => {
    node.runAction(repeat(sequence(moveBy(0.1, 1, 0), note('r')), 3));
    node.runAction(repeatForever(note('e')));
    advance(0.3, 0.05);
    expect([node.x, log.filter(l => l === 'r').length]).toEqual([expect.closeTo(3), 3]);
    expect(log.filter(l => l === 'e').length).toBe(6);
    node.stopAllActions();
    expect(actionManager.size).toBe(0);
  });

  it('stop, also from inside a step of their own', () => {
    node.runAction(sequence(delayTime(0.5), note('late')));
    node.runAction(
      sequence(
        callFunc(() => node.stopAllActions()),
        note('never'),
      ),
    );
    advance(1);
    expect(log).toEqual([]);
  });

  it('wait with their node and end with it', () => {
    node.runAction(sequence(delayTime(0.5), note('late')));
    node.active = false;
    advance(1);
    expect(log).toEqual([]);
    node.active = true;
    advance(0.3);
    node.destroy();
    advance(1);
    expect([log, actionManager.size]).toEqual([[], 0]);
  });

  it('follow a curve through two control points', () => {
    node.runAction(bezierTo(1, { x: 0, y: 100 }, { x: 100, y: 100 }, { x: 100, y: 0 }));
    advance(0.5);
    expect([node.x, node.y]).toEqual([expect.closeTo(50), expect.closeTo(75)]);
  });
});

describe('tween', () => {
  it('moves number fields of any object, eased, and can be stopped with the node', () => {
    const bar = { progress: 0 };
    tween(bar)
      .to(1, { progress: 1 }, { easing: t => 1 - (1 - t) ** 8 })
      .start();
    tween(node).by(0.1, { x: 5 }).delay(0.1).set({ name: 'set' }).repeat(2).start();
    advance(0.5);
    expect([bar.progress, node.x, node.name]).toEqual([expect.closeTo(1 - 0.5 ** 8), expect.closeTo(10), 'set']);
    const endless = tween(node).by(0.1, { y: 1 }).repeatForever().start();
    advance(0.2);
    node.stopAllActions();
    advance(0.2);
    expect(node.y).toBeCloseTo(2);
    endless.start().stop();
    advance(0.2);
    expect(node.y).toBeCloseTo(2);
  });
});

describe('easing', () => {
  it('begins at 0, ends at 1, and slows or swings as its name says', () => {
    for (const [name, ease] of Object.entries(easing)) {
      expect([name, ease(0), ease(1)]).toEqual([name, expect.closeTo(0), expect.closeTo(1)]);
    }
    const values = [easing.sineOut(0.5), easing.cubicOut(0.5), easing.backOut(0.6), easing.elasticInOut(0.5), easeOut(10)(0.5)];
    expect(values).toEqual([0.7071, 0.875, 1.0994, 0.5, 0.933].map(v => expect.closeTo(v, 2)));
  });
});
