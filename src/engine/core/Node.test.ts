/*
 * Runs node trees through the real director and checks which hooks, calls and events come, and in
 * what order. Components made from `Recorder` append to the shared `calls` log, and `taken`
 * returns and empties it, so each expectation covers just what happened since the last one.
 * `advance` and `director.tick` move time on; hooks other than `start` come at once, inside the
 * call that changes the tree.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { advance, resetScene } from '../testing';
import { Component } from './Component';
import { director } from './director';
import { Node } from './Node';
import { comp, node } from './prefab';

const calls: string[] = [];

/** Notes every hook with its node's name. */
class Recorder extends Component {
  tag = '';
  private note(hook: string): void {
    // The tag tells apart two recorders on the same node; an empty one falls back to the node's
    // name.
    calls.push(`${this.tag || this.node.name}.${hook}`);
  }
  override onPreload(): void {
    this.note('preload');
  }
  override onLoad(): void {
    this.note('load');
  }
  override start(): void {
    this.note('start');
  }
  override onEnable(): void {
    this.note('enable');
  }
  override onDisable(): void {
    this.note('disable');
  }
  override onDestroy(): void {
    this.note('destroy');
  }
}
class Early extends Recorder {
  static override executionOrder = -1000;
}

const taken = (): string => calls.splice(0).join(' ');

beforeEach(() => {
  resetScene();
  // Emptied in place, because the recorders and `taken` share this one array.
  calls.length = 0;
});
afterEach(() => vi.restoreAllMocks());

describe('life of components', () => {
  it('loads and enables before addComponent returns, and sees its settings', () => {
    const made = new Node('a');
    director.canvas.addChild(made);
    // The tag already shows in the preload entry, which proves that settings are applied before
    // the first hook.
    made.addComponent(Recorder, { tag: 'x' });
    expect(taken()).toBe('x.preload x.load x.enable');
    advance();
    expect(taken()).toBe('x.start');
  });

  it('wakes a subtree phase by phase, parents first, lower order before', () => {
    const tree = node('a', { comps: [comp(Recorder)] }, [
      node('b', { comps: [comp(Recorder), comp(Early, { tag: 'early' })] }),
      node('c', { active: false, comps: [comp(Recorder)] }),
    ]);
    // The tree has no active parent yet, so nothing wakes.
    expect(taken()).toBe('');
    director.canvas.addChild(tree);
    // Order counts across the whole subtree: `early` sits on the child b and still precedes its
    // parent a in each phase. The inactive c is left out.
    expect(taken()).toBe('early.preload a.preload b.preload early.load a.load b.load early.enable a.enable b.enable');
    tree.getChildByName('c')!.active = true;
    expect(taken()).toBe('c.preload c.load c.enable');
  });

  it('follows activity, parents and pools without loading again, and destroys last', () => {
    const tree = node('a', {}, [node('b', { comps: [comp(Recorder)] })]);
    director.canvas.addChild(tree);
    // Discards the hooks of the first load.
    taken();
    tree.active = false;
    tree.active = true;
    tree.removeFromParent();
    director.canvas.addChild(tree);
    expect(taken()).toBe('b.disable b.enable b.disable b.enable');
    const other = new Node('other');
    director.canvas.addChild(other);
    // Moving straight from one active parent to another is silent, unlike the removal and return
    // above.
    other.addChild(tree);
    expect(taken()).toBe('');
    const child = tree.children[0];
    tree.destroy();
    tree.destroy();
    expect(taken()).toBe('b.disable b.destroy');
    expect([child.isValid, child.components[0].isValid, other.children.length]).toEqual([false, false, 0]);
  });

  it('skips the rest of the phases for what is switched off or destroyed on the way', () => {
    class Killer extends Component {
      override onLoad(): void {
        // Runs in the load phase, when both children have had their preload but not yet their
        // load.
        this.node.getChildByName('dies')!.destroy();
        this.node.getChildByName('sleeps')!.active = false;
      }
    }
    const sleeps = node('sleeps', { comps: [comp(Recorder)] });
    director.canvas.addChild(node('a', { comps: [comp(Killer)] }, [node('dies', { comps: [comp(Recorder)] }), sleeps]));
    // The destroyed node was never loaded or enabled, and hears neither disable nor destroy.
    expect(taken()).toBe('dies.preload sleeps.preload');
    sleeps.active = true;
    // Preload comes a second time, because the first waking was cut short before load.
    expect(taken()).toBe('sleeps.preload sleeps.load sleeps.enable');
  });

  it('reports what a component throws and goes on with the others', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    class Faulty extends Component {
      override onLoad(): void {
        throw new Error('no luck');
      }
      override update(): void {
        throw new Error('again');
      }
    }
    director.canvas.addChild(node('a', { comps: [comp(Faulty), comp(Recorder)] }));
    advance(0.1);
    expect(taken()).toBe('a.preload a.load a.enable a.start');
    expect(error.mock.calls.map(c => c[0])).toEqual(["Faulty.onLoad on node 'a' failed:", "Faulty.update on node 'a' failed:"]);
  });
});

