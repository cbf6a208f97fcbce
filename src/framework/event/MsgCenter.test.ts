import { beforeEach, describe, expect, it, vi } from 'vitest';
import { EventDispatcher } from './EventDispatcher';
import { MsgCenter } from './MsgCenter';

/** Its events are the test's own. */
let bus: {
  [K in keyof MsgCenter]: (...args: any[]) => boolean;
};
let calls: unknown[][];
const note = (...args: unknown[]) => void calls.push(args);

beforeEach(() => {
  bus = new MsgCenter() as unknown as typeof bus;
  calls = [];
});

describe('payloads', () => {
  it.each([
    ['a list is spread', [1, 2], [1, 2]],
    ['a list in a list stays whole', [[1, 2]], [[1, 2]]],
    ['0 is a payload', 0, [0]],
    ['null is none', null, []],
    ['undefined is none', undefined, []],
  ])('%s', (_, payload, args) => {
    bus.on(8010, {}, note);
    expect(bus.notify('8010', payload)).toBe(true);
    expect(calls).toEqual([args]);
  });

  it('follow the bound arguments, on the caller', () => {
    const caller = { got: [] as unknown[] };
    new EventDispatcher()
      .on(
        'a',
        caller,
        function (this: typeof caller, ...args: unknown[]) {
          this.got = args;
        },
        ['bound'],
      )
      .event('a', 5);
    expect(caller.got).toEqual(['bound', 5]);
  });
});

describe('listeners', () => {
  it('are held once for each caller and function', () => {
    const [a, b] = [{}, {}];
    bus.on('e', a, note);
    bus.on('e', a, note);
    bus.on('e', b, note);
    bus.notify('e');
    expect(calls).toHaveLength(2);
    bus.off('e', null, note);
    expect(bus.notify('e')).toBe(false);
  });

  it('for one event only leave the lasting ones', () => {
    const caller = {};
    bus.on('e', caller, note);
    bus.once('e', caller, note);
    for (const payload of [1, 2]) bus.notify('e', payload);
    expect(calls).toEqual([[1], [1], [2]]);
  });

  it('go all at once, of one type or of every', () => {
    const dispatcher = new EventDispatcher();
    for (const type of ['a', 8010, 'c']) dispatcher.on(type, {}, note);
    dispatcher.offAll('8010');
    expect(['a', 8010, 'c'].map(type => dispatcher.hasListener(type))).toEqual([true, false, true]);
    dispatcher.offAll();
    expect(['a', 'c'].map(type => dispatcher.event(type))).toEqual([false, false]);
  });

  it('may come and go while an event is told', () => {
    const order: string[] = [];
    const late = () => order.push('late');
    const victim = () => order.push('victim');
    const self = () => {
      order.push('self');
      bus.off('e', self, self);
      bus.off('e', victim, victim);
      bus.on('e', late, late);
    };
    bus.on('e', self, self);
    bus.on('e', victim, victim);
    bus.on('e', {}, () => order.push('last'));
    bus.notify('e');
    expect(order).toEqual(['self', 'last']);
    bus.notify('e');
    expect(order).toEqual(['self', 'last', 'last', 'late']);
  });

  it('may exchange themselves for one that hears the next event only', () => {
    const first = () => {
      bus.off('e', first, first);
      bus.once('next', {}, note);
    };
    bus.on('e', first, first);
    bus.notify('e');
    bus.notify('next', 1);
    expect(calls).toEqual([[1]]);
  });

  it('stay in order when an event is told within itself', () => {
    const order: string[] = [];
    bus.once('e', {}, () => {
      order.push('once');
      bus.notify('e');
    });
    bus.on('e', {}, () => order.push('second'));
    bus.notify('e');
    expect(order).toEqual(['once', 'second', 'second']);
  });

  it('go together with their caller', () => {
    const [view, other] = [{}, {}];
    bus.on('a', view, note);
    bus.on('b', view, note);
    bus.on('b', other, note);
    bus.offAll(view);
    expect([bus.notify('a'), bus.notify('b')]).toEqual([false, true]);
    expect(calls).toHaveLength(1);
  });

  it('that fail leave the bus usable', () => {
    let fails = true;
    bus.on('e', {}, () => {
      if (fails) throw new Error('listener');
    });
    bus.on('e', {}, note);
    expect(() => bus.notify('e')).toThrow('listener');
    fails = false;
    bus.notify('e');
    expect(calls).toHaveLength(1);
  });
});

describe('a held event', () => {
  it('is told once, with the latest payload', () => {
    bus.on('e', {}, note);
    bus.pause('e');
    bus.notify('e', 1);
    bus.notify('e', 2);
    expect(calls).toEqual([]);
    bus.resume('e');
    expect(calls).toEqual([[2]]);
  });

  it('is not told when nothing came or nobody listened', () => {
    bus.pause('e');
    bus.notify('e', 1);
    bus.on('e', {}, note);
    bus.resume('e');
    bus.pause('e');
    bus.resume('e');
    expect(calls).toEqual([]);
  });

  it('warns of holds that cross', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    bus.pause('e');
    bus.pause('e');
    bus.resume('e');
    bus.resume('e');
    expect(warn).toHaveBeenCalledExactlyOnceWith('重复pause type = e');
    expect(error).toHaveBeenCalledExactlyOnceWith('重复resume type = e');
    vi.restoreAllMocks();
  });
});
