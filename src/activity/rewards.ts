import { EnumItem, getItemDisplayName, itemList } from '../services/def/ItemDef';
import type { ItemMap, Won } from './def/panels';

/** One cell of the common reward popup. */
export interface AwardTipReward {
  dtId: number;
  cbMount: number;
  rsId: 0;
  /** Address of an icon from outside. */
  url?: string;
}

/** Open data of "CommonAwardTips.prefab". */
export interface CommonAwardTipsOpenData {
  rewards: AwardTipReward | AwardTipReward[];
  cb?: () => void;
  share?: boolean;
  isDress?: boolean;
  btnText?: string;
  tips?: string;
}

/** An item map as the reward popup and the windows' cells show it: smallest id first, without what is nothing. */
export const toRewards = (items: ItemMap | null | undefined): AwardTipReward[] =>
  itemList(items).map(([dtId, cbMount]) => ({ dtId, cbMount, rsId: 0 }));

/** What an answer to a claim says was won: each activity has its own name for it. */
export const wonOf = ({ reward, goods, bonus_vals, items }: Won): ItemMap | undefined => reward ?? goods ?? bonus_vals ?? items;

/** Such as "88金币"; gift cards, bags of rice and decorations say themselves how much they are. */
export function prizeText({ dtId, cbMount }: AwardTipReward): string {
  const name = getItemDisplayName(dtId);
  if (dtId < EnumItem.JD_CARD_1 || dtId === EnumItem.RICE_GRAIN) return `${cbMount}${name}`;
  return cbMount > 1 ? `${name}x${cbMount}` : name;
}
