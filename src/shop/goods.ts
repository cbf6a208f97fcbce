import { formatCoins } from '../framework/helpers/amounts';
import { openWindow } from '../framework/helpers/openWindow';
import { showToast } from '../framework/helpers/toast';
import { sdkconst } from '../framework/sdkconst';
import { isMeant } from '../framework/ui/meant';
import { EnumItem } from '../services/def/ItemDef';
import { ShopType } from '../services/def/ShopDef';
import { ANSWER_TIMEOUT, OrderGate } from '../services/RequestGate';

/** One record of the server's catalogue. */
export interface ShopGoods {
  ID: number;
  Name: string;
  /** Price of coins. */
  Sycee?: number;
  /** Price of sycee, in yuan. */
  Price?: number;
  Icon: string;
}

export interface MallViewOpenData {
  /** The coin page without it. */
  shopType?: ShopType;
}

/** The catalogue in a shop answer, without what has no number to buy it by; null when it can't be read. */
export function parseShopInfo(shopInfo: string): ShopGoods[] | null {
  try {
    const goods: unknown = JSON.parse(shopInfo) ?? [];
    return Array.isArray(goods) ? goods.filter((entry: ShopGoods | null) => entry?.ID) : null;
  } catch {
    return null;
  }
}

/** Goods that only a newer version has a picture of show a heap of what their page sells. */
export function goodsPicture({ Icon }: ShopGoods, type: ShopType): string {
  const own = `store_item_${Icon}.png`;
  if (sdkconst.assetManager.has(own)) return own;
  return type === ShopType.Coin ? 'store_item_coin_3.png' : 'store_item_sycee_3.png';
}

/** Each page has its own currency, whatever else a record tells. */
export const goodsPrice = ({ Sycee, Price }: ShopGoods, type: ShopType): string =>
  type === ShopType.Coin ? formatCoins(Sycee ?? 0) : `${Price ?? 0}元`;

/** What is in a pack, such as 12500 for "12500金币", "12,500金币" and "1.25万金币"; 0 when its name doesn't say. */
export function sizeOf({ Name }: ShopGoods): number {
  const [, number, unit] = /([\d.]+)(万?)/.exec(String(Name).replaceAll(',', '')) ?? [];
  return (Number(number) || 0) * (unit ? 10_000 : 1);
}

/** The coins on sale. Their prices in money come with the sycee, so that is asked for first. */
export class CoinCatalogue {
  sycee: readonly ShopGoods[] = [];
  coins: readonly ShopGoods[] = [];

  ask(): void {
    sdkconst.accountSystem.ShopReq(ShopType.Sycee);
  }

  /** Takes an answer of the shop. True when it has brought the coins. */
  take({ shopType, shopInfo }: { shopType: ShopType; shopInfo: string }): boolean {
    const goods = parseShopInfo(shopInfo);
    if (!goods) console.warn("the shop's catalogue can't be read");
    if (shopType === ShopType.Coin) this.coins = goods ?? this.coins;
    else {
      this.sycee = goods ?? [];
      sdkconst.accountSystem.ShopReq(ShopType.Coin);
    }
    return shopType === ShopType.Coin && !!goods;
  }

  /** The smallest pack that holds so many coins, else the largest. */
  packFor(coins: number): ShopGoods | undefined {
    const sizes = this.coins.map(goods => ({ goods, size: sizeOf(goods) })).sort((a, b) => a.size - b.size);
    return (sizes.find(({ size }) => size >= coins) ?? sizes.at(-1))?.goods;
  }
}

const gate = new OrderGate(ANSWER_TIMEOUT);
const WAIT = '正在下单，请稍候';

function purchase(type: ShopType, id: number, toCoin: boolean): void {
  const passes = gate.pass();
  // the cashier takes a moment to open
  if (type === ShopType.Sycee || !passes) showToast(WAIT);
  if (passes) sdkconst.accountSystem.PurchaseReq(type, id, toCoin);
}

function ask(tips: string, okBtnCallback: () => void): void {
  // what he has agreed to may arrive while he is asked once more, and his yes would buy it again
  if (gate.isClosed) return showToast(WAIT);
  openWindow('tipWindow.prefab', { tips, okBtnCallback, closeBtnCallback: () => {}, spends: true });
}

/** Buys sycee for money. */
export const buySycee = ({ ID }: ShopGoods): void => void (isMeant() && purchase(ShopType.Sycee, ID, false));

/**
 * Buys coins for sycee once the player agrees. If he has too little, he is offered to pay the price in money. `showSycee` takes him
 * to the sycee page when there is no pack of just that size.
 */
export function buyCoins({ ID, Name, Sycee = 0 }: ShopGoods, syceeGoods: readonly ShopGoods[], showSycee: () => void): void {
  if (sdkconst.userinfo.sycee >= Sycee) return ask(`是否花费${Sycee}元宝购买${Name}？`, () => purchase(ShopType.Coin, ID, false));
  const pack = syceeGoods.find(goods => goods.Name === `${Sycee}元宝`);
  if (pack?.Price)
    return ask(`是否支付¥${pack.Price}购买${Sycee}元宝？\n购买后元宝自动兑换为${Name}`, () => purchase(ShopType.Sycee, ID, true));
  showToast('元宝不足，请先购买元宝');
  showSycee();
}

/** What the shop says about goods that have arrived; empty for those it doesn't sell. */
export function purchaseToast(goods: Record<string, number>): string {
  if (goods[EnumItem.COIN] !== undefined) return `恭喜你获得${goods[EnumItem.COIN]}金币`;
  return goods[EnumItem.SYCEE] !== undefined ? `恭喜你获得${goods[EnumItem.SYCEE]}元宝` : '';
}
