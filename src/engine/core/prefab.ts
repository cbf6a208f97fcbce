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
  leastTouch?: number;
  comps?: ComponentRecipe[];
}

/** A component to be added when the node is built. */
export type ComponentRecipe = (node: Node) => Component;

/** `init` is applied before any hook runs; as a function it may look up child nodes. */
export const comp =
  <T extends Component>(type: Ctor<T>, init?: Partial<T> | ((c: T) => void)): ComponentRecipe =>
  node =>
    node.addComponent(type, init);

declare const own: unique symbol;
declare const below: unique symbol;

/** One name in a tree with what stands for it: the node, or the widget on it. */
export interface Named<N extends string = string, P = unknown> {
  name: N;
  part: P;
}

/** A node that the compiler knows the named parts of. `B` is the union of the names below it. */
export interface Tree<N extends string = string, P = Node, B = unknown> extends Node {
  readonly [own]?: Named<N, P>;
  readonly [below]?: B;
}

type OwnOf<T> = T extends { readonly [own]?: infer O } ? (unknown extends O ? never : Exclude<O, undefined>) : never;
type BelowOf<T> = T extends { readonly [below]?: infer B } ? (unknown extends B ? never : Exclude<B, undefined>) : never;
/** The names of a list of children and of all below them. */
export type NamesOf<C extends readonly Node[] | []> = OwnOf<C[number]> | BelowOf<C[number]>;

/** Builds a node with its children, then its components. */
export function node<const N extends string, C extends readonly Node[] | [] = []>(
  name: N,
  options: NodeOptions = {},
  children?: C,
): Tree<N, Node, NamesOf<C>> {
  const made = new Node(name);
  const { size, anchor, scale, skew, comps, ...plain } = options;
  if (anchor) made.setAnchorPoint(...anchor);
  if (size) made.setContentSize(...size);
  if (scale !== undefined) [made.scaleX, made.scaleY] = typeof scale === 'number' ? [scale, scale] : scale;
  if (skew) [made.skewX, made.skewY] = skew;
  Object.assign(made, plain);
  for (const child of children ?? []) made.addChild(child);
  for (const add of comps ?? []) add(made);
  return made;
}

/** What stands for a node among the parts, where that isn't the node itself. */
const widgets = new WeakMap<Node, Component>();
/** Nodes whose names are nobody else's business. */
const sealed = new WeakSet<Node>();

/** Lets a node's component stand for it: `parts.title` is then the label and not its node. */
export function part<T extends Component, N extends string, B>(type: Ctor<T>, tree: Tree<N, unknown, B>): Tree<N, T, B> {
  widgets.set(tree, tree.getComponent(type)!);
  return tree as Tree<N, T, B>;
}

/** Hides the names below a node, because whoever uses it needs to know nothing of its inside. */
export function seal<N extends string, P>(tree: Tree<N, P>): Tree<N, P, never> {
  sealed.add(tree);
  return tree as Tree<N, P, never>;
}

type Leaves<U> = U extends Named<infer N, unknown> ? (string extends N ? never : U) : never;
/** The parts of what a tree function builds, by their names. */
export type PartsOf<F extends () => Node> = { readonly [E in Leaves<BelowOf<ReturnType<F>>> as E['name']]: E['part'] };

/** The named parts below a node. A name that stands twice can't be asked for. */
export function partsOf(root: Node): Record<string, unknown> {
  const parts: Record<string, unknown> = {};
  const collect = (parent: Node): void => {
    for (const child of parent.children) {
      const { name } = child;
      if (!(name in parts))
        Object.defineProperty(parts, name, { value: widgets.get(child) ?? child, configurable: true, enumerable: true });
      else
        Object.defineProperty(parts, name, {
          get: () => {
            throw new Error(`'${name}' stands more than once below '${root.name}'`);
          },
        });
      if (!sealed.has(child)) collect(child);
    }
  };
  collect(root);
  return parts;
}

/** A recipe for a node tree; its name is the name of its file. */
export class Prefab<P = unknown> {
  private ready: Tree<string, P> | null = null;

  constructor(
    readonly name: string,
    readonly build: () => Tree<string, P>,
    /** The prefabs inside a large one, which can be built in the frames before it. */
    readonly pieces: readonly Prefab[] = [],
  ) {}

  /** Builds the next tree ahead, unless it is there already. */
  prepare(): void {
    this.ready ??= this.build();
  }

  /** A new tree. */
  take(): Tree<string, P> {
    const tree = this.ready ?? this.build();
    this.ready = null;
    return tree;
  }
}

export const prefab = <P>(name: string, build: () => Tree<string, P>, pieces?: readonly Prefab[]): Prefab<P> => {
  const named = () => {
    const root = build();
    root.name = name;
    return root;
  };
  return new Prefab(name, named, pieces);
};

/** The files that a tree's components show. */
export const filesOf = (root: Node): string[] => [
  ...new Set([...root.components.flatMap(component => component.files), ...root.children.flatMap(filesOf)]),
];

export const instantiate = (source: Prefab): Node => source.take();
