import type { SpriteFrame } from '../assets/SpriteFrame';
import { AssetSlot } from '../core/assetSource';
import { Component } from '../core/Component';
import { guarded } from '../core/guard';
import { clamp } from '../core/math';
import type { Node } from '../core/Node';
import type { TouchEvent } from '../core/touch';
import { Sprite } from './Sprite';

export type ButtonTransition = 'none' | 'scale' | 'sink' | 'sprite';
type PictureState = 'normal' | 'pressed' | 'disabled';

/** A call written down as data: `handler` of the component named `component` on `target`, with (event, customEventData). */
export interface ClickEvent {
  target: Node | null;
  component: string;
  handler: string;
  customEventData?: unknown;
}

function runClickEvents(events: readonly ClickEvent[], source: unknown): void {
  for (const { target, component, handler, customEventData } of events) {
    const found = target?.isValid ? target.getComponent<Component>(component) : null;
    const method = (found as Record<string, unknown> | null)?.[handler];
    if (typeof method !== 'function') {
      console.error(`Click event: no ${component}.${handler} on node '${target?.name ?? ''}'`);
      continue;
    }
    guarded(
      () => `${component}.${handler}`,
      () => method.call(found, source, customEventData),
    );
  }
}

const PRESSED_SCALE = 0.93;
/** Design units: the lip of the drawn buttons. */
const SINK_DEPTH = 4;
const PRESS_SECONDS = 0.07;

/** Emits 'click' (button) on its node when a touch begins and ends on it. */
export class Button extends Component {
  /** How a press shows: the target gets smaller, sinks, or changes its picture. */
  transition: ButtonTransition = 'none';
  clickEvents: ClickEvent[] = [];
  private _interactable = true;
  private _target: Node | null = null;
  private isDown = false;
  /** How far the press shows, 0 to 1. */
  private depth = 0;
  private readonly slots = {
    normal: new AssetSlot<SpriteFrame>('sprite-frame', frame => this.gotPicture('normal', frame)),
    pressed: new AssetSlot<SpriteFrame>('sprite-frame', frame => this.gotPicture('pressed', frame)),
    disabled: new AssetSlot<SpriteFrame>('sprite-frame', frame => this.gotPicture('disabled', frame)),
  };
  private readonly pictures: Partial<Record<PictureState, SpriteFrame | null>> = {};

  /** Without it a button neither clicks nor shows a press; it still keeps the touch from what lies beneath. */
  get interactable(): boolean {
    return this._interactable;
  }
  set interactable(value: boolean) {
    this._interactable = value;
    if (!value) this.release();
    this.showPicture();
  }

  /** The node that shows the press; the button's own unless set. */
  get target(): Node {
    return this._target ?? this.node;
  }
  set target(value: Node | null) {
    this.showDepth(0);
    this._target = value;
  }

  /** File names of the pictures for the 'sprite' transition. */
  get normal(): string {
    return this.slots.normal.file;
  }
  set normal(file: string) {
    this.slots.normal.load(file);
  }
  get pressed(): string {
    return this.slots.pressed.file;
  }
  set pressed(file: string) {
    this.slots.pressed.load(file);
  }
  get disabled(): string {
    return this.slots.disabled.file;
  }
  set disabled(file: string) {
    this.slots.disabled.load(file);
  }

  override onPreload(): void {
    this.node.hasButton = true;
  }

  override onEnable(): void {
    this.node.on('touch-start', this.onTouchStart, this);
    this.node.on('touch-end', this.onTouchEnd, this);
    this.node.on('touch-cancel', this.onTouchCancel, this);
    this.showPicture();
  }

  override onDisable(): void {
    this.node.off('touch-start', this.onTouchStart, this);
    this.node.off('touch-end', this.onTouchEnd, this);
    this.node.off('touch-cancel', this.onTouchCancel, this);
    this.isDown = false;
    this.unschedule(this.animate);
    this.showDepth(0);
  }

  override dispose(): void {
    this.node.hasButton = this.node.components.some(c => c !== this && c.isValid && c instanceof Button);
    for (const slot of Object.values(this.slots)) slot.release();
  }

  /** A completed press; `event` is the touch that ended. */
  protected clicked(event: TouchEvent): void {
    runClickEvents(this.clickEvents, event);
    this.node.emit('click', this);
  }

  private onTouchStart(event: TouchEvent): void {
    if (!this._interactable) return;
    event.stopPropagation();
    this.isDown = true;
    this.showPicture();
    this.schedule(this.animate);
  }

  private onTouchEnd(event: TouchEvent): void {
    if (!this.isDown) return;
    event.stopPropagation();
    this.release();
    this.clicked(event);
  }

  private onTouchCancel(event: TouchEvent): void {
    if (!this.isDown) return;
    event.stopPropagation();
    this.release();
  }

  private release(): void {
    if (!this.isDown) return;
    this.isDown = false;
    this.showPicture();
    this.schedule(this.animate);
  }

  private animate(dt: number): void {
    const step = dt / PRESS_SECONDS;
    const depth = clamp(this.depth + (this.isDown ? step : -step), 0, 1);
    this.showDepth(depth);
    if (depth === (this.isDown ? 1 : 0)) this.unschedule(this.animate);
  }

  private showDepth(depth: number): void {
    if (depth === this.depth) return;
    this.depth = depth;
    const scale = this.transition === 'scale' ? 1 + (PRESSED_SCALE - 1) * depth : 1;
    const y = this.transition === 'sink' ? -SINK_DEPTH * depth : 0;
    this.target.pressLook = { scale, y };
  }

  private gotPicture(state: PictureState, frame: SpriteFrame | null): void {
    this.pictures[state] = frame;
    this.showPicture();
  }

  private showPicture(): void {
    if (this.transition !== 'sprite') return;
    const { normal, pressed, disabled } = this.pictures;
    const frame = (!this._interactable && disabled) || (this.isDown && pressed) || normal;
    const sprite = this.target.getComponent(Sprite);
    if (frame && sprite && sprite.spriteFrame !== frame) sprite.spriteFrame = frame;
  }
}
