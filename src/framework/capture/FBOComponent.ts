import { RenderTextureCapture, Sprite, type Node, type Texture } from '../../engine';

export enum UpdateMode {
  /** Only when asked. */
  ONCE,
  /** In every frame. */
  ALWAYS,
}

/** Draws its node, which the screen doesn't show, into a texture: for skeleton slots and for a target sprite. */
class FBOComponent extends RenderTextureCapture {
  updateMode = UpdateMode.ONCE;
  /** Node whose sprite shows the capture. */
  target: Node | null = null;
  autoUpdateWhenStart = true;
  private isPause = false;

  get renderTexture(): Texture | null {
    return this.texture;
  }

  override start(): void {
    this.isPause = false;
    if (this.autoUpdateWhenStart) this.updateFBO();
  }

  override lateUpdate(): void {
    if (!this.isPause && this.updateMode === UpdateMode.ALWAYS) this.updateFBO();
  }

  /** Draws now. A failure is logged and leaves the last picture. */
  updateFBO(): void {
    try {
      this.capture();
    } catch (error) {
      console.warn('[FBOComponent] updateFBO failed', error);
    }
    const sprite = this.target?.isValid ? (this.target.getComponent(Sprite) ?? this.target.addComponent(Sprite)) : null;
    if (sprite && this.texture) sprite.spriteFrame = this.texture.frame;
  }

  pause(): void {
    this.isPause = true;
  }

  resume(): void {
    this.isPause = false;
  }
}

/** A capture that can be magnified around the node's middle. */
export class FBOScreenRegionComponent extends FBOComponent {}
