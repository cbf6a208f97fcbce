import { ImageSource, Rectangle, Texture as PixiTexture, type TextureSource } from 'pixi.js';
import type { HostImage } from '../../host';
import type { SpriteFrame } from '../assets/SpriteFrame';
import type { RendererTexture, Texture } from '../assets/Texture';
import { firstDraws } from './firstDraws';

/** Pixels on the graphics card. */
export class TextureHandle implements RendererTexture {
  constructor(readonly source: TextureSource) {}

  destroy(): void {
    this.source.destroy();
  }
}

type Variant = 'plain' | 'grey' | 'round' | 'grey-round';

/** A frame as the renderer sees it, with the changed copies that sprites have asked for. */
class FrameHandle implements RendererTexture {
  readonly variants = new Map<Variant, PixiTexture>();

  constructor(readonly plain: PixiTexture) {
    this.variants.set('plain', plain);
  }

  destroy(): void {
    for (const [kind, texture] of this.variants) texture.destroy(kind !== 'plain');
  }
}

const canvases: { create: (width: number, height: number) => HostImage | null } = { create: () => null };

export function setCanvasMaker(create: (width: number, height: number) => HostImage | null): void {
  canvases.create = create;
}

/** A canvas with its 2D context, or null where there is none. Small pictures are painted quickest in ordinary memory, for which it asks. */
export function makeCanvas(width: number, height: number): { canvas: HTMLCanvasElement; context: CanvasRenderingContext2D } | null {
  const canvas = canvases.create(Math.max(1, Math.ceil(width)), Math.max(1, Math.ceil(height))) as HTMLCanvasElement | null;
  const context = canvas?.getContext('2d', { willReadFrequently: true });
  return canvas && context ? { canvas, context } : null;
}

/** Null without a picture. */
export function sourceOf(texture: Texture): TextureSource | null {
  if (!texture.isValid) return null;
  if (!texture.native) {
    if (!texture.image) return null;
    const { image: resource, resolution, isPremultiplied } = texture;
    firstDraws.countPicture(texture.width * resolution, texture.height * resolution);
    const alphaMode = isPremultiplied ? 'premultiplied-alpha' : 'premultiply-alpha-on-upload';
    // atlases are drawn finer than the design: without smaller copies, which WebGL 1 can't make of them, tiles shown far below their size
    // would flicker
    const autoGenerateMipmaps = resolution > 1;
    const options = { resource: resource as ImageBitmap, resolution, alphaMode, autoGenerateMipmaps, label: texture.name } as const;
    texture.native = new TextureHandle(new ImageSource(options));
  }
  return (texture.native as TextureHandle).source;
}

/** A texture of its own for something drawn on a canvas; whoever asks destroys it with its source. */
export function textureFromCanvas(canvas: HTMLCanvasElement, resolution: number, paint: () => HTMLCanvasElement | undefined): PixiTexture {
  // A canvas source would set the canvas's size anew, and rounding can make that another one, which wipes the picture.
  const source = new ImageSource({ resource: canvas, resolution, alphaMode: 'premultiply-alpha-on-upload' });
  repaints.set(source, paint);
  source.once('destroy', () => repaints.delete(source));
  return new PixiTexture({ source });
}

const repaints = new Map<TextureSource, () => HTMLCanvasElement | undefined>();

/** When the graphics process dies, canvases lose their pixels with it. */
export function repaintCanvases(): void {
  for (const [source, paint] of repaints) {
    const canvas = paint();
    if (!canvas) continue;
    source.resource = canvas;
    source.update();
  }
}

/** Of a captured picture, whose rows run upwards. */
const UPSIDE_DOWN = 8;

function plainTexture(frame: SpriteFrame, source: TextureSource): PixiTexture {
  const { rect, trim, width, height } = frame;
  const isWhole = rect.width === width && rect.height === height;
  return new PixiTexture({
    source,
    frame: new Rectangle(rect.x, rect.y, rect.width, rect.height),
    orig: new Rectangle(0, 0, width, height),
    trim: isWhole ? undefined : new Rectangle(trim.x, trim.y, rect.width, rect.height),
    rotate: frame.flipY ? UPSIDE_DOWN : 0,
    label: frame.name,
  });
}

export function textureOf(frame: SpriteFrame, grey = false, round = false): PixiTexture | null {
  const source = frame.isValid ? sourceOf(frame.texture) : null;
  if (!source) return null;
  frame.native ??= new FrameHandle(plainTexture(frame, source));
  const handle = frame.native as FrameHandle;
  const variant: Variant = grey ? (round ? 'grey-round' : 'grey') : round ? 'round' : 'plain';
  let texture = handle.variants.get(variant);
  if (!texture) handle.variants.set(variant, (texture = bake(frame, grey, round) ?? handle.plain));
  return texture;
}

/** A changed copy of a frame's pixels, made once, so that showing it costs no mask and no shader. */
function bake(frame: SpriteFrame, grey: boolean, round: boolean): PixiTexture | null {
  const paint = () => (frame.isValid ? bakeCanvas(frame, grey, round) : undefined);
  const canvas = paint();
  return canvas ? textureFromCanvas(canvas, frame.texture.resolution, paint) : null;
}

function bakeCanvas(frame: SpriteFrame, grey: boolean, round: boolean): HTMLCanvasElement | undefined {
  const { texture, rect, trim } = frame;
  const scale = texture.resolution;
  const made = texture.image && makeCanvas(frame.width * scale, frame.height * scale);
  if (!made) return undefined;
  const { canvas, context } = made;
  if (round) {
    // a stretched circle, since mini-game platforms draw no ellipses
    context.save();
    context.scale(canvas.width / 2, canvas.height / 2);
    context.beginPath();
    context.arc(1, 1, 1, 0, Math.PI * 2);
    context.restore();
    context.clip();
  }
  const [width, height] = [rect.width * scale, rect.height * scale];
  context.drawImage(texture.image!, rect.x * scale, rect.y * scale, width, height, trim.x * scale, trim.y * scale, width, height);
  if (grey) {
    const pixels = context.getImageData(0, 0, canvas.width, canvas.height);
    const { data } = pixels;
    for (let i = 0; i < data.length; i += 4) {
      const light = data[i] * 0.299 + data[i + 1] * 0.587 + data[i + 2] * 0.114;
      data[i] = data[i + 1] = data[i + 2] = light;
    }
    context.putImageData(pixels, 0, 0);
  }
  return canvas;
}
