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
import { director } from '../core/director';
import { withPicture } from './slotPicture';
import { SlotTexture } from './SlotTexture';

interface SkeletonFile {
  animations?: Record<string, unknown>;
  constraints?: { type: string }[];
}

/** Bones, pictures and animations of one skeleton file, shared by all that show it. */
export class SkeletonAsset extends Asset {
  private constructor(
    name: string,
    readonly data: SkeletonData,
    private pages: Texture[],
  ) {
    super(name);
    data.name = name;
    for (const page of pages) page.addRef();
  }

  /** Reads the bones, then each animation, as frames have time for it. */
  static async read(name: string, json: string, atlas: TextureAtlas, pages: Texture[]): Promise<SkeletonAsset> {
    atlas.pages.forEach((page, i) => page.setTexture(new SlotTexture(pages[i])));
    const reader = new SkeletonJson(new AtlasAttachmentLoader(atlas));
    const file = JSON.parse(json) as SkeletonFile;
    // a slider names an animation, which has to come with it
    const apart = file.constraints?.some(({ type }) => type === 'slider') ? null : file.animations;
    let data!: SkeletonData;
    await Promise.all([
      director.later(() => (data = reader.readSkeletonData(apart ? { ...file, animations: {} } : file))),
      ...Object.entries(apart ?? {}).map(([title, keys]) => director.later(() => reader.readAnimation(keys, title, data))),
    ]);
    return new SkeletonAsset(name, data, pages);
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
