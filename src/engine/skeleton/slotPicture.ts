import {
  type Attachment,
  MeshAttachment,
  RegionAttachment,
  Sequence,
  TextureAtlasPage,
  TextureAtlasRegion,
} from '@esotericsoftware/spine-core';
import type { SpriteFrame } from '../assets/SpriteFrame';
import { SlotTexture } from './SlotTexture';

let copies = 0;

/** A frame in the form that skeleton attachments take their picture from. The runtime counts the trim from the lower left corner. */
function regionOf(frame: SpriteFrame): TextureAtlasRegion {
  const { texture, rect, trim } = frame;
  const page = new TextureAtlasPage(texture.name);
  page.width = texture.width;
  page.height = texture.height;
  page.setTexture(new SlotTexture(texture));
  const region = new TextureAtlasRegion(page, frame.name);
  region.texture = page.texture;
  const [top, bottom] = [rect.y / texture.height, (rect.y + rect.height) / texture.height];
  return Object.assign(region, {
    x: rect.x,
    y: rect.y,
    width: rect.width,
    height: rect.height,
    originalWidth: frame.width,
    originalHeight: frame.height,
    offsetX: trim.x,
    offsetY: frame.height - trim.y - rect.height,
    u: rect.x / texture.width,
    u2: (rect.x + rect.width) / texture.width,
    v: frame.flipY ? bottom : top,
    v2: frame.flipY ? top : bottom,
  });
}

export interface PictureSize {
  width: number;
  height: number;
}

/**
 * What `like` shows, but with another picture. Attachments are shared by all that show a skeleton, so this is always a
 * copy. A mesh keeps its shape; anything else becomes a rectangle of the given size around the old one's centre.
 */
export function withPicture(like: Attachment | null, frame: SpriteFrame, size: PictureSize | null): RegionAttachment | MeshAttachment {
  const region = regionOf(frame);
  // The renderer keeps its buffers by name, so that every copy needs one of its own.
  const name = `${like?.name ?? frame.name}#${++copies}`;
  let copy: RegionAttachment | MeshAttachment;
  if (like instanceof MeshAttachment) {
    copy = like.copy();
  } else {
    copy = like instanceof RegionAttachment ? (like.copy() as RegionAttachment) : new RegionAttachment(name, new Sequence(1, false));
    const { width, height } = size ?? (like instanceof RegionAttachment ? like : frame);
    Object.assign(copy, { width, height });
  }
  Object.assign(copy, { name });
  copy.sequence.regions.fill(region);
  copy.updateSequence();
  return copy;
}
