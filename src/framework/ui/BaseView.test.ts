import { beforeEach, expect, it, vi } from 'vitest';
import { Button, comp, director, type Node, node, type Point, Toggle, type TouchEvent } from '../../engine';
import { tap, touch } from '../../engine/testing';
import { sdkconst } from '../sdkconst';
import { BaseComponent, BaseView, BaseWindow } from './BaseView';
import { dim, sheet } from './kit';
import { screenChanged } from './meant';
import { TestScreen } from './testing/testScreen';
import { UIStateType } from './UIEnum';
import { view } from './view';
import { switchButton } from './widgets/toggles';

let screen: TestScreen;
let opened: number;

class Dialog extends BaseWindow {
  override onOpenOver() {
    opened++;
  }
}

const dialog = view('dialog', Dialog, () => node('root', {}, [node('sheet')]));
const rest = () => {
  for (let i = 0; i < 10; i++) director.tick(0.1);
};

beforeEach(() => {
  screen = new TestScreen();
  opened = 0;
});

it('keeps a window that is opened again while it fades out', async () => {
  const name = screen.add(dialog, 'dialog');
  const shown = (await screen.open(name))!;
  rest();
  shown.getComponent(Dialog)!._clickToHide();
  director.tick(0.05);
  expect(shown.opacity).toBeLessThan(255);
  expect(await screen.open(name)).toBe(shown);
  rest();
  expect([sdkconst.uiManager.hasInView(name), shown.opacity, shown.getChildByName('sheet')!.scale, opened]).toEqual([true, 255, 1, 1]);
});

it('shows a kept window again in full, though it was closed in the middle of a movement or out of sight', async () => {
  const name = screen.add(dialog, 'dialog');
  const shown = (await screen.open(name))!;
  director.tick(0.05);
  shown.active = false;
  sdkconst.uiManager.hideByName(name);
  rest();
  expect(await screen.open(name)).toBe(shown);
  rest();
  expect([shown.activeInHierarchy, shown.opacity, opened]).toEqual([true, 255, 1]);
});

it('hears nothing and does nothing any more once it is closed', async () => {
  vi.useFakeTimers();
  screen.tick();
  const did = vi.fn();
  class Waiting extends BaseView {
    override addEvent(): void {
      super.addEvent();
      sdkconst.msgCenter.on(UIStateType.Close, this, did);
      sdkconst.timer.loop(100, this, did);
    }
  }
  class Widget extends BaseComponent {
    override onLoad(): void {
      sdkconst.msgCenter.on(UIStateType.Close, this, did);
    }
  }
  const widget = node('widget', { comps: [comp(Widget)] });
  director.canvas.addChild(widget);
  widget.destroy();
  const name = screen.add(Waiting);
  await screen.open(name);
  sdkconst.uiManager.hideByName(name);
  screen.tick(1);
  expect(did).not.toHaveBeenCalled();
  vi.useRealTimers();
});

it.each([
  ['a tap beside it', null],
  ['its button', 'closeBtn'],
])('closes by %s, but not by the second of two taps on what opened it, nor by one that misses a button', async (_way, button) => {
  vi.useFakeTimers();
  screen.tick();
  const tree = () => node('root', { size: [1280, 720] }, [dim(), sheet('sheet', { size: [600, 400] })]);
  const name = screen.add(view('sheeted', Dialog, tree), 'sheeted');
  const place = button ? (await screen.open(name))!.findChild(button)!.convertToWorldSpaceAR() : { x: 400, y: 0 };
  sdkconst.uiManager.hideByName(name);
  tap(place);
  await screen.open(name);
  // many older players take their time between two taps
  screen.tick(0.4);
  const isOpenAfterTap = (where: Point) => {
    tap(where);
    for (let i = 0; i < 10; i++) screen.tick();
    return sdkconst.uiManager.hasInView(name);
  };
  expect([place, { x: 0, y: 0 }, place].map(isOpenAfterTap)).toEqual([true, true, false]);
  vi.useRealTimers();
});

