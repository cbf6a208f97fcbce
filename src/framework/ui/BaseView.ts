import { Component, tween, type Node } from '../../engine';
import { sdkconst } from '../sdkconst';
import { motion } from './palette';
import { fadeAway, fadeIn, popIn } from './transitions';
import type { UIData } from './UIData';
import { UILayerType } from './UIEnum';

/** Base of every view that is opened by its prefab's name, and of list items that get data the same way. */
export class BaseView extends Component {
  /** What the opener handed over; there before `onLoad`. */
  // oxlint-disable-next-line typescript/no-explicit-any -- each view knows the shape of its own data
  _data: any = null;
  /** Absent for a view that the view manager didn't open, such as a list item. */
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

  override onEnable(): void {
    this.addEvent();
  }

  override onDisable(): void {
    this.removeEvent();
  }

  /** Registers listeners; overrides call the base first. */
  addEvent(): void {}

  /** Drops them again. The base drops every event-bus listener and timer of the view. */
  removeEvent(): void {
    sdkconst.msgCenter.offAll(this);
    sdkconst.timer.clearAll(this);
  }

  setData(data: unknown): void {
    this._data = data;
  }

  /** Runs when a view that is already shown is opened again, after `setData`. */
  _updateUIData(): void {}

  hide(): void {
    if (this.uiData) sdkconst.uiManager.hideByName(this.uiData.getName());
  }
}

/** Base of dialogs and result windows. */
export class BaseWindow extends BaseView {}

/** Base of full-screen scenes. Opening one closes the scene before it. */
export class BaseScene extends BaseView {
  override get layerIndex(): number {
    return UILayerType.Scene;
  }

  /** True for a table. */
  isGameScene(): boolean {
    return false;
  }
}

/**
 * Base of the hall's windows: they come and go with a short movement. Child "layout" holds what moves, child "mask" dims what lies behind;
 * the buttons "close" and "bgclose" of the layout close the view.
 */
export class BaseViewEx extends BaseView {
  _showTween = true;
  _mask: Node | null = null;
  private layout: Node | null = null;
  private closing = false;

  /** True: opening this view closes the other windows. */
  get closeOtherWindow(): boolean {
    return false;
  }

  override get isCloseOtherView(): boolean {
    return this.closeOtherWindow;
  }

  override onLoad(): void {
    this._mask = this.node.getChildByName('mask');
    this.layout = this.node.getChildByName('layout');
    for (const name of ['close', 'bgclose']) this.layout?.getChildByName(name)?.on('click', this._clickToHide, this);
  }

  override onEnable(): void {
    super.onEnable();
    this.closing = false;
    if (!this._showTween) return;
    this.settle();
    fadeIn(this.node);
    if (this.layout) popIn(this.layout, () => this.onOpenOver());
    else this.scheduleOnce(() => this.onOpenOver(), motion.quick);
  }

  override onDisable(): void {
    super.onDisable();
    if (this._showTween) this.settle();
  }

  /** Runs when the open movement has ended. */
  onOpenOver(): void {}

  /** Closes the view with its close movement. */
  _clickToHide(): void {
    if (!this._showTween) return this.hide();
    if (this.closing) return;
    this.closing = true;
    this.settle();
    if (this.layout) tween(this.layout).to(motion.quick, { scale: 0.92 }, { easing: 'sineIn' }).start();
    fadeAway(this.node, () => this.hide());
  }

  /** Ends every movement with the view as it should stand. */
  private settle(): void {
    this.node.stopAllActions();
    this.node.opacity = 255;
    this.layout?.stopAllActions();
    if (this.layout) this.layout.scale = 1;
  }
}

/** Base of widgets that live inside a table scene and are never opened by name. */
export class BaseComponent extends Component {
  override onEnable(): void {
    this.addEvent();
  }

  override onDisable(): void {
    this.removeEvent();
  }

  override onDestroy(): void {
    sdkconst.msgCenter.offAll(this);
    sdkconst.timer.clearAll(this);
  }

  /** Called by the owner after it made or found the widget; the arguments are the widget's own. */
  onInit(..._args: unknown[]): void {}

  addEvent(): void {}

  /** Drops what `addEvent` registered; the base drops the rest when the widget is destroyed. */
  removeEvent(): void {}

  /** Clears the widget for the next hand. */
  reset(): void {}
}
