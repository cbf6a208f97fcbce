import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow, type TreeSource } from '../../framework/ui/BaseView';
import { AnyTypeUrlPrefix, ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import type { Answers } from '../../network/def/answers';
import { typedRequest } from '../../network/ReqEnvelope';
import { RequestGate } from '../../shop/RequestGate';
import type { ActivityCfgEntry } from '../ActivityCfg';
import { ActivityDataService, type ActivityPanelEventData, type ActivityRewardClaimedData } from '../ActivityDataService';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityService } from '../ActivityService';
import { ACTIVITY_REWARD_CLAIMED, type ActivityId } from '../def/ActivityDef';

/** What the hall gives a window that it opens by itself. */
export interface PopupOpenData {
  activityConfig?: ActivityCfgEntry;
}

/** ms */
const ORDER_TIMEOUT = 3000;
const NEED_PAY = AnyTypeUrlPrefix + ApiMsgEnum.NeedPayAck;

/** Base of the windows that sell what an activity offers. The payment opens the cashier, and the activity service shows what was bought. */
export abstract class PackWindow<F extends TreeSource, P extends object, D = PopupOpenData | void> extends BaseWindow<F, D> {
  /** The window whose player wants to buy: of several that show the same packs only this one goes on to the payment. */
  private static buyer: object | null = null;
  protected abstract readonly activityId: ActivityId;
  private readonly orders = new RequestGate(ORDER_TIMEOUT);

  /** The last panel, which all windows of the activity share. */
  protected get panel(): P | null {
    return (ActivityMgr.getInstance().getActivityData(this.activityId)?.data ?? null) as P | null;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(ActivityDataService.getActPanelAckEventForActivity(this.activityId), this.onPanel);
    this.listen(ACTIVITY_REWARD_CLAIMED, this.onRewardClaimed);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PurchasePkgAck), this.onPackArrived);
  }

  override show(_data: D): void {
    this.showPanel(this.panel);
    ActivityDataService.getInstance().fetchActivityDetail(this.activityId);
  }

  /** Null while nothing is known yet. */
  protected abstract showPanel(panel: P | null): void;

  /** Null for what is no panel; the window then stays as it is. */
  protected readPanel(payload: object): P | null {
    return payload as P;
  }

  /** The cashier takes a moment to open; a second tap meanwhile is no second order. */
  protected buy(package_id: number): void {
    if (!this.orders.pass()) return showToast('订单处理中，请稍候');
    PackWindow.buyer = this;
    ActivityDataService.getInstance().requestActivityReward(this.activityId, typedRequest(ApiMsgEnum.ActPurchaseReq, { package_id }));
  }

  private onPanel({ panelPayload }: ActivityPanelEventData): void {
    const panel = this.readPanel(panelPayload);
    if (!panel) return;
    const record = ActivityService.getInstance().getActivityData(this.activityId);
    if (record) ActivityMgr.getInstance().setActivityData(this.activityId, { ...record, data: panel });
    this.showPanel(panel);
  }

  private onRewardClaimed({ activityId, ackData }: ActivityRewardClaimedData): void {
    if (PackWindow.buyer !== this || activityId !== this.activityId || ackData['@type'] !== NEED_PAY) return;
    PackWindow.buyer = null;
    const { server_id, session_id, price, product_id } = ackData as unknown as Answers['cproto.NeedPayAck'];
    sdkconst.paySystem.CreatePayOrderReq(server_id, session_id, price, product_id);
  }

  private onPackArrived({ activity_id }: Answers['cproto.PurchasePkgAck']): void {
    if (activity_id !== this.activityId) return;
    ActivityDataService.getInstance().fetchActivityList();
    ActivityDataService.getInstance().fetchActivityDetail(this.activityId);
  }
}
