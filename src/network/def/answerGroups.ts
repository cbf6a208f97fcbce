import { ApiMsgEnum } from './ApiMsgEnum';

/** Each tells that the player is signed in, again after a lost connection. What was asked before has no answer then. */
export const LOGIN_ANSWERS = [
  ApiMsgEnum.LoginAck,
  ApiMsgEnum.RegisterAck,
  ApiMsgEnum.WxLoginAck,
  ApiMsgEnum.WxAppLoginAck,
  ApiMsgEnum.OppoLoginAck,
  ApiMsgEnum.HwLoginAck,
  ApiMsgEnum.VivoLoginAck,
  ApiMsgEnum.HonorLoginAck,
  ApiMsgEnum.MiLoginAck,
  ApiMsgEnum.AppleLoginAck,
  ApiMsgEnum.AlipayLoginAck,
] as const;

/** After each the player may own more or less. */
export const PURSE_ANSWERS = [ApiMsgEnum.PlayerInfoAck, ApiMsgEnum.ItemsAck, ApiMsgEnum.BackpackAck] as const;
