import { Asset } from './Asset';
import { SpriteFrame } from './SpriteFrame';
import type { Texture } from './Texture';

interface Size {
  w: number;
  h: number;
}

/** The file form that texture packers write ("hash"), with nine-slice borders beside the frame. */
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
    for (const [file, { frame, spriteSourceSize, sourceSize, border }] of Object.entries(json.frames)) {
      const options = {
        rect: { x: frame.x, y: frame.y, width: frame.w, height: frame.h },
        sourceSize: sourceSize && { width: sourceSize.w, height: sourceSize.h },
        trim: spriteSourceSize && { x: spriteSourceSize.x, y: spriteSourceSize.y },
        border,
      };
      this.frames.set(file, new SpriteFrame(file, texture, options, this));
    }
  }

  /** By the picture's file name, with or without ".png". */
  getSpriteFrame(name: string): SpriteFrame | null {
    return this.frames.get(name) ?? this.frames.get(`${name}.png`) ?? null;
  }

  getSpriteFrames(): SpriteFrame[] {
    return [...this.frames.values()];
  }

  protected destroy(): void {
    this.texture.decRef();
  }
}
