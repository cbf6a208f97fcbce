import { comp, Component, Layout, node, part, seal, type Tree } from '../../../engine';
import { formatGold2, separate } from '../../helpers/amounts';
import { itemPicture } from '../../helpers/pictures';
import { type NodeProps, picture, text } from '../kit';
import { fontSize } from '../palette';
import type { ItemCount } from './itemCell';

const ICON = 40;
const GAP = 4;

/** What can be won, small: icons with their counts, from the node's left edge. */
export class ItemLine extends Component {
  /** Colour of the counts. */
  ink = '';

  fill(items: readonly ItemCount[]): void {
    this.node.destroyAllChildren();
    for (const { id, count } of items) {
      this.node.addChild(picture('icon', itemPicture(id), { size: [ICON, ICON] }));
      // of most things there is only one
      if (count > 1)
        this.node.addChild(text('count', separate(formatGold2(count)), { bold: true, fontSize: fontSize.body, color: this.ink }));
    }
  }
}

export const itemLine = <const N extends string>(name: N, { color, ...props }: NodeProps & { color: string }): Tree<N, ItemLine, never> =>
  seal(
    part(
      ItemLine,
      node(name, {
        size: [0, ICON],
        anchor: [0, 0.5],
        ...props,
        comps: [comp(Layout, { type: 'horizontal', resizeMode: 'container', spacingX: GAP }), comp(ItemLine, { ink: color })],
      }),
    ),
  );
