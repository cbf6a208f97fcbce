import { beforeEach, describe, expect, it, vi } from 'vitest';
import { comp, director, node, prefab } from '../../engine';
import { sdkconst } from '../sdkconst';
import { BaseScene, BaseView } from './BaseView';
import { text } from './kit';
import { QuietMoment } from './QuietMoment';
import { TestScreen } from './testing/testScreen';
import { UILayerType, UIStateType, ZORV_COMMON_UI } from './UIEnum';
import { UIHelper } from './UIHelper';
import { alive } from './view';

let screen: TestScreen;
let calls: string[];

/** Writes down what happens to it. */
class Traced extends BaseView {
  override onLoad() {
    calls.push(`load ${this._data}`);
  }
  override onEnable() {
    super.onEnable();
    calls.push(`enable ${this._data}`);
  }
  override onDisable() {
    super.onDisable();
    calls.push('disable');
  }
  override onDestroy() {
    calls.push('destroy');
  }
  override _updateUIData() {
    calls.push(`update ${this._data}`);
  }
}

class Unpooled extends Traced {
  override get usePool() {
    return false;
  }
}

class Hall extends BaseScene {
  override onDestroy() {
    calls.push(`hall ends before ${sdkconst.sceneManager.getCurSceneData()?.getName()}`);
  }
  override get usePool() {
    return false;
  }
}

class Login extends BaseScene {}

class Table extends BaseScene {
  override isGameScene() {
    return true;
  }
}

beforeEach(() => {
  screen = new TestScreen();
  calls = [];
});

