import { closeWindows } from '../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { host } from '../host';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { ErrorCode } from '../network/def/ErrorCode';
import { LoadingState } from '../network/def/EventDef';
import type { MsgEnvelope } from '../network/def/MsgEnvelope';
import type { OnRefused } from '../network/ErrorSystem';
import { NetworkState, networkNewMgr } from '../network/NetworkNewManager';
import { BaseLogin } from './BaseLogin';
import { randomText } from './randomText';

const ACCOUNT = 'web_last_account';

interface GuestAccount {
  account: string;
  password: string;
  /** The server hasn't answered its registration yet. */
  isNew?: boolean;
}

/** What the player has asked for. It waits for its answer, or for a connection; a new connection takes it along. */
interface LoginRequest {
  send: (onRefused?: OnRefused) => void;
  /** What to try when the server refuses it. The player hears of no refusal before the last one. */
  orElse?: () => void;
  /** What he signs in with, where that is a token. */
  token: string;
  isSent: boolean;
}

/**
 * Signs in with account and password, as the player asks for it on the login scene.
 * After a lost connection the token of the last login does it again by itself.
 */
export class WebLogin extends BaseLogin {
  private isSignedIn = false;
  /** Of this page's player. The device's storage may meanwhile hold that of another page's. */
  private token = '';
  /** The device's before the last request. */
  private formerToken = '';
  private isFirstScene = true;
  /** In a row. */
  private refusals = 0;
  private asked: LoginRequest | null = null;
  /** What the player signs in with, empty after a login by token alone. The device keeps a guest's under its key. */
  private own: { account: string; password: string; guestKey?: string } = { account: '', password: '' };

  constructor() {
    super();
    for (const name of [ApiMsgEnum.LoginAck, ApiMsgEnum.RegisterAck])
      sdkconst.msgCenter.on(convertMsg2ViewMsg(name), this, this.onServerLoginSuccess);
    sdkconst.msgCenter.on(ApiMsgEnum.ErrorAck, this, this.onError);
  }

  /** Name of the account that signed in last on this device. */
  get lastAccount(): string {
    return this.getStorageSync(ACCOUNT);
  }

  override get hasPlayer(): boolean {
    return this.isSignedIn;
  }

  override isWaitingServerAck(): boolean {
    return this.asked?.isSent ?? false;
  }

  /** On a new connection: goes on with a login that the player asked for, or signs him in again when he was. */
  override login(): void {
    if (this.asked) return this.sendAsked();
    if (!this.isSignedIn) return;
    if (this.token) this.signInWithToken(this.token);
    // not every server hands out tokens to browsers
    else if (this.own.password) this.request(this.sendLogin);
  }

  override onConnectionLost(): void {
    super.onConnectionLost();
    sdkconst.timer.clearAll(this);
    if (!this.asked) return;
    // the lost answer may have been that the guest's account is made
    if (this.isNewGuest && this.asked.isSent) this.asked.orElse ??= this.signInInstead;
    this.asked.isSent = false;
  }

  /** Without a password, for the account whose token this device has. */
  signInAgain(): void {
    if (this.asked) return;
    this.own = { account: '', password: '' };
    this.signInWithToken(sdkconst.accountSystem.getLoginToken());
  }

  /** A player who loads the page again is where he was, without a tap. False when he has to sign in himself. */
  takeUpAgain(): boolean {
    if (!this.isFirstScene) return false;
    this.isFirstScene = false;
    const isBack = host.hadPlayer && this.hasStoredLoginToken();
    // whoever has to sign in isn't taken for the last player when he loads the login scene again
    host.hadPlayer = isBack;
    if (isBack) this.signInAgain();
    return isBack;
  }

  signIn(account: string, password: string): void {
    if (this.asked) return;
    this.own = { account, password };
    this.request(this.sendLogin);
  }

  register(account: string, password: string): void {
    if (this.asked) return;
    this.own = { account, password };
    this.request(this.sendRegistration);
  }

  /** Signs in with an account of this device alone, which is made the first time. */
  signInAsGuest(key: string, prefix: string): void {
    if (this.asked) return;
    const guest = this.readGuest(key);
    const { account, password } = guest ?? { account: prefix + randomText(12), password: randomText(24) };
    this.own = { account, password, guestKey: key };
    // a server that was set up anew has lost the account, and makes it again
    if (guest && !guest.isNew) return this.request(this.sendLogin, () => this.request(this.sendRegistration, this.signInInstead));
    this.setStorageSync(key, JSON.stringify({ account, password, isNew: true }));
    this.request(this.sendRegistration, guest ? this.signInInstead : undefined);
  }

  /** The guest's account is being made. */
  private get isNewGuest(): boolean {
    return this.own.guestKey !== undefined && this.asked?.send === this.sendRegistration;
  }

  private readonly sendLogin = (onRefused?: OnRefused): void =>
    sdkconst.accountSystem.LoginReq(this.own.account, this.own.password, onRefused);

