import { Component, EditBox, type Node, partsOf, type PartsOf, tween } from '../../engine';
import type { Callback } from '../event/Handler';
import type { EventType } from '../event/EventDispatcher';
import type { Known, Listener } from '../event/payloads';
import { sdkconst } from '../sdkconst';
import { screenChanged, Sight, Spending } from './meant';
import { motion } from './palette';
import { fadeAway, fadeIn, popIn } from './transitions';
import type { UIData } from './UIData';
import { UILayerType } from './UIEnum';

/*
 * How a window is written, in one file "<name>.prefab.ts":
 *
 *   const tree = () =>
 *     screen([dim(), sheet('sheet', { title: '补充金币' }, [text('coins', '', { color: palette.ink }), button('goBtn', '前往')])]);
 *
 *   export class AddHpWindow extends BaseWindow<typeof tree, { reason: string }> {
 *     override addEvent(): void {
 *       super.addEvent();
 *       this.tap(this.parts.goBtn, this.goToShop);
 *     }
 *     override show({ reason }: { reason: string }): void {
 *       this.parts.coins.string = reason;
 *     }
 *   }
 *
 *   export default view('addHpWindow', AddHpWindow, tree);
 *
 * It is opened by `openWindow('addHpWindow.prefab', { reason })`. The compiler knows the parts and the data.
 * Where a tap costs coins, money or a seat, or where the second of two would undo the first, `spend` takes the place of `tap`.
 *
 * Server: sdkconst.matchSystem and the other systems send the requests. An answer is heard as
 * `this.listen(convertMsg2ViewMsg(ApiMsgEnum.SignupAck), this.onSignedUp)`, once its system has applied it; an answer that no
 * system passes on doesn't compile there. A refusal opens a dialog, unless the request says what happens instead:
 * `sdkconst.matchSystem.reqQueryTableinfo(number, ({ reason }) => (this.parts.note.string = reason))`.
 * What was asked over a lost line has no answer. A window that asks something when it opens asks again after the next sign-in:
 * `this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), this.ask)`.
 *
 * Rows of any number are a `list`, see `widgets/list.ts`. A class that grows long moves into a file of its own and imports the type
 * of the tree.
 * "<name>.sample.ts" beside it gives the data with which `npm run dev` and the tests show it alone.
 * In a test, `mount(addHpWindow, { reason: '' })` opens it and hands out its parts.
 */

/** A function that builds a node tree. */
export type TreeSource = () => Node;

/** Where a listener can be put: a node, or the widget that stands for it. */
export type Part = Node | Component;
const nodeOf = (part: Part): Node => (part instanceof Component ? part.node : part);

/** Base of everything that gives life to a node tree. What it hears, it hears while it is enabled. */
export abstract class Living<F extends TreeSource = TreeSource> extends Component {
  /** The tree's named parts: widgets where the tree says so, else nodes. There before `onLoad`. */
  readonly parts!: PartsOf<F>;
  private readonly touched = new Set<Node>();
  private readonly listening: [EventType, Callback][] = [];

  override onPreload(): void {
    (this as { parts: unknown }).parts = partsOf(this.node);
  }

  override onEnable(): void {
    this.addEvent();
  }

  override onDisable(): void {
    this.removeEvent();
  }

  /** Puts up the listeners with `tap`, `onPart` and `listen`; overrides call the base first. */
  addEvent(): void {}

  /** Runs when the node goes out of sight; by then what `addEvent` put up needs no further care. */
  removeEvent(): void {
    for (const node of this.touched) node.targetOff(this);
    this.touched.clear();
    for (const [event, method] of this.listening.splice(0)) sdkconst.msgCenter.off(event, this, method);
  }

  /** Runs `method` on this object when the player taps the part. The second of two taps does nothing to what the first has brought. */
  protected tap(part: Part, method: () => unknown): void {
    // a tap hands over the touch, which no method here asks for
    this.onPart(part, 'click', () => sdkconst.uiManager.taps.isEcho || method.call(this));
  }

  /** `tap` for what costs something or undoes what a tap has just done: only one that was meant for the part counts. */
  protected spend(part: Part, method: () => unknown): void {
    const spending = Spending.on(nodeOf(part));
    this.tap(part, () => spending.isMeant && method.call(this));
  }

  /** Hears an event of a part, such as 'toggle' or 'slide'. */
  protected onPart(part: Part, event: string, method: Callback): void {
    const node = nodeOf(part);
    node.on(event, method, this);
    this.touched.add(node);
  }

  /** Hears an event of the bus, or several. */
  protected listen<const E extends EventType>(events: (E & Known<E>) | readonly (E & Known<E>)[], method: Listener<E>): void {
    for (const event of [events].flat() as string[]) {
      sdkconst.msgCenter.on(event, this, method as Callback);
      this.listening.push([event, method]);
    }
  }
}

/** Base of every view that is opened by its prefab's name, and of rows that get data the same way. */
export class BaseView<F extends TreeSource = TreeSource, D = any> extends Living<F> {
  /** What the opener handed over; there before `onLoad`. */
  _data!: D;
  /** Absent for a view that the view manager didn't open, such as a row. */
  uiData: UIData | null = null;

  /** False: the node is destroyed on close instead of being kept for the next open. */
  get usePool(): boolean {
    return true;
  }

