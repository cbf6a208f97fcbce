import { sdkconst } from '../../framework/sdkconst';
import type { TimerHandle } from '../../framework/timer/Timer';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { host, type Rect } from '../../host';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { StorageKeyDef } from '../../services/def/StorageKeyDef';
import { organisationOf } from '../diyScene';
import { StoreLogin, textOf, type StoreAnswer } from '../StoreLogin';
import { WXProfile } from './WXProfile';

const RETRIES = 5;
/** The first pause; each further one is longer by as much. In ms. */
const RETRY_STEP = 1000;

/** The mini-game platform's login: a fresh code for every connection. */
export class WXLogin extends StoreLogin<string> {
  protected override readonly isOneTime = true;
  private readonly profile = new WXProfile(change => this.tellState(change));
  private retryTimes_ = 0;
  private retryTimer_: TimerHandle | null = null;

  constructor() {
    super('[WXLogin]', [ApiMsgEnum.WxLoginAck]);
  }

  override requirePrivacyAuthorize(head: () => Rect): void {
    void this.profile.requirePrivacyAuthorize(head);
  }

  override syncUserInfo(place: Rect): void {
    void this.profile.syncUserInfo(place);
  }

  override destroyUserInfoButton(): void {
    this.profile.destroyUserInfoButton();
  }

  /** The platform has its line back as well: the next attempt needn't wait, and isn't the last. */
  override login(): void {
    if (this.retryTimer_?.key) this.startAnew();
    super.login();
  }

  /** What the platform refused for want of a line is worth another try with the next one; what the server refused is not. */
  override onConnectionLost(): void {
    super.onConnectionLost();
    if (this.failure?.stage !== 'server') this.blockAutoLogin_ = false;
  }

  protected isOwnChannel = (): boolean => host.miniGame !== null;
  protected readCredential = (answer: StoreAnswer): string => textOf(answer, 'code');

  protected callStore(): void {
    this.retryTimes_ = 0;
    this.wxLogin();
  }

  protected sendCredential(code: string): void {
    const { query } = host.enterOptions();
    const organisation = organisationOf(query);
    if (organisation > 0) StorageUtil.setLocalData(StorageKeyDef.DiyOrgId, organisation);
    const { invite_code = '', invite_uid = '', main_game_type = '' } = query;
    sdkconst.accountSystem.WxLoginReq(code, invite_code, organisation, invite_uid, main_game_type);
  }

  protected override startAnew(): void {
    super.startAnew();
    sdkconst.timer.clear(this, this.wxLogin);
  }

  private wxLogin(): void {
    const { miniGame } = host;
    if (!miniGame?.login) throw new Error('the platform has no login');
    miniGame.login({
      success: ({ code }) => (code ? this.handleLoginSuccess(JSON.stringify({ code })) : this.handleLoginRetry()),
      fail: () => this.handleLoginRetry(),
    });
  }

  private handleLoginRetry(): void {
    if (!this.isLoggingIn_) return;
    if (this.retryTimes_ < RETRIES) this.retryTimer_ = sdkconst.timer.once(RETRY_STEP * ++this.retryTimes_, this, this.wxLogin);
    else this.onLoginFailed('nativeCall', 'the platform gave no code');
  }
}
