import { sdkconst } from '../../framework/sdkconst';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { host, type PlatformUserInfo, type UserInfoButton } from '../../host';
import { ask } from '../../host/minigame/ask';
import { LoadingState, type LoadingStateChange } from '../../network/def/EventDef';
import { StorageKeyDef } from '../../services/def/StorageKeyDef';

/** Where the player's head is in the hall, in points of the screen. */
const BUTTON_STYLE = {
  left: 60,
  top: 15,
  width: 130,
  height: 130,
  lineHeight: 0,
  backgroundColor: '',
  borderColor: '',
  color: '#ffffff',
  textAlign: 'center',
  fontSize: 16,
  borderRadius: 4,
  borderWidth: 0,
};

/**
 * The player's name and picture on the platform. He has to accept the privacy agreement first, and then to touch a button of the
 * platform's own, which lies unseen over his head in the hall.
 */
export class WXProfile {
  private privacyAuthorized_ = false;
  private userInfoAuthorized_ = false;
  private isRequestingPrivacyAuth_ = false;
  private currentUserInfoButton_: UserInfoButton | null = null;
  /** The hall that wants the button is open. */
  private isWanted = false;

  constructor(private readonly tell: (change: LoadingStateChange & { userInfo?: PlatformUserInfo }) => void) {}

  async requirePrivacyAuthorize(): Promise<void> {
    this.isWanted = true;
    if (this.isRequestingPrivacyAuth_ || this.userInfoAuthorized_) return;
    this.isRequestingPrivacyAuth_ = true;
    try {
      this.privacyAuthorized_ ||= !(await this.checkPrivacySetting()) || (await this.requestPrivacyAuthorize());
      if (this.privacyAuthorized_) await this.requestUserInfoAuthorization();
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
      StorageUtil.setLocalData_Json(StorageKeyDef.ScopeUserInfo, { scopeUserInfo: false, tipscount: 0 });
      this.tell({ state: LoadingState.REQUIRE_PRIVACY_AUTHORIZE_FAIL });
      return false;
    }
  }

  private async requestUserInfoAuthorization(): Promise<void> {
    if (await this.checkUserInfoAuth()) await this.wxGetUserInfo();
    else if (this.isWanted) this.wxCreateUserInfoButton();
  }

  private async checkUserInfoAuth(): Promise<boolean> {
    const { miniGame } = host;
    if (!miniGame?.getSetting) return false;
    return ask<{ authSetting: Record<string, boolean | undefined> }>(callbacks => miniGame.getSetting!(callbacks)).then(
      ({ authSetting }) => authSetting['scope.userInfo'] === true,
      () => false,
    );
  }

  private async wxGetUserInfo(): Promise<void> {
    const { miniGame } = host;
    try {
      const { userInfo } = await ask<{ userInfo: PlatformUserInfo }>(callbacks => miniGame!.getUserInfo!(callbacks));
      this.userInfoAuthorized_ = true;
      this.takeOver(userInfo);
      this.tell({ state: LoadingState.GET_USER_INFO_SUCCESS, userInfo });
    } catch {
      this.tell({ state: LoadingState.GET_USER_INFO_FAIL });
    }
  }

  private takeOver({ nickName, avatarUrl }: PlatformUserInfo): void {
    const user = sdkconst.userinfo;
    if (nickName === user.nickName && avatarUrl === user.avatarUrl) return;
    Object.assign(user, { nickName, avatarUrl });
    sdkconst.accountSystem.UpdateAccountReq(nickName, avatarUrl);
  }

  /** Goes with the first touch, whatever the player answers: what lies below has to be usable again. */
  private wxCreateUserInfoButton(): void {
    this.removeButton();
    const button = host.miniGame?.createUserInfoButton?.({ type: 'text', text: '', style: BUTTON_STYLE });
    if (!button) return;
    this.currentUserInfoButton_ = button;
    button.onTap(({ userInfo }) => {
      this.removeButton();
      if (userInfo) void this.wxGetUserInfo();
    });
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
