/*
 * Turns touches into a share between 0 and 1 and keeps the handle at that share of the node's
 * width. A touch sets `progress`, whose setter clamps the value and moves the handle; only then is
 * 'slide' emitted, so listeners read the new value. Setting `progress` by code emits nothing.
 */
import { Component } from '../core/Component';
import { clamp } from '../core/math';
import type { Node } from '../core/Node';
import type { TouchEvent } from '../core/touch';

/** A handle that is dragged along the node's width. Emits 'slide' (slider) for the player's own moves. */
export class Slider extends Component {
  private _progress = 0;
  private _handle: Node | null = null;

  /** 0 at the left edge, 1 at the right. */
  get progress(): number {
    return this._progress;
  }
  set progress(value: number) {
    // NaN counts as 0.
    this._progress = clamp(Number(value) || 0, 0, 1);
    this.show();
  }

  get handle(): Node | null {
    return this._handle;
  }
  set handle(value: Node | null) {
    this._handle = value;
    this.show();
  }

  override onEnable(): void {
    this.node.on('touch-start', this.onTouch, this);
    this.node.on('touch-move', this.onTouch, this);
    this.node.on('size-changed', this.show, this);
    this.show();
  }

  override onDisable(): void {
    this.node.targetOff(this);
  }

  private onTouch(event: TouchEvent): void {
    event.stopPropagation();
    const { x, width } = this.node.getLocalRect();
    if (!width) return;
    // With x = -100 and width 200, a touch at 50 gives 0.75.
    this.progress = (this.node.convertToNodeSpaceAR(event.getLocation()).x - x) / width;
    this.node.emit('slide', this);
  }

  private show(): void {
    if (!this._handle || !this.node) return;
    const { x, width } = this.node.getLocalRect();
    this._handle.x = x + width * this._progress;
  }
}