it('closes by its button as soon as the player can have seen it, though that moves while a wide window comes back', async () => {
  vi.useFakeTimers();
  const tree = () => node('root', { size: [1280, 720] }, [sheet('sheet', { size: [1200, 640] })]);
  const name = screen.add(view('wide', Dialog, tree), 'wide');
  await screen.open(name);
  sdkconst.uiManager.hideByName(name);
  const shown = (await screen.open(name))!;
  for (let i = 0; i < 14; i++) screen.tick(0.02);
  tap(shown.findChild('closeBtn')!);
  screen.tick(1);
  expect(sdkconst.uiManager.hasInView(name)).toBe(false);
  vi.useRealTimers();
});

it.each([
  ['closes by its button as soon as the one that lay over it has gone', 0.4, () => {}, [false, false]],
  ['stays when two quick taps close the one that lay over it', 0.3, () => {}, [true, false]],
  ['stays when a player who taps everything twice closes the one that lay over it', 0.4, screenChanged, [true, false]],
])('%s', async (_case, pause, happen, isOpen) => {
  vi.useFakeTimers();
  const tree = () => node('root', { size: [1280, 720] }, [dim(), sheet('sheet', { size: [600, 400] })]);
  const [below, above] = ['below', 'above'].map(name => screen.add(view(name, Dialog, tree), name));
  await screen.open(below);
  const place = (await screen.open(above))!.findChild('closeBtn')!.convertToWorldSpaceAR();
  const wait = (seconds: number) => {
    for (let passed = 0; passed < seconds - 0.01; passed += 0.05) screen.tick(0.05);
  };
  const tapTwice = (where: Point, between = () => {}) => {
    for (const next of [between, () => {}]) {
      tap(where);
      next();
      wait(pause);
    }
    wait(1);
  };
  wait(3);
  // a key that is needed twice tells nothing about him, unlike a button that has led somewhere
  tapTwice({ x: 0, y: 0 }, happen);
  tapTwice(place);
  expect([below, above].map(name => sdkconst.uiManager.hasInView(name))).toEqual(isOpen);
  vi.useRealTimers();
});

it.each([
  ['opens nothing by the second of two quick taps on a way out, but hears the third', 0.2, 1, [0, 0, 1]],
  ['opens nothing by the second tap on a way out for who taps everything twice, but hears the third', 0.5, 2, [0, 0, 1]],
  ['opens what lay below a window by the first tap after the one that closed it for a quick player', 0.4, 1, [0, 1, 2]],
])('%s', async (_case, pause, tapsBefore, expected) => {
  vi.useFakeTimers();
  const opened = vi.fn();
  class Hall extends BaseView {
    override addEvent(): void {
      super.addEvent();
      this.tap(this.node, opened);
    }
  }
  await screen.open(screen.add(Hall));
  const tapAfter = (seconds: number, x = 0) => {
    screen.tick(seconds);
    tap({ x, y: 0 });
    return opened.mock.calls.length;
  };
  for (let i = 0; i < tapsBefore; i++) tapAfter(pause, 400);
  const name = screen.add(
    view('page', Dialog, () => node('root', {}, [dim(), node('closeBtn', { size: [100, 100], comps: [comp(Button)] })])),
    'page',
  );
  (await screen.open(name))!.getComponent(Dialog)!._showTween = false;
  expect([3, pause, pause].map(seconds => tapAfter(seconds))).toEqual(expected);
  expect(sdkconst.uiManager.hasInView(name)).toBe(false);
  vi.useRealTimers();
});

