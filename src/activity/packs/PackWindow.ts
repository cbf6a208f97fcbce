import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { TreeSource } from '../../framework/ui/BaseView';
import { isMeant } from '../../framework/ui/meant';
import { AnyTypeUrlPrefix, ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import type { Answers } from '../../network/def/answers';
import { typedRequest } from '../../network/ReqEnvelope';
import { OrderGate } from '../../services/RequestGate';
import { ActivityDataService, type ActivityRewardClaimedData } from '../ActivityDataService';
import { ActivityWindow, type PopupOpenData } from '../ActivityWindow';
import { ACTIVITY_REWARD_CLAIMED } from '../def/ActivityDef';

/** ms */
const ORDER_TIMEOUT = 3000;
const NEED_PAY = AnyTypeUrlPrefix + ApiMsgEnum.NeedPayAck;

/** Base of the windows that sell what an activity offers. The payment opens the cashier, and the activity service shows what was bought. */
export abstract class PackWindow<F extends TreeSource, P extends object, D = PopupOpenData | void> extends ActivityWindow<F, P, D> {
  /** The window whose player wants to buy: of several that show the same packs only this one goes on to the payment. */
  private static buyer: object | null = null;
  private readonly orders = new OrderGate(ORDER_TIMEOUT);

  override addEvent(): void {
    super.addEvent();
    this.listen(ACTIVITY_REWARD_CLAIMED, this.onRewardClaimed);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PurchasePkgAck), this.onPackArrived);
  }

  /** The cashier takes a moment to open; a second tap meanwhile is no second order. */
  protected buy(package_id: number): void {
    if (!isMeant()) return;
    if (!this.orders.pass()) return showToast('订单处理中，请稍候');
    PackWindow.buyer = this;
    ActivityDataService.getInstance().requestActivityReward(this.activityId, typedRequest(ApiMsgEnum.ActPurchaseReq, { package_id }));
  }

  private onRewardClaimed({ activityId, ackData }: ActivityRewardClaimedData): void {
    if (PackWindow.buyer !== this || activityId !== this.activityId || ackData['@type'] !== NEED_PAY) return;
    PackWindow.buyer = null;
    sdkconst.paySystem.CreatePayOrderReq(ackData as unknown as Answers['cproto.NeedPayAck']);
  }

  private onPackArrived({ activity_id }: Answers['cproto.PurchasePkgAck']): void {
    if (activity_id !== this.activityId) return;
    ActivityDataService.getInstance().fetchActivityList();
    ActivityDataService.getInstance().fetchActivityDetail(this.activityId);
  }
}
