import { type WxProductId, WxProductInfoList } from '../../src/services/def/PayDef';

export interface CoinGoods {
  id: number;
  coins: number;
  /** Price. Each equals what one of the sycee packs holds, so that a player who lacks it can buy just that. */
  sycee: number;
}

export interface SyceeGoods {
  id: number;
  product: WxProductId;
  sycee: number;
}

/** Dearer goods hold more for the same money. */
export const COIN_GOODS: readonly CoinGoods[] = [
  { id: 101, coins: 3000, sycee: 30 },
  { id: 102, coins: 12_500, sycee: 120 },
  { id: 103, coins: 32_000, sycee: 300 },
  { id: 104, coins: 75_000, sycee: 680 },
  { id: 105, coins: 145_000, sycee: 1280 },
  { id: 106, coins: 390_000, sycee: 3280 },
];

export const SYCEE_GOODS: readonly SyceeGoods[] = [
  { id: 201, product: 'sycee_1_3', sycee: 30 },
  { id: 202, product: 'sycee_2_12', sycee: 120 },
  { id: 203, product: 'sycee_3_30', sycee: 300 },
  { id: 204, product: 'sycee_4_68', sycee: 680 },
  { id: 205, product: 'sycee_5_128', sycee: 1280 },
  { id: 206, product: 'sycee_6_328', sycee: 3280 },
];

export const productOf = (id: string) => WxProductInfoList.find(({ productId }) => productId === id);

/** In yuan. */
export const priceOf = (id: WxProductId): number => productOf(id)!.productPrice;

/** The goods as the shop's pages list them. */
export const coinPage = COIN_GOODS.map(({ id, coins, sycee }, place) => ({
  ID: id,
  Name: `${coins}金币`,
  Sycee: sycee,
  Icon: `coin_${place + 1}`,
}));

/** The coin page finds the price of missing sycee by these names. */
export const syceePage = SYCEE_GOODS.map(({ id, product, sycee }, place) => ({
  ID: id,
  Name: `${sycee}元宝`,
  Price: priceOf(product),
  Icon: `sycee_${place + 1}`,
}));
