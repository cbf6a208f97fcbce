import { ChannelID } from '../../framework/ChannelID';
import { GameConfig } from '../../framework/GameConfig';
import { showToast } from '../../framework/helpers/toast';
import { resolveAvatarPublicUrl } from '../../framework/helpers/avatars';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { host } from '../../host';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { isLineOpen } from '../account/isSignedIn';
import { openPage } from './openPage';

type TokenAnswer = Answers['cproto.CsTokenAck'];

const TOKEN_TIMEOUT = 8000;
const UNAVAILABLE = '客服暂不可用';

/** Opens the customer-service page of the native app. The server names the page and signs who the player is. */
export class CustomerService {
  /** The page was asked for and the answer is still to come. */
  private static pending = false;

  static open(): void {
    if (!host.native || isOppoAndroid()) return showToast(UNAVAILABLE);
    if (CustomerService.pending) return console.log('正在请求客服身份');
    if (!(Number(sdkconst.userinfo.userId) > 0)) return showToast('请先登录');
    if (!isLineOpen()) return showToast(UNAVAILABLE);

    CustomerService.pending = true;
    const { accountSystem, msgCenter, timer } = sdkconst;
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.CsTokenAck), CustomerService, CustomerService.onCsTokenAck);
    msgCenter.on(ApiMsgEnum.ErrorAck, CustomerService, CustomerService.onErrorAck);
    timer.once(TOKEN_TIMEOUT, CustomerService, CustomerService.onTokenTimeout);
    accountSystem.CsTokenReq();
  }

  static onCsTokenAck(answer: TokenAnswer): void {
    CustomerService.clearPending();
    const address = pageAddress(answer);
    if (address) console.log('openURL', address.replace(/(hmac=)[^&#]*/, '$1***'));
    if (!address || !openPage(address)) showToast(UNAVAILABLE);
  }

  /** The error system tells the player. */
  static onErrorAck(): void {
    CustomerService.clearPending();
  }

  static onTokenTimeout(): void {
    CustomerService.clearPending();
    showToast(UNAVAILABLE);
  }

  /** The HarmonyOS app could not open the page. */
  static onOpenExternalUrlFailure(stage: string, message: string, code: number): void {
    console.error('openExternalUrl failed', stage, message, code);
    showToast(UNAVAILABLE);
  }

  private static clearPending(): void {
    CustomerService.pending = false;
    sdkconst.msgCenter.offAll(CustomerService);
    sdkconst.timer.clearAll(CustomerService);
  }
}

const isOppoAndroid = () => GameConfig.Channel === ChannelID.Oppo && host.native?.os === 'android';

/** The page with the player's identity, or null when the server named no web page. */
function pageAddress(answer: TokenAnswer): string | null {
  const url = answer.h5_url.trim();
  if (!/^https?:\/\//i.test(url)) return null;
  return buildFallbackUrl(url, {
    identifier: answer.identifier,
    hmac: answer.identifier_hash,
    nickname: answer.nickname,
    avatar: resolveAvatarPublicUrl(answer.avatar),
    channel: answer.channel,
    email: answer.email,
  });
}

/** Appends parameters to an address, before its "#" part. */
function buildFallbackUrl(address: string, parameters: Record<string, string>): string {
  const [page, ...fragment] = address.split('#');
  const pairs = Object.entries(parameters).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`);
  return [page + (page.includes('?') ? '&' : '?') + pairs.join('&'), ...fragment].join('#');
}
