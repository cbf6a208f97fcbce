import { Change } from '../core/changes';
import { Component } from '../core/Component';
import { settleLater } from '../core/settle';

/** A component that draws something at its node. The renderer has a view for each `draws`. */
export abstract class RenderComponent extends Component {
  abstract get draws(): string;

  /** Gives the node the size that its content asks for. Runs when somebody reads the size, at the latest before drawing. */
  settle(): void {
    const { node } = this;
    if (node.measure !== this.measure) return;
    node.measure = null;
    this.sizeNode();
  }

  override dispose(): void {
    if (this.node.measure === this.measure) this.node.measure = null;
  }

  /** What is shown has changed. */
  protected redraw(): void {
    this.node?.changed(Change.CONTENT);
  }

  /** What the node's size depends on has changed. */
  protected sizeLater(): void {
    this.node.measure = this.measure;
    settleLater(this);
  }

  protected sizeNode(): void {}

  private readonly measure = (): void => this.settle();
}
