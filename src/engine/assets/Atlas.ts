import { Asset } from './Asset';
import { SpriteFrame } from './SpriteFrame';
import type { Texture } from './Texture';

interface Size {
  w: number;
  h: number;
}

/** The file form that texture packers write ("hash"), in pixels; nine-slice borders stand beside the frame, in design units. */
export interface AtlasJson {
  frames: Record<
    string,
    {
      frame: Size & { x: number; y: number };
      spriteSourceSize?: Size & { x: number; y: number };
      sourceSize?: Size;
      border?: [number, number, number, number];
    }
  >;
  meta: { image: string; scale?: string | number; size?: Size };
}

/** Many small pictures on one texture. */
export class SpriteAtlas extends Asset {
  private readonly frames = new Map<string, SpriteFrame>();

  constructor(
    name: string,
    readonly texture: Texture,
    json: AtlasJson,
  ) {
    super(name);
    texture.addRef();
    const scale = Number(json.meta.scale) || 1;
    texture.resolution = scale;
    const units = (pixels: number) => pixels / scale;
    for (const [file, { frame, spriteSourceSize, sourceSize, border }] of Object.entries(json.frames)) {
      const options = {
        rect: { x: units(frame.x), y: units(frame.y), width: units(frame.w), height: units(frame.h) },
        sourceSize: sourceSize && { width: units(sourceSize.w), height: units(sourceSize.h) },
        trim: spriteSourceSize && { x: units(spriteSourceSize.x), y: units(spriteSourceSize.y) },
        border,
      };
      this.frames.set(file, new SpriteFrame(file, texture, options, this));
    }
  }

  /** By the picture's file name, with or without ".png". */
  getSpriteFrame(name: string): SpriteFrame | null {
    return this.frames.get(name) ?? this.frames.get(`${name}.png`) ?? null;
  }

  protected destroy(): void {
    this.texture.decRef();
  }
}
