import { sdkconst } from '../../framework/sdkconst';
import { host, type RewardedVideo } from '../../host';
import { ResultState } from '../BaseChannel';
import { compareVersion } from './compareVersion';

type Callback = (result: ResultState) => void;

/** From this version on the platform keeps several videos side by side. */
const MULTITON_VERSION = '2.8.0';
/** Longest wait for a video to begin, in ms. */
const LOAD_TIMEOUT = 20_000;

/** Shows one rewarded video at a time. Every request that is taken gets one result; one that comes while a video is on its way gets none. */
export class WXRewardVideo {
  private state: 'idle' | 'loading' | 'showing' = 'idle';
  private callback: Callback | null = null;
  private readonly instanceMap = new Map<string, RewardedVideo>();

  open(adUnitId: string, callback: Callback): void {
    if (this.state !== 'idle') return console.warn('[WXRewardVideo] a video is on its way already');
    this.callback = callback;
    this.state = 'loading';
    sdkconst.timer.once(LOAD_TIMEOUT, this, this.finish, [ResultState.FAIL]);
    void this.show(this.videoOf(adUnitId), callback);
  }

  /** The platform loads a new video by itself; `load` waits for that, and fetches one where it failed. */
  private async show(video: RewardedVideo | null, request: Callback): Promise<void> {
    const isAwaited = () => this.callback === request && this.state === 'loading';
    try {
      if (!video) throw new Error('the platform has no videos');
      await video.show().catch(async () => {
        await video.load();
        // he has been told that there is none, and may sit at a table by now
        if (!isAwaited()) throw new Error('the video came too late');
        await video.show();
      });
      if (!this.callback) return;
      this.state = 'showing';
      sdkconst.timer.clearAll(this);
    } catch (error) {
      console.warn('[WXRewardVideo] no video', error);
      if (isAwaited()) this.finish(ResultState.FAIL);
    }
  }

  private videoOf(adUnitId: string): RewardedVideo | null {
    const { miniGame } = host;
    const isMultiton = compareVersion(miniGame?.getSystemInfoSync().SDKVersion ?? '', MULTITON_VERSION) >= 0;
    const key = isMultiton ? adUnitId : '';
    const known = this.instanceMap.get(key);
    if (known) return known;
    const video = miniGame?.createRewardedVideoAd?.({ adUnitId, ...(isMultiton && { multiton: true }) });
    if (!video) return null;
    this.instanceMap.set(key, video);
    // an old platform tells no result, which counts as watched
    video.onClose(result => this.finish(result && !result.isEnded ? ResultState.NO : ResultState.YES));
    // while a video is looked for, `show` reports the failure itself
    video.onError(() => this.state === 'showing' && this.finish(ResultState.FAIL));
    return video;
  }

  private finish(result: ResultState): void {
    const { callback } = this;
    this.callback = null;
    this.state = 'idle';
    sdkconst.timer.clearAll(this);
    callback?.(result);
  }
}
