import { huaweiPlayerVerify } from '../../channel/huawei/HuaweiPlayerVerify';
import { loginFailTip, type LoginProvider } from '../../channel/official/failTips';
import { OfficialLogin } from '../../channel/official/OfficialLogin';
import type { LoginFailure, StoreLogin } from '../../channel/StoreLogin';
import type { Button, PartsOf } from '../../engine';
import { ChannelID } from '../../framework/ChannelID';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { EventId, LoadingState, type LoadingStateChange } from '../../network/def/EventDef';
import { LoginBaseComp } from './LoginBaseComp';
import type { tree } from './storeLoginScene.prefab';

const STORE_NAMES: Partial<Record<ChannelID, string>> = {
  [ChannelID.Huawei]: '华为',
  [ChannelID.Oppo]: 'OPPO',
  [ChannelID.Honor]: '荣耀',
  [ChannelID.Mi]: '小米',
  [ChannelID.WeChat]: '微信',
};

const REASONS: Record<string, string> = {
  cancel: '已取消登录',
  timeout: '登录超时，请检查网络后重试',
};

const GAP = 36;

/** Signing in through the store that the app came from; the official app lets the player choose by whom. */
export class LoginStoreComp extends LoginBaseComp {
  declare readonly parts: PartsOf<typeof tree>;
  private isHallLoaded = false;

  private get unit(): StoreLogin<unknown> {
    return sdkconst.sdkMgr.channel.getLogin() as StoreLogin<unknown>;
  }

  override addEvent(): void {
    super.addEvent();
    const { btnLogin, btnWechat, btnAlipay, btnApple } = this.parts;
    this.tap(btnLogin, this._onPressLogin);
    this.tap(btnWechat, () => this.choose('wechat', '正在拉起微信登录...'));
    this.tap(btnAlipay, () => this.choose('alipay', '正在拉起支付宝登录...'));
    this.tap(btnApple, () => this.choose('apple', '正在拉起 Apple 登录...'));
    this.listen(EventId.LOADING_STATE_CHANGE, this.onLoadingState);
  }

  /** The store may have answered, or refused, before this scene was there. */
  protected startLogin(): void {
    const { unit } = this;
    this.showButtons([]);
    if (unit.isSignedIn) return this.scheduleOnce(() => this.PlayerInfoAck());
    if (unit.failure) return this.showFailure(unit.failure);
    this._showInfo('正在登录中，请稍后...');
    unit.startEarlyLogin();
    this.offerChoice();
  }

  override _loadPack(info?: string): void {
    this.isHallLoaded = false;
    super._loadPack(info);
  }

  override _openUI(): void {
    super._openUI();
    this.isHallLoaded = true;
    this.offerChoice();
  }

  protected _onPressLogin(): void {
    if (this.unit.isSignedIn) return this.PlayerInfoAck();
    this.showButtons([]);
    this._showInfo('正在登录中，请稍后...');
    this.unit.retryLogin();
    // the official app starts no login by itself: he has to choose again
    if (!this.unit.isWaitingServerAck()) this.offerChoice();
  }

  /** HarmonyOS lets nobody in before it knows that he may play now. */
  override PlayerInfoAck(): void {
    huaweiPlayerVerify.gateEntry(() => this.isValid && super.PlayerInfoAck());
  }

  protected override onHallFailed(): void {
    super.onHallFailed();
    if (this.isValid) this.showButtons([this.parts.btnLogin]);
  }

  private onLoadingState(change: LoadingStateChange): void {
    if (this.loginFinished) return;
    if (change.state === LoadingState.LOGIN_SUCCESS) this.PlayerInfoAck();
    else if (change.state === LoadingState.LOGIN_FAIL) this.showFailure(change as LoginFailure);
  }

  private showFailure(failure: LoginFailure): void {
    const { unit } = this;
    if (unit instanceof OfficialLogin) {
      this.showChoice(unit);
      return showToast(failure.stage === 'timeout' ? REASONS.timeout : loginFailTip(unit.getActiveProvider(), failure));
    }
    const channel = sdkconst.sdkMgr.channel.getChannelID();
    if (channel === ChannelID.Vivo) return this._showInfo('Vivo登录失败，正在重试…');
    const text = `${STORE_NAMES[channel] ?? ''}登录失败，请点击重新登录`;
    this._showInfo(text);
    this.showButtons([this.parts.btnLogin]);
    showToast(REASONS[failure.stage] ?? text);
  }

  /** The player chooses once the hall's files are there. */
  private offerChoice(): void {
    const { unit } = this;
    if (unit instanceof OfficialLogin && this.isHallLoaded && !this.loginFinished && !unit.isSignedIn) this.showChoice(unit);
  }

  private choose(provider: LoginProvider, info: string): void {
    this._showInfo(info);
    (this.unit as OfficialLogin).start(provider);
  }

  private showChoice(unit: OfficialLogin): void {
    this._showInfo('');
    const offered = (
      [
        ['wechat', this.parts.btnWechat],
        ['alipay', this.parts.btnAlipay],
        ['apple', this.parts.btnApple],
      ] as const
    ).filter(([provider]) => unit.isEnabled(provider));
    this.showButtons(offered.length > 0 ? offered.map(([, button]) => button) : [this.parts.btnLogin]);
  }

  /** These and no others, side by side. */
  private showButtons(shown: Button[]): void {
    const { btnLogin, btnWechat, btnAlipay, btnApple } = this.parts;
    for (const button of [btnLogin, btnWechat, btnAlipay, btnApple]) button.node.active = shown.includes(button);
    const step = (shown[0]?.node.width ?? 0) + GAP;
    shown.forEach(({ node }, i) => (node.x = (i - (shown.length - 1) / 2) * step));
  }
}
