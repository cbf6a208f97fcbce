import type { Answers } from './answers';
import type { EventId, LoadingStateChange, NetStateChange } from './EventDef';
import type { MsgEnvelope } from './MsgEnvelope';
import type { PASSED_ON } from './passedOn';

type Envelope<N extends keyof Answers> = MsgEnvelope<Answers[N]>;
type Body<N extends keyof Answers> = Envelope<N>['data'];

/** What the views are told after an answer was applied, where that isn't the answer itself. */
interface OwnViewPayloads {
  'cproto.RegisterAck': void;
  'cproto.LoginAck': void;
  'cproto.WxLoginAck': void;
  'cproto.WxAppLoginAck': void;
  'cproto.OppoLoginAck': void;
  'cproto.HwLoginAck': void;
  'cproto.VivoLoginAck': void;
  'cproto.HonorLoginAck': void;
  'cproto.MiLoginAck': void;
  'cproto.AppleLoginAck': void;
  'cproto.AlipayLoginAck': void;
  'cproto.PlayerInfoAck': void;
  'cproto.ItemsAck': void;
  /** The entries, as one argument. */
  'cproto.BackpackAck': [items: Answers['cproto.BackpackAck']['items']];
  'cproto.ShopAck': { shopType: number; shopInfo: Answers['cproto.ShopAck']['shop_info'] };
  'cproto.PurchaseAck': Pick<Answers['cproto.PurchaseAck'], 'goods'>;
  'cproto.ExchangeAck': Answers['cproto.ExchangeAck']['items'];
  'cproto.VirtOrdSubmitAck': void;
  'cproto.PhysOrdSubmitAck': void;
  'cproto.TablePlayerAck': Envelope<'cproto.TablePlayerAck'>;
  'cproto.GameExitAck': Envelope<'cproto.GameExitAck'>;
  'cproto.ExitMatchAck': Envelope<'cproto.ExitMatchAck'>;
  'cproto.GameReadyAck': Envelope<'cproto.GameReadyAck'>;
  'cproto.GameDissolveResultAck': Answers['cproto.GameDissolveResultAck']['dissovle'];
  'cproto.FDRoundResultAck': Envelope<'cproto.FDRoundResultAck'>;
  'cproto.FDResultAck': Envelope<'cproto.FDResultAck'>;
  'cproto.BonusRewardAck': Envelope<'cproto.BonusRewardAck'>;
  'cproto.StageOverAck': Envelope<'cproto.StageOverAck'>;
  'cproto.GameBeginAck': Body<'cproto.GameBeginAck'>;
  /** Nothing when a history ended after its hand did. */
  'cproto.GameOverAck': Body<'cproto.GameOverAck'> | undefined;
  'cproto.HisBeginAck': void;
  'cproto.HisEndAck': void;
}

/** The answers that a system passes on to the views as they came. */
type PassedOn =
  | (typeof PASSED_ON)[keyof typeof PASSED_ON][number]
  | 'cproto.ErrorAck'
  | 'cproto.NeedPayAck'
  | 'cproto.EquipDecoAck'
  | 'cproto.UnequipDecoAck'
  | 'cproto.LeftHandAck'
  | 'cproto.TouneyListAck'
  | 'cproto.SignupAck'
  | 'cproto.SignoutAck'
  | 'cproto.CancelRoomAck'
  | 'cproto.SignupRemindAck'
  | 'cproto.MySignupAck'
  | 'cproto.FDTableMatchAck'
  | 'cproto.EmoteAck'
  | 'cproto.GameDissolveAck'
  | 'cproto.StageResultAck'
  | 'cproto.StageProgressAck'
  | 'cproto.RankListAck'
  | 'cproto.KnockoutCutoffAck';

/** The answers that the views are told of. Nobody can listen to `view:` of another one: its system has to `hear` it first. */
export type ViewAnswer = keyof OwnViewPayloads | PassedOn;
export type ViewPayload<N extends ViewAnswer> = N extends keyof OwnViewPayloads
  ? OwnViewPayloads[N]
  : N extends PassedOn
    ? Answers[N]
    : never;

/** Every answer as it arrives, and what its system tells the views then. */
type AnswerPayloads = { [N in keyof Answers]: Envelope<N> } & { [N in ViewAnswer as `view:${N}`]: ViewPayload<N> };

declare module '../../framework/event/payloads' {
  interface EventPayloads extends AnswerPayloads {
    [EventId.NET_STATE_CHANGE]: NetStateChange;
    [EventId.LOADING_STATE_CHANGE]: LoadingStateChange;
    [EventId.HANDSHAKE_SUCCESS]: void;
    [EventId.START_CLIENT_ACK]: void;
    [EventId.MATCH_CHANGED]: void;
    [EventId.TABLE_GIVEN_UP]: void;
    [EventId.SIGNUP_COND_ACK_MSG]: void;
    [EventId.PLAYER_BALANCE_HIGH_MSG]: void;
    [EventId.INSUFFICIENT_BALANCE_MSG]: void;
    [EventId.EMOTE_ACK_MSG]: Envelope<'cproto.EmoteAck'>;
    'view:entermatch_ack_msg': Body<'cproto.EnterGameAck'>;
    'view:beginhand_ack_msg': void;
    'view:handover_ack_msg': void;
    'view:rest_ack_msg': Body<'cproto.RestAck'>;
    'view:continue_ack_msg': Body<'cproto.ContinueAck'>;
    'view:historymsgbegin_ack_msg': void;
    'view:historymsgend_ack_msg': void;
    'view:tipmsg_ack_msg': void;
    reLoginMsg: void;
    forceReLogin: void;
  }
}
