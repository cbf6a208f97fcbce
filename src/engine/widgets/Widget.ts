import { Component } from '../core/Component';
import { director } from '../core/director';
import { type Rect, transformRect } from '../core/math';
import type { Node } from '../core/Node';

/** A rectangle given in world units, as a node's children are placed. */
function worldRectIn(parent: Node, world: Rect): Rect {
  const from = parent.convertToNodeSpaceAR(world);
  const to = parent.convertToNodeSpaceAR({ x: world.x + world.width, y: world.y + world.height });
  return { x: Math.min(from.x, to.x), y: Math.min(from.y, to.y), width: Math.abs(to.x - from.x), height: Math.abs(to.y - from.y) };
}

/**
 * Keeps a node at given distances from the edges of its parent. Two opposite distances stretch it.
 * A parent without a size stands for the next one above that has one.
 */
export class Widget extends Component {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  /** Distances of the middles, to the right and upwards. */
  horizontalCenter?: number;
  verticalCenter?: number;
  /** Whose edges count, instead of the parent's. */
  target?: Node | null;
  /** When it aligns: as it is enabled, then too with each change of size, or in every frame. */
  alignMode: 'once' | 'resize' | 'always' = 'resize';
  private watched: Node | null = null;

  override onEnable(): void {
    this.updateAlignment();
    if (this.alignMode === 'once') return;
    director.view.onResize(this.updateAlignment, this);
    this.watched = this.frame;
    this.watched?.on('size-changed', this.updateAlignment, this);
    this.node.on('size-changed', this.updateAlignment, this);
  }

  override onDisable(): void {
    director.view.offResize(this.updateAlignment, this);
    this.watched?.off('size-changed', this.updateAlignment, this);
    this.watched = null;
    this.node.off('size-changed', this.updateAlignment, this);
  }

  override lateUpdate(): void {
    if (this.alignMode === 'always') this.updateAlignment();
  }

  updateAlignment(): void {
    const { node, frame, left, right, top, bottom, horizontalCenter, verticalCenter } = this;
    if (!frame || !node.parent) return;
    const box =
      frame === node.parent ? frame.getLocalRect() : worldRectIn(node.parent, transformRect(frame.worldMatrix, frame.getLocalRect()));
    const boxRight = box.x + box.width;
    const boxTop = box.y + box.height;
    if (left !== undefined && right !== undefined) node.width = Math.max(0, box.width - left - right) / (node.scaleX || 1);
    if (bottom !== undefined && top !== undefined) node.height = Math.max(0, box.height - top - bottom) / (node.scaleY || 1);
    const width = node.width * node.scaleX;
    const height = node.height * node.scaleY;
    if (left !== undefined) node.x = box.x + left + node.anchorX * width;
    else if (right !== undefined) node.x = boxRight - right - (1 - node.anchorX) * width;
    else if (horizontalCenter !== undefined) node.x = box.x + box.width / 2 + horizontalCenter + (node.anchorX - 0.5) * width;
    if (bottom !== undefined) node.y = box.y + bottom + node.anchorY * height;
    else if (top !== undefined) node.y = boxTop - top - (1 - node.anchorY) * height;
    else if (verticalCenter !== undefined) node.y = box.y + box.height / 2 + verticalCenter + (node.anchorY - 0.5) * height;
  }

  private get frame(): Node | null {
    if (this.target) return this.target;
    let n = this.node.parent;
    while (n && !(n.width && n.height)) n = n.parent;
    return n ?? director.canvas;
  }
}

/** Makes its node cover what no notch or rounded corner hides. */
export class SafeArea extends Component {
  /** As high as the screen all the same, for what lies around its middle. */
  sidesOnly = false;

  override onEnable(): void {
    this.updateArea();
    director.view.onResize(this.updateArea, this);
  }
  override onDisable(): void {
    director.view.offResize(this.updateArea, this);
  }

  updateArea(): void {
    const { node } = this;
    if (!node.parent) return;
    const { view } = director;
    const safe = view.safeArea();
    if (this.sidesOnly) Object.assign(safe, { y: -view.visibleHeight / 2, height: view.visibleHeight });
    const area = worldRectIn(node.parent, safe);
    node.setContentSize(area.width, area.height);
    node.setPosition(area.x + node.anchorX * area.width, area.y + node.anchorY * area.height);
  }
}
