import { EnumItem } from '../../services/def/ItemDef';

/** Items that are sent as a code to the player's phone. */
const CARDS: readonly number[] = [EnumItem.JD_CARD_1, EnumItem.JD_CARD_5, EnumItem.JD_CARD_10];

export type RedeemKind = 'card' | 'parcel';

/** How an item reaches the player; null for one that isn't sent. */
export function redeemKindOf(itemId: number): RedeemKind | null {
  if (CARDS.includes(itemId)) return 'card';
  return itemId === EnumItem.RICE ? 'parcel' : null;
}

export interface Receiver {
  name: string;
  address: string;
}

/** What is wrong with a phone number, as the player reads it; empty when nothing is. */
export const phoneFault = (phone: string): string => (/^1[3-9]\d{9}$/.test(phone) ? '' : '请输入正确的手机号');

export function receiverFault({ name, address }: Receiver): string {
  if (!/^[\p{L}\p{M}·. ]{1,20}$/u.test(name)) return '请输入收件人姓名';
  return /^(?=.*[\p{L}])[^\p{C}<>]{5,100}$/u.test(address) ? '' : '请输入详细的收货地址';
}

export interface ExchangeRule {
  from: EnumItem;
  to: EnumItem;
  /** Only whole steps of this many items are taken. */
  step: number;
  /** Received for each step. */
  gain: number;
  /** Steps at a time; 0 for any number. */
  maxSteps: number;
}

export const RICE_RULE: ExchangeRule = { from: EnumItem.RICE_GRAIN, to: EnumItem.RICE, step: 1000, gain: 1, maxSteps: 3 };
export const DRAGONBALL_RULE: ExchangeRule = { from: EnumItem.DRAGONBALL, to: EnumItem.COIN, step: 100, gain: 1000, maxSteps: 0 };

export const EXCHANGE_RULES: readonly ExchangeRule[] = [RICE_RULE, DRAGONBALL_RULE];
