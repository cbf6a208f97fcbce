import type { Node } from '../../engine';
import { itemCell, ItemCell } from '../../framework/ui/widgets/itemCell';

/** The prizes of a match fly in one after another, smallest id first. True when there are any. */
export function fillPrizes(row: Node, bonus: Readonly<Record<string, number>> = {}): boolean {
  row.destroyAllChildren();
  const prizes = Object.entries(bonus);
  prizes.forEach(([id, count], i) => {
    const cell = itemCell();
    const item = cell.getComponent(ItemCell)!;
    item.setData({ id: Number(id), count: Number(count) });
    row.addChild(cell);
    item.flyIn(0.38 + 0.08 * i);
  });
  return prizes.length > 0;
}
