import { Component } from '../core/Component';
import type { Node } from '../core/Node';
import { settleLater } from '../core/settle';

export type LayoutType = 'none' | 'horizontal' | 'vertical' | 'grid';
/** Who follows whom: nobody, the container its children, or the children the container. */
export type ResizeMode = 'none' | 'container' | 'children';

const CHILD_EVENTS = ['size-changed', 'scale-changed', 'anchor-changed'];
const OWN_EVENTS = ['size-changed', 'anchor-changed', 'child-active-changed', 'child-reorder'];

/**
 * Places the active children one after another, from the left and from the top, before the next frame is drawn;
 * `updateLayout` does it at once. A row leaves the children's y alone, a column their x. Paddings may be negative.
 */
export class Layout extends Component {
  type: LayoutType = 'none';
  resizeMode: ResizeMode = 'none';
  spacingX = 0;
  spacingY = 0;
  paddingLeft = 0;
  paddingRight = 0;
  paddingTop = 0;
  paddingBottom = 0;
  /** Of a grid; without it every child counts with its own size. */
  cellSize: [number, number] | null = null;
  /** Whether a grid fills rows or columns first. */
  startAxis: 'horizontal' | 'vertical' = 'horizontal';
  /** Whether a scaled child takes its scaled size. */
  affectedByScale = false;

  override onEnable(): void {
    for (const type of OWN_EVENTS) this.node.on(type, this.invalidate, this);
    this.node.on('child-added', this.watch, this);
    this.node.on('child-removed', this.unwatch, this);
    for (const child of this.node.children) this.watch(child);
    this.invalidate();
  }

  override onDisable(): void {
    this.node.targetOff(this);
    for (const child of this.node.children) child.targetOff(this);
  }

  /** To be called after a change of the settings above. */
  invalidate(): void {
    settleLater(this);
  }

  /** Places the children now, those of nested layouts first. */
  updateLayout(): void {
    for (const child of this.node.children) {
      if (child.active) for (const inner of child.getComponentsInChildren(Layout)) if (inner.enabled) inner.updateLayout();
    }
    this.settle();
  }

  settle(): void {
    const children = this.node.children.filter(child => child.active);
    if (this.type === 'horizontal') this.placeRow(children);
    if (this.type === 'vertical') this.placeColumn(children);
    if (this.type === 'grid') this.placeGrid(children);
  }

  private watch(child: Node): void {
    for (const type of CHILD_EVENTS) child.on(type, this.invalidate, this);
    this.invalidate();
  }

  private unwatch(child: Node): void {
    child.targetOff(this);
    this.invalidate();
  }

  private scaleX(child: Node): number {
    return this.affectedByScale ? Math.abs(child.scaleX) : 1;
  }
  private scaleY(child: Node): number {
    return this.affectedByScale ? Math.abs(child.scaleY) : 1;
  }
  private widthOf(child: Node): number {
    return child.width * this.scaleX(child);
  }
  private heightOf(child: Node): number {
    return child.height * this.scaleY(child);
  }

  private placeRow(children: Node[]): void {
    const gaps = this.paddingLeft + this.paddingRight + this.spacingX * Math.max(0, children.length - 1);
    if (this.resizeMode === 'container') this.node.width = Math.max(0, gaps + children.reduce((sum, c) => sum + this.widthOf(c), 0));
    if (this.resizeMode === 'children') {
      for (const child of children) child.width = (this.node.width - gaps) / children.length / this.scaleX(child);
    }
    let x = this.node.getLocalRect().x + this.paddingLeft;
    for (const child of children) {
      const width = this.widthOf(child);
      child.x = x + child.anchorX * width;
      x += width + this.spacingX;
    }
  }

  private placeColumn(children: Node[]): void {
    const gaps = this.paddingTop + this.paddingBottom + this.spacingY * Math.max(0, children.length - 1);
    if (this.resizeMode === 'container') this.node.height = Math.max(0, gaps + children.reduce((sum, c) => sum + this.heightOf(c), 0));
    if (this.resizeMode === 'children') {
      for (const child of children) child.height = (this.node.height - gaps) / children.length / this.scaleY(child);
    }
    let y = this.node.getLocalRect().y + this.node.height - this.paddingTop;
    for (const child of children) {
      const height = this.heightOf(child);
      child.y = y - (1 - child.anchorY) * height;
      y -= height + this.spacingY;
    }
  }

  /** Lines of cells; `along` runs in a line's direction, `across` from line to line. */
  private placeGrid(children: Node[]): void {
    const rows = this.startAxis === 'horizontal';
    const { node } = this;
    const cellOf = (child: Node): [number, number] => this.cellSize ?? [this.widthOf(child), this.heightOf(child)];
    if (this.resizeMode === 'children' && this.cellSize) for (const child of children) child.setContentSize(...this.cellSize);
    const padding = rows ? this.paddingLeft + this.paddingRight : this.paddingTop + this.paddingBottom;
    const room = (rows ? node.width : node.height) - padding;
    const [gapAlong, gapAcross] = rows ? [this.spacingX, this.spacingY] : [this.spacingY, this.spacingX];
    const placed: { child: Node; cell: [number, number]; along: number; across: number }[] = [];
    let along = 0;
    let across = 0;
    let thickness = 0;
    for (const child of children) {
      const cell = cellOf(child);
      const [length, depth] = rows ? cell : [cell[1], cell[0]];
      if (along > 0 && along + length > room + 0.01) {
        across += thickness + gapAcross;
        along = 0;
        thickness = 0;
      }
      placed.push({ child, cell, along, across });
      along += length + gapAlong;
      thickness = Math.max(thickness, depth);
    }
    if (this.resizeMode === 'container') {
      if (rows) node.height = Math.max(0, across + thickness + this.paddingTop + this.paddingBottom);
      else node.width = Math.max(0, across + thickness + this.paddingLeft + this.paddingRight);
    }
    const box = node.getLocalRect();
    const left = box.x + this.paddingLeft;
    const top = box.y + box.height - this.paddingTop;
    for (const { child, cell, ...at } of placed) {
      const x = left + (rows ? at.along : at.across);
      const y = top - (rows ? at.across : at.along);
      // The child sits in the middle of its cell.
      const spareX = cell[0] - this.widthOf(child);
      const spareY = cell[1] - this.heightOf(child);
      child.setPosition(x + spareX / 2 + child.anchorX * this.widthOf(child), y - spareY / 2 - (1 - child.anchorY) * this.heightOf(child));
    }
  }
}
