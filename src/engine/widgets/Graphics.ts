import { Color, type ColorLike } from '../core/math';
import { RenderComponent } from './RenderComponent';

export type DrawStep =
  | { do: 'move' | 'line'; x: number; y: number }
  | { do: 'curve'; x1: number; y1: number; x2: number; y2: number; x: number; y: number }
  | { do: 'rect'; x: number; y: number; width: number; height: number; radius: number }
  | { do: 'circle'; x: number; y: number; radius: number }
  | { do: 'close' }
  | { do: 'fill'; color: Color }
  | { do: 'stroke'; color: Color; lineWidth: number };

/** Draws shapes around the node's anchor, y upwards. `fill` and `stroke` paint what was outlined since the last of them. */
export class Graphics extends RenderComponent {
  lineWidth = 1;
  private _fillColor = Color.WHITE;
  private _strokeColor = Color.BLACK;
  private list: DrawStep[] = [];

  get draws(): string {
    return 'graphics';
  }
  get steps(): readonly DrawStep[] {
    return this.list;
  }

  get fillColor(): Color {
    return this._fillColor;
  }
  set fillColor(value: ColorLike) {
    this._fillColor = Color.from(value);
  }
  get strokeColor(): Color {
    return this._strokeColor;
  }
  set strokeColor(value: ColorLike) {
    this._strokeColor = Color.from(value);
  }

  moveTo(x: number, y: number): this {
    return this.add({ do: 'move', x, y });
  }
  lineTo(x: number, y: number): this {
    return this.add({ do: 'line', x, y });
  }
  bezierCurveTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): this {
    return this.add({ do: 'curve', x1, y1, x2, y2, x, y });
  }
  /** From the lower left corner. */
  rect(x: number, y: number, width: number, height: number): this {
    return this.roundRect(x, y, width, height, 0);
  }
  roundRect(x: number, y: number, width: number, height: number, radius: number): this {
    return this.add({ do: 'rect', x, y, width, height, radius });
  }
  circle(x: number, y: number, radius: number): this {
    return this.add({ do: 'circle', x, y, radius });
  }
  close(): this {
    return this.add({ do: 'close' });
  }
  fill(): this {
    return this.add({ do: 'fill', color: this._fillColor });
  }
  stroke(): this {
    return this.add({ do: 'stroke', color: this._strokeColor, lineWidth: this.lineWidth });
  }
  clear(): this {
    this.list = [];
    this.redraw();
    return this;
  }

  private add(step: DrawStep): this {
    this.list.push(step);
    this.redraw();
    return this;
  }
}
