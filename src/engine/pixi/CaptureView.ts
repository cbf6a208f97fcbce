import { type Container, Matrix, RenderTexture, type WebGLRenderer } from 'pixi.js';
import type { Texture } from '../assets/Texture';
import { captureRenderer } from '../capture/RenderTextureCapture';
import type { Node } from '../core/Node';
import type { ComponentView } from './ComponentView';
import { firstDraws } from './firstDraws';
import { NodeContainer } from './NodeContainer';
import { TextureHandle } from './textures';

/** Keeps a node that is there for captures off the screen. */
export class CaptureView implements ComponentView {
  readonly display = null;

  constructor(private readonly container: Container) {
    container.renderable = false;
  }

  update(): void {}

  destroy(): void {
    this.container.renderable = true;
  }
}

/** Lets captures be drawn by this renderer. */
export function installCaptures(renderer: WebGLRenderer): void {
  captureRenderer.current = {
    capture(node: Node, target: Texture, zoom: number): void {
      firstDraws.allowAll();
      NodeContainer.of(node).sync();
      const { container } = NodeContainer.of(node);
      const { width, height, resolution } = target;
      target.native ??= new TextureHandle(RenderTexture.create({ width, height, resolution, antialias: true }).source);
      const { x, y } = node.getLocalRect();
      const transform = new Matrix(1, 0, 0, 1, -x - width / 2, y + height / 2).scale(zoom, zoom).translate(width / 2, height / 2);
      container.enableRenderGroup();
      const { parent, renderGroup, renderable } = container;
      const { renderGroupParent } = renderGroup;
      container.renderable = true;
      try {
        const picture = new RenderTexture({ source: (target.native as TextureHandle).source });
        renderer.render({ container, target: picture, transform, clearColor: [0, 0, 0, 0] });
      } finally {
        // One that failed would stay outside the scene, where no one could take it away.
        Object.assign(container, { parent, renderable });
        Object.assign(renderGroup, { renderGroupParent });
      }
    },
  };
}
