import { EnumItem, getItemDisplayName, itemList } from '../services/def/ItemDef';
import type { ItemMap } from './def/panels';

const GIFT_CARDS: readonly number[] = [EnumItem.JD_CARD_1, EnumItem.JD_CARD_5];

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

/** Such as "88金币"; a gift card says itself what it is worth. */
export const prizeText = ({ dtId, cbMount }: AwardTipReward): string =>
  (GIFT_CARDS.includes(dtId) ? '' : String(cbMount)) + getItemDisplayName(dtId);
