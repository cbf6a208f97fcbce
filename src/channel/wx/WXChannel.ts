import type { ChannelID } from '../../framework/ChannelID';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { host, type MiniGameApi, type ModalDialog } from '../../host';
import { ask } from '../../host/minigame/ask';
import { BaseChannel, type NavigateOptions, type ResultState } from '../BaseChannel';
import { WxDnManager } from './WxDnManager';
import { WXLogin } from './WXLogin';
import { WXRewardVideo } from './WXRewardVideo';

/** The mini-game platform. */
export class WXChannel extends BaseChannel {
  private readonly rewardAd = new WXRewardVideo();
  private readonly platform: MiniGameApi;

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

  /** What the menu's entries send is asked for each time the player opens it. */
  private openShareMenu(): void {
    const { platform, _shareData } = this;
    platform.showShareMenu?.({ withShareTicket: true, menus: ['shareAppMessage', 'shareTimeline'] });
    platform.onShareAppMessage?.(() => _shareData.onShareAppClickCb?.() ?? {});
    platform.onShareTimeline?.(() => _shareData.onShareTimelineClickCb?.() ?? {});
    platform.onShareMessageToFriend?.(({ success }) => showToast(success ? '分享成功' : '分享失败'));
  }
}
