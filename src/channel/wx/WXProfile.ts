import { isAllowed } from '../../framework/helpers/permissions';
import { sdkconst } from '../../framework/sdkconst';
import { UIStateType } from '../../framework/ui/UIEnum';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { host, type PlatformUserInfo, type Rect, type UserInfoButton } from '../../host';
import { ask } from '../../host/minigame/ask';
import { LoadingState, type LoadingStateChange } from '../../network/def/EventDef';
import { cutNickname } from '../../services/def/Nickname';
import { StorageKeyDef } from '../../services/def/StorageKeyDef';

const BUTTON_STYLE = {
  backgroundColor: '',
  borderColor: '',
  color: '#ffffff',
  textAlign: 'center',
  fontSize: 16,
  borderRadius: 4,
  borderWidth: 0,
};

const GUIDE = {
  title: '完善个人信息',
  content: '授权后，您的微信头像和昵称将用于游戏内展示，让好友更容易认出您',
  confirmText: '去授权',
  cancelText: '稍后',
  showCancel: true,
};

/**
 * The player's name and picture on the platform. He has to accept the privacy agreement first, and then to touch a button of the
 * platform's own, which lies unseen over his head in the hall, or over the button with which he asks for it himself.
 */
export class WXProfile {
  private privacyAuthorized_ = false;
  /** He has refused the agreement: the hall doesn't bring it up again until the next start. */
  private hasRefused = false;
  private userInfoAuthorized_ = false;
  private isRequestingPrivacyAuth_ = false;
  private currentUserInfoButton_: UserInfoButton | null = null;
  /** The screen that wants the button is open. */
  private isWanted = false;

  /** Windows lie over the button's place, but the platform draws it over them. */
  private isBelowWindows = false;

  constructor(private readonly tell: (change: LoadingStateChange & { userInfo?: PlatformUserInfo }) => void) {
    for (const event of [UIStateType.Open, UIStateType.Close]) sdkconst.msgCenter.on(event, this, this.makeWay);
  }

  /** In the hall, without a word. */
  async requirePrivacyAuthorize(head: () => Rect): Promise<void> {
    if (this.userInfoAuthorized_ || this.hasRefused) return;
    await this.request(false, () => {
      this.wxCreateUserInfoButton(head(), false);
      this.isBelowWindows = true;
      this.makeWay();
    });
  }

  /** The player asks for it. Where he has to allow it first he is told why, and touches the same `place` once more. */
  async syncUserInfo(place: Rect): Promise<void> {
    await this.request(true, () => this.showAuthGuideModal(() => this.wxCreateUserInfoButton(place, true)));
  }

  private async request(isWished: boolean, askForLeave: () => void | Promise<void>): Promise<void> {
    this.isWanted = true;
    if (this.isRequestingPrivacyAuth_) return;
    this.isRequestingPrivacyAuth_ = true;
    try {
      this.privacyAuthorized_ ||= !(await this.checkPrivacySetting()) || (await this.requestPrivacyAuthorize());
      if (!this.privacyAuthorized_) return;
      if (await isAllowed('scope.userInfo').catch(() => false)) await this.wxGetUserInfo(isWished);
      else if (this.isWanted) await askForLeave();
    } catch (error) {
      console.warn('[WXProfile] the player could not be asked', error);
    } finally {
      this.isRequestingPrivacyAuth_ = false;
    }
  }

  destroyUserInfoButton(): void {
    this.isWanted = false;
    this.removeButton();
  }

  /** Whether the platform wants the agreement accepted. A platform that can't tell does. */
  private async checkPrivacySetting(): Promise<boolean> {
    const { miniGame } = host;
    if (!miniGame?.getPrivacySetting) return true;
    return ask<{ needAuthorization: boolean }>(callbacks => miniGame.getPrivacySetting!(callbacks)).then(
      ({ needAuthorization }) => needAuthorization === true,
      () => true,
    );
  }

  private async requestPrivacyAuthorize(): Promise<boolean> {
    const { miniGame } = host;
    if (!miniGame?.requirePrivacyAuthorize) return false;
    try {
      await ask(callbacks => miniGame.requirePrivacyAuthorize!(callbacks));
      return true;
    } catch {
      this.hasRefused = true;
      StorageUtil.setLocalData_Json(StorageKeyDef.ScopeUserInfo, { scopeUserInfo: false, tipscount: 0 });
      this.tell({ state: LoadingState.REQUIRE_PRIVACY_AUTHORIZE_FAIL });
      return false;
    }
  }

  private async showAuthGuideModal(onConfirm: () => void): Promise<void> {
    if (!(await host.showModal(GUIDE)) || !this.isWanted) return;
    onConfirm();
    this.tell({ state: LoadingState.CLICK_GET_USER_INFO_TIPS });
  }

  private async wxGetUserInfo(isWished: boolean): Promise<void> {
    const { miniGame } = host;
    try {
      const { userInfo } = await ask<{ userInfo: PlatformUserInfo }>(callbacks => miniGame!.getUserInfo!(callbacks));
      this.userInfoAuthorized_ = true;
      this.takeOver(userInfo, isWished);
      this.tell({ state: LoadingState.GET_USER_INFO_SUCCESS, userInfo: { ...userInfo, nickName: sdkconst.userinfo.nickName } });
    } catch {
      this.tell({ state: LoadingState.GET_USER_INFO_FAIL });
    }
  }

  /** Who has the platform's picture has had its name, too: another one is his own choice, and stays unless he wishes otherwise. */
  private takeOver({ nickName: name, avatarUrl }: PlatformUserInfo, isWished: boolean): void {
    const user = sdkconst.userinfo;
    const nickName = (isWished || !user.avatarUrl ? cutNickname(name) : '') || user.nickName;
    if (nickName === user.nickName && avatarUrl === user.avatarUrl) return;
    Object.assign(user, { nickName, avatarUrl });
    sdkconst.accountSystem.UpdateAccountReq(nickName, avatarUrl);
  }

  /** Goes with the first touch, whatever the player answers: what lies below has to be usable again. */
  private wxCreateUserInfoButton({ x, y, width, height }: Rect, isWished: boolean): void {
    this.removeButton();
    const style = { ...BUTTON_STYLE, left: x, top: y, width, height, lineHeight: height };
    const button = host.miniGame?.createUserInfoButton?.({ type: 'text', text: '', style });
    if (!button) return;
    this.currentUserInfoButton_ = button;
    this.isBelowWindows = false;
    button.onTap(({ userInfo }) => {
      this.removeButton();
      if (userInfo) void this.wxGetUserInfo(isWished);
      else this.tell({ state: LoadingState.GET_USER_INFO_FAIL });
    });
  }

  private makeWay(): void {
    if (!this.isBelowWindows) return;
    if (sdkconst.uiManager.hasWindow()) this.currentUserInfoButton_?.hide();
    else this.currentUserInfoButton_?.show();
  }

  private removeButton(): void {
    const button = this.currentUserInfoButton_;
    this.currentUserInfoButton_ = null;
    try {
      button?.hide();
      button?.destroy();
    } catch (error) {
      console.warn('[WXProfile] the button could not be removed', error);
    }
  }
}