  get layerIndex(): number {
    return UILayerType.Window;
  }

  /** True: opening this view closes the other windows. */
  get isCloseOtherView(): boolean {
    return false;
  }

  /** Whether the view stays open when another scene comes. Windows belong to their scene, dialogs and covers don't. */
  get keepOnSceneChange(): boolean {
    return this.layerIndex >= UILayerType.eUILT_Layer_5;
  }

  /** Whether the view stays open when another one closes the other windows: it asks something that is asked only once. */
  get isAskedOnce(): boolean {
    return false;
  }

  override onEnable(): void {
    super.onEnable();
    this.show(this._data);
  }

  /** Every listener on the bus and every timer of the view goes. */
  override removeEvent(): void {
    super.removeEvent();
    sdkconst.msgCenter.offAll(this);
    sdkconst.timer.clearAll(this);
  }

  /** Draws the view for its data: on every open, and again when it is asked for while it is shown. */
  show(_data: D): void {}

  setData(data: D): void {
    this._data = data;
  }

  /** Runs after `setData` when a view that is already shown is opened again. */
  _updateUIData(): void {
    this.show(this._data);
  }

  hide(): void {
    if (this.uiData) sdkconst.uiManager.hideByName(this.uiData.getName());
  }
}

/** Parts of these names close a window. */
const CLOSE_BUTTONS = ['closeBtn', 'close', 'bgclose'];

/** Base of dialogs and windows: they come and go with a short movement of their body, the child "sheet" or "layout". */
export class BaseWindow<F extends TreeSource = TreeSource, D = any> extends BaseView<F, D> {
  /** False: the window is there at once and goes at once. */
  _showTween = true;
  private closing = false;
  private readonly sight = new Sight();

  /** True: opening this view closes the other windows. */
  get closeOtherWindow(): boolean {
    return false;
  }

  override get isCloseOtherView(): boolean {
    return this.closeOtherWindow;
  }

  /** The buttons that close the window; a window that gives them another meaning has none. */
  protected get closeButtons(): readonly string[] {
    return CLOSE_BUTTONS;
  }

  /** What moves. */
  protected get body(): Node | null {
    return this.node.getChildByName('sheet') ?? this.node.getChildByName('layout');
  }

  override addEvent(): void {
    super.addEvent();
    const parts = this.parts as Record<string, Part>;
    const waysOut = this.closeButtons.filter(name => name in parts);
    // The second of two taps on what opens the window may land there. No `spend`: they move with the window while it opens.
    const close = () => sdkconst.uiManager.taps.mayClose(this.sight) && this._clickToHide();
    for (const name of waysOut) this.onPart(parts[name], 'click', close);
    // a tap beside the window closes it too, unless it would lose what was typed, or was meant for something that has just gone
    const isSafe = waysOut.length > 0 && !this.node.getComponentInChildren(EditBox);
    if (isSafe && 'mask' in parts) this.tap(parts.mask, () => sdkconst.uiManager.taps.screen.isUnseen || close());
  }

  override onEnable(): void {
    super.onEnable();
    this.sight.renew();
    this.closing = false;
    if (!this._showTween) return;
    this.settle();
    const over = () => this.onOpenOver();
    fadeIn(this.node, motion.quick, this.body ? undefined : over);
    if (this.body) popIn(this.body, over);
  }

  override onDisable(): void {
    super.onDisable();
    if (this._showTween) this.settle();
  }

  /** A window that was on its way out stays. */
  override _updateUIData(): void {
    if (this.closing) this.settle();
    this.closing = false;
    this.sight.renew();
    super._updateUIData();
  }

  /** Runs when the open movement has ended. */
  onOpenOver(): void {}

  /** Closes the view with its close movement. */
  _clickToHide(): void {
    if (!this._showTween) return this.hide();
    if (this.closing) return;
    this.closing = true;
    screenChanged();
    this.settle();
    if (this.body) tween(this.body).to(motion.quick, { scale: 0.92 }, { easing: 'sineIn' }).start();
    fadeAway(this.node, () => this.hide());
  }

  /** Ends every movement with the view as it should stand. */
  private settle(): void {
    const { node, body } = this;
    node.stopAllActions();
    node.opacity = 255;
    body?.stopAllActions();
    if (body) body.scale = 1;
  }
}

/** Base of full-screen scenes. Opening one closes the scene before it. */
export class BaseScene<F extends TreeSource = TreeSource, D = any> extends BaseView<F, D> {
  override get layerIndex(): number {
    return UILayerType.Scene;
  }

  /** True for a table. */
  isGameScene(): boolean {
    return false;
  }

  /** The player is in the middle of something that a new start of the page would disturb. */
  get isBusy(): boolean {
    return false;
  }
}

/** Base of widgets that live inside a table scene and are never opened by name. What they put on the bus outside `addEvent` stays until they are destroyed. */
export class BaseComponent<F extends TreeSource = TreeSource> extends Living<F> {
  override onDestroy(): void {
    sdkconst.msgCenter.offAll(this);
    sdkconst.timer.clearAll(this);
  }

  /** Called by the owner after it made or found the widget; the arguments are the widget's own. */
  onInit(..._args: unknown[]): void {}

  /** Clears the widget for the next hand. */
  reset(): void {}
}