describe('scheduled calls', () => {
  it('come in the frame they are due, wait while disabled and end with the component', () => {
    const component = node('a', { comps: [comp(Component)] }).getComponent(Component)!;
    director.canvas.addChild(component.node);
    const due: string[] = [];
    advance(0.1);
    component.scheduleOnce(() => {
      due.push('next');
      // Armed while a tick runs, so that frame doesn't count and the call comes in the following
      // one.
      component.scheduleOnce(() => due.push('after next'));
    });
    // Three calls in all: the next one and two repeats.
    component.schedule(() => due.push('second'), 1, 2);
    expect(due).toEqual([]);
    advance();
    expect(due).toEqual(['next']);
    advance(1);
    expect(due).toEqual(['next', 'after next', 'second']);
    // The scheduler skips entries of a disabled owner, so their waits stand still during these
    // five seconds.
    component.node.active = false;
    advance(5);
    component.node.active = true;
    // One long frame: one call, not a burst.
    director.tick(10);
    // With a wait of about 1, ten seconds leave about -9; the remainder by the interval puts the
    // next call at most one second ahead.
    expect(due.length).toBe(4);
    advance(3);
    // Three seconds have room for more calls, but only one repeat was left.
    expect(due.length).toBe(5);
    component.schedule(() => due.push('never'));
    component.node.destroy();
    advance(1);
    expect(due.length).toBe(5);
  });
});

describe('node tree', () => {
  it('finds nodes by name, by path and from the last child backwards', () => {
    const root = node('root', {}, [node('a', {}, [node('x', { x: 1 })]), node('b', {}, [node('x', { x: 2 })])]);
    // Looks at direct children only; both nodes named x lie one level deeper.
    expect(root.getChildByName('x')).toBeNull();
    expect(root.getChildByPath('a/x')!.x).toBe(1);
    // The missing y gives null, which is carried through the rest of the path.
    expect(root.getChildByPath('a/y/z')).toBeNull();
    // The search starts at b, the last child, and so meets its x first.
    expect(root.findChild('x')!.x).toBe(2);
  });

  it('converts between spaces through turned, mirrored and skewed parents', () => {
    const inner = node('inner', { x: 10, y: 0, skew: [45, 0] });
    const outer = node('outer', { x: 100, y: 50, angle: 90, scale: [-2, 1] }, [inner]);
    // The outer position is added last: (-4 + 100, -28 + 50) gives (96, 22).
    const world = inner.convertToWorldSpaceAR({ x: 0, y: 4 });
    // skew: (4, 4); placed: (14, 4); mirrored: (-28, 4); turned: (-4, -28)
    expect([world.x, world.y]).toEqual([expect.closeTo(96), expect.closeTo(22)]);
    const back = inner.convertToNodeSpaceAR(world);
    expect([back.x, back.y]).toEqual([expect.closeTo(0), expect.closeTo(4)]);
    // A zero scale has no inverse; the conversion then gives the origin instead of NaN or
    // infinity.
    outer.scale = 0;
    expect(inner.convertToNodeSpaceAR({ x: 5, y: 5 })).toEqual({ x: 0, y: 0 });
  });

  it('keeps draw order apart from sibling order', () => {
    const root = node('root', {}, [node('a', { zIndex: 1 }), node('b'), node('c')]);
    const order = (nodes: readonly Node[]): string => nodes.map(n => n.name).join('');
    expect([order(root.children), order(root.childrenInDrawOrder)]).toEqual(['abc', 'bca']);
    // Draw order is cached, so this also checks that a move renews it: c and b share zIndex 0 and
    // follow their new sibling order, while a stays in front.
    root.getChildByName('c')!.setSiblingIndex(0);
    expect([order(root.children), order(root.childrenInDrawOrder)]).toEqual(['cab', 'cba']);
    expect(() => root.children[0].addChild(root)).toThrow(/inside itself/);
  });
});

describe('node events', () => {
  it('survive listeners that throw, leave or add others', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const a = new Node('a');
    const heard: string[] = [];
    const late = (): void => void heard.push('late');
    a.on('x', () => {
      // `gone` is declared further down, which works because this body first runs at the emit. The
      // running emit still holds its entry but finds it flagged.
      a.off('x', gone);
      // Not in the array of the first emit, so first heard in the second, where this repeated
      // subscription is ignored.
      a.on('x', late);
      throw new Error('oops');
    });
    const gone = (): void => void heard.push('gone');
    a.on('x', gone);
    a.once('x', () => heard.push('once'));
    a.emit('x');
    a.emit('x');
    expect(heard).toEqual(['once', 'late']);
    // The throwing listener stays subscribed and is reported once per emit.
    expect(error).toHaveBeenCalledTimes(2);
  });
});
