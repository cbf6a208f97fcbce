import type { Container } from 'pixi.js';
import type { Node } from '../core/Node';
import type { RenderComponent } from '../widgets/RenderComponent';

/** Draws one component. Its display lies under the node's children, its origin at the node's anchor, y downwards. */
export interface ComponentView<C extends RenderComponent = RenderComponent> {
  /** Null for a view that only changes how the node's container is drawn. */
  readonly display: Container | null;
  /** The component, or the node's size, anchor or colour has changed. */
  update(component: C, node: Node): void;
  destroy(): void;
}

/** `container` is the node's own. */
export type ViewClass<C extends RenderComponent = any> = new (container: Container) => ComponentView<C>;

const classes = new Map<string, ViewClass>();

/** Says what draws the components whose `draws` is `kind`. */
export function registerView(kind: string, view: ViewClass): void {
  classes.set(kind, view);
}

export const viewClassFor = (kind: string): ViewClass | undefined => classes.get(kind);
