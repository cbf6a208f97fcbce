import type { ChannelID } from '../../framework/ChannelID';
import { sdkconst } from '../../framework/sdkconst';
import { host, type MiniGameApi, type ModalDialog } from '../../host';
import { ask } from '../../host/minigame/ask';
import { BaseChannel, type ImageUnit, type NavigateOptions, type ResultState } from '../BaseChannel';
import { compareVersion } from './compareVersion';
import { WxDnManager } from './WxDnManager';
import { WXLogin } from './WXLogin';
import { WXRewardVideo } from './WXRewardVideo';

/** From this version on the platform asks the player whether he may be written to. */
const SUBSCRIBE_VERSION = '2.32.1';

/** The mini-game platform. */
export class WXChannel extends BaseChannel {
  private readonly rewardAd = new WXRewardVideo();
  private readonly platform: MiniGameApi;
  private isLoading = false;
  override readonly imageUnit: ImageUnit = {
    saveImageToPhotosAlbumAsync: filePath => ask(callbacks => this.platform.saveImageToPhotosAlbum!({ filePath, ...callbacks })),
  };

  constructor(channelID: ChannelID) {
    super(channelID);
    this.platform = host.miniGame!;
    this._loginUnit = new WXLogin();
  }

  override init(): void {
    super.init();
    const { platform } = this;
    platform.setKeepScreenOn?.({ keepScreenOn: true });
    host.on('memory-warning', () => this.callGC());
    this.openShareMenu();
    WxDnManager.instance.init();
    sdkconst.accountSystem.reports.setOpenIdAndUUid = (...ids) => WxDnManager.instance.setOpenIdAndUUid(...ids);
    sdkconst.paySystem.reportPurchase = price => WxDnManager.instance.sdk?.onPurchase(price);
  }

  override callGC(): void {
    this.platform.triggerGC?.();
  }

  override hasRewardAd(): boolean {
    return this.platform.createRewardedVideoAd !== undefined;
  }

  override showRewardAd(adUnitId: string, callback: (result: ResultState) => void): void {
    this.rewardAd.open(adUnitId, callback);
  }

  /** Rejects when the player stays or the platform refuses. */
  override async navigateToMiniProgram({ title, content, ...target }: NavigateOptions): Promise<boolean> {
    const { platform } = this;
    if (!platform.navigateToMiniProgram) {
      this.showModal({ title: title ?? '提示', content: content ?? '当前版本不支持跳转，请升级后重试', showCancel: false });
      return false;
    }
    await ask(callbacks => platform.navigateToMiniProgram!({ ...target, ...callbacks }));
    this.isJumpGame = true;
    return true;
  }

  override openCustomerService(options: Record<string, unknown>): void {
    this.platform.openCustomerServiceConversation?.(options);
  }

  override showModal(dialog: Partial<ModalDialog> & { content: string; success?: (result: { confirm: boolean }) => void }): void {
    super.showModal({ confirmText: '确定', cancelText: '取消', ...dialog, title: dialog.title ?? '提示' });
  }

  /** Says something over the game, for so many ms. */
  showToast(toast: { title: string; duration?: number; icon?: string }): void {
    this.platform.showToast?.({ duration: 3000, icon: 'none', ...toast });
  }

  /** One at a time. */
  override showLoading(options: { title: string; mask?: boolean }): void {
    this.hideLoading();
    this.isLoading = true;
    this.platform.showLoading?.(options);
  }

  override hideLoading(): void {
    if (this.isLoading) this.platform.hideLoading?.();
    this.isLoading = false;
  }

  checkCanOpenPage(): boolean {
    return this.platform.openPage !== undefined;
  }

  /** Goes to a page of the platform's own. */
  openPage(openlink: string): void {
    if (this.checkCanOpenPage()) this.platform.openPage!({ openlink });
    else this.showToast({ title: '目前版本暂不支持，请升级微信版本！' });
  }

  checkCanSubscribe(): boolean {
    return compareVersion(this.platform.getSystemInfoSync().SDKVersion ?? '', SUBSCRIBE_VERSION) >= 0;
  }

  /** Asks the player which messages he may be sent. */
  requestSubscribeMessage(options: { tmplIds: readonly string[] }): Promise<Record<string, string>> {
    return ask(callbacks => this.platform.requestSubscribeMessage!({ ...options, ...callbacks }));
  }

  /** Lets the player change what he has allowed, and tells what he allows now. */
  openSetting(): Promise<{ authSetting: Record<string, boolean | undefined> }> {
    return ask(callbacks => this.platform.openSetting!(callbacks));
  }

  getMiniProgramVersion(): string {
    return this.miniProgram.version ?? '';
  }

  /** "develop", "trial" or "release". */
  getMiniProgramEnvVersion(): string {
    return this.miniProgram.envVersion ?? '';
  }

  private get miniProgram(): { version?: string; envVersion?: string } {
    try {
      return this.platform.getAccountInfoSync?.().miniProgram ?? {};
    } catch (error) {
      console.warn('[WXChannel] the platform tells no version', error);
      return {};
    }
  }

  /** What the menu's entries send is asked for each time the player opens it. */
  private openShareMenu(): void {
    const { platform, _shareData } = this;
    platform.showShareMenu?.({ withShareTicket: true, menus: ['shareAppMessage', 'shareTimeline'] });
    platform.onShareAppMessage?.(() => _shareData.onShareAppClickCb?.() ?? {});
    platform.onShareTimeline?.(() => _shareData.onShareTimelineClickCb?.() ?? {});
    platform.onShareMessageToFriend?.(({ success }) => this.showToast({ title: success ? '分享成功' : '分享失败', duration: 2000 }));
  }
}
