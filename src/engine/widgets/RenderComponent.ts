import { Change } from '../core/changes';
import { Component } from '../core/Component';

/** A component that draws something at its node. The renderer has a view for each `draws`. */
export abstract class RenderComponent extends Component {
  abstract get draws(): string;

  /** What is shown has changed. */
  protected redraw(): void {
    this.node?.changed(Change.CONTENT);
  }
}
