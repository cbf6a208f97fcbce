import { comp, Layout, type NamesOf, type Node, node, type Tree } from '../../../engine';
import type { NodeProps } from '../kit';

export interface LineProps extends NodeProps {
  /** Between two children. */
  gap?: number;
}

const line = <const N extends string, C extends readonly Node[] | []>(
  name: N,
  layout: Partial<Layout>,
  props: NodeProps,
  children: C,
): Tree<N, Node, NamesOf<C>> => {
  // the layout sees to the length; the other side is as wide as the widest child
  const [width, height] = (['width', 'height'] as const).map(side => Math.max(0, ...children.map(child => child[side])));
  return node(
    name,
    {
      size: [width, height],
      ...props,
      comps: [comp(Layout, { resizeMode: 'container', affectedByScale: true, ...layout }), ...(props.comps ?? [])],
    },
    children,
  );
};

/** Children beside each other around the node's place; hidden ones leave no gap. */
export const row = <const N extends string, C extends readonly Node[] | []>(name: N, { gap = 10, ...props }: LineProps, children: C) =>
  line(name, { type: 'horizontal', spacingX: gap }, props, children);

/** Children below each other. */
export const column = <const N extends string, C extends readonly Node[] | []>(name: N, { gap = 10, ...props }: LineProps, children: C) =>
  line(name, { type: 'vertical', spacingY: gap }, props, children);

/** Children in as many lines as they need, as words in a text; the height follows. */
export function wrapped(
  name: string,
  props: NodeProps & { size: [number, number] },
  [spacingX, spacingY]: [number, number],
  children: readonly Node[],
): Node {
  const made = node(
    name,
    { ...props, comps: [comp(Layout, { type: 'grid', resizeMode: 'container', spacingX, spacingY })] },
    children as [],
  );
  made.getComponent(Layout)!.updateLayout();
  return made;
}
