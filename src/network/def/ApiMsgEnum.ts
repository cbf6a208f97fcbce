/** In front of every "@type" value, in both directions. */
export const AnyTypeUrlPrefix = 'type.googleapis.com/';

/** The message's full name in an "@type" value, such as "cproto.LoginAck"; empty for what is no text. */
export const messageNameOf = (typeUrl: unknown): string => (typeof typeUrl === 'string' ? typeUrl.slice(typeUrl.lastIndexOf('/') + 1) : '');

/** Route of the client's question whether the server is still there. */
export const HEARTBEAT_ROUTE = 'proxy.player.heartbeat';

// prettier-ignore
const cproto = [
  // requests
  'RegisterReq', 'LoginReq', 'TokenLoginReq', 'WxLoginReq', 'WxAppLoginReq', 'OppoLoginReq', 'HwLoginReq', 'VivoLoginReq',
  'HonorLoginReq', 'MiLoginReq', 'AppleLoginReq', 'AlipayLoginReq', 'UpdateAccountReq', 'BackpackReq', 'ShopReq', 'PurchaseReq',
  'VirtOrdSubmitReq', 'PhysOrdSubmitReq', 'ExchangeReq', 'ExchangeRateReq', 'MemberInfoReq', 'BuyMemberReq', 'VipConfigReq',
  'VipRewardReq', 'DecoInfoReq', 'EquipDecoReq', 'UnequipDecoReq', 'CsTokenReq', 'LoginNoticeReq', 'FDTableMatchReq', 'MatchMetaReq',
  'MySignupReq', 'SignListReq', 'MatchSignReq', 'CreateRoomReq', 'CancelRoomReq', 'JoinRoomReq', 'SignupReq', 'SignoutReq',
  'ContinueReq', 'ExitMatchReq', 'RankListReq', 'EnterGameReq', 'TableMsgReq', 'EmoteSendReq', 'GameReadyReq', 'GameDissolveReq',
  'ActsListReq', 'ActPanelReq', 'ActRewardReq', 'ActEventReq', 'ActPurchaseReq', 'RedpacketRcvPanelReq', 'LuckyReq', 'MealtimeReq',
  'SevenSignRewardReq', 'DailyTaskRewardReq', 'EngageRewardReq', 'InviteRewardReq', 'RedpacketRcvReq', 'NewUserGiftReq', 'NewUserLoginReq', 'BonusReq', 'MatchBonusReq', 'CreatePayOrderReq', 'QueryOrderReq',
  'CancelOrderReq', 'ConfirmHonorPayReq', 'ConfirmHuaweiPayReq', 'ConfirmApplePayReq',
  // answers
  'ErrorAck', 'RegisterAck', 'LoginAck', 'WxLoginAck', 'WxAppLoginAck', 'OppoLoginAck', 'HwLoginAck', 'VivoLoginAck', 'HonorLoginAck',
  'MiLoginAck', 'AppleLoginAck', 'AlipayLoginAck', 'PlayerInfoAck', 'ShopAck', 'PurchaseAck', 'ItemsAck', 'BackpackAck',
  'VirtOrdSubmitAck', 'PhysOrdSubmitAck', 'ExchangeAck', 'ExchangeRateAck', 'MemberInfoAck', 'BuyMemberAck', 'VipConfigAck',
  'VipRewardAck', 'DecoInfoAck', 'EquipDecoAck', 'UnequipDecoAck', 'CsTokenAck', 'LoginNoticeAck', 'FDTableMatchAck', 'MatchMetaAck',
  'MySignupAck', 'SignListAck', 'MatchSignAck', 'TablePlayerAck', 'TableMsgAck', 'GameBeginAck', 'GameOverAck', 'HisBeginAck',
  'HisEndAck', 'EnterGameAck', 'GameReadyAck', 'GameDissolveAck', 'GameDissolveResultAck', 'GameExitAck', 'EmoteAck', 'CreateRoomAck',
  'CancelRoomAck', 'JoinRoomAck', 'StartClientAck', 'FDResultAck', 'FDRoundResultAck', 'StageResultAck', 'StageProgressAck',
  'StageOverAck', 'RankListAck', 'SignupAck', 'SignoutAck', 'ContinueAck', 'RestAck', 'ExitMatchAck', 'BonusRewardAck',
  'SignupRemindAck', 'KnockoutCutoffAck', 'MatchBanruptAck', 'ActivityAck', 'ActsListAck', 'ActPanelAck', 'ActRewardAck',
  'ActStatusAck', 'ActEventAck', 'NewbieWelfareArriveAck', 'GiftArriveAck', 'LeftHandAck', 'ActPurchaseAck', 'PurchasePkgAck', 'BonusAck', 'MatchBonusAck',
  'NeedPayAck', 'CreatePayOrderAck', 'QueryOrderAck', 'CancelOrderAck', 'ConfirmHonorPayAck', 'ConfirmHuaweiPayAck',
  'ConfirmApplePayAck',
] as const;

// prettier-ignore
const pbmj = [
  'MJRequestReq', 'MJSwapTilesReq', 'MJDingQueReq', 'MJGameStartAck', 'MJOpenDoorAck', 'MJRequestAck', 'MJChowAck', 'MJPonAck',
  'MJKonAck', 'MJHuAck', 'MJDrawAck', 'MJDiscardAck', 'MJTingAck', 'MJScoreChangeAck', 'MJResultAck', 'MJCallDataAck', 'MJRcmdFanAck',
  'MJTipAck', 'MJSwapTilesAck', 'MJSwapFinishAck', 'MJSwapTilesResultAck', 'MJDingQueAck', 'MJDingQueFinishAck', 'MJDingQueResultAck',
  // records that only occur inside answers
  'MJHuData', 'MJPlayerResult', 'MJSwapTiles',
] as const;

const pbbase = ['TrustReq', 'AnimationReq', 'TrustAck', 'AnimationAck', 'BankruptAck'] as const;
const pbtdh = ['TDHReq', 'TDHAck', 'TDHBumaAck', 'TDHMacntAck', 'TDHPaomaAck', 'TDHPonAck'] as const;
const pb = ['MjdzZhongCntAck', 'MjdzZhongFanAck'] as const;
const pbhzxl = ['HZXLOutZhongAck'] as const;
const pbhaeb = ['HaebBaoAck'] as const;

type FullNames<P extends string, N extends readonly string[]> = { readonly [K in N[number]]: `${P}.${K}` };

function fullNames<P extends string, const N extends readonly string[]>(pkg: P, names: N): FullNames<P, N> {
  return Object.fromEntries(names.map(name => [name, `${pkg}.${name}`])) as FullNames<P, N>;
}

/** The full name of every message, by its own name. Servers speak the tourney list's names without the first "r". */
export const ApiMsgEnum = {
  ...fullNames('cproto', cproto),
  TourneyListAck: 'cproto.TouneyListAck',
  TouneyListReq: 'cproto.TouneyListReq',
  ...fullNames('pbmj', pbmj),
  ...fullNames('pbbase', pbbase),
  ...fullNames('pbtdh', pbtdh),
  ...fullNames('pb', pb),
  ...fullNames('pbhzxl', pbhzxl),
  ...fullNames('pbhaeb', pbhaeb),
} as const;

export type MessageName = (typeof ApiMsgEnum)[keyof typeof ApiMsgEnum];
