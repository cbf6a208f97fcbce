import { Component } from '../core/Component';
import { clamp } from '../core/math';
import type { Node } from '../core/Node';
import { Sprite } from './Sprite';

/** Stretches a bar from its left edge; the bar's sprite may be of type 'filled' instead. */
export class ProgressBar extends Component {
  private _progress = 0;
  private _barSprite: Node | null = null;
  private _totalLength = 0;

  /** 0 to 1; values beyond are cut. */
  get progress(): number {
    return this._progress;
  }
  set progress(value: number) {
    this._progress = clamp(Number(value) || 0, 0, 1);
    this.show();
  }

  get barSprite(): Node | null {
    return this._barSprite;
  }
  set barSprite(value: Node | null) {
    this._barSprite = value;
    this.show();
  }

  /** Width of the full bar. */
  get totalLength(): number {
    return this._totalLength;
  }
  set totalLength(value: number) {
    this._totalLength = value;
    this.show();
  }

  private show(): void {
    const bar = this._barSprite;
    if (!bar) return;
    const sprite = bar.getComponent(Sprite);
    if (sprite?.type === 'filled') {
      sprite.fillRange = this._progress;
      return;
    }
    const left = bar.x - bar.anchorX * bar.width * bar.scaleX;
    bar.width = this._totalLength * this._progress;
    bar.x = left + bar.anchorX * bar.width * bar.scaleX;
  }
}
