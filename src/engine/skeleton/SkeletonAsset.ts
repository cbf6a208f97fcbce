import {
  AnimationState,
  AnimationStateData,
  AtlasAttachmentLoader,
  Physics,
  Skeleton,
  type SkeletonData,
  SkeletonJson,
  TextureAtlas,
} from '@esotericsoftware/spine-core';
import { Asset } from '../assets/Asset';
import type { Texture } from '../assets/Texture';
import { withPicture } from './slotPicture';
import { SlotTexture } from './SlotTexture';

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

  /** A skeleton of one's own, and what plays its animations. */
  newInstance(): { skeleton: Skeleton; state: AnimationState } {
    return { skeleton: new Skeleton(this.data), state: new AnimationState(new AnimationStateData(this.data)) };
  }

  move(skeleton: Skeleton, seconds: number): void {
    skeleton.update(seconds);
    skeleton.updateWorldTransform(Physics.update);
  }

  readonly withPicture = withPicture;

  protected destroy(): void {
    for (const page of this.pages) page.decRef();
    this.pages = [];
  }
}

export { TextureAtlas };
