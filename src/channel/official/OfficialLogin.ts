import { sdkconst } from '../../framework/sdkconst';
import { settings } from '../../framework/settings';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { isOfficialAndroidChannel, isOfficialIosChannel, isOfficialNativeChannel } from '../ChannelUtil';
import { callNative } from '../nativeCall';
import { randomText } from '../randomText';
import { StoreLogin, textOf, type StoreAnswer } from '../StoreLogin';
import type { LoginProvider } from './failTips';

interface Credential {
  /** Code or identity token; a guest's account. */
  code: string;
  /** Comes with Apple's token; a guest's password. */
  nonce: string;
}

interface Provider {
  isEnabled(): boolean;
  className: string;
  /** Handed to the native login. */
  argument?: () => string;
  /** Member of the native answer with the code. */
  code: string;
  send(credential: Credential, inviteCode: string, mainGame: string): void;
  refusal: string;
}

const providers: Record<LoginProvider, Provider> = {
  wechat: {
    isEnabled: isOfficialNativeChannel,
    className: 'WeChatSDKBridge',
    code: 'code',
    send: ({ code }, ...attribution) => sdkconst.accountSystem.WxAppLoginReq(code, ...attribution),
    refusal: 'WxAppLoginAck failed',
  },
  apple: {
    isEnabled: isOfficialIosChannel,
    className: 'AppleAuthBridge',
    code: 'identityToken',
    send: ({ code, nonce }, ...attribution) => sdkconst.accountSystem.AppleLoginReq(code, nonce, ...attribution),
    refusal: 'AppleLoginAck failed',
  },
  alipay: {
    isEnabled: isOfficialAndroidChannel,
    className: 'AlipaySDKBridge',
    argument: () => settings.alipayAuthInfo,
    code: 'authCode',
    send: ({ code }, ...attribution) => sdkconst.accountSystem.AlipayLoginReq(code, ...attribution),
    refusal: 'AlipayLoginAck failed',
  },
};

const GUEST = 'official_account_unique_id';
const GUEST_PASSWORD = 'official_account_unique_id_password';

/** The official app's login: the player chooses by whom, and nothing starts before. */
export class OfficialLogin extends StoreLogin<Credential> {
  /** The players' own apps take their time, and the buttons stay usable meanwhile. */
  protected override readonly nativeTimeout = 0;
  private activeProvider_: LoginProvider = 'wechat';
  /** The player chose the provider; it signs him in again after a lost connection. */
  private isChosen = false;

  constructor() {
    super('[OfficialLogin]', [ApiMsgEnum.WxAppLoginAck, ApiMsgEnum.AppleLoginAck, ApiMsgEnum.AlipayLoginAck, ApiMsgEnum.LoginAck]);
  }

  getActiveProvider(): LoginProvider {
    return this.activeProvider_;
  }

  isEnabled(provider: LoginProvider): boolean {
    return providers[provider].isEnabled();
  }

  /** A login button. What another provider still answers is ignored from now on. */
  start(provider: LoginProvider): void {
    if (!this.isEnabled(provider)) return console.warn(this.tag, provider, 'login not enabled on this platform');
    this.activeProvider_ = provider;
    this.isChosen = true;
    this.retryLogin();
  }

  override startEarlyLogin(): void {}

  handleProviderSuccess(provider: LoginProvider, json: string): void {
    if (provider === this.activeProvider_) super.handleLoginSuccess(json);
  }

  handleProviderFailure(provider: LoginProvider, stage: string, message: string, code: number): void {
    if (provider === this.activeProvider_) super.handleLoginFailure(stage, message, code);
  }

  /** Alipay isn't opened again without being asked for. */
  override onServerLoginSuccess(): void {
    super.onServerLoginSuccess();
    if (this.activeProvider_ === 'alipay') this.isChosen = false;
  }

  override onServerLoginFailed(message?: string, code?: number): void {
    super.onServerLoginFailed(message || providers[this.activeProvider_].refusal, code);
  }

  protected isOwnChannel(): boolean {
    return providers[this.activeProvider_].isEnabled();
  }

  protected override startNativeLogin(): void {
    if (!isOfficialNativeChannel()) {
      this.pending = this.guest();
      this.sendPending();
    } else if (this.isChosen) super.startNativeLogin();
    // in the hall there are no buttons to wait for
    else this.leaveForLoginScene();
  }

  protected callStore(): void {
    const { className, argument } = providers[this.activeProvider_];
    const text = argument?.();
    if (text === '') return this.onLoginFailed('config', '支付宝 authInfo 未配置', -1, false);
    callNative(className, 'login', ...(text ? [text] : []));
  }

  protected readCredential(answer: StoreAnswer): Credential | null {
    const code = textOf(answer, providers[this.activeProvider_].code);
    return code ? { code, nonce: textOf(answer, 'nonce') } : null;
  }

  protected sendCredential(credential: Credential): void {
    if (!isOfficialNativeChannel()) return sdkconst.accountSystem.LoginReq(credential.code, credential.nonce);
    const { inviteCode, mainGameType } = this.getAttributionParams();
    providers[this.activeProvider_].send(credential, inviteCode, mainGameType);
  }

  protected override onLoginFailed(stage: string, detail: string, code?: number, block?: boolean): void {
    this.isChosen = false;
    super.onLoginFailed(stage, detail, code, block);
  }

  /** Who invited the player, and the game he came for. */
  getAttributionParams(): { inviteCode: string; mainGameType: string } {
    const query = sdkconst.sdkMgr.channel.getLanchOption()?.query ?? {};
    const find = (key: string, other: string) => query[key] || query[other] || this.getStorageSync(key);
    return { inviteCode: find('invite_code', 'inviteCode'), mainGameType: find('main_game_type', 'mainGameType') };
  }

  /** Where the app turns out to have none of the providers, the device gets an account of its own. */
  private guest(): Credential {
    if (!this.getStorageSync(GUEST)) {
      this.setStorageSync(GUEST, 'official_' + randomText(12, 10));
      this.setStorageSync(GUEST_PASSWORD, randomText(24));
    }
    return { code: this.getStorageSync(GUEST), nonce: this.getStorageSync(GUEST_PASSWORD) || settings.guestPassword };
  }
}
