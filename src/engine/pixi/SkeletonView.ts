import type { Skeleton as RuntimeSkeleton } from '@esotericsoftware/spine-core';
import { Container } from 'pixi.js';
import type { Node } from '../core/Node';
import type { Skeleton } from '../skeleton/Skeleton';
import type { ComponentView } from './ComponentView';

interface Drawing extends Container {
  readonly owner: RuntimeSkeleton;
  refresh(): void;
}

export class SkeletonView implements ComponentView<Skeleton> {
  /** Set by the skeleton runtime, which comes before any skeleton does. */
  static draw: (skeleton: RuntimeSkeleton) => Drawing;

  readonly display = new Container();
  private drawing: Drawing | null = null;

  update({ skeleton }: Skeleton, node: Node): void {
    if (this.drawing?.owner !== (skeleton ?? undefined)) {
      this.drawing?.destroy();
      this.drawing = skeleton && this.display.addChild(SkeletonView.draw(skeleton));
    }
    this.display.tint = node.color.toNumber();
    this.drawing?.refresh();
  }

  destroy(): void {
    this.display.destroy({ children: true });
  }
}
