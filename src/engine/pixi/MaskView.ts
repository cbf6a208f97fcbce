import { type Container, Graphics, Rectangle } from 'pixi.js';
import type { Node } from '../core/Node';
import type { Mask } from '../widgets/Mask';
import { ClipEffect } from './ClipPipe';
import type { ComponentView } from './ComponentView';

/** A rectangle that stands upright is cut by the scissor; an ellipse and a turned rectangle need a stencil. */
export class MaskView implements ComponentView<Mask> {
  private readonly rect = new Rectangle();
  private readonly clip = new ClipEffect(this.rect);
  private stencil: Graphics | null = null;

  constructor(private readonly container: Container) {}

  get display(): Container | null {
    return this.stencil;
  }

  update(mask: Mask, node: Node): void {
    const { x, y, width, height } = node.getLocalRect();
    Object.assign(this.rect, { x, y: -y - height, width, height });
    const { b, c } = node.worldMatrix;
    const upright = Math.abs(b) < 1e-4 && Math.abs(c) < 1e-4;
    if (mask.type === 'rect' && upright) {
      this.container.mask = null;
      if (this.stencil) this.stencil.visible = false;
      this.container.addEffect(this.clip);
      return;
    }
    this.container.removeEffect(this.clip);
    const stencil = (this.stencil ??= this.container.addChildAt(new Graphics(), 0));
    stencil.clear();
    if (mask.type === 'ellipse') stencil.ellipse(x + width / 2, -y - height / 2, width / 2, height / 2);
    else stencil.rect(x, -y - height, width, height);
    stencil.fill(0xffffff);
    stencil.visible = true;
    this.container.mask = stencil;
  }

  destroy(): void {
    this.container.mask = null;
    this.container.removeEffect(this.clip);
    this.stencil?.destroy();
  }
}
