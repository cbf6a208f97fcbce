import { maskedJson } from '../../framework/log/secrets';
import { sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum, type MessageName } from '../../network/def/ApiMsgEnum';
import { ErrorCode } from '../../network/def/ErrorCode';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import { PASSED_ON } from '../../network/def/passedOn';
import type { OnRefused } from '../../network/ErrorSystem';
import { Route } from '../def/GameDef';
import { type DecoCategory, DEFAULT_DECO } from '../def/DecoDef';
import type { ShopType } from '../def/ShopDef';
import { sendRequest } from '../requests';
import { BaseSystem } from '../system/BaseSystem';
import { backpackItemsToMap } from './backpack';
import { applyLogin, applyPlayer, type LoginReports, loginRules } from './loginAnswers';
import { loginStore } from './LoginStore';

declare module '../../framework/sdkconst' {
  interface Services {
    accountSystem: AccountSystem;
  }
}

type ItemMap = Record<string, number>;

const AVATARS_TO_START_WITH = 10;

/** The player's account: signing in, and all he owns. Views hear of an answer once it has been applied here. */
export class AccountSystem extends BaseSystem {
  /** Set by the running store's channel. */
  reports: LoginReports = {};
  /** Whether the last login by account or token was one by token; both have the same answer. */
  private isTokenLogin = false;
  /** Request id of the last login. */
  private loginId = 0;
  /** An error that is being told right now can't be the answer to the last login: it may be the very one that led to it. */
  private isJustSent = false;

  constructor() {
    super();
    this.init();
  }

  override init(): void {
    for (const { name, ...rule } of loginRules) {
      this.hear(name, answer => applyLogin(rule, answer, this.reports, this.isTokenLogin));
    }
    this.hear(ApiMsgEnum.PlayerInfoAck, applyPlayer);
    this.hear(ApiMsgEnum.ItemsAck, ({ items }) => sdkconst.userinfo.Update(items));
    this.hear(ApiMsgEnum.BackpackAck, ({ items }) => {
      // an item listed with nothing left counts too: what was spent must not stay on show
      const spent = Object.fromEntries(items.filter(item => item.amount === 0).map(item => [item.item_id, 0]));
      sdkconst.userinfo.Update({ ...spent, ...backpackItemsToMap(items) });
      // the bus spreads a list into arguments, and the views want the list
      return [items];
    });
    for (const name of [ApiMsgEnum.EquipDecoAck, ApiMsgEnum.UnequipDecoAck]) {
      this.hear(name, answer => {
        sdkconst.userinfo.equipped = answer.equipped;
        return answer;
      });
    }
    this.hear(ApiMsgEnum.ShopAck, answer => ({ shopType: answer.shop_type, shopInfo: answer.shop_info }));
    this.hear(ApiMsgEnum.PurchaseAck, answer => ({ goods: answer.goods }));
    this.hear(ApiMsgEnum.ExchangeAck, answer => answer.items);
    this.hear(ApiMsgEnum.VirtOrdSubmitAck, () => {});
    this.hear(ApiMsgEnum.PhysOrdSubmitAck, () => {});
    for (const name of PASSED_ON.account) this.hear(name, answer => answer);
  }

  /** The token of the last login, empty without one. */
  getLoginToken(): string {
    return loginStore.getToken();
  }

  clearLoginToken(): void {
    loginStore.clear();
  }

  /**
   * While a login waits for its answer: whether this error is that answer. Errors that name no request may be, but that nobody
   * is signed in (`LOGIN_INVALID`) is what other requests hear meanwhile.
   */
  isLoginRefusal({ id, data }: MsgEnvelope): boolean {
    return id === 0 ? !this.isJustSent && Number(data.ack.code) !== ErrorCode.LOGIN_INVALID : id === this.loginId;
  }

  LoginReq(account: string, password: string, onRefused?: OnRefused): void {
    this.isTokenLogin = false;
    this.login(ApiMsgEnum.LoginReq, { account, password }, onRefused);
  }

  TokenLoginReq(token: string): void {
    if (!token) return;
    this.isTokenLogin = true;
    this.login(ApiMsgEnum.TokenLoginReq, { token });
  }

  RegisterReq(account: string, password: string, onRefused?: OnRefused): void {
    const avatar = String(1 + Math.floor(Math.random() * AVATARS_TO_START_WITH));
    // a friend's invitation that led the player here
    const { invite_code = '' } = sdkconst.sdkMgr.channel.getLanchOption()?.query ?? {};
    this.login(ApiMsgEnum.RegisterReq, { account, password, avatar, invite_code }, onRefused);
  }

  WxLoginReq(code: string, invite_code = '', diy_org_id = 0, invite_uid = '', main_game_type = ''): void {
    this.login(ApiMsgEnum.WxLoginReq, { code, invite_code, diy_org_id, invite_uid, main_game_type });
  }

