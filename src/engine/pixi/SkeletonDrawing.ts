import { Skeleton as RuntimeSkeleton } from '@esotericsoftware/spine-core';
import { Spine } from '@esotericsoftware/spine-pixi-v8/dist/Spine.js';
import { SpinePipe } from '@esotericsoftware/spine-pixi-v8/dist/SpinePipe.js';
import type { WebGLRenderer } from 'pixi.js';
import { SlotTexture } from '../skeleton/SlotTexture';
import { SkeletonView } from './SkeletonView';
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

SkeletonView.draw = skeleton => new Drawing(skeleton);

/** The runtime's own pipe keeps an empty entry for every skeleton that was ever drawn. */
class Pipe extends SpinePipe {
  override destroyRenderable(spine: Spine): void {
    super.destroyRenderable(spine);
    delete (this as unknown as { gpuSpineData: Record<string, unknown> }).gpuSpineData[spine.uid];
  }
}

/** A renderer takes its pipes when it is made; this one comes later. */
export function addPipe(renderer: WebGLRenderer): void {
  const pipes = renderer.renderPipes as unknown as { spine?: SpinePipe };
  pipes.spine ??= new Pipe(renderer);
}
