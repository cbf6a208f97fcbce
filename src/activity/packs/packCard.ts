import { node, type Tree } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { picture, sprite, text, button, setCaption, setUsable } from '../../framework/ui/kit';
import { BaseView } from '../../framework/ui/BaseView';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import type { GiftPackage, ItemMap } from '../def/panels';
import { prizeText, toRewards } from '../rewards';

/** Undefined where the server doesn't tell it. */
export const contentsOf = (pack: GiftPackage | undefined): ItemMap | undefined => pack?.vals ?? pack?.items;

export interface PackOffer {
  items: ItemMap | undefined;
  /** yuan */
  price: number;
  /** What it would cost on other days. */
  formerPrice?: number;
  /** Coins that the player would still need at his table. */
  lacking?: number;
  /** 1 to 6: how large the heap of coins is. */
  heap: number;
  isBought: boolean;
  canBuy: boolean;
}

const tree = () =>
  node('pack', { size: [260, 300] }, [
    picture('ground', 'row_ivory.png', { size: [260, 300] }),
    picture('shine', 'glow_soft.png', { size: [230, 200], y: 74, color: palette.gold, opacity: 170 }),
    sprite('heap', {}, { y: 74, scale: 1.3 }),
    text('amount', '', { family: 'title', fontSize: fontSize.heading, y: -18, size: [240, 46], shrink: true, color: palette.redDeep }),
    text('former', '', { y: -56, fontSize: fontSize.body, color: palette.inkSoft }),
    text('lacking', '', { y: -56, size: [240, 30], shrink: true, color: palette.inkSoft }),
    button('buyBtn', '', { kind: 'jade', size: [200, 66], y: -106 }),
  ]);

/** A pack, mostly of coins, with its price. Emits 'buy' on its node. */
class PackCard extends BaseView<typeof tree, PackOffer> {
  override onLoad(): void {
    this.parts.former.strike = true;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.buyBtn, () => this.node.emit('buy'));
  }

  override show(offer: PackOffer | undefined): void {
    if (!offer) return;
    const { heap, amount, former, lacking, buyBtn } = this.parts;
    const { items, price, formerPrice, isBought, canBuy } = offer;
    heap.setSFAsyncEx(`store_item_coin_${offer.heap}.png`);
    amount.string = toRewards(items).map(prizeText).join(' ');
    former.string = formerPrice ? `原价${formerPrice}元` : '';
    lacking.string = offer.lacking && offer.lacking > 0 ? `买后还差${formatCoins(offer.lacking)}金币` : '';
    setCaption(buyBtn, isBought ? '已购买' : `${price}元`);
    setUsable(buyBtn, canBuy);
  }

  /** Shows another offer. */
  offer(offer: PackOffer): void {
    this.setData(offer);
    this.show(offer);
  }
}

export const packCard = <const N extends string>(name: N, x: number, y: number) =>
  alive(PackCard, Object.assign(tree(), { name, x, y }) as Tree as Tree<N>);
