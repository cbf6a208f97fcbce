import { comp, Mask, node, part, ScrollView, seal, type Tree } from '../../../engine';
import { type NodeProps, stretch } from '../kit';
import { GridListView, type Row } from './GridListView';

export interface ListProps<R> extends NodeProps {
  size: [number, number];
  /** Builds one row: a tree with its life. */
  row: () => Tree<string, R>;
  /** Runs sideways. */
  across?: boolean;
  /** Between two rows, in both directions. */
  gap?: number;
  /** Free space before the first row and after the last. */
  padding?: number;
  /** Rows beside each other; as many as fit when left out. */
  lanes?: number;
  /** While all rows of a list that runs sideways are in sight, they grow up to this width and share the room. */
  widest?: number;
}

/** A list of any length: `parts.list.setRecords(records)` gives each row its record. */
export function list<const N extends string, R extends Row>(name: N, props: ListProps<R>): Tree<N, GridListView<R>, never> {
  const { row, across = false, gap = 10, padding = 0, lanes = 0, widest = 0, ...rest } = props;
  const content = node('content', { size: rest.size });
  const view = node('view', { size: rest.size, comps: [comp(Mask), stretch()] }, [content]);
  const made = node(
    name,
    {
      ...rest,
      comps: [
        comp(ScrollView, { horizontal: across, vertical: !across, content }),
        comp(GridListView<R>, { row, spacingX: gap, spacingY: gap, padding, lanes, widest }),
        ...(rest.comps ?? []),
      ],
    },
    [view],
  );
  return seal(part(GridListView<R>, made));
}

/** A text or anything else that is too high for its place: `children` stand in a column that scrolls. */
export function scroller<const N extends string, T extends Tree<string, unknown>>(
  name: N,
  size: [number, number],
  content: T,
  props: NodeProps = {},
) {
  const view = node('view', { size, comps: [comp(Mask)] }, [content]);
  return part(ScrollView, node(name, { size, ...props, comps: [comp(ScrollView, { content }), ...(props.comps ?? [])] }, [view]));
}
