import type { ChannelID } from '../framework/ChannelID';
import { showToast } from '../framework/helpers/toast';
import { UIHelper } from '../framework/ui/UIHelper';
import { host, type LaunchOptions, type ModalDialog, type ShareContent, type ShareOutcome } from '../host';
import type { BaseLogin } from './BaseLogin';

/** What came of an ad or another action of the channel. */
export enum ResultState {
  YES,
  NO,
  FAIL,
  FAIL_CUSTOM,
}

/** What the platform's share menus ask for. */
export interface ShareData {
  onShareAppClickCb: (() => ShareContent) | null;
  onShareTimelineClickCb: (() => ShareContent) | null;
}

/** The phone's album. */
export interface ImageUnit {
  /** Rejects where the player doesn't allow it. */
  saveImageToPhotosAlbumAsync(tempFilePath: string): Promise<unknown>;
}

/** Another mini-game, and what is told where the platform can't go there. */
export interface NavigateOptions {
  appId: string;
  path?: string;
  extraData?: Record<string, unknown>;
  envVersion?: string;
  title?: string;
  content?: string;
}

/** The store or platform that the game runs in. The base offers what every device has; channels override what theirs can do. */
export abstract class BaseChannel {
  /** The player has left for another mini-game. */
  isJumpGame = false;
  /** Null where pictures can't be saved. */
  readonly imageUnit: ImageUnit | null = null;
  _shareData: ShareData = { onShareAppClickCb: null, onShareTimelineClickCb: null };
  protected _loginUnit: BaseLogin | null = null;

  constructor(private readonly channelID: ChannelID) {}

  init(): void {}

  getChannelID(): ChannelID {
    return this.channelID;
  }

  getLogin(): BaseLogin | null {
    return this._loginUnit;
  }

  /** A hint that this is a good moment to collect garbage. */
  callGC(): void {}

  getLanchOption(): LaunchOptions | null {
    return host.launchOptions();
  }

  hasRewardAd(): boolean {
    return false;
  }

  showRewardAd(_adUnitId: string, callback: (result: ResultState) => void): void {
    callback(ResultState.FAIL);
  }

  async shareAppMessage(content: ShareContent): Promise<ShareOutcome> {
    const outcome = await host.share(content).catch(() => 'failed' as const);
    if (outcome === 'copied') showToast('链接已复制，快去发给好友吧');
    if (outcome === 'failed') showToast('分享失败');
    return outcome;
  }

  navigateToMiniProgram(_options: NavigateOptions): Promise<boolean> {
    return Promise.resolve(false);
  }

  /** Covers the game until `hideLoading`. Only a platform's own cover says why. */
  showLoading(_options: { title: string; mask?: boolean }): void {
    UIHelper.showLoading({ type: 1 });
  }

  hideLoading(): void {
    UIHelper.hideLoading();
  }

  openCustomerService(_options: Record<string, unknown>): void {}

  showModal({ success, ...dialog }: ModalDialog & { success?: (result: { confirm: boolean }) => void }): void {
    void host.showModal(dialog).then(confirm => success?.({ confirm }));
  }
}
