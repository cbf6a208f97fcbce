import { Container, Matrix } from 'pixi.js';
import { Change } from '../core/changes';
import { guarded } from '../core/guard';
import type { Node, NodeView } from '../core/Node';
import { RenderComponent } from '../widgets/RenderComponent';
import { type ComponentView, viewClassFor } from './ComponentView';
import { firstDraws } from './firstDraws';

const RADIANS = Math.PI / 180;

interface Drawn {
  view: ComponentView;
  kind: string;
}

/**
 * What the renderer draws for a node: its components, then its children. This is the one place where y upwards and
 * counter-clockwise degrees become the renderer's y downwards and clockwise radians.
 */
export class NodeContainer implements NodeView {
  readonly container = new Container();
  private readonly drawn = new Map<RenderComponent, Drawn>();
  private isNew = true;

  constructor(private readonly node: Node) {
    this.container.label = node.name;
    this.container.isRenderGroup = node.isDrawnApart;
  }

  static of(node: Node): NodeContainer {
    node.view ??= new NodeContainer(node);
    return node.view as NodeContainer;
  }

  /** Carries over what has changed since the last time, here and below, as far as the frame has room for what is new. */
  sync(): void {
    const { node, container } = this;
    const { changes } = node;
    if (this.isNew) firstDraws.countNode();
    this.isNew = false;
    node.changes = 0;
    if (changes & Change.TRANSFORM) this.place();
    if (changes & Change.STYLE) container.alpha = node.opacity / 255;
    const componentsChanged = (changes & (Change.CONTENT | Change.STYLE)) !== 0 && this.updateComponents();
    if (changes & Change.CHILDREN || componentsChanged) this.arrange();
    if (changes & (Change.BELOW | Change.CHILDREN)) {
      for (const child of node.children) {
        if (!child.active || !child.changes) continue;
        const view = NodeContainer.of(child);
        if (view.isNew && !firstDraws.mayGoOn) child.changed(0);
        else view.sync();
      }
    }
  }

  dispose(): void {
    for (const { view } of this.drawn.values()) view.destroy();
    this.drawn.clear();
    this.container.destroy();
  }

  private place(): void {
    const { node, container } = this;
    const { pressLook: press } = node;
    if (node.skewX || node.skewY) {
      const { a, b, c, d, tx, ty } = node.localMatrix;
      container.setFromMatrix(new Matrix(a * press.scale, -b * press.scale, -c * press.scale, d * press.scale, tx, -ty - press.y));
      return;
    }
    container.position.set(node.x, -node.y - press.y);
    container.scale.set(node.scaleX * press.scale, node.scaleY * press.scale);
    container.skew.set(0, 0);
    container.rotation = -node.angle * RADIANS;
  }

  /** Returns whether a view has come or gone. */
  private updateComponents(): boolean {
    const { node, drawn } = this;
    let changed = false;
    for (const [component, { view, kind }] of drawn) {
      if (component.life.enabled && component.draws === kind) continue;
      view.destroy();
      drawn.delete(component);
      changed = true;
    }
    for (const component of node.components) {
      if (!(component instanceof RenderComponent) || !component.life.enabled) continue;
      let entry = drawn.get(component);
      if (!entry) {
        const View = viewClassFor(component.draws);
        if (!View) continue;
        entry = { view: new View(this.container), kind: component.draws };
        drawn.set(component, entry);
        changed = true;
      }
      const { view } = entry;
      guarded(
        () => `Drawing ${component.constructor.name} on node '${node.name}'`,
        () => view.update(component, node),
      );
    }
    return changed;
  }

  private arrange(): void {
    const { node, container } = this;
    const wanted: Container[] = [];
    for (const component of node.components) {
      const display = this.drawn.get(component as RenderComponent)?.view.display;
      if (display) wanted.push(display);
    }
    for (const child of node.childrenInDrawOrder) if (child.active) wanted.push(NodeContainer.of(child).container);
    const now = container.children;
    // what stays isn't taken out for a moment: that would cost time for every node below
    const staying = new Set(wanted);
    for (const child of now.filter(child => !staying.has(child))) container.removeChild(child);
    wanted.forEach((child, i) => now[i] !== child && container.addChildAt(child, i));
  }
}
