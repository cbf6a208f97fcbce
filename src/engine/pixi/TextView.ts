import { Sprite as PixiSprite, type Texture as PixiTexture } from 'pixi.js';
import { director } from '../core/director';
import type { Node } from '../core/Node';
import type { TextPicture } from '../text/TextPicture';
import type { TextComponent } from '../widgets/TextComponent';
import type { ComponentView } from './ComponentView';
import { firstDraws } from './firstDraws';
import { paintText } from './paintText';
import { textureFromCanvas } from './textures';

interface Entry {
  texture: PixiTexture;
  margin: number;
  users: number;
}

/** Painted texts by all that decides their looks; equal ones share a texture, which goes with its last user. */
const painted = new Map<string, Entry>();

function take(picture: TextPicture, scale: number, color: string): [string, Entry] | null {
  const key = JSON.stringify([scale, color, picture]);
  let entry = painted.get(key);
  if (!entry) {
    firstDraws.countText();
    const text = paintText(picture, scale, color);
    if (!text) return null;
    entry = {
      texture: textureFromCanvas(text.canvas, scale, () => paintText(picture, scale, color)?.canvas),
      margin: text.margin,
      users: 0,
    };
    painted.set(key, entry);
  }
  entry.users++;
  return [key, entry];
}

function release(key: string): void {
  const entry = painted.get(key);
  if (!entry || --entry.users > 0) return;
  painted.delete(key);
  entry.texture.destroy(true);
}

const MAX_ENLARGEMENT = 3;

/** Device pixels per unit of the text's own node. Texts that are shown enlarged get more, in steps. */
function pixelScale(node: Node): number {
  const { a, b, c, d } = node.worldMatrix;
  const enlarged = Math.max(Math.hypot(a, b), Math.hypot(c, d));
  const step = Math.min(MAX_ENLARGEMENT, Math.max(1, Math.ceil(enlarged * 2 - 0.1) / 2));
  return director.view.scale * director.view.pixelRatio * step;
}

export class TextView implements ComponentView<TextComponent> {
  readonly display = new PixiSprite();
  private key = '';

  constructor() {
    this.display.roundPixels = true;
  }

  update(text: TextComponent, node: Node): void {
    const { display } = this;
    const picture = text.getPicture();
    const before = this.key;
    this.key = '';
    display.visible = picture.runs.length > 0;
    if (display.visible) this.show(picture, node);
    if (before) release(before);
  }

  destroy(): void {
    this.display.destroy();
    if (this.key) release(this.key);
    this.key = '';
  }

  private show(picture: TextPicture, node: Node): void {
    const { display } = this;
    // A text of one colour is painted white and tinted, so that a change of colour paints nothing anew.
    const tinted = !picture.outline && !picture.shadow && !picture.gradient && picture.runs.every(run => !run.color);
    const taken = take(picture, pixelScale(node), tinted ? '#fff' : node.color.toCss());
    if (!taken) return;
    const [key, { texture, margin }] = taken;
    this.key = key;
    display.texture = texture;
    display.tint = tinted ? node.color.toNumber() : 0xffffff;
    const { x, y, height } = node.getLocalRect();
    display.position.set(x - margin, -y - height - margin);
  }
}
