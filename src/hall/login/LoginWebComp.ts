import type { WebLogin } from '../../channel/WebLogin';
import type { Node, PartsOf } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ErrorCode } from '../../network/def/ErrorCode';
import { EventId, LoadingState, type LoadingStateChange } from '../../network/def/EventDef';
import { networkNewMgr } from '../../network/NetworkNewManager';
import { LoginBaseComp } from './LoginBaseComp';
import type { tree } from './loginScene.prefab';

const GUEST_KEY = 'web_account_unique_id';
const GUEST_PREFIX = 'web_';
const REMEMBERED = '已记住密码，可直接登录';

/** Signing in with account and password, or as a guest of this device. */
export class LoginWebComp extends LoginBaseComp {
  declare readonly parts: PartsOf<typeof tree>;
  private placeholder = '';

  private get unit(): WebLogin {
    return sdkconst.sdkMgr.channel.getLogin() as WebLogin;
  }

  /** The device still has the token of the account in the box. */
  private get isRemembered(): boolean {
    return this.unit.hasStoredLoginToken() && this.parts.accountEditBox.string.trim() === this.unit.lastAccount;
  }

  override onLoad(): void {
    super.onLoad();
    this.placeholder = this.parts.passwordEditBox.placeholder;
  }

  override addEvent(): void {
    super.addEvent();
    const { btnLogin, btnRegister, btnGuest, accountEditBox, passwordEditBox } = this.parts;
    this.tap(btnLogin, this._onPressLogin);
    this.tap(btnRegister, this.register);
    this.tap(btnGuest, this.playAsGuest);
    this.onPart(accountEditBox, 'text-changed', this.showRemembered);
    this.onPart(accountEditBox, 'editing-return', () => passwordEditBox.focus());
    this.onPart(passwordEditBox, 'editing-return', this._onPressLogin);
    this.listen([ApiMsgEnum.LoginAck, ApiMsgEnum.RegisterAck].map(convertMsg2ViewMsg), this.PlayerInfoAck);
    this.listen(EventId.LOADING_STATE_CHANGE, this.onLoadingState);
  }

  /** Who isn't coming back signs in himself. */
  protected startLogin(): void {
    // a stored token can be answered before this scene is there
    if (this.unit.hasPlayer) return this.scheduleOnce(() => this.PlayerInfoAck());
    this.unit.prepareForLoginScene();
    this.setBusy(false);
    const { lastAccount } = this.unit;
    this.parts.accountEditBox.string = lastAccount.startsWith(GUEST_PREFIX) ? '' : lastAccount;
    this.parts.passwordEditBox.string = '';
    this.showRemembered();
    if (this.unit.takeUpAgain()) this.showWaiting();
  }

  protected _onPressLogin(): void {
    const account = this.parts.accountEditBox.string.trim();
    const password = this.parts.passwordEditBox.string;
    if (!account) return this.askFor('请输入账号', this.parts.accountEditBox.node);
    if (!password && this.isRemembered) return this.signIn(() => this.unit.signInAgain());
    if (!password) return this.askFor('请输入密码', this.parts.passwordEditBox.node);
    this.signIn(() => this.unit.signIn(account, password));
  }

  protected override onHallFailed(): void {
    super.onHallFailed();
    this.setBusy(false);
  }

  protected override onRepaired(): void {
    super.onRepaired();
    this.showRemembered();
  }

  private register(): void {
    const account = this.parts.accountEditBox.string.trim();
    const password = this.parts.passwordEditBox.string;
    if (!account) return this.askFor('请先填写想用的账号', this.parts.accountEditBox.node);
    if (!password) return this.askFor('请设置一个密码', this.parts.passwordEditBox.node);
    this.signIn(() => this.unit.register(account, password));
  }

  private playAsGuest(): void {
    this.signIn(() => this.unit.signInAsGuest(GUEST_KEY, GUEST_PREFIX));
  }

  private signIn(send: () => void): void {
    this.showWaiting();
    send();
  }

  private showWaiting(): void {
    this.setBusy(true);
    this._showInfo(networkNewMgr.wssState() ? '正在登录中，请稍后...' : '正在连接服务器，请稍候...');
  }

  /** Most refusals are told in a dialog. */
  private onLoadingState({ state, stage, code = -1 }: LoadingStateChange): void {
    if (state !== LoadingState.LOGIN_FAIL || this.loginFinished) return;
    this.setBusy(false);
    const isSilent = code === ErrorCode.LOGIN_INVALID || code === ErrorCode.ERROR_CODE_ACTIVITY;
    this._showInfo(stage === 'timeout' ? '服务器没有回应，请稍后再试' : isSilent ? '登录失败，请重新登录' : '');
    this.showRemembered();
  }

  private askFor(text: string, box: Node): void {
    showToast(text);
    box.emit('click');
  }

  private setBusy(busy: boolean): void {
    const { btnLogin, btnRegister, btnGuest } = this.parts;
    for (const button of [btnLogin, btnRegister, btnGuest]) button.interactable = !busy;
  }

  private showRemembered(): void {
    this.parts.passwordEditBox.placeholder = this.isRemembered ? REMEMBERED : this.placeholder;
  }
}
