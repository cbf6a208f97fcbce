import { Asset } from './Asset';
import { SpriteFrame } from './SpriteFrame';
import type { Texture } from './Texture';

export interface Glyph {
  frame: SpriteFrame;
  /** From the pen to the picture's top left corner; y downwards. */
  offsetX: number;
  offsetY: number;
  /** How far the pen moves on. */
  advance: number;
}

/** Fields of one line of a .fnt file: `char id=48 x=2 y="3"`. */
function readFields(line: string): Record<string, string> {
  const fields: Record<string, string> = {};
  for (const [, name, quoted, plain] of line.matchAll(/(\w+)=(?:"([^"]*)"|(\S+))/g)) fields[name] = quoted ?? plain;
  return fields;
}

/** Letters drawn as pictures. All sizes in design units at the font's own size. */
export class BitmapFont extends Asset {
  size = 0;
  lineHeight = 0;
  base = 0;
  readonly glyphs = new Map<string, Glyph>();
  private readonly kernings = new Map<string, number>();

  /** `text` is the .fnt file in its text form; its numbers count in pixels of the texture. */
  constructor(
    name: string,
    readonly texture: Texture,
    text: string,
  ) {
    super(name);
    texture.addRef();
    const units = (value: string | undefined) => Number(value ?? 0) / texture.resolution;
    for (const line of text.split(/\r?\n/)) {
      const field = readFields(line);
      if (line.startsWith('info ')) this.size = Math.abs(units(field.size));
      if (line.startsWith('common ')) {
        this.lineHeight = units(field.lineHeight);
        this.base = units(field.base);
      }
      if (line.startsWith('char ')) {
        const rect = { x: units(field.x), y: units(field.y), width: units(field.width), height: units(field.height) };
        const letter = String.fromCodePoint(Number(field.id));
        this.glyphs.set(letter, {
          frame: new SpriteFrame(`${name}:${letter}`, texture, { rect }, this),
          offsetX: units(field.xoffset),
          offsetY: units(field.yoffset),
          advance: units(field.xadvance),
        });
      }
      if (line.startsWith('kerning ')) this.kernings.set(`${field.first},${field.second}`, units(field.amount));
    }
  }

  kerning(left: string, right: string): number {
    if (this.kernings.size === 0) return 0;
    return this.kernings.get(`${left.codePointAt(0)},${right.codePointAt(0)}`) ?? 0;
  }

  protected destroy(): void {
    this.texture.decRef();
  }
}
