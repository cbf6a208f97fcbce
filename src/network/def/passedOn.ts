import type { Answers } from './answers';

/** Answers that go on to the views as they came, by the system that hears them. A new one is one more name here. */
export const PASSED_ON = {
  account: [
    'cproto.ExchangeRateAck', 'cproto.MemberInfoAck', 'cproto.BuyMemberAck', 'cproto.VipConfigAck', 'cproto.VipRewardAck',
    'cproto.DecoInfoAck', 'cproto.CsTokenAck', 'cproto.LoginNoticeAck',
  ],
  activity: [
    'cproto.ActsListAck', 'cproto.ActPanelAck', 'cproto.ActRewardAck', 'cproto.ActPurchaseAck', 'cproto.PurchasePkgAck',
    'cproto.ActStatusAck', 'cproto.NewbieWelfareArriveAck', 'cproto.GiftArriveAck',
  ],
  match: ['cproto.MatchBonusAck', 'cproto.MatchMetaAck'],
} as const satisfies Record<string, readonly (keyof Answers)[]>; // prettier-ignore
