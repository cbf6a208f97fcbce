import {
  AtlasAttachmentLoader,
  SkeletonJson,
  Texture as RuntimeTexture,
  TextureAtlas,
  type SkeletonData,
} from '@esotericsoftware/spine-core';
import { Asset } from '../assets/Asset';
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

/** Bones, pictures and animations of one skeleton file, shared by all that show it. */
export class SkeletonAsset extends Asset {
  readonly data: SkeletonData;
  private pages: Texture[];

  constructor(name: string, json: string, atlas: TextureAtlas, pages: Texture[]) {
    super(name);
    atlas.pages.forEach((page, i) => page.setTexture(new SlotTexture(pages[i])));
    this.data = new SkeletonJson(new AtlasAttachmentLoader(atlas)).readSkeletonData(json);
    this.data.name = name;
    this.pages = pages;
    for (const page of pages) page.addRef();
  }

  /** Null once the data was released: a skeleton without textures can't be shown any more. */
  get textures(): Texture[] | null {
    return this.isValid ? this.pages : null;
  }

  protected destroy(): void {
    for (const page of this.pages) page.decRef();
    this.pages = [];
  }
}

export { TextureAtlas };
