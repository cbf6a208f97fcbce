import { sdkconst } from '../framework/sdkconst';
import { openWindow } from '../framework/helpers/openWindow';
import { BaseWindow, type TreeSource } from '../framework/ui/BaseView';
import type { ActivityCfgEntry } from './ActivityCfg';
import { ActivityDataService, type ActivityPanelEventData } from './ActivityDataService';
import { ActivityMgr } from './ActivityMgr';
import type { ActivityId } from './def/ActivityDef';
import { ActivityPopupMgr } from './popups/ActivityPopupMgr';

/** What says who opened an activity's window; nothing for a player's own tap in the hall. */
export interface PopupOpenData {
  /** The hall, which goes on with its next popup afterwards. */
  activityConfig?: ActivityCfgEntry;
  /** The welfare centre, which comes back afterwards. */
  fromWelfareCenter?: boolean;
}

/** Base of the windows that show an activity's panel. The server sends it again whenever it changes, also when a day ends. */
export abstract class ActivityWindow<F extends TreeSource, P extends object, D = PopupOpenData | void> extends BaseWindow<F, D> {
  protected abstract readonly activityId: ActivityId;

  /** The last panel, which all windows of the activity share. */
  protected get panel(): P | null {
    return (ActivityMgr.getInstance().getActivityData(this.activityId)?.data ?? null) as P | null;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(ActivityDataService.getActPanelAckEventForActivity(this.activityId), this.onPanel);
  }

  override show(_data: D): void {
    this.showPanel(this.panel);
    ActivityDataService.getInstance().fetchActivityDetail(this.activityId);
  }

  override onDisable(): void {
    super.onDisable();
    const { activityConfig, fromWelfareCenter } = (this._data ?? {}) as PopupOpenData;
    if (activityConfig) ActivityPopupMgr.getInstance().onPopupClosed(activityConfig.id);
    if (fromWelfareCenter) sdkconst.timer.once(0, {}, backToWelfare);
  }

  /** Null while nothing is known yet. */
  protected abstract showPanel(panel: P | null): void;

  /** Null for what is no panel; the window then stays as it is. */
  protected readPanel(payload: object): P | null {
    return payload as P;
  }

  protected keepPanel(panel: P): void {
    ActivityMgr.getInstance().setActivityData(this.activityId, { data: panel });
    this.showPanel(panel);
  }

  protected onPanel({ panelPayload }: ActivityPanelEventData): void {
    const panel = this.readPanel(panelPayload);
    if (panel) this.keepPanel(panel);
  }
}

/** A window may also close because a table or the login scene opens. */
function backToWelfare(): void {
  const isThere = sdkconst.uiManager.getUIDataByName('welfareview.prefab') !== null;
  if (!isThere && ActivityPopupMgr.getInstance().isPlayerFree()) openWindow('welfareview.prefab');
}
