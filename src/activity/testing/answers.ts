import { ResultState } from '../../channel/BaseChannel';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { settings } from '../../framework/settings';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityDataService } from '../ActivityDataService';
import { ActivityMgr } from '../ActivityMgr';
import type { ActivityId, ActivityStatus } from '../def/ActivityDef';

/* Samples and tests answer for the server. */

/** What each activity's panel holds. */
export function answerPanels(panels: Partial<Record<ActivityId, object>>): void {
  sdkconst.activitySystem.ActPanelReq = activity_id => {
    const panelPayload = panels[activity_id as ActivityId];
    const event = ActivityDataService.getActPanelAckEventForActivity(activity_id);
    if (panelPayload) sdkconst.msgCenter.notify(event, { activity_id, panelPayload });
  };
}

/** How each activity stands. */
export function answerList(statuses: Partial<Record<ActivityId, ActivityStatus>>): void {
  const acts = Object.entries(statuses).map(([id, status]) => ({ '@type': '', activity_id: Number(id), name: '', status, end_ts: '' }));
  ActivityMgr.getInstance().setActBriefs(acts);
  sdkconst.activitySystem.ActsListReq = () =>
    sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), { '@type': '', red_dot: false, acts });
}

/** The channel has videos, and every one is watched to its end. */
export function offerVideos(): void {
  const { channel } = sdkconst.sdkMgr;
  settings.rewardAdUnit = 'sample';
  channel.hasRewardAd = () => true;
  channel.showRewardAd = (_unit, done) => done(ResultState.YES);
}
