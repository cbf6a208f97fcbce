import { GameConfig } from '../framework/GameConfig';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { host } from '../host';
import type { ViewAnswer } from '../network/def/payloads';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { ErrorCode } from '../network/def/ErrorCode';
import { EventId, LoadingState } from '../network/def/EventDef';
import type { MsgEnvelope } from '../network/def/MsgEnvelope';
import { networkNewMgr } from '../network/NetworkNewManager';
import { mustAgree } from './agreement';
import { BaseLogin } from './BaseLogin';

/** Why a login came to nothing. */
export interface LoginFailure {
  /** Step that failed: "nativeCall", "channel", "config", "parseResult", "server", "timeout", or a name of the store's own. */
  stage: string;
  detail: string;
  /** -1 where there is none. */
  code: number;
}

export type StoreAnswer = Record<string, unknown>;

/** Longest wait for the store's answer, in ms. */
const STORE_TIMEOUT = 30_000;

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** The first of several names under which a store may tell a value; empty when none has one. */
export function textOf(answer: StoreAnswer, ...names: string[]): string {
  const name = names.find(key => answer[key]);
  return name ? String(answer[name]) : '';
}

/** An error's text would quote the credential. */
function parseAnswer(json: string): StoreAnswer {
  try {
    return (JSON.parse(json) ?? {}) as StoreAnswer;
  } catch {
    throw new Error('the answer is no JSON');
  }
}

/**
 * Signing in through a store's own SDK: the store hands out a credential, the server takes it. Store and connection get
 * ready side by side; whichever is first waits for the other. After a failure only the player starts it again.
 */
export abstract class StoreLogin<Credential> extends BaseLogin {
  /** What stopped the last login, until the next one starts: a login scene that opens later tells it too. */
  failure: LoginFailure | null = null;
  /** The server accepted this login on the current connection. */
  protected loginSucceeded_ = false;
  protected waitingServerAck_ = false;
  /** A failure stopped the automatic login. */
  protected blockAutoLogin_ = false;
  /** The store's login runs and hasn't called back. */
  protected isLoggingIn_ = false;
  protected handshakeReady_ = false;
  /** What the store handed out, until the server has accepted it. */
  protected pending: Credential | null = null;
  /** The player is past the login scene. */
  private isInside = false;

  /** Longest time for the store's answer in ms; 0 waits for ever, but only at the login scene, where he can choose anew. */
  protected readonly nativeTimeout: number = STORE_TIMEOUT;
  /** The server can take the store's credential only once. */
  protected readonly isOneTime: boolean = false;

  /** `answers` are those of the server to this login; the first one names its refusal. */
  constructor(
    protected readonly tag: string,
    protected readonly answers: readonly ViewAnswer[],
  ) {
    super();
    const { msgCenter } = sdkconst;
    for (const name of answers) msgCenter.on(convertMsg2ViewMsg(name), this, this.onServerLoginSuccess);
    msgCenter.on(ApiMsgEnum.ErrorAck, this, this.onError);
    msgCenter.on(EventId.HANDSHAKE_SUCCESS, this, () => (this.handshakeReady_ = true));
    // he may have taken his time in the store's own windows, and its answer comes right after him
    host.on('show', () => this.isLoggingIn_ && this.awaitStore());
  }

  protected abstract isOwnChannel(): boolean;
  /** Calls the store's SDK; throws when it isn't there. */
  protected abstract callStore(): void;
  /** Takes the credential out of the store's answer; null when it is incomplete. */
  protected abstract readCredential(answer: StoreAnswer): Credential | null;
  protected abstract sendCredential(credential: Credential): void;

  get isSignedIn(): boolean {
    return this.loginSucceeded_;
  }

  override get hasPlayer(): boolean {
    return this.isInside;
  }

  override login(): void {
    this.handshakeReady_ = true;
    if (!this.shouldAutoLogin()) return;
    if (this.pending) this.sendPending();
    else if (!this.isLoggingIn_) this.startNativeLogin();
  }

  override shouldAutoLogin(): boolean {
    return !this.blockAutoLogin_ && !this.loginSucceeded_ && !this.waitingServerAck_ && !mustAgree();
  }

  override isWaitingServerAck(): boolean {
    return this.waitingServerAck_;
  }

  override startEarlyLogin(): void {
    if (this.hasStoredLoginToken() || !this.shouldAutoLogin() || this.isLoggingIn_ || this.pending) return;
    this.startNativeLogin();
  }

  override retryLogin(): void {
    if (this.loginSucceeded_) return;
    this.startAnew();
    this.startNativeLogin();
  }

