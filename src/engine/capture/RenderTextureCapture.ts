import { Texture } from '../assets/Texture';
import type { Node } from '../core/Node';
import { RenderComponent } from '../widgets/RenderComponent';

/** What a renderer offers for captures; it installs itself here. */
export interface CaptureRenderer {
  /** Draws the node's rectangle, children and masks included, into the whole texture. `zoom` magnifies around its centre. */
  capture(node: Node, target: Texture, zoom: number): void;
}

export const captureRenderer: { current: CaptureRenderer | null } = { current: null };

/** Pixels per design unit: captured texts are shown enlarged. */
const RESOLUTION = 2;

/** Draws its node into a texture when asked. On the screen the node isn't seen. */
export class RenderTextureCapture extends RenderComponent {
  zoom = 1;
  /** The last capture; null before the first. Who shows it longer than this component lives holds it by `addRef`. */
  texture: Texture | null = null;

  get draws(): string {
    return 'capture';
  }

  /** Throws what the renderer throws; the texture keeps the last picture then. */
  capture(): Texture {
    const width = Math.max(1, Math.round(this.node.width));
    const height = Math.max(1, Math.round(this.node.height));
    if (this.texture?.width !== width || this.texture.height !== height) {
      this.texture?.release();
      this.texture = new Texture(`capture of ${this.node.name}`, width * RESOLUTION, height * RESOLUTION, null);
      this.texture.resolution = RESOLUTION;
      this.texture.keep();
    }
    captureRenderer.current?.capture(this.node, this.texture, this.zoom);
    return this.texture;
  }

  override dispose(): void {
    this.texture?.release();
    this.texture = null;
  }
}