describe('view manager', () => {
  it('gives a shown view new data instead of opening it twice, and reuses its node after a close', async () => {
    const name = screen.add(Traced);
    const first = await screen.open(name, { data: 'a' });
    await screen.open(name, { data: 'b' });
    sdkconst.uiManager.hideByName(name);
    expect(sdkconst.uiManager.getNodeByName(name)).toBeNull();
    expect(await screen.open(name, { data: 'c' })).toBe(first);
    expect(calls).toEqual(['load a', 'enable a', 'update b', 'disable', 'enable c']);
    expect(screen.told).toEqual([`open ${name}`, `close ${name}`, `open ${name}`]);
  });

  it('destroys a view that wants no pool, and copes with nodes taken out of a pool', async () => {
    const unpooled = screen.add(Unpooled);
    await screen.open(unpooled);
    sdkconst.uiManager.hideByName(unpooled);
    expect(calls.slice(-2)).toEqual(['disable', 'destroy']);

    const pooled = screen.add(Traced);
    const first = await screen.open(pooled);
    sdkconst.uiManager.hideByName(pooled);
    for (const pool of sdkconst.uiManager.getNodePoolDic().values()) for (const kept of pool) kept.destroy();
    const second = await screen.open(pooled);
    expect(second?.isValid && second !== first).toBe(true);
  });

  it.each([
    ['closed', (name: string) => sdkconst.uiManager.hideByName(name), null],
    ['given up with all others', () => sdkconst.uiManager.closeWaitListView(), null],
    ['failing', () => {}, new Error('no network')],
  ])('never shows a view that was %s while it loaded', async (_how, act, error) => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const name = screen.add(Traced);
    const finishCb = vi.fn();
    screen.slow = true;
    await screen.open(name, { finishCb });
    expect([!!sdkconst.uiManager.getUIDataByName(name), sdkconst.uiManager.hasInView(name)]).toEqual([true, false]);
    act(name);
    await screen.arrive(error);
    expect([sdkconst.uiManager.getUIDataByName(name), calls, screen.told]).toEqual([null, [], []]);
    expect(finishCb.mock.calls).toEqual([[expect.any(Error)]]);
    screen.slow = false;
    expect(await screen.open(name)).not.toBeNull();
    log.mockRestore();
  });

  it('covers the screen while a view loads, and while others have something to wait for', async () => {
    const [cover, name] = [screen.add(BaseView, 'loadingView'), screen.add(Traced)];
    await screen.open(cover, { notUseLoading: true });
    sdkconst.uiManager.hideByName(cover);
    const seen: boolean[] = [];
    const look = () => seen.push(sdkconst.uiManager.getUIDataByName(cover) !== null);
    screen.slow = true;
    await screen.open(name);
    look();
    await screen.arrive();
    look();
    UIHelper.showLoading({ type: 1 });
    look();
    UIHelper.hideLoading();
    look();
    expect(seen).toEqual([true, false, true, false]);
  });

  it('fills the screen with what is made for the whole of it, and brings no view without the files it needs', async () => {
    const name = screen.add(
      prefab('wide', () => node('wide', { size: [1280, 720], comps: [comp(Traced)] })),
      'wide',
    );
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    expect(await screen.open(name, { depsList: ['missing.png'] })).toBeNull();
    log.mockRestore();
    const view = (await screen.open(name))!;
    const widths = [2340, 1280].map(width => {
      director.view.resize(width, width === 1280 ? 720 : 1080, 1);
      return view.width;
    });
    expect(widths).toEqual([1560, 1280]);
  });

  it('leaves a toast to be read, and what is asked only once, when a window closes all others', async () => {
    class Toast extends BaseView {
      override get layerIndex() {
        return UILayerType.Toast;
      }
    }
    class Result extends BaseView {
      override get isCloseOtherView() {
        return true;
      }
    }
    class Call extends BaseView {
      override get isAskedOnce() {
        return true;
      }
    }
    const [toast, call, plain, result] = [Toast, Call, Traced, Result].map(view => screen.add(view));
    for (const name of [toast, call, plain, result]) await screen.open(name);
    expect([toast, call, plain, result].filter(name => sdkconst.uiManager.hasInView(name))).toEqual([toast, call, result]);
  });

  it('takes a scene for opening until it is there: it may ask for a window as it comes', async () => {
    const isOpening: boolean[] = [];
    const note = () => void isOpening.push(sdkconst.uiManager.isOpening);
    class Coming extends BaseScene {
      override onEnable = note;
    }
    await screen.open(screen.add(Coming));
    note();
    expect(isOpening).toEqual([true, false]);
  });

  it('lets windows that come by themselves wait for the player, and for each other', async () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const [shop, notice, present] = ['shop', 'notice', 'present'].map(name => screen.add(Traced, name)) as [string, string, string];
    await screen.open(shop);
    const opened: string[] = [];
    const come = (name: string) =>
      new QuietMoment().wait(() => {
        opened.push(name);
        sdkconst.uiManager.showInRootAsync({ name, notUseLoading: true });
      });
    screen.slow = true;
    come(notice);
    come(present);
    expect(opened).toEqual([]);
    sdkconst.uiManager.hideByName(shop);
    await screen.arrive();
    screen.tick(0.3);
    expect(opened).toEqual([notice]);
    sdkconst.uiManager.hideByName(notice);
    expect(opened).toEqual([notice, present]);
    vi.useRealTimers();
  });

  it('knows whether the player has touched a scene since it came', async () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const touch = (pause = 0.1) => {
      screen.tick(pause);
      sdkconst.uiManager.taps.touched({ x: 0, y: 0 }, 0);
      screen.tick();
      return sdkconst.uiManager.isTouched;
    };
    const before = touch();
    await screen.open(screen.add(Hall));
    // the second of two taps on what has led to the scene isn't one on the scene
    expect([before, sdkconst.uiManager.isTouched, touch(), touch(1)]).toEqual([true, false, false, true]);
    vi.useRealTimers();
  });

  it('answers both callers when a view is asked for again while it loads', async () => {
    const name = screen.add(Traced);
    const [first, second] = [vi.fn(), vi.fn()];
    screen.slow = true;
    await screen.open(name, { data: 'old', finishCb: first });
    await screen.open(name, { data: 'new', finishCb: second });
    await screen.arrive();
    expect(calls).toEqual(['load new', 'enable new']);
    expect([first.mock.calls, second.mock.calls]).toEqual([[[null]], [[null]]]);
  });

  it('lets a view close itself while it is being shown', async () => {
    class Shy extends Traced {
      override onEnable() {
        super.onEnable();
        this.hide();
      }
    }
    const name = screen.add(Shy);
    expect(await screen.open(name)).toBeNull();
    expect([sdkconst.uiManager.hasInView(name), screen.told]).toEqual([false, [`close ${name}`]]);
    expect(calls).toEqual(['load undefined', 'enable undefined', 'disable']);
  });

  it('changes scenes though a view or a listener fails', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    class Broken extends BaseView {
      override setData() {
        throw new Error('bad data');
      }
    }
    const [hall, table, broken, cover] = [screen.add(Hall), screen.add(Table), screen.add(Broken), screen.add(BaseView, 'loadingView')];
    await screen.open(cover, { notUseLoading: true });
    sdkconst.uiManager.hideByName(cover);
    await screen.open(hall);
    const finishCb = vi.fn();
    expect(await screen.open(broken, { finishCb })).toBeNull();
    expect([finishCb.mock.calls, sdkconst.uiManager.getUIDataByName(cover)]).toEqual([[[expect.any(Error)]], null]);
    sdkconst.msgCenter.on(UIStateType.Close, {}, () => {
      throw new Error('listener');
    });
    expect(await screen.open(table)).not.toBeNull();
    expect([sdkconst.uiManager.hasInView(hall), sdkconst.uiManager.getUIDataByName(cover)]).toEqual([false, null]);
    log.mockRestore();
  });

  it('draws by layer, and the newest of a layer on top', async () => {
    class Low extends BaseView {}
    class Other extends BaseView {}
    class High extends BaseView {
      override get layerIndex() {
        return 1000;
      }
    }
    for (const view of [High, Low, Other]) await screen.open(screen.add(view));
    await screen.open('Low.prefab');
    expect(director.canvas.childrenInDrawOrder.map(child => child.name)).toEqual(['Other', 'Low', 'High']);
  });

  it('changes scenes: the old one sees the new one, its windows go, dialogs stay', async () => {
    class Tip extends BaseView {
      override get layerIndex() {
        return 5;
      }
    }
    const [hall, table, windowName, tip] = [screen.add(Hall), screen.add(Table), screen.add(Traced), screen.add(Tip)];
    await screen.open(hall);
    await screen.open(windowName);
    await screen.open(tip);
    await screen.open(table);
    expect(calls).toContain(`hall ends before ${table}`);
    expect(sdkconst.sceneManager.getCurSceneData()?.isGameScene).toBe(true);
    expect([hall, windowName, tip, table].map(name => sdkconst.uiManager.hasInView(name))).toEqual([false, false, true, true]);
  });

  it.each([
    ['of the hall over a table that was quicker', Hall, Table, false, false],
    ['of the hall over the login scene that was quicker', Hall, Login, false, false],
    ['that a table has asked for on its way over the table', Hall, Table, true, true],
    ['of a table over the hall that was quicker', Table, Hall, false, false],
    ['that a table has asked for while the player was leaving over the hall', Table, Hall, true, false],
  ])('when both load: a window %s', async (_what, Before, After, isAskedLater, opens) => {
    class Tip extends BaseView {
      override get layerIndex() {
        return 5;
      }
    }
    const [before, after, windowName, tip] = [screen.add(Before), screen.add(After), screen.add(Traced), screen.add(Tip)];
    await screen.open(before);
    screen.slow = true;
    if (isAskedLater) await screen.open(after);
    for (const name of [windowName, tip]) await screen.open(name);
    screen.slow = false;
    if (!isAskedLater) await screen.open(after);
    await screen.arrive();
    expect([windowName, tip, after].map(name => sdkconst.uiManager.hasInView(name))).toEqual([opens, true, true]);
  });

  it('opens one view by id and by name, and closes unknown names quietly', async () => {
    screen.add(Traced, 'tipWindow');
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_Tips, { data: 1 as never });
    await screen.settle();
    await screen.open('tipWindow.prefab', { data: 2 });
    expect(calls).toEqual(['load 1', 'enable 1', 'update 2']);
    sdkconst.uiSystem.closeUI('nothing.prefab');
    expect(screen.told).toEqual(['open tipWindow.prefab']);
  });
});

it('knows its tree by name before its own code runs, and nothing of the inside of other views', () => {
  const inner = () => node('inner', {}, [text('title', 'inner')]);
  const tree = () => node('root', {}, [text('title', 'hello'), alive(Row, inner()), node('twice'), node('twice')]);
  class Row extends BaseView<typeof inner> {}
  class Outer extends BaseView<typeof tree> {
    seen: unknown[] = [];
    override onLoad() {
      this.seen = [this.parts.title.string, this.parts.inner.parts.title.string];
    }
  }
  const root = tree();
  const view = root.addComponent(Outer);
  director.canvas.addChild(root);
  expect(view.seen).toEqual(['hello', 'inner']);
  expect(() => view.parts.twice).toThrow("'twice' stands more than once");
  root.destroy();
});