  WxAppLoginReq(code: string, invite_code = '', main_game_type = ''): void {
    this.login(ApiMsgEnum.WxAppLoginReq, { code, invite_code, main_game_type });
  }

  AppleLoginReq(identity_token: string, nonce = '', invite_code = '', main_game_type = ''): void {
    this.login(ApiMsgEnum.AppleLoginReq, { identity_token, nonce, invite_code, main_game_type });
  }

  AlipayLoginReq(auth_code: string, invite_code = '', main_game_type = ''): void {
    this.login(ApiMsgEnum.AlipayLoginReq, { auth_code, invite_code, main_game_type });
  }

  OppoLoginReq(token: string, sso_id: string, invite_code = ''): void {
    this.login(ApiMsgEnum.OppoLoginReq, { token, sso_id, invite_code });
  }

  HwLoginReq(authorization_code: string, game_player_id = '', team_player_id = '', invite_code = ''): void {
    this.login(ApiMsgEnum.HwLoginReq, { authorization_code, game_player_id, team_player_id, invite_code });
  }

  VivoLoginReq(openid: string, auth_token: string, invite_code = ''): void {
    this.login(ApiMsgEnum.VivoLoginReq, { openid, auth_token, invite_code });
  }

  HonorLoginReq(union_token: string, invite_code = ''): void {
    this.login(ApiMsgEnum.HonorLoginReq, { union_token, invite_code });
  }

  MiLoginReq(uid: string, session_id: string, invite_code = ''): void {
    this.login(ApiMsgEnum.MiLoginReq, { uid, session_id, invite_code });
  }

  /** `avatar` is the address of the platform's picture. */
  UpdateAccountReq(nickname: string, avatar: string): void {
    this.send(ApiMsgEnum.UpdateAccountReq, { nickname, avatar });
  }

  ShopReq(shop_type: ShopType): void {
    this.send(ApiMsgEnum.ShopReq, { shop_type });
  }

  /** With `to_coin` the sycee that is missing is bought and turned into the coins at once. */
  PurchaseReq(shop_type: ShopType, id: number, to_coin: boolean): void {
    this.send(ApiMsgEnum.PurchaseReq, { shop_type, id, to_coin });
  }

  BackpackReq(): void {
    this.send(ApiMsgEnum.BackpackReq);
  }

  /** Goods without a parcel. */
  VirtOrdSubmitReq(phone: string, items: ItemMap, remark = ''): void {
    this.send(ApiMsgEnum.VirtOrdSubmitReq, { phone, items, remark });
  }

  PhysOrdSubmitReq(phone: string, recv_name: string, addr: string, items: ItemMap, remark = ''): void {
    this.send(ApiMsgEnum.PhysOrdSubmitReq, { phone, items, recv_name, addr, remark });
  }

  ExchangeReq(fromid: number, toid: number, count: number): void {
    this.send(ApiMsgEnum.ExchangeReq, { fromid, toid, count });
  }

  ExchangeRateReq(fromid: number, toid: number): void {
    this.send(ApiMsgEnum.ExchangeRateReq, { fromid, toid });
  }

  MemberInfoReq(): void {
    this.send(ApiMsgEnum.MemberInfoReq);
  }

  BuyMemberReq(type: number): void {
    this.send(ApiMsgEnum.BuyMemberReq, { type });
  }

  VipConfigReq(): void {
    this.send(ApiMsgEnum.VipConfigReq);
  }

  VipRewardReq(vip_level: number): void {
    this.send(ApiMsgEnum.VipRewardReq, { vip_level });
  }

  DecoInfoReq(category: DecoCategory): void {
    this.send(ApiMsgEnum.DecoInfoReq, { category });
  }

  EquipDecoReq(deco_id: number, category: DecoCategory): void {
    this.send(ApiMsgEnum.EquipDecoReq, { deco_id, category });
  }

  UnequipDecoReq(category: DecoCategory): void {
    this.send(ApiMsgEnum.UnequipDecoReq, { category });
  }

  /** The decoration that everybody has comes back when the other one is taken off. */
  wearDeco(id: number, category: DecoCategory): void {
    if (id === DEFAULT_DECO) this.UnequipDecoReq(category);
    else this.EquipDecoReq(id, category);
  }

  CsTokenReq(): void {
    this.send(ApiMsgEnum.CsTokenReq);
  }

  LoginNoticeReq(): void {
    this.send(ApiMsgEnum.LoginNoticeReq);
  }

  private send(name: MessageName, fields?: Record<string, unknown>, onRefused?: OnRefused): number {
    return sendRequest(Route.account, name, fields, { onRefused });
  }

  private login(name: MessageName, fields: Record<string, unknown>, onRefused?: OnRefused): void {
    console.log('[AccountSystem]', name, maskedJson(fields, { toServer: true }));
    this.loginId = this.send(name, fields, onRefused);
    this.isJustSent = true;
    queueMicrotask(() => (this.isJustSent = false));
  }
}
