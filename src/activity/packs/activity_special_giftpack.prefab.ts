import { dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { EnumItem } from '../../services/def/ItemDef';
import { ActivityId } from '../def/ActivityDef';
import type { GiftPackPanel } from '../def/panels';
import { PackWindow } from './PackWindow';
import { contentsOf, packCard } from './packCard';

const PACKS = [
  { price: 6, formerPrice: 10, heap: 2, items: { [EnumItem.COIN]: 10_000 } },
  { price: 30, formerPrice: 40, heap: 4, items: { [EnumItem.COIN]: 40_000 } },
  { price: 98, formerPrice: 128, heap: 6, items: { [EnumItem.COIN]: 120_000 } },
];

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [940, 540], title: '特惠礼包' }, [
      picture('gift', 'gift_big.png', { x: -380, y: 148, scale: 0.42 }),
      text('hint', '挑一款喜欢的礼包', { x: -320, y: 148, align: 'left', fontSize: fontSize.lead, color: palette.ink }),
      packCard('pack1', -285, -60),
      packCard('pack2', 0, -60),
      packCard('pack3', 285, -60),
    ]),
  ]);

/** Three packs at a lower price. */
class SpecialGiftpackView extends PackWindow<typeof tree, GiftPackPanel> {
  protected readonly activityId = ActivityId.SPECIAL_GIFTPACK;

  private get cards() {
    return [this.parts.pack1, this.parts.pack2, this.parts.pack3];
  }

  override addEvent(): void {
    super.addEvent();
    this.cards.forEach((card, place) =>
      this.onPart(card, 'buy', () => {
        const pack = this.panel?.packages[place];
        if (pack) this.buy(pack.id);
      }),
    );
  }

  protected override showPanel(panel: GiftPackPanel | null): void {
    this.cards.forEach((card, place) => {
      const pack = panel?.packages?.[place];
      const isBought = !!pack?.purchased;
      const usual = PACKS[place]!;
      card.offer({ ...usual, items: contentsOf(pack) ?? usual.items, isBought, canBuy: !!pack && !isBought });
    });
  }
}

export default view('activity_special_giftpack', SpecialGiftpackView, tree);