  private readonly sendRegistration = (onRefused?: OnRefused): void =>
    sdkconst.accountSystem.RegisterReq(this.own.account, this.own.password, onRefused);

  /** That the name is taken is no news for a guest, who never chose it: the account is his. */
  private readonly signInInstead = (): void => this.request(this.sendLogin);

  override onServerLoginSuccess(): void {
    const { account, password, guestKey } = this.own;
    if (guestKey) this.setStorageSync(guestKey, JSON.stringify({ account, password }));
    this.token = this.takeToken();
    if (account) this.setStorageSync(ACCOUNT, account);
    this.asked = null;
    this.refusals = 0;
    sdkconst.timer.clearAll(this);
    if (this.isSignedIn) return;
    this.isSignedIn = true;
    host.hadPlayer = true;
    this.tellSuccess();
  }

  /** The answer may have brought none: then the device still has that of a login before, maybe of somebody else. */
  private takeToken(): string {
    const { accountSystem } = sdkconst;
    const stored = accountSystem.getLoginToken();
    if (stored !== this.formerToken) return stored;
    if (this.asked?.token) return this.asked.token;
    if (!this.own.account || this.own.account === this.lastAccount) return stored;
    accountSystem.clearLoginToken();
    return '';
  }

  override onServerLoginFailed(_message?: string, code?: number): void {
    super.onServerLoginFailed();
    if (this.isNewGuest) this.removeStorageSync(this.own.guestKey!);
    const token = this.asked?.token;
    const isTokenRefused = code === ErrorCode.LOGIN_TOKEN_INVALID || (!!token && code === ErrorCode.LOGIN_INVALID);
    // a server in trouble may take him in a moment; another refusal is meant
    if (!isTokenRefused && ++this.refusals === 1) return this.onTrouble('server', 'the server refused the login', code);
    // another page may have stored a newer one
    if (isTokenRefused && token && token === sdkconst.accountSystem.getLoginToken()) sdkconst.accountSystem.clearLoginToken();
    this.giveUp('server', 'the server refuses the login', code);
  }

  override prepareForLoginScene(): void {
    this.isSignedIn = false;
    this.asked = null;
  }

  private onError(envelope: MsgEnvelope): void {
    if (!this.asked?.isSent || !sdkconst.accountSystem.isLoginRefusal(envelope)) return;
    const { code, message } = envelope.data.ack;
    if (Number(code) === ErrorCode.LOGIN_FREQUENTLY) {
      // the error system asks for another login in a moment
      sdkconst.timer.clearAll(this);
      this.asked.isSent = false;
    } else if (this.asked.orElse) {
      // the refusal names no request: the error system didn't know whose it is, and has shown it
      closeWindows('tipWindow');
      this.asked.orElse();
    } else this.onServerLoginFailed(String(message), Number(code));
  }

  /** Somebody who is in the game stays there: a new connection tries again. Who is only coming in decides himself. */
  private onTrouble(stage: string, detail: string, code = -1): void {
    if (this.isSignedIn) this.tryOverNewLine();
    else this.giveUp(stage, detail, code);
  }

  /** Only the player can go on. */
  private giveUp(stage: string, detail: string, code = -1): void {
    sdkconst.timer.clearAll(this);
    this.asked = null;
    const wasSignedIn = this.isSignedIn;
    this.isSignedIn = false;
    if (wasSignedIn) this.openLoginScene();
    this.tellState({ state: LoadingState.LOGIN_FAIL, stage, detail, code });
  }

  private onSilence(): void {
    this.onTrouble('timeout', 'the server did not answer');
  }

  private signInWithToken(token: string): void {
    this.request(() => sdkconst.accountSystem.TokenLoginReq(token), undefined, token);
  }

  /** What was asked before, if anything, has been refused. */
  private request(send: LoginRequest['send'], orElse?: () => void, token = ''): void {
    this.formerToken = sdkconst.accountSystem.getLoginToken();
    this.asked = { send, orElse, token, isSent: false };
    if (networkNewMgr.getState() === NetworkState.Connected) this.sendAsked();
  }

  /** Once a connection. */
  private sendAsked(): void {
    if (!this.asked || this.asked.isSent) return;
    const { asked } = this;
    asked.isSent = true;
    sdkconst.timer.once(this.patience, this, this.onSilence);
    // a dead line has to be noticed while he waits
    networkNewMgr.resumeHeartbeat();
    // by the time of the refusal he may have given up and asked for something else
    asked.send(asked.orElse && (() => this.asked === asked && asked.orElse!()));
  }

  private readGuest(key: string): GuestAccount | null {
    try {
      const guest = JSON.parse(this.getStorageSync(key) || 'null') as GuestAccount | null;
      return guest?.account && guest.password ? guest : null;
    } catch {
      return null;
    }
  }
}
