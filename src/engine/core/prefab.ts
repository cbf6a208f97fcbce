import type { Component, Ctor } from './Component';
import type { ColorLike } from './math';
import { Node } from './Node';

export interface NodeOptions {
  x?: number;
  y?: number;
  size?: [number, number];
  anchor?: [number, number];
  /** One figure for both axes, or each. */
  scale?: number | [number, number];
  angle?: number;
  skew?: [number, number];
  opacity?: number;
  color?: ColorLike;
  active?: boolean;
  zIndex?: number;
  comps?: ComponentRecipe[];
}

/** A component to be added when the node is built. */
export type ComponentRecipe = (node: Node) => Component;

/** `init` is applied before any hook runs; as a function it may look up child nodes. */
export const comp =
  <T extends Component>(type: Ctor<T>, init?: Partial<T> | ((c: T) => void)): ComponentRecipe =>
  node =>
    node.addComponent(type, init);

/** Builds a node with its children, then its components. */
export function node(name: string, options: NodeOptions = {}, children: Node[] = []): Node {
  const made = new Node(name);
  const { size, anchor, scale, skew, comps, ...plain } = options;
  if (anchor) made.setAnchorPoint(...anchor);
  if (size) made.setContentSize(...size);
  if (scale !== undefined) [made.scaleX, made.scaleY] = typeof scale === 'number' ? [scale, scale] : scale;
  if (skew) [made.skewX, made.skewY] = skew;
  Object.assign(made, plain);
  for (const child of children) made.addChild(child);
  for (const add of comps ?? []) add(made);
  return made;
}

/** A recipe for a node tree; its name is the name of its file. */
export class Prefab {
  constructor(
    readonly name: string,
    readonly build: () => Node,
  ) {}
}

export const prefab = (name: string, build: () => Node): Prefab => new Prefab(name, build);

export const instantiate = (source: Prefab): Node => source.build();

/**
 * A second copy of a node tree, without a parent. Components start anew with the settings they were built with and what
 * widgets show now; references to nodes inside the tree point into the copy.
 */
export function cloneNode(source: Node): Node {
  const copies = new Map<Node, Node>();
  const copy = copyTree(source, copies);
  for (const [original, made] of copies) {
    for (const component of original.components) {
      const { settings } = component;
      const init = typeof settings === 'function' ? settings : (remap(settings, copies) as object | undefined);
      const twin = made.addComponent(component.constructor as Ctor<Component>, init as Partial<Component>);
      twin.copyFrom(component, node => copies.get(node) ?? node);
      twin.enabled = component.enabled;
    }
    made.setContentSize(original.width, original.height);
  }
  return copy;
}

function copyTree(source: Node, copies: Map<Node, Node>): Node {
  const { x, y, scaleX, scaleY, angle, skewX, skewY, opacity, color, active, zIndex, swallowTouches } = source;
  const made = new Node(source.name);
  made.setAnchorPoint(source.anchorX, source.anchorY);
  Object.assign(made, { x, y, scaleX, scaleY, angle, skewX, skewY, opacity, color, active, zIndex, swallowTouches });
  copies.set(source, made);
  for (const child of source.children) made.addChild(copyTree(child, copies));
  return made;
}

/** Exchanges nodes in plain settings, their lists and their records. */
function remap(value: unknown, copies: Map<Node, Node>): unknown {
  if (value instanceof Node) return copies.get(value) ?? value;
  if (Array.isArray(value)) return value.map(v => remap(v, copies));
  if (!value || Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([key, v]) => [key, remap(v, copies)]));
}
