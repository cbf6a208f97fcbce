import { Graphics as PixiGraphics } from 'pixi.js';
import type { Node } from '../core/Node';
import type { DrawStep, Graphics } from '../widgets/Graphics';
import type { ComponentView } from './ComponentView';

function draw(target: PixiGraphics, step: DrawStep): void {
  switch (step.do) {
    case 'move':
      target.moveTo(step.x, step.y);
      break;
    case 'line':
      target.lineTo(step.x, step.y);
      break;
    case 'curve':
      target.bezierCurveTo(step.x1, step.y1, step.x2, step.y2, step.x, step.y);
      break;
    case 'rect':
      if (step.radius) target.roundRect(step.x, step.y, step.width, step.height, step.radius);
      else target.rect(step.x, step.y, step.width, step.height);
      break;
    case 'circle':
      target.circle(step.x, step.y, step.radius);
      break;
    case 'close':
      target.closePath();
      break;
    case 'fill':
      target.fill({ color: step.color.toNumber(), alpha: step.color.a / 255 });
      break;
    case 'stroke':
      target.stroke({ color: step.color.toNumber(), alpha: step.color.a / 255, width: step.lineWidth });
      break;
  }
}

export class GraphicsView implements ComponentView<Graphics> {
  readonly display = new PixiGraphics();
  private drawn: readonly DrawStep[] = [];
  private count = 0;

  constructor() {
    this.display.scale.y = -1;
  }

  update(graphics: Graphics, node: Node): void {
    this.display.tint = node.color.toNumber();
    const { steps } = graphics;
    if (steps === this.drawn && steps.length === this.count) return;
    if (steps !== this.drawn) {
      this.display.clear();
      this.count = 0;
    }
    for (const step of steps.slice(this.count)) draw(this.display, step);
    this.drawn = steps;
    this.count = steps.length;
  }

  destroy(): void {
    this.display.destroy();
  }
}
