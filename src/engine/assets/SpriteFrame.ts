import type { Asset } from './Asset';
import type { RendererTexture, Texture } from './Texture';

export interface FrameRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** All in design units. */
export interface FrameOptions {
  /** Where the picture lies in the texture; all of it unless set. */
  rect?: FrameRect;
  /** Size before transparent edges were cut off. */
  sourceSize?: { width: number; height: number };
  /** Top left corner of `rect` inside the source size. */
  trim?: { x: number; y: number };
  /** Edges that keep their size when the frame is stretched: left, top, right, bottom. */
  border?: [number, number, number, number];
}

/** A rectangle of a texture that a sprite can show. It has no life of its own: using it holds its atlas or texture. */
export class SpriteFrame {
  readonly rect: FrameRect;
  /** Size as the game sees it, transparent edges included. */
  readonly width: number;
  readonly height: number;
  readonly trim: { x: number; y: number };
  readonly border: [number, number, number, number] | null;
  /** Shown upside down; captures may need it. */
  flipY = false;
  private nativePart: RendererTexture | null = null;

  constructor(
    readonly name: string,
    readonly texture: Texture,
    options: FrameOptions = {},
    /** What is counted while the frame is in use. */
    readonly owner: Asset = texture,
  ) {
    this.rect = options.rect ?? { x: 0, y: 0, width: texture.width, height: texture.height };
    this.width = options.sourceSize?.width ?? this.rect.width;
    this.height = options.sourceSize?.height ?? this.rect.height;
    this.trim = options.trim ?? { x: 0, y: 0 };
    this.border = options.border ?? null;
  }

  get isValid(): boolean {
    return this.owner.isValid;
  }

  /** The renderer's object for this rectangle, made when it is first drawn; goes with the texture. */
  get native(): RendererTexture | null {
    return this.nativePart;
  }

  set native(part: RendererTexture | null) {
    this.nativePart = part;
    if (part) this.texture.parts.push(part);
  }

  addRef(): this {
    this.owner.addRef();
    return this;
  }

  decRef(): void {
    this.owner.decRef();
  }
}
