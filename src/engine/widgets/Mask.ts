import { RenderComponent } from './RenderComponent';

/** Hides what its children show, and how they are touched, outside the node's rectangle or the ellipse inside it. */
export class Mask extends RenderComponent {
  private _type: 'rect' | 'ellipse' = 'rect';

  get draws(): string {
    return 'mask';
  }

  get type(): 'rect' | 'ellipse' {
    return this._type;
  }
  set type(value: 'rect' | 'ellipse') {
    this._type = value;
    this.redraw();
  }

  override onEnable(): void {
    this.node.clipsTouches = true;
  }
  override onDisable(): void {
    this.node.clipsTouches = false;
  }
}
