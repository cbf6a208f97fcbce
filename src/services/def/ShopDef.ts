/** Kind of shop page, `shop_type` on the wire. */
export enum ShopType {
  Coin = 0,
  Sycee = 1,
}
