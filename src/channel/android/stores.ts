import { sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { isHonorAndroidChannel, isMiAndroidChannel, isOppoAndroidChannel, isVivoAndroidChannel } from '../ChannelUtil';
import { callNative } from '../nativeCall';
import { StoreLogin, textOf, type StoreAnswer } from '../StoreLogin';

/** Pause between two attempts of a login that goes on by itself, in ms. */
const RETRY_PAUSE = 2000;

interface OppoCredential {
  token: string;
  ssoid: string;
}

/** After a lost connection the player is signed in with what the server took last. */
export class OppoLogin extends StoreLogin<OppoCredential> {
  private last: OppoCredential | null = null;

  constructor() {
    super('[OppoLogin]', [ApiMsgEnum.OppoLoginAck]);
  }

  override onServerLoginSuccess(): void {
    if (this.pending) this.last = this.pending;
    super.onServerLoginSuccess();
  }

  override onConnectionLost(): void {
    super.onConnectionLost();
    this.pending ??= this.last;
  }

  protected override onLoginFailed(stage: string, detail: string, code?: number, block?: boolean): void {
    this.last = null;
    super.onLoginFailed(stage, detail, code, block);
  }

  protected isOwnChannel = isOppoAndroidChannel;
  protected callStore = (): unknown => callNative('OppoSDKBridge', 'login');

  protected readCredential(answer: StoreAnswer): OppoCredential | null {
    const token = textOf(answer, 'token', 'Token');
    const ssoid = textOf(answer, 'ssoid', 'ssoId', 'sso_id');
    return token && ssoid ? { token, ssoid } : null;
  }

  protected sendCredential({ token, ssoid }: OppoCredential): void {
    sdkconst.accountSystem.OppoLoginReq(token, ssoid);
  }
}

interface VivoCredential {
  openId: string;
  authToken: string;
}

/** Tries again by itself until the player is signed in. */
export class VivoLogin extends StoreLogin<VivoCredential> {
  constructor() {
    super('[VivoLogin]', [ApiMsgEnum.VivoLoginAck]);
  }

  protected isOwnChannel = isVivoAndroidChannel;
  protected callStore = (): unknown => callNative('VivoSDKBridge', 'login');

  protected readCredential(answer: StoreAnswer): VivoCredential | null {
    const openId = textOf(answer, 'openid', 'uid');
    const authToken = textOf(answer, 'auth_token', 'authToken');
    if (!openId || !authToken) return null;
    sdkconst.userinfo.openId = openId;
    return { openId, authToken };
  }

  protected sendCredential({ openId, authToken }: VivoCredential): void {
    sdkconst.accountSystem.VivoLoginReq(openId, authToken);
  }

  protected override startAnew(): void {
    super.startAnew();
    sdkconst.timer.clear(this, this.onAutoRetry);
  }

  protected override onLoginFailed(stage: string, detail: string, code?: number, block = true): void {
    super.onLoginFailed(stage, detail, code, block);
    if (block) sdkconst.timer.once(RETRY_PAUSE, this, this.onAutoRetry);
  }

  /** A late answer of the store may have taken the login up again meanwhile. */
  private onAutoRetry(): void {
    if (!this.isLoggingIn_ && !this.waitingServerAck_ && !this.pending) this.retryLogin();
  }
}

export class HonorLogin extends StoreLogin<string> {
  constructor() {
    super('[HonorLogin]', [ApiMsgEnum.HonorLoginAck]);
  }

  protected isOwnChannel = isHonorAndroidChannel;
  protected callStore = (): unknown => callNative('HonorSDKBridge', 'login');
  protected readCredential = (answer: StoreAnswer): string => textOf(answer, 'unionToken', 'union_token', 'token');

  protected sendCredential(unionToken: string): void {
    sdkconst.accountSystem.HonorLoginReq(unionToken);
  }
}

interface MiCredential {
  uid: string;
  session: string;
}

export class MiLogin extends StoreLogin<MiCredential> {
  constructor() {
    super('[MiLogin]', [ApiMsgEnum.MiLoginAck]);
  }

  protected isOwnChannel = isMiAndroidChannel;
  protected callStore = (): unknown => callNative('MiSDKBridge', 'login');

  protected readCredential(answer: StoreAnswer): MiCredential | null {
    const uid = textOf(answer, 'uid');
    const session = textOf(answer, 'sessionId', 'session_id', 'session');
    return uid && session ? { uid, session } : null;
  }

  protected sendCredential({ uid, session }: MiCredential): void {
    sdkconst.accountSystem.MiLoginReq(uid, session);
  }
}