it('hears a quick player who closes one popup after the other, each as soon as it has come, and goes on with what lay below', async () => {
  vi.useFakeTimers();
  const started = vi.fn();
  class Hall extends BaseWindow {
    override addEvent(): void {
      super.addEvent();
      this.spend(this.node.getChildByName('startBtn')!, started);
    }
  }
  const hall = () => node('root', {}, [node('startBtn', { size: [100, 100], y: -300 })]);
  const popup = () => node('root', { size: [1280, 720] }, [dim(), sheet('sheet', { size: [600, 400] })]);
  await screen.open(screen.add(view('hall', Hall, hall), 'hall'));
  const [first, second] = ['first', 'second'].map(name => screen.add(view(name, Dialog, popup), name));
  const place = (await screen.open(first))!.findChild('closeBtn')!.convertToWorldSpaceAR();
  screen.tick(3);
  tap(place);
  for (let i = 0; i < 5; i++) screen.tick(0.05);
  await screen.open(second);
  for (const next of [place, { x: 0, y: -300 }]) {
    for (let i = 0; i < 4; i++) screen.tick(next === place ? 0.04 : 0.1);
    tap(next);
  }
  expect([first, second].filter(name => sdkconst.uiManager.hasInView(name))).toEqual([]);
  expect(started).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it('sets a switch for who taps it twice, and sets it back for who taps it again later', async () => {
  vi.useFakeTimers();
  const name = screen.add(
    view('settings', Dialog, () => node('root', {}, [switchButton('music')])),
    'settings',
  );
  const music = (await screen.open(name))!.findChild('music')!;
  const isOnAfter = (seconds: number) => {
    screen.tick(seconds);
    tap(music);
    return music.getComponent(Toggle)!.isChecked;
  };
  expect([3, 0.2, 1].map(isOnAfter)).toEqual([true, true, false]);
  vi.useRealTimers();
});

it('spends nothing for a tap that was meant for what lay there before, nor for the second of two', async () => {
  vi.useFakeTimers();
  screen.tick();
  let spent = 0;
  class Shop extends BaseWindow {
    override addEvent(): void {
      super.addEvent();
      this.spend(this.node.getChildByName('buyBtn')!, () => spent++);
    }
  }
  const tree = () => node('root', {}, [node('buyBtn', { size: [100, 100] })]);
  const shop = (await screen.open(screen.add(view('shop', Shop, tree), 'shop')))!;
  const buyBtn = shop.getChildByName('buyBtn')!;
  const buyAfter = (seconds: number) => {
    screen.tick(seconds);
    tap(buyBtn);
    return spent;
  };
  // nobody has seen it so soon, but a quick player soon after
  expect([buyAfter(0.2), buyAfter(0.3)]).toEqual([0, 1]);
  expect([buyAfter(0.4), buyAfter(1)]).toEqual([1, 2]);

  const name = screen.add(
    view('covering', Dialog, () => node('root', {}, [dim()])),
    'covering',
  );
  const buyAfterClosing = async (place: Node | Point) => {
    await screen.open(name);
    screen.tick(5);
    for (const phase of ['start', 'cancel'] as const) touch(phase, place);
    sdkconst.uiManager.hideByName(name);
    return buyAfter(0.3);
  };
  expect([await buyAfterClosing({ x: 400, y: 0 }), await buyAfterClosing(buyBtn)]).toEqual([3, 3]);

  // a busy device tells late of a finger, which counts when it came down: after the change had been drawn, or before
  const buyLate = async (late: number) => {
    await screen.open(name);
    screen.tick(5);
    director.renderer = { render: () => vi.advanceTimersByTime(500) } as unknown as typeof director.renderer;
    sdkconst.uiManager.hideByName(name);
    director.tick(0.5);
    director.renderer = null;
    vi.advanceTimersByTime(400);
    const { x, y } = director.view.worldToFrame(buyBtn.convertToWorldSpaceAR({ x: 0, y: 0 }));
    for (const phase of ['start', 'end'] as const) director.dispatchTouch(phase, 0, x, y, late);
    return spent;
  };
  expect([await buyLate(100), await buyLate(600)]).toEqual([4, 4]);

  // the first of two may be a slow one
  screen.tick(5);
  touch('start', buyBtn);
  screen.tick(0.5);
  touch('end', buyBtn);
  expect([spent, buyAfter(0.2)]).toEqual([5, 5]);
  vi.useRealTimers();
});

/** A room whose way out costs the seat; `before` says how the button stands at first. */
async function openRoom(before: object) {
  vi.useFakeTimers();
  let spent = 0;
  class Room extends BaseWindow {
    override _showTween = false;
    override addEvent(): void {
      super.addEvent();
      this.spend(this.node.getChildByName('leaveBtn')!, () => spent++);
    }
  }
  const tree = () => node('root', {}, [node('leaveBtn', { size: [100, 100], ...before })]);
  const room = (await screen.open(screen.add(view('room', Room, tree), 'room')))!;
  const leaveAfter = (seconds: number) => {
    screen.tick(seconds);
    tap({ x: 0, y: 0 });
    return spent;
  };
  return { leaveBtn: room.getChildByName('leaveBtn')!, leaveAfter };
}

it('spends nothing for the first two taps of who taps on and on since the screen changed, but hears the third', async () => {
  const { leaveAfter } = await openRoom({});
  expect([leaveAfter(0.1), leaveAfter(0.35), leaveAfter(0.3)]).toEqual([0, 0, 1]);
  vi.useRealTimers();
});

it.each<[string, number[], (leaveBtn: Node) => void]>([
  ['for what the first has brought, but hears the third', [1, 2], screenChanged],
  [
    'on a button whose place another has taken, nor for the third',
    [1, 1],
    leaveBtn => [false, true].forEach(active => (leaveBtn.active = active)),
  ],
])('spends nothing for the second of two slow taps %s', async (_case, spent, happen) => {
  const { leaveBtn, leaveAfter } = await openRoom({});
  leaveAfter(5);
  screen.tick(0.1);
  happen(leaveBtn);
  expect([leaveAfter(0.35), leaveAfter(0.3)]).toEqual(spent);
  vi.useRealTimers();
});

it.each<[string, object]>([
  ['come', { active: false }],
  ['moved', { x: 300 }],
])('spends nothing on a part that has just %s to where the finger falls', async (_case, before) => {
  const { leaveBtn, leaveAfter } = await openRoom(before);
  screen.tick(5);
  Object.assign(leaveBtn, { active: true, x: 0 });
  screen.tick(0.01);
  expect([leaveAfter(0.1), leaveAfter(0.3), leaveAfter(0.3)]).toEqual([0, 0, 1]);
  vi.useRealTimers();
});

it('takes the tap of a quick player who knows where a part fades in as soon as that can be made out', async () => {
  const { leaveBtn, leaveAfter } = await openRoom({ opacity: 0 });
  const early = [leaveAfter(0.3), leaveAfter(0.3)];
  leaveBtn.opacity = 80;
  expect([...early, leaveAfter(0.1)]).toEqual([0, 0, 1]);
  vi.useRealTimers();
});

it('lets a tap count that a sign has let through, and one that follows as soon as the sign has gone', async () => {
  vi.useFakeTimers();
  let spent = 0;
  class Shop extends BaseWindow {
    override addEvent(): void {
      super.addEvent();
      this.spend(this.node.getChildByName('buyBtn')!, () => spent++);
    }
  }
  class Sign extends BaseView {
    override addEvent(): void {
      super.addEvent();
      this.onPart(this.node, 'touch-start', (touch: TouchEvent) => {
        this.hide();
        touch.passThrough();
      });
    }
  }
  const tree = () => node('root', {}, [node('buyBtn', { size: [100, 100] })]);
  await screen.open(screen.add(view('shop', Shop, tree), 'shop'));
  const sign = screen.add(
    view('sign', Sign, () => node('root', { size: [400, 400] })),
    'sign',
  );
  for (const isClosedBefore of [false, true]) {
    await screen.open(sign);
    for (const seconds of [0.1, 5]) screen.tick(seconds);
    if (isClosedBefore) sdkconst.uiManager.hideByName(sign);
    tap({ x: 0, y: 0 });
  }
  expect([spent, sdkconst.uiManager.hasInView(sign)]).toEqual([2, false]);
  vi.useRealTimers();
});
