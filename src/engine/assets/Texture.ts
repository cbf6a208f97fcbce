import type { HostImage } from '../../host';
import { Asset } from './Asset';
import { SpriteFrame } from './SpriteFrame';

/** What the renderer made of a picture or of a part of it. It belongs to the texture and goes with it. */
export interface RendererTexture {
  destroy(): void;
}

/** One picture for the graphics card: an atlas page, a loose picture, or the target of a capture. */
export class Texture extends Asset {
  /** Made by the renderer when the texture is first drawn. */
  native: RendererTexture | null = null;
  /** The renderer's objects for parts of this picture. */
  readonly parts: RendererTexture[] = [];
  /** True when the colours in the file are already multiplied with their opacity. */
  isPremultiplied = false;
  /** Pixels per design unit. */
  resolution = 1;

  constructor(
    name: string,
    public pixelWidth: number,
    public pixelHeight: number,
    /** Null without a screen, and for textures that the renderer draws itself. */
    public image: HostImage | null,
  ) {
    super(name);
  }

  override get bytes(): number {
    return this.pixelWidth * this.pixelHeight * 4;
  }

  /** In design units. */
  get width(): number {
    return this.pixelWidth / this.resolution;
  }

  get height(): number {
    return this.pixelHeight / this.resolution;
  }

  /** The whole picture as a frame. */
  get frame(): SpriteFrame {
    return (this.wholeFrame ??= new SpriteFrame(this.name, this));
  }
  private wholeFrame: SpriteFrame | null = null;

  protected destroy(): void {
    for (const part of this.parts.splice(0)) part.destroy();
    this.native?.destroy();
    this.native = null;
    if (this.image && 'close' in this.image) this.image.close();
    this.image = null;
  }
}
