import { Texture as RuntimeTexture } from '@esotericsoftware/spine-core';
import type { RendererTexture, Texture } from '../assets/Texture';

/** The skeleton runtime's view of one of our textures. The renderer reads `texture` when it draws a slot. */
export class SlotTexture extends RuntimeTexture {
  /** How the renderer's object for a texture is made; set with the renderer. */
  static toNative: (texture: Texture) => RendererTexture | null = () => null;

  constructor(readonly source: Texture) {
    super(source.image);
  }

  get texture(): RendererTexture | null {
    return this.source.isValid ? SlotTexture.toNative(this.source) : null;
  }

  setFilters(): void {}
  setWraps(): void {}
  dispose(): void {}
}
