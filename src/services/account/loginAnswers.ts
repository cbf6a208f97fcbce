import { sdkconst } from '../../framework/sdkconst';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import type { UserInfo } from '../data/UserInfo';
import { loginStore } from './LoginStore';

type PlayerInfo = Answers['cproto.PlayerInfoAck'];

/** What the login answers of all stores tell, each a part of it. */
export interface LoginAnswer {
  player_info: PlayerInfo;
  /** Place in the hall to a game's text form. */
  entries: Record<string, unknown>;
  token?: string;
  main_game_type?: string;
  openid?: string;
  unionid?: string;
  session_key?: string;
  is_register_user?: boolean;
}

/** What parts of a store want to know of a login. The channel layer fills in what its store needs. */
export interface LoginReports {
  /** To the mini-game platform's attribution. */
  setOpenIdAndUUid?(openId: string, unionId: string, isRegister: boolean): void;
  /** The player's role, to the store. */
  reportChannelRoleAfterLogin?(): void;
  /** The store checks that the player is who he says he is. */
  startVerifyLocalPlayer?(): void;
}

export interface LoginRule {
  /** Takes over what only this way of signing in tells. */
  apply(user: UserInfo, answer: LoginAnswer, reports: LoginReports, byToken: boolean): void;
  after?(reports: LoginReports): void;
  /** The answer has no token, and what is stored stays untouched. */
  keepsStore?: boolean;
  /** A player without a name stays without one. */
  keepsEmptyName?: boolean;
}

const forgetIdentity = (user: UserInfo) => {
  loginStore.clearIdentity();
  user.openId = '';
  user.unionId = '';
};

const takeIdentity = (user: UserInfo, answer: LoginAnswer) => {
  user.openId = answer.openid ?? '';
  user.unionId = answer.unionid ?? '';
  user.isRegisterUser = answer.is_register_user ?? false;
};

const takeMainGame = (user: UserInfo, answer: LoginAnswer) => {
  user.mainGameType = answer.main_game_type ?? '';
};

/** The token stands for the login before it, so that login's identity comes back with it. */
const restoreIdentity = (user: UserInfo, reports: LoginReports) => {
  const { provider, openId, unionId } = loginStore.getIdentity();
  if (!provider) return;
  user.openId ||= openId;
  user.unionId ||= unionId;
  if (provider === 'wechat_app' && (user.openId || user.unionId)) reports.setOpenIdAndUUid?.(user.openId, user.unionId, false);
};

const takeRegistration = (user: UserInfo, answer: LoginAnswer) => {
  forgetIdentity(user);
  user.isRegisterUser = answer.is_register_user ?? false;
  takeMainGame(user, answer);
};

export const loginRules = [
  {
    name: ApiMsgEnum.RegisterAck,
    apply(user, answer) {
      forgetIdentity(user);
      takeMainGame(user, answer);
    },
    keepsEmptyName: true,
  },
  {
    name: ApiMsgEnum.LoginAck,
    apply(user, answer, reports, byToken) {
      takeMainGame(user, answer);
      if (byToken) restoreIdentity(user, reports);
      else forgetIdentity(user);
    },
    after(reports) {
      reports.reportChannelRoleAfterLogin?.();
      reports.startVerifyLocalPlayer?.();
    },
  },
  {
    name: ApiMsgEnum.WxLoginAck,
    apply(user, answer, reports) {
      user.sessionKey = answer.session_key ?? '';
      takeIdentity(user, answer);
      takeMainGame(user, answer);
      reports.setOpenIdAndUUid?.(user.openId, user.unionId, user.isRegisterUser);
    },
    keepsStore: true,
  },
  {
    name: ApiMsgEnum.WxAppLoginAck,
    apply(user, answer, reports) {
      takeIdentity(user, answer);
      loginStore.saveIdentity({ provider: 'wechat_app', openId: user.openId, unionId: user.unionId });
      reports.setOpenIdAndUUid?.(user.openId, user.unionId, user.isRegisterUser);
    },
  },
  {
    name: ApiMsgEnum.VivoLoginAck,
    // the store's own login has already put the open id into the player's record
    apply: user => loginStore.saveIdentity({ provider: 'vivo', openId: user.openId, unionId: user.unionId }),
  },
  { name: ApiMsgEnum.AppleLoginAck, apply: takeRegistration },
  { name: ApiMsgEnum.AlipayLoginAck, apply: takeRegistration },
  { name: ApiMsgEnum.OppoLoginAck, apply: forgetIdentity, after: reports => reports.reportChannelRoleAfterLogin?.() },
  { name: ApiMsgEnum.HonorLoginAck, apply: forgetIdentity, after: reports => reports.reportChannelRoleAfterLogin?.() },
  { name: ApiMsgEnum.HwLoginAck, apply: forgetIdentity, after: reports => reports.startVerifyLocalPlayer?.() },
  { name: ApiMsgEnum.MiLoginAck, apply: forgetIdentity },
] satisfies ({ name: keyof Answers } & LoginRule)[];

/** Fills the player's record from a login or registration answer. */
export function applyLogin(rule: LoginRule, answer: LoginAnswer, reports: LoginReports, byToken: boolean): void {
  const user = sdkconst.userinfo;
  if (!rule.keepsStore) loginStore.saveToken(answer.token);
  applyPlayer(answer.player_info);
  user.entries = answer.entries as Record<string, string>;
  rule.apply(user, answer, reports, byToken);
  if (!rule.keepsEmptyName) user.nickName = user.displayName;
  rule.after?.(reports);
}

export function applyPlayer(player: PlayerInfo): void {
  const user = sdkconst.userinfo;
  // how another account's tournament has ended is none of his business
  if (user.userId !== player.uid) sdkconst.userMatch.forgetDiplomas();
  user.userId = player.uid;
  user.nickName = player.nickname;
  applyAvatar(user, player.avatar);
  user.Update(player.items);
  user.equipped = player.equipped;
}

/** An avatar is the address of a picture or the number of a built-in one. */
function applyAvatar(user: UserInfo, avatar: string): void {
  const text = String(avatar).trim();
  const isAddress = /^https?:\/\//.test(text);
  user.avatarUrl = isAddress ? text : '';
  user.figureId = !isAddress && Number(text) > 0 ? Number(text) : 0;
}
