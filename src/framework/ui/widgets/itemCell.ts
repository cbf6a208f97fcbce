import { comp, Component, node, part, seal, type Tree, tween } from '../../../engine';
import { formatCoins } from '../../helpers/amounts';
import { itemPicture } from '../../helpers/pictures';
import { BaseView } from '../BaseView';
import { type NodeProps, picture, sprite, text } from '../kit';
import { fontSize, motion, palette } from '../palette';
import { alive } from '../view';

/** So many of one item. */
export interface ItemCount {
  /** Names its icon too. */
  id: number;
  count: number;
  /** Address of an icon from outside. */
  url?: string;
}

const [WIDTH, HEIGHT] = [118, 134];
/** Seconds that a number takes to count up. */
const COUNTING = 0.45;

const tree = () =>
  node('item', { size: [WIDTH, HEIGHT] }, [
    picture('itembg', 'row_ivory.png', { size: [WIDTH, HEIGHT] }, [
      sprite('icon', {}, { y: 15 }),
      text('count', '', { y: -47, bold: true, size: [WIDTH - 12, 26], shrink: true, fontSize: fontSize.body, color: palette.goldInk }),
    ]),
  ]);

/** An item's icon with its count. */
export class ItemCell extends BaseView<typeof tree, ItemCount> {
  override show({ id, count, url }: ItemCount): void {
    if (url) this.parts.icon.setRemoteSFAsync(url);
    else this.parts.icon.setSFAsyncEx(itemPicture(id));
    this.write(count);
  }

  override onDisable(): void {
    super.onDisable();
    this.node.stopAllActions();
  }

  /** Comes flying from below, after so many seconds, and counts up. */
  flyIn(delay: number): void {
    const { node } = this;
    const { y } = node;
    const { count } = this._data;
    Object.assign(node, { y: y - 150, scale: 0.4, opacity: 0 });
    this.write(1);
    tween(node).delay(delay).to(motion.slow, { y, scale: 1, opacity: 255 }, { easing: 'backOut' }).start();
    const steps = 12;
    const counting = tween(node).delay(delay + motion.quick);
    for (let step = 1; step <= steps; step++)
      counting.delay(COUNTING / steps).call(() => this.write(Math.ceil((count * step * step) / steps ** 2)));
    counting.start();
  }

  private write(count: number): void {
    this.parts.count.string = `x${formatCoins(count)}`;
  }
}

export const itemCell = () => alive(ItemCell, tree());

/** From the middle of one item to that of the next. */
const STEP = 130;

/** Items side by side around the node's place. */
export class ItemRow extends Component {
  /** A longer row gets smaller. */
  maxWidth = 1160;

  /** Shows these in place of the earlier ones. */
  fill(items: readonly ItemCount[]): readonly ItemCell[] {
    const { node } = this;
    node.destroyAllChildren();
    node.scale = Math.min(1, this.maxWidth / (items.length * STEP));
    return items.map((item, i) => {
      const cell = itemCell();
      cell.x = (i - (items.length - 1) / 2) * STEP;
      const life = cell.getComponent(ItemCell)!;
      life.setData(item);
      node.addChild(cell);
      return life;
    });
  }
}

export const itemRow = <const N extends string>(name: N, props: NodeProps & { maxWidth?: number } = {}): Tree<N, ItemRow, never> => {
  const { maxWidth = 1160, ...rest } = props;
  return seal(part(ItemRow, node(name, { ...rest, comps: [comp(ItemRow, { maxWidth }), ...(rest.comps ?? [])] })));
};
