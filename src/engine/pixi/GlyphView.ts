import { Container, Sprite as PixiSprite } from 'pixi.js';
import type { Node } from '../core/Node';
import type { Label } from '../widgets/Label';
import type { ComponentView } from './ComponentView';
import { textureOf } from './textures';

/** A label in a bitmap font: one sprite a letter, all from the font's texture. */
export class GlyphView implements ComponentView<Label> {
  readonly display = new Container();

  update(label: Label, node: Node): void {
    const { display } = this;
    const { x, y, height } = node.getLocalRect();
    display.position.set(x, -y - height);
    display.tint = node.color.toNumber();
    const font = label.bitmapFont;
    const letters = font?.isValid ? label.placedGlyphs : [];
    while (display.children.length > letters.length) display.children.at(-1)!.destroy();
    letters.forEach((letter, i) => {
      const glyph = font!.glyphs.get(letter.letter)!;
      const sprite = (display.children[i] as PixiSprite) ?? display.addChild(new PixiSprite());
      const texture = textureOf(glyph.frame);
      sprite.visible = texture !== null;
      if (texture) sprite.texture = texture;
      sprite.scale.set(label.glyphScale);
      sprite.position.set(letter.x + glyph.offsetX * label.glyphScale, letter.y + glyph.offsetY * label.glyphScale);
    });
  }

  destroy(): void {
    this.display.destroy({ children: true });
  }
}
