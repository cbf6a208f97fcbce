import { Component, director } from '../../engine';

/** Enlarges a background picture until it covers the screen. */
export class AdaptBgComp extends Component {
  override onEnable(): void {
    director.view.onResize(this.fit, this);
    this.node.on('size-changed', this.fit, this);
    this.fit();
  }

  override onDisable(): void {
    director.view.offResize(this.fit, this);
    this.node.targetOff(this);
  }

  private fit(): void {
    const { width, height } = this.node;
    const { visibleWidth, visibleHeight } = director.view;
    if (width && height) this.node.scale = Math.max(visibleWidth / width, visibleHeight / height);
  }
}
