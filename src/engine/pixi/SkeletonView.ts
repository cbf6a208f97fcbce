import { Skeleton as RuntimeSkeleton } from '@esotericsoftware/spine-core';
import { Spine } from '@esotericsoftware/spine-pixi-v8/dist/Spine.js';
import '@esotericsoftware/spine-pixi-v8/dist/SpinePipe.js';
import { Container } from 'pixi.js';
import type { Node } from '../core/Node';
import type { Skeleton } from '../skeleton/Skeleton';
import { SlotTexture } from '../skeleton/SkeletonAsset';
import type { ComponentView } from './ComponentView';
import { textureOf } from './textures';

// The runtime's renderer turns all skeletons upside down for itself; ours stand upright, and the view turns them.
RuntimeSkeleton.yDown = false;
SlotTexture.toNative = texture => textureOf(texture.frame);

/** Draws a skeleton that the component moves; it has no time of its own. */
class Drawing extends Spine {
  constructor(readonly owner: RuntimeSkeleton) {
    super({ skeletonData: owner.data, autoUpdate: false });
    this.skeleton = owner;
    this.scale.y = -1;
  }

  refresh(): void {
    (this as unknown as { _stateChanged: boolean })._stateChanged = true;
    this.onViewUpdate();
  }
}

export class SkeletonView implements ComponentView<Skeleton> {
  readonly display = new Container();
  private drawing: Drawing | null = null;

  update({ skeleton }: Skeleton, node: Node): void {
    if (this.drawing?.owner !== (skeleton ?? undefined)) {
      this.drawing?.destroy();
      this.drawing = skeleton && this.display.addChild(new Drawing(skeleton));
    }
    this.display.tint = node.color.toNumber();
    this.drawing?.refresh();
  }

  destroy(): void {
    this.display.destroy({ children: true });
  }
}
