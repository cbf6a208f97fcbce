import { GameConfig } from '../framework/GameConfig';
import { sdkconst } from '../framework/sdkconst';
import { LoadingState } from '../network/def/EventDef';
import { BaseLogin } from './BaseLogin';

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/**
 * Signing in through a store's own SDK: the store hands out a credential, the server takes it. Store and connection get
 * ready side by side; whichever is first waits for the other. After a failure only the player starts it again.
 */
export abstract class StoreLogin<Credential> extends BaseLogin {
  /** The server accepted this login on the current connection. */
  protected loginSucceeded_ = false;
  protected waitingServerAck_ = false;
  /** A failure stopped the automatic login. */
  protected blockAutoLogin_ = false;
  /** The store's login runs and hasn't called back. */
  protected isLoggingIn_ = false;
  protected handshakeReady_ = false;
  /** What the store handed out, until the server has it. */
  protected pending: Credential | null = null;

  /** Marks log lines. */
  protected abstract readonly tag: string;
  /** Name of the server's answer, for failures. */
  protected abstract readonly answerName: string;
  /** Longest time for the store's answer in ms; 0 waits for ever. */
  protected readonly nativeTimeout: number = 0;

  protected abstract isOwnChannel(): boolean;
  /** Calls the store's SDK; throws when it isn't there. */
  protected abstract callStore(): void;
  /** Takes the credential out of the store's answer; null when it is empty. */
  protected abstract readCredential(answer: Record<string, unknown>): Credential | null;
  protected abstract sendCredential(credential: Credential): void;

  override login(): void {
    this.handshakeReady_ = true;
    if (this.loginSucceeded_) return console.log(this.tag, 'already logged in, skip');
    if (this.blockAutoLogin_ || this.waitingServerAck_) return;
    if (this.pending) this.sendPending();
    else if (!this.isLoggingIn_) this.startNativeLogin();
  }

  override shouldAutoLogin(): boolean {
    return !this.blockAutoLogin_ && !this.loginSucceeded_ && !this.waitingServerAck_;
  }

  override isWaitingServerAck(): boolean {
    return this.waitingServerAck_;
  }

  override startEarlyLogin(): void {
    if (this.hasStoredLoginToken() || !this.shouldAutoLogin() || this.isLoggingIn_ || this.pending) return;
    this.startNativeLogin();
  }

  override retryLogin(): void {
    this.blockAutoLogin_ = this.waitingServerAck_ = this.isLoggingIn_ = false;
    this.pending = null;
    this.startNativeLogin();
  }

  override prepareForLoginScene(): void {
    sdkconst.timer.clearAll(this);
    this.loginSucceeded_ = this.waitingServerAck_ = this.blockAutoLogin_ = this.isLoggingIn_ = this.handshakeReady_ = false;
    this.pending = null;
  }

  /** The store's success, as JSON text. */
  handleLoginSuccess(json: string): void {
    sdkconst.timer.clearAll(this);
    this.isLoggingIn_ = false;
    try {
      this.pending = this.readCredential(JSON.parse(json) as Record<string, unknown>);
      if (!this.pending) throw new Error('the credential is empty');
    } catch (error) {
      return this.onLoginFailed('parseResult', messageOf(error));
    }
    if (this.handshakeReady_) this.sendPending();
  }

  handleLoginFailure(stage: string, message: string, code: number): void {
    this.onLoginFailed(stage, message, code);
  }

  override onServerLoginSuccess(): void {
    if (this.loginSucceeded_) return;
    this.loginSucceeded_ = true;
    this.waitingServerAck_ = this.blockAutoLogin_ = this.isLoggingIn_ = false;
    this.pending = null;
    this.tellSuccess();
  }

  override onServerLoginFailed(): void {
    this.onLoginFailed('server', `${this.answerName} failed`);
  }

  override onConnectionLost(): void {
    super.onConnectionLost();
    this.handshakeReady_ = false;
    if (this.waitingServerAck_) this.waitingServerAck_ = this.isLoggingIn_ = false;
    this.pending = null;
    this.loginSucceeded_ = false;
  }

  protected startNativeLogin(): void {
    if (!this.isOwnChannel()) {
      // a native bridge that wasn't ready before may be now
      GameConfig.refreshChannel();
      if (!this.isOwnChannel()) return this.onLoginFailed('channel', "this build isn't the store's", -1, false);
    }
    this.isLoggingIn_ = true;
    if (this.nativeTimeout > 0) {
      sdkconst.timer.once(this.nativeTimeout, this, this.onLoginFailed, ['timeout', 'the store did not answer']);
    }
    try {
      this.callStore();
    } catch (error) {
      this.onLoginFailed('nativeCall', messageOf(error));
    }
  }

  protected onLoginFailed(stage: string, detail: string, code = -1, block = true): void {
    sdkconst.timer.clearAll(this);
    this.resetServerLoginThrottle();
    this.isLoggingIn_ = this.waitingServerAck_ = false;
    this.pending = null;
    if (block) this.blockAutoLogin_ = true;
    this.tellState({ state: LoadingState.LOGIN_FAIL, stage, detail, code });
  }

  private sendPending(): void {
    if (!this.pending || this.waitingServerAck_ || !this.beginServerLoginIfAllowed(this.tag)) return;
    this.waitingServerAck_ = true;
    this.sendCredential(this.pending);
  }
}