  /** A late answer counts as well; one that nobody needs any more doesn't. */
  override handleLoginSuccess(json: string): void {
    if (this.loginSucceeded_ || this.waitingServerAck_) return;
    this.endNativeLogin();
    try {
      this.pending = this.readCredential(parseAnswer(json));
      if (!this.pending) throw new Error('the credential is incomplete');
    } catch (error) {
      return this.onLoginFailed('parseResult', messageOf(error));
    }
    this.blockAutoLogin_ = false;
    this.sendPending();
  }

  override handleLoginFailure(stage: string, message: string, code: number): void {
    if (this.isLoggingIn_) this.onLoginFailed(stage, message, code);
  }

  override onServerLoginSuccess(): void {
    if (this.loginSucceeded_) return;
    this.startAnew();
    this.loginSucceeded_ = this.isInside = true;
    this.tellSuccess();
  }

  override onServerLoginFailed(message?: string, code?: number): void {
    this.onLoginFailed('server', message || `${this.answers[0].replace('cproto.', '')} failed`, code);
  }

  /** A credential that hasn't been sent is as good on the next connection. */
  override onConnectionLost(): void {
    super.onConnectionLost();
    this.handshakeReady_ &&= networkNewMgr.wssState();
    if (this.waitingServerAck_) {
      this.clearServerWait();
      this.pending = null;
    }
    this.loginSucceeded_ = false;
  }

  protected startNativeLogin(): void {
    this.failure = null;
    if (!this.isOwnChannel()) {
      // a native bridge that wasn't ready before may be now
      GameConfig.refreshChannel();
      if (!this.isOwnChannel()) return this.onLoginFailed('channel', "this build isn't the store's", -1, false);
    }
    this.isLoggingIn_ = true;
    this.awaitStore();
    try {
      this.callStore();
    } catch (error) {
      this.onLoginFailed('nativeCall', messageOf(error));
    }
  }

  protected onLoginFailed(stage: string, detail: string, code = -1, block = true): void {
    console.warn(this.tag, 'login failed', stage, code);
    this.startAnew();
    this.blockAutoLogin_ = block;
    this.failure = { stage, detail, code };
    this.tellState({ state: LoadingState.LOGIN_FAIL, ...this.failure });
    this.leaveForLoginScene();
  }

  protected leaveForLoginScene(): void {
    if (!this.isInside) return;
    this.isInside = false;
    this.openLoginScene();
  }

  /** Forgets the attempt that was under way. */
  protected startAnew(): void {
    this.endNativeLogin();
    this.clearServerWait();
    this.resetServerLoginThrottle();
    this.blockAutoLogin_ = false;
    this.pending = null;
    this.failure = null;
  }

  /** What waits for hands to be shaken goes out by `login`. */
  protected sendPending(): void {
    if (!this.pending || !this.handshakeReady_ || this.waitingServerAck_ || !this.beginServerLoginIfAllowed(this.tag)) return;
    this.waitingServerAck_ = true;
    sdkconst.timer.once(this.patience, this, this.onServerSilence);
    // a dead line has to be noticed while he waits
    networkNewMgr.resumeHeartbeat();
    this.sendCredential(this.pending);
  }

  private awaitStore(): void {
    const timeout = this.nativeTimeout || (this.isInside ? STORE_TIMEOUT : 0);
    if (timeout > 0) sdkconst.timer.once(timeout, this, this.onStoreSilence);
  }

  private endNativeLogin(): void {
    this.isLoggingIn_ = false;
    sdkconst.timer.clear(this, this.onStoreSilence);
  }

  private clearServerWait(): void {
    sdkconst.timer.clear(this, this.onServerSilence);
    this.waitingServerAck_ = false;
  }

  private onStoreSilence(): void {
    this.onLoginFailed('timeout', 'native login no response');
  }

  private onError(envelope: MsgEnvelope): void {
    if (!this.waitingServerAck_ || !sdkconst.accountSystem.isLoginRefusal(envelope)) return;
    const { code, message } = envelope.data.ack;
    if (Number(code) !== ErrorCode.LOGIN_FREQUENTLY) return this.onServerLoginFailed(String(message ?? ''), Number(code));
    // the error system asks for another login in a moment, which takes the credential along
    this.clearServerWait();
    if (this.isOneTime) this.pending = null;
  }

  /** Somebody who is in the game stays there: a new connection tries again. */
  private onServerSilence(): void {
    if (this.isInside) this.tryOverNewLine();
    else this.onLoginFailed('timeout', 'the server did not answer');
  }
}
