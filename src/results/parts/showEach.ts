import type { Ctor, Node } from '../../engine';
import type { BaseView } from '../../framework/ui/BaseView';

/** A view for each record. Those that are there stay and show what is new at once; a fresh one may take some frames to appear. */
export function showEach<D>(parent: Node, records: readonly D[], type: Ctor<BaseView<any, D>>, make: () => Node): void {
  for (const surplus of parent.children.slice(records.length)) surplus.destroy();
  for (const [place, record] of records.entries()) {
    const present = parent.children[place];
    const node = present ?? make();
    const view = node.getComponent(type)!;
    view.setData(record);
    if (present) view.show(record);
    else parent.addChild(node);
  }
}
