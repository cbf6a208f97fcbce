import { ActivityId } from '../../activity/def/ActivityDef';

/** Who takes the money of an order, `pay_channel` on the wire. */
export enum PayChannel {
  /** No cashier: browser builds, Mi, and the official channel outside its apps. */
  UNKNOWN = 0,
  WX_MINIGAME = 1,
  HONOR = 2,
  VIVO = 3,
  HUAWEI = 4,
  OPPO = 5,
  APPLE = 6,
  ALIPAY = 7,
  WX_APP = 8,
}

export enum PayOrderStatus {
  Pending = 0,
  Paid = 1,
  Cancelled = 2,
  Expired = 3,
}

/** What the player answers when he is asked how to pay. */
export type PayMethodChoice = 'wechat' | 'alipay' | 'cancel';

/** All that is sold for money: id, name, whole yuan. An id reads `<family>_<index>_<price>`. */
const products = [
  ['sycee_1_3', '30元宝', 3],
  ['sycee_2_12', '120元宝', 12],
  ['sycee_3_30', '300元宝', 30],
  ['sycee_4_68', '680元宝', 68],
  ['sycee_5_128', '1280元宝', 128],
  ['sycee_6_328', '3280元宝', 328],
  ['member_1_30', '月卡', 30],
  ['member_2_78', '季卡', 78],
  ['member_3_298', '年卡', 298],
  ['act_discount_1_6', '特惠礼包1', 6],
  ['act_discount_2_30', '特惠礼包2', 30],
  ['act_discount_3_98', '特惠礼包3', 98],
  ['act_bankrupt_1_6', '破产礼包1', 6],
  ['act_bankrupt_2_30', '破产礼包2', 30],
  ['act_bankrupt_3_128', '破产礼包3', 128],
  ['act_icebreaker_1_1', '破冰付费1', 1],
  ['act_piggybank_1_6', '存金罐1', 6],
  ['act_piggybank_2_18', '存金罐2', 18],
] as const;

export type WxProductId = (typeof products)[number][0];

export interface WxProductInfo {
  productId: WxProductId;
  productName: string;
  productPrice: number;
}

export const WxProductInfoList: readonly WxProductInfo[] = products.map(([productId, productName, productPrice]) => ({
  productId,
  productName,
  productPrice,
}));

/** Which of its activity's packages a product is, from 1. */
export const packageOf = (productId: string): number => Number(productId.split('_').at(-2));

const ACTIVITIES: readonly [family: string, activity: ActivityId][] = [
  ['act_icebreaker', ActivityId.ICE_BREAKER],
  ['act_discount', ActivityId.SPECIAL_GIFTPACK],
  ['act_bankrupt', ActivityId.BANKRUPT_GIFT],
  ['act_piggybank', ActivityId.PIGGY_BANK],
  ['member_', ActivityId.SUPER_MEMBER],
];

/** The activity that sells a product; 0 for sycee, which belongs to none. */
export const resolveActivityIdByProduct = (productId: string): ActivityId | 0 =>
  ACTIVITIES.find(([family]) => productId.startsWith(family))?.[1] ?? 0;
