import { ResultState } from '../channel/BaseChannel';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { isLineOpen } from '../services/account/isSignedIn';

export interface AdCallbacks {
  /** Right before the ad is shown. */
  onStart?(): void;
  /** The reward may be claimed now: the player has watched, and the server hears him. */
  onSuccess?(): void;
  onCancel?(): void;
  onFail?(reason: string): void;
}

export interface AdTexts {
  /** False shows no tips of its own. */
  showDefaultTips?: boolean;
  cancelTip?: string;
  failTip?: string;
  successTip?: string;
}

interface Claim {
  run(): void;
  fail(reason: string): void;
}

/** After an ad the phone needs a moment to notice that the line is gone, in ms. */
const CHECK_DELAY = 300;
const CLAIM_TIMEOUT = 20_000;

/** Rewarded ads and sharing for the activities. A reward that was earned while the line was lost is claimed after the next login. */
export class ActivityAdShareMgr {
  private static instance: ActivityAdShareMgr | null = null;
  private isAdPlaying = false;
  /** Rewards that wait for the server. */
  private readonly claims = new Set<Claim>();

  static getInstance(): ActivityAdShareMgr {
    return (this.instance ??= new ActivityAdShareMgr());
  }

  constructor() {
    for (const name of LOGIN_ANSWERS) sdkconst.msgCenter.on(convertMsg2ViewMsg(name), this, this.onLogin);
  }

  hasRewardAd(): boolean {
    return sdkconst.sdkMgr.channel.hasRewardAd();
  }

  showRewardAd(adUnitId: string, callbacks: AdCallbacks = {}, texts: AdTexts = {}): void {
    const tell = (text: string | undefined) => texts.showDefaultTips !== false && showToast(text);
    const refuse = (reason: string, tip = reason) => (callbacks.onFail ? callbacks.onFail(reason) : tell(tip));
    if (!adUnitId) return void refuse('广告单元ID不能为空', '广告配置错误，请稍后重试');
    if (!this.hasRewardAd()) return void refuse('当前环境不支持激励视频广告');
    if (this.isAdPlaying) return void refuse('广告正在播放');

    this.isAdPlaying = true;
    callbacks.onStart?.();
    sdkconst.sdkMgr.channel.showRewardAd(adUnitId, result => {
      this.isAdPlaying = false;
      if (result === ResultState.YES) {
        tell(texts.successTip);
        this.hold({ run: () => callbacks.onSuccess?.(), fail: reason => callbacks.onFail?.(reason) });
      } else if (result === ResultState.NO) {
        tell(texts.cancelTip ?? '观看完整广告才能获得奖励');
        callbacks.onCancel?.();
      } else {
        tell(texts.failTip ?? '广告播放失败，请稍后重试');
        callbacks.onFail?.(`广告播放失败: ${ResultState[result]}`);
      }
    });
  }

  private hold(claim: Claim): void {
    this.claims.add(claim);
    sdkconst.timer.once(CHECK_DELAY, claim, () => {
      if (!this.tryClaim(claim)) this.waitForLogin(claim);
    });
  }

  private tryClaim(claim: Claim): boolean {
    if (!isLineOpen()) return false;
    this.claims.delete(claim);
    sdkconst.timer.clearAll(claim);
    claim.run();
    return true;
  }

  private waitForLogin(claim: Claim): void {
    sdkconst.timer.clearAll(claim);
    sdkconst.timer.once(CLAIM_TIMEOUT, claim, () => {
      if (this.tryClaim(claim)) return;
      this.claims.delete(claim);
      showToast('网络异常，奖励领取失败，请稍后重试');
      claim.fail('网络重连超时，无法领取奖励');
    });
  }

  /** One frame later, when everybody else has heard of the login. */
  private onLogin(): void {
    if (this.claims.size > 0) sdkconst.timer.frameOnce(1, this, this.claimAll);
  }

  private claimAll(): void {
    for (const claim of [...this.claims]) if (!this.tryClaim(claim)) this.waitForLogin(claim);
  }
}
