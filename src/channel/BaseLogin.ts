import { untilOpen } from '../framework/helpers/openWindow';
import { sdkconst } from '../framework/sdkconst';
import { ZORV_COMMON_UI } from '../framework/ui/UIEnum';
import { host, type Rect } from '../host';
import { EventId, LoadingState, type LoadingStateChange } from '../network/def/EventDef';
import { networkNewMgr } from '../network/NetworkNewManager';

/** How long a login waits for the server's answer, in ms: at first, and at most. */
const ANSWER_TIMEOUT = 8000;
const LONGEST_TIMEOUT = 32_000;

/** A channel's way to sign in, and a small storage for everybody. Subclasses fill in what their platform has. */
export abstract class BaseLogin {
  /** One login request a connection, until it has failed. */
  private hasSentLogin = false;
  /** How long the next login waits, in ms. */
  protected patience = ANSWER_TIMEOUT;

  /** The handshake is done: sign in now. */
  login(): void {}

  shouldAutoLogin(): boolean {
    return true;
  }

  isWaitingServerAck(): boolean {
    return false;
  }

  /** The player is signed in, or about to be again after a lost connection. */
  abstract get hasPlayer(): boolean;

  /** Starts the platform's part while the connection is still being made. */
  startEarlyLogin(): void {}

  prepareForLoginScene(): void {}

  retryLogin(): void {}

  onConnectionLost(): void {
    this.resetServerLoginThrottle();
  }

  onServerLoginSuccess(): void {}

  onServerLoginFailed(_message?: string, _code?: number): void {
    this.resetServerLoginThrottle();
  }

  hasStoredLoginToken(): boolean {
    return sdkconst.accountSystem.getLoginToken() !== '';
  }

  /** Asked right before a login request is sent; without leave nothing is sent. */
  beginServerLoginIfAllowed(tag: string): boolean {
    if (this.hasSentLogin) {
      console.log(tag, 'a login is already on its way over this connection');
      return false;
    }
    this.hasSentLogin = true;
    return true;
  }

  resetServerLoginThrottle(): void {
    this.hasSentLogin = false;
  }

  /** Takes away the platform's invisible button over the hall, where there is one. */
  destroyUserInfoButton(): void {}

  /** In the hall: asks for the player's name and picture, where the platform has them. `head` tells where his head is by then. */
  requirePrivacyAuthorize(_head: () => Rect): void {}

  /** The same at the player's wish, who has touched `place`. `LoadingState` tells how it goes. */
  syncUserInfo(_place: Rect): void {}

  /** The store's answers, as its callback object hands them on. */
  handleLoginSuccess(_json: string): void {}
  handleLoginFailure(_stage: string, _message: string, _code: number): void {}

  getStorageSync(key: string): string {
    return host.storage.get(key) ?? '';
  }

  setStorageSync(key: string, text: string): void {
    host.storage.set(key, text);
  }

  removeStorageSync(key: string): void {
    host.storage.remove(key);
  }

  /** Tries again, and waits longer for the next answer: a busy server whose work is thrown away each time never gets done. */
  protected tryOverNewLine(): void {
    this.patience = Math.min(this.patience * 2, LONGEST_TIMEOUT);
    networkNewMgr.handleClose();
  }

  /** Only there the player can sign in again, unless his stored token has done it on the next connection. */
  protected openLoginScene(): void {
    this.patience = ANSWER_TIMEOUT;
    // a login that ends clears its own timers
    const finishCb = untilOpen(null, () => this.hasPlayer || this.openLoginScene());
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_LoginScene, { finishCb });
  }

  protected tellState<T extends LoadingStateChange>(change: T): void {
    sdkconst.msgCenter.notify(EventId.LOADING_STATE_CHANGE, change);
  }

  protected tellSuccess(): void {
    this.tellState({ state: LoadingState.LOGIN_SUCCESS });
  }
}
