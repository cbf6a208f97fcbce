import { button, dim, picture, setCaption, setUsable, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { itemRow } from '../../framework/ui/widgets/itemCell';
import { ActivityId } from '../def/ActivityDef';
import type { GiftPackage, GiftPackPanel } from '../def/panels';
import { toRewards } from '../rewards';
import { contentsOf } from './packCard';
import { PackWindow } from './PackWindow';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [820, 480], title: '一元礼包' }, [
      picture('art', 'ice_break.png', { x: -220, y: -20 }),
      text('hint', '只要1元，全部带走', { x: 170, y: 116, fontSize: fontSize.lead, color: palette.ink }),
      itemRow('items', { x: 170, y: 10 }),
      button('buyBtn', '1元购买', { kind: 'red', size: [260, 80], x: 170, y: -136 }),
    ]),
  ]);

/** A first purchase for one yuan. */
class IceBreakView extends PackWindow<typeof tree, GiftPackPanel> {
  protected readonly activityId = ActivityId.ICE_BREAKER;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.buyBtn, () => {
      const pack = this.panel?.packages[0];
      if (pack) this.buy(pack.id);
    });
  }

  /** Since there is only one pack, the panel may be that itself. */
  protected override readPanel({ packages, purchased = false, vals, items }: Partial<GiftPackPanel & GiftPackage>): GiftPackPanel {
    return { packages: packages ?? (vals || items || purchased ? [{ id: 1, purchased, vals, items }] : []) };
  }

  protected override showPanel(panel: GiftPackPanel | null): void {
    const pack = panel?.packages?.[0];
    const { items, buyBtn } = this.parts;
    items.fill(toRewards(contentsOf(pack)).map(({ dtId: id, cbMount: count }) => ({ id, count })));
    setCaption(buyBtn, pack?.purchased ? '已购买' : '1元购买');
    setUsable(buyBtn, !!pack && !pack.purchased);
  }
}

export default view('activity_ice_break_view', IceBreakView, tree);
