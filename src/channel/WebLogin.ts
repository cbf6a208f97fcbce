import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { host } from '../host';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { ErrorCode } from '../network/def/ErrorCode';
import { LoadingState } from '../network/def/EventDef';
import type { MsgEnvelope } from '../network/def/MsgEnvelope';
import { NetworkState, networkNewMgr } from '../network/NetworkNewManager';
import { BaseLogin } from './BaseLogin';
import { randomText } from './randomText';

const ACCOUNT = 'web_last_account';
/** Longest wait for the server's answer to a login, in ms. */
const ANSWER_TIMEOUT = 8000;

interface GuestAccount {
  account: string;
  password: string;
  /** The server hasn't answered its registration yet. */
  isNew?: boolean;
}

/**
 * Signs in with account and password, as the player asks for it on the login scene.
 * After a lost connection the token of the last login does it again by itself.
 */
export class WebLogin extends BaseLogin {
  private isSignedIn = false;
  /** Of this page's player. The device's storage may meanwhile hold that of another page's. */
  private token = '';
  private isFirstScene = true;
  /** In a row. */
  private refusals = 0;
  /** The login request that waits for its answer, or for a connection; a new connection takes it along. */
  private asked: { send: () => void; token: string; isSent: boolean } | null = null;
  /** The guest account that is being made. It may exist already when the answer to an earlier registration was lost. */
  private newGuest: { key: string; guest: GuestAccount; mayExist: boolean } | null = null;
  /** What the player signs in with, empty after a login by token alone. */
  private own = { account: '', password: '' };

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
    const { account, password } = this.own;
    if (this.token) this.signInWithToken(this.token);
    // not every server hands out tokens to browsers
    else if (password) this.request(() => sdkconst.accountSystem.LoginReq(account, password));
  }

  override onConnectionLost(): void {
    super.onConnectionLost();
    sdkconst.timer.clearAll(this);
    if (this.newGuest && this.asked?.isSent) this.newGuest.mayExist = true;
    if (this.asked) this.asked.isSent = false;
  }

  /** Without a password, for the account whose token this device has. */
  signInAgain(): void {
    this.own = { account: '', password: '' };
    this.signInWithToken(sdkconst.accountSystem.getLoginToken());
  }

  /** A player who loads the page again is where he was, without a tap. False when he has to sign in himself. */
  takeUpAgain(): boolean {
    const isBack = this.isFirstScene && host.launchOptions().isReturn === true && this.hasStoredLoginToken();
    this.isFirstScene = false;
    if (isBack) this.signInAgain();
    return isBack;
  }

  signIn(account: string, password: string): void {
    this.own = { account, password };
    this.request(() => sdkconst.accountSystem.LoginReq(account, password));
  }

  register(account: string, password: string): void {
    this.own = { account, password };
    this.request(() => sdkconst.accountSystem.RegisterReq(account, password));
  }

  /** Signs in with an account of this device alone, which is made the first time. */
  signInAsGuest(key: string, prefix: string): void {
    if (this.asked) return;
    const guest = this.readGuest(key);
    if (guest && !guest.isNew) return this.signInGuest(guest);
    const { account, password } = guest ?? { account: prefix + randomText(12), password: randomText(24) };
    this.newGuest = { key, guest: { account, password }, mayExist: guest !== null };
    this.setStorageSync(key, JSON.stringify({ account, password, isNew: true }));
    this.own = { account, password };
    this.request(() => this.registerGuest(account, password));
  }

  /** A server that was set up anew has lost the account and makes it again. Only the second refusal of a guest whom it knows is told. */
  private signInGuest({ account, password }: GuestAccount): void {
    const { accountSystem } = sdkconst;
    const tryAgain = () => this.requestInstead(() => accountSystem.LoginReq(account, password));
    const register = () => this.requestInstead(() => accountSystem.RegisterReq(account, password, tryAgain));
    this.own = { account, password };
    this.request(() => accountSystem.LoginReq(account, password, register));
  }

  /** That the name is taken is no news for a player who never chose it: the account is his, from a registration without an answer. */
  private registerGuest(account: string, password: string): void {
    const signIn = () => {
      this.newGuest!.mayExist = false;
      this.requestInstead(() => sdkconst.accountSystem.LoginReq(account, password));
    };
    if (this.newGuest?.mayExist) sdkconst.accountSystem.RegisterReq(account, password, signIn);
    else sdkconst.accountSystem.RegisterReq(account, password);
  }

  override onServerLoginSuccess(): void {
    if (this.newGuest) this.setStorageSync(this.newGuest.key, JSON.stringify(this.newGuest.guest));
    if (this.own.account) this.setStorageSync(ACCOUNT, this.own.account);
    this.newGuest = null;
    this.asked = null;
    this.refusals = 0;
    sdkconst.timer.clearAll(this);
    this.token = sdkconst.accountSystem.getLoginToken();
    if (this.isSignedIn) return;
    this.isSignedIn = true;
    this.tellSuccess();
  }

  override onServerLoginFailed(_message?: string, code?: number): void {
    super.onServerLoginFailed();
    if (this.newGuest) this.setStorageSync(this.newGuest.key, '');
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
    if (Number(code) !== ErrorCode.LOGIN_FREQUENTLY) return this.onServerLoginFailed(String(message), Number(code));
    // the error system asks for another login in a moment
    sdkconst.timer.clearAll(this);
    this.asked.isSent = false;
  }

  /** Somebody who is in the game stays there: a new connection tries again. Who is only coming in decides himself. */
  private onTrouble(stage: string, detail: string, code = -1): void {
    if (this.isSignedIn) networkNewMgr.handleClose();
    else this.giveUp(stage, detail, code);
  }

  /** Only the player can go on. */
  private giveUp(stage: string, detail: string, code = -1): void {
    sdkconst.timer.clearAll(this);
    this.asked = this.newGuest = null;
    const wasSignedIn = this.isSignedIn;
    this.isSignedIn = false;
    if (wasSignedIn) this.openLoginScene();
    this.tellState({ state: LoadingState.LOGIN_FAIL, stage, detail, code });
  }

  private onSilence(): void {
    this.onTrouble('timeout', 'the server did not answer');
  }

  private signInWithToken(token: string): void {
    this.request(() => sdkconst.accountSystem.TokenLoginReq(token), token);
  }

  private request(send: () => void, token = ''): void {
    if (this.asked) return;
    this.asked = { send, token, isSent: false };
    if (networkNewMgr.getState() === NetworkState.Connected) this.sendAsked();
  }

  /** After the refusal of what was asked before. */
  private requestInstead(send: () => void): void {
    this.asked = null;
    this.request(send);
  }

  /** Once a connection: a player may ask in the moment between its opening and its handshake. */
  private sendAsked(): void {
    if (!this.asked || this.asked.isSent) return;
    this.asked.isSent = true;
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onSilence);
    // a dead line has to be noticed while he waits
    networkNewMgr.resumeHeartbeat();
    this.asked.send();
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
