export enum EnumItem {
  COIN = 1000,
  SYCEE = 1001,
  DRAGONBALL = 1002,
  BLESSING = 1003,
  VIP = 1004,
  EXP = 1005,
  VIP_MARK = 1006,
  JD_CARD_1 = 2000,
  JD_CARD_5 = 2001,
  JD_CARD_10 = 2002,
  RICE = 2003,
  RICE_GRAIN = 2004,
  DECO_1 = 3001,
  DECO_2 = 3002,
  DECO_3 = 3003,
  DECO_4 = 3004,
  DECO_5 = 3005,
  DECO_6 = 3007,
  DECO_7 = 3008,
}

export const ItemName: Record<EnumItem, string> = {
  [EnumItem.COIN]: '金币',
  [EnumItem.SYCEE]: '元宝',
  [EnumItem.DRAGONBALL]: '龙珠',
  [EnumItem.BLESSING]: '福卡',
  [EnumItem.VIP]: 'VIP',
  [EnumItem.EXP]: '经验',
  [EnumItem.VIP_MARK]: 'VIP领奖标识',
  [EnumItem.JD_CARD_1]: '1元京东卡',
  [EnumItem.JD_CARD_5]: '5元京东卡',
  [EnumItem.JD_CARD_10]: '10元京东卡',
  [EnumItem.RICE]: '1袋大米',
  [EnumItem.RICE_GRAIN]: '米粒',
  [EnumItem.DECO_1]: '夏日海滩3日',
  [EnumItem.DECO_2]: '夏日海滩永久',
  [EnumItem.DECO_3]: '财运亨通永久',
  [EnumItem.DECO_4]: '龙吟九霄永久',
  [EnumItem.DECO_5]: '龙吟九霄3日',
  [EnumItem.DECO_6]: '财运亨通3日',
  [EnumItem.DECO_7]: '龙吟九霄3日',
};

export function getItemDisplayName(id: number): string {
  return (ItemName as Record<number, string | undefined>)[id] ?? `道具${id}`;
}

/** What an answer's item map holds as [id, amount], smallest id first, without what is nothing. */
export const itemList = (items: object | null | undefined): [id: number, amount: number][] =>
  Object.entries(items ?? {})
    .map(([id, amount]): [number, number] => [Number(id), Number(amount)])
    .filter(([id, amount]) => id && amount)
    .sort(([a], [b]) => a - b);

/** Such as "金币x500、元宝x2"; empty for nothing. */
export const itemsText = (items: object | null | undefined): string =>
  itemList(items)
    .map(([id, amount]) => `${getItemDisplayName(id)}x${amount}`)
    .join('、');

/** The backpack leaves out the currencies, which the top bar shows. */
export function isBagDisplayItem(id: number): boolean {
  return id > 0 && !(id >= EnumItem.COIN && id <= EnumItem.EXP);
}

/** Goods that are delivered to the player once he confirms. */
export function canRedeemBagItem(id: number): boolean {
  return id >= 2000;
}
