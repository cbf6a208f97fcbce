import { sdkconst } from '../framework/sdkconst';
import type { Answers } from '../network/def/answers';
import { canRedeemBagItem, EnumItem, getItemDisplayName, isBagDisplayItem } from '../services/def/ItemDef';

export type BackpackEntry = Answers['cproto.BackpackAck']['items'][number];

export interface BagWindow {
  name: 'dragonballexchange.prefab' | 'riceExchangeView.prefab' | 'recvAddConfirmView.prefab';
  data?: Record<string, unknown>;
}

/** Blessing cards are a currency, too, but no other screen tells how many the player has. */
const isListed = (id: number) => id === EnumItem.BLESSING || (isBagDisplayItem(id) && id !== EnumItem.VIP_MARK);
const isShown = ({ item_id, amount }: BackpackEntry) => amount > 0 && isListed(item_id);

/** What the bag lists: the server's items in its order, then the dragon balls, which are kept with the currencies. */
export function bagEntries(items: readonly BackpackEntry[]): BackpackEntry[] {
  const { dragonball } = sdkconst.userinfo;
  const shown = items.filter(isShown);
  if (dragonball <= 0) return shown;
  return [...shown, { item_id: EnumItem.DRAGONBALL, amount: dragonball, category: 0, name: '龙珠', desc: '可以兑换成金币' }];
}

/** The window in which an item is used; null for one that has no use yet. */
export function bagWindowOf({ item_id, amount = 0 }: BackpackEntry): BagWindow | null {
  if (item_id === EnumItem.DRAGONBALL) return { name: 'dragonballexchange.prefab' };
  if (item_id === EnumItem.RICE_GRAIN) return { name: 'riceExchangeView.prefab', data: { count: amount } };
  if (!canRedeemBagItem(item_id)) return null;
  return { name: 'recvAddConfirmView.prefab', data: { item_id, amount, itemName: getItemDisplayName(item_id) } };
}
