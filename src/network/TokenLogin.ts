import { ChannelID } from '../framework/ChannelID';
import { sdkconst } from '../framework/sdkconst';
import { ErrorCode } from './def/ErrorCode';
import type { MsgEnvelope } from './def/MsgEnvelope';
import { netLog } from './NetMessageLog';

const TIMEOUT = 8000;

/** Channels whose players come back with the token of their last login. */
const TOKEN_CHANNELS = new Set([ChannelID.Official, ChannelID.Oppo, ChannelID.Huawei, ChannelID.Vivo, ChannelID.Honor, ChannelID.Mi]);

/** Signs in with the stored token, once a connection. */
export class TokenLogin {
  private pending = false;
  private attempted = false;

  /** `fallBack` signs in without the token. */
  constructor(private readonly fallBack: () => void) {}

  get isPending(): boolean {
    return this.pending;
  }

  isAppTokenLoginChannel(): boolean {
    return TOKEN_CHANNELS.has(sdkconst.sdkMgr.channel.getChannelID());
  }

  /** True when a token login is on its way. */
  tryTokenLogin(): boolean {
    if (this.pending) return true;
    if (this.attempted || !this.isAppTokenLoginChannel()) return false;
    const token = sdkconst.accountSystem.getLoginToken();
    if (!token) return false;
    this.attempted = this.pending = true;
    sdkconst.errorSystem.registerErrorHandler(ErrorCode.LOGIN_TOKEN_INVALID, this.handleInvalidToken);
    sdkconst.timer.once(TIMEOUT, this, this.onTimeout);
    netLog.info('TokenLoginReq');
    sdkconst.accountSystem.TokenLoginReq(token);
    return true;
  }

  /** The player is signed in: no token login any more on this connection. True where it may have been the token's, even after its time. */
  settle(): boolean {
    this.finish();
    this.attempted = this.isAppTokenLoginChannel();
    return this.attempted;
  }

  /** The token may be tried again. */
  reset(): void {
    this.finish();
    this.attempted = false;
  }

  private finish(): void {
    if (this.pending) sdkconst.errorSystem.unregisterErrorHandler(ErrorCode.LOGIN_TOKEN_INVALID, this.handleInvalidToken);
    this.pending = false;
    sdkconst.timer.clearAll(this);
  }

  onError(envelope: MsgEnvelope): void {
    if (!this.pending || !sdkconst.accountSystem.isLoginRefusal(envelope)) return;
    this.finish();
    const code = Number(envelope.data.ack.code);
    // the error system asks for another login in a moment
    if (code === ErrorCode.LOGIN_FREQUENTLY) return;
    if (code === ErrorCode.LOGIN_TOKEN_INVALID) {
      netLog.warn('登录 token 已失效，回退渠道登录');
      sdkconst.accountSystem.clearLoginToken();
    } else {
      netLog.warn('Token 登录失败，回退渠道登录', code);
    }
    this.fallBack();
  }

  private onTimeout(): void {
    netLog.warn('Token 登录超时，回退渠道登录');
    this.finish();
    this.fallBack();
  }

  /** Keeps the error system from showing a refusal that is dealt with here. */
  private readonly handleInvalidToken = (code: number): boolean => this.pending && code === ErrorCode.LOGIN_TOKEN_INVALID;
}
