import { type Container, type Effect, ExtensionType, type InstructionSet, Matrix, type Rectangle, type WebGLRenderer } from 'pixi.js';

interface Pixels {
  left: number;
  bottom: number;
  right: number;
  top: number;
}

/** Clips a container to an upright rectangle, given in its own space. Costs two breaks of the batch and no drawing. */
export class ClipEffect implements Effect {
  readonly pipe = 'clip';
  readonly priority = 0;

  constructor(readonly rect: Rectangle) {}

  destroy(): void {}
}

interface ClipInstruction {
  renderPipeId: 'clip';
  canBundle: false;
  /** Null ends the latest clip. */
  clip: { rect: Rectangle; container: Container } | null;
}

/** Runs the effect through the graphics card's scissor. Nested clips leave what they share. */
export class ClipPipe {
  static extension = { type: [ExtensionType.WebGLPipes], name: 'clip' };
  private readonly stack: Pixels[] = [];

  constructor(private readonly renderer: WebGLRenderer) {
    renderer.runners.prerender!.add(this);
  }

  /** A frame that failed half-way leaves its clips open, and the next ones would show nothing outside them. */
  prerender(): void {
    if (this.stack.length === 0) return;
    this.stack.length = 0;
    this.renderer.gl.disable(this.renderer.gl.SCISSOR_TEST);
  }

  push(effect: ClipEffect, container: Container, instructions: InstructionSet): void {
    this.add(instructions, { rect: effect.rect, container });
  }

  pop(_effect: ClipEffect, _container: Container, instructions: InstructionSet): void {
    this.add(instructions, null);
  }

  execute({ clip }: ClipInstruction): void {
    if (clip) this.stack.push(this.shared(this.toPixels(clip.rect, clip.container)));
    else this.stack.pop();
    const { gl } = this.renderer;
    const now = this.stack.at(-1);
    if (!now) return gl.disable(gl.SCISSOR_TEST);
    gl.enable(gl.SCISSOR_TEST);
    gl.scissor(now.left, now.bottom, Math.max(0, now.right - now.left), Math.max(0, now.top - now.bottom));
  }

  destroy(): void {}

  private add(instructions: InstructionSet, clip: ClipInstruction['clip']): void {
    this.renderer.renderPipes.batch.break(instructions);
    instructions.add({ renderPipeId: 'clip', canBundle: false, clip } as ClipInstruction);
  }

  private shared(next: Pixels): Pixels {
    const outer = this.stack.at(-1);
    if (!outer) return next;
    return {
      left: Math.max(outer.left, next.left),
      bottom: Math.max(outer.bottom, next.bottom),
      right: Math.min(outer.right, next.right),
      top: Math.min(outer.top, next.top),
    };
  }

  /** Where the rectangle lies on the target, counted from its lower left corner. */
  private toPixels(rect: Rectangle, container: Container): Pixels {
    const { renderTarget, globalUniforms } = this.renderer;
    const { projectionMatrix, worldTransformMatrix, offset } = globalUniforms.globalUniformData;
    const world = worldTransformMatrix.clone().translate(-offset.x, -offset.y);
    const matrix = new Matrix().copyFrom(projectionMatrix).append(world).append(container.relativeGroupTransform);
    const { x, y, width, height } = renderTarget.viewport;
    const corners = [
      [rect.left, rect.top],
      [rect.right, rect.top],
      [rect.left, rect.bottom],
      [rect.right, rect.bottom],
    ].map(([px, py]) => matrix.apply({ x: px, y: py }));
    const xs = corners.map(c => Math.round(x + ((c.x + 1) / 2) * width));
    const ys = corners.map(c => Math.round(y + ((c.y + 1) / 2) * height));
    return { left: Math.min(...xs), right: Math.max(...xs), bottom: Math.min(...ys), top: Math.max(...ys) };
  }
}
