import { showToast } from '../framework/helpers/toast';
import { openWindow } from '../framework/helpers/openWindow';
import { sdkconst } from '../framework/sdkconst';
import { settings } from '../framework/settings';
import type { TreeSource } from '../framework/ui/BaseView';
import { typedRequest } from '../network/ReqEnvelope';
import { ActivityAdShareMgr } from './ActivityAdShareMgr';
import { ActivityDataService, type ActivityPanelEventData, type ActivityRewardClaimedData } from './ActivityDataService';
import { ActivityWindow, type PopupOpenData } from './ActivityWindow';
import { ACTIVITY_REWARD_CLAIMED } from './def/ActivityDef';
import type { Won } from './def/panels';
import { type AwardTipReward, toRewards, wonOf } from './rewards';

/** A claim without an answer can be repeated after so many ms. */
export const ANSWER_TIMEOUT = 5000;

/** Whether the player can earn something by watching a video. */
export const hasVideo = (): boolean => settings.rewardAdUnit !== '' && ActivityAdShareMgr.getInstance().hasRewardAd();

/** Base of the windows in which the player collects what an activity gives. */
export abstract class RewardWindow<F extends TreeSource, P extends Won, D = PopupOpenData | void> extends ActivityWindow<F, P, D> {
  /** Shown for a claim that paid nothing. */
  protected readonly thanks: string = '领取成功';
  private _isClaiming = false;

  /** A claim is on its way, or the video before it is being watched. */
  protected get isClaiming(): boolean {
    return this._isClaiming;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(ACTIVITY_REWARD_CLAIMED, this.onRewardClaimed);
  }

  override show(data: D): void {
    this._isClaiming = false;
    super.show(data);
  }

  protected claim(name: string, fields: Record<string, unknown> = {}): void {
    if (this._isClaiming) return;
    this.setClaiming(true);
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.setClaiming, [false]);
    ActivityDataService.getInstance().requestActivityReward(this.activityId, typedRequest(name, fields));
  }

  /** The claim follows a video that was watched to its end. */
  protected claimByVideo(name: string, fields: Record<string, unknown>, cancelTip?: string): void {
    if (this._isClaiming) return;
    const stop = () => this.setClaiming(false);
    this.setClaiming(true);
    const claim = () => {
      this._isClaiming = false;
      this.claim(name, fields);
    };
    ActivityAdShareMgr.getInstance().showRewardAd(settings.rewardAdUnit, { onSuccess: claim, onCancel: stop, onFail: stop }, { cancelTip });
  }

  /** The panel after a claim; null when the answer only tells what was won. */
  protected panelAfter(answer: P): P | null {
    return answer;
  }

  /** `tips` tells what has no icon of its own. */
  protected celebrate(rewards: AwardTipReward[], tips?: string): void {
    if (rewards.length > 0) openWindow('CommonAwardTips.prefab', { rewards, tips, cb: () => this.onCollected() });
    else {
      showToast(this.thanks);
      this.onCollected();
    }
  }

  /** Nothing is left to collect here today. */
  protected get isSpent(): boolean {
    return false;
  }

  /** The player has seen what he got. A window that came by itself also goes by itself. */
  protected onCollected(): void {
    const { activityConfig } = (this._data ?? {}) as PopupOpenData;
    if (activityConfig && this.isSpent) this._clickToHide();
  }

  /** A refused claim is answered with the panel. */
  protected override onPanel(event: ActivityPanelEventData): void {
    this.endClaim();
    super.onPanel(event);
  }

  private onRewardClaimed({ activityId, ackData }: ActivityRewardClaimedData): void {
    if (activityId !== this.activityId) return;
    this.endClaim();
    const answer = ackData as P;
    const panel = this.panelAfter(answer);
    if (panel) this.keepPanel(panel);
    else ActivityDataService.getInstance().fetchActivityDetail(this.activityId);
    this.celebrate(toRewards(wonOf(answer)));
  }

  private endClaim(): void {
    sdkconst.timer.clear(this, this.setClaiming);
    this._isClaiming = false;
  }

  private setClaiming(isClaiming: boolean): void {
    this._isClaiming = isClaiming;
    this.showPanel(this.panel);
  }
}
