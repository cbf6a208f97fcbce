import { type Component, type Ctor, type Node, node, type NamesOf, part, type Prefab, prefab, seal, type Tree } from '../../engine';
import type { Living, TreeSource } from './BaseView';

/** Gives a tree its life. Seen from outside it is one part, and its inside is its own business. */
export function alive<N extends string, V extends Component>(type: Ctor<V>, tree: Tree<N, unknown>, init?: Partial<V>): Tree<N, V, never> {
  tree.addComponent(type, init);
  return seal(part(type, tree)) as Tree<N, V, never>;
}

/** A view that is opened by its file name: the class and the tree that its parts come from. */
export const view = <F extends TreeSource, V extends Living<F>>(name: string, type: Ctor<V>, tree: F): Prefab<V> =>
  prefab(name, () => alive(type, tree() as Tree));

/** The root of a view that covers the screen. */
export const screen = <C extends readonly Node[] | []>(children: C): Tree<'screen', Node, NamesOf<C>> =>
  node('screen', { size: [1280, 720] }, children);
