import { ACTIVITY_REWARD_CLAIMED } from '../../activity/def/ActivityDef';
import { openWindow } from '../../framework/helpers/openWindow';
import { showToast } from '../../framework/helpers/toast';
import { sdkconst } from '../../framework/sdkconst';
import { AnyTypeUrlPrefix, ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import type { Answers } from '../../network/def/answers';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import { packageOf, PayOrderStatus, resolveActivityIdByProduct } from '../def/PayDef';
import type { PayLink } from './PayLink';

interface PendingChannelOrder {
  orderId: string;
  /** Empty when it isn't known. */
  productId: string;
}

interface Offer {
  purchased?: unknown;
  vals?: Goods;
  items?: Goods;
}

/** What an activity's panel tells of its purchases: an offer, or several packages in their order. */
interface PaidPanel extends Offer {
  packages?: ({ id?: number } & Offer)[];
}

/** Item id to amount. */
type Goods = Record<string, unknown>;

interface RewardClaimed {
  ackData?: { '@type'?: string; items?: unknown; goods?: unknown; vals?: unknown } | null;
}

const QUERY_ORDER_MAX_ATTEMPTS = 8;
/** Nothing more is to come of such an order. Any other status may still turn into a paid one. */
const ENDED: readonly number[] = [PayOrderStatus.Cancelled, PayOrderStatus.Expired];
/** Counted from the cashier's report, in ms. */
const PAY_SUCCESS_QUERY_DELAYS_MS = [800, 2500, 6000, 12_000];
const PAY_SUCCESS_SOFT_REFRESH_DELAYS_MS = [3000, 8000, 15_000];
const QUERY_DELAY = 600;
const ANSWER_TIMEOUT = 5000;
const SECOND_PANEL_DELAY = 2500;
const PANEL_TIMEOUT = 8000;
/** So long after the payment an activity's reward still counts as this purchase. */
const REWARD_PERIOD = 20_000;

/**
 * Follows the order of a cashier that gives the client no receipt: asks the server whether it is paid, then refreshes what the
 * player owns and shows what he bought.
 */
export class OrderWatch {
  private order: PendingChannelOrder | null = null;
  private attempts = 0;
  private isQuerying = false;
  /** What was bought has been shown, here or by the activity's own window. */
  private isShown = false;
  private paidAt = -Infinity;
  /** What was bought, while its activity's panel is awaited. */
  private awaitedProduct = '';
  /** Orders that were told as paid; a late report of the cashier doesn't start them again. */
  private readonly settled = new Set<string>();

  constructor(private readonly link: PayLink) {
    const { msgCenter } = sdkconst;
    msgCenter.on(ApiMsgEnum.QueryOrderAck, this, this.onQueryOrderAck);
    msgCenter.on(ACTIVITY_REWARD_CLAIMED, this, this.onActivityRewardClaimed);
    for (const name of [ApiMsgEnum.PurchasePkgAck, ApiMsgEnum.BuyMemberAck]) msgCenter.on(name, this, this.onShownElsewhere);
    msgCenter.on(ApiMsgEnum.GiftArriveAck, this, this.onArrived);
  }

  /** Before the cashier opens. */
  mark(orderId: string, productId: string): void {
    if (!orderId) return console.error('[PaySystem] a cashier without an order');
    this.clear();
    this.stopAwaitingPanel();
    sdkconst.timer.clearAll(this);
    this.isShown = false;
    this.order = { orderId, productId };
  }

  /** The cashier says that the player has paid. */
  onCashierSuccess(orderId: string, lastProductId: string): void {
    if (this.settled.has(orderId)) return;
    if (!this.order && orderId) this.mark(orderId, lastProductId);
    if (!this.order) return;
    if (this.order.orderId !== orderId) console.warn('[PaySystem] the cashier reports another order than the one it was opened for');
    this.clearTicks();
    const { timer } = sdkconst;
    for (const delay of PAY_SUCCESS_QUERY_DELAYS_MS) timer.once(delay, this, this.query, null, false);
    for (const delay of PAY_SUCCESS_SOFT_REFRESH_DELAYS_MS) timer.once(delay, this, this.softRefresh, null, false);
  }

  /** Asks soon: the app or the connection is back. */
  querySoon(): void {
    if (this.order) sdkconst.timer.once(QUERY_DELAY, this, this.delayedQuery);
  }

  refreshAssets(productId: string, afterPaid: boolean): void {
    const { accountSystem, activitySystem, timer } = sdkconst;
    accountSystem.BackpackReq();
    activitySystem.ActsListReq();
    const activity = resolveActivityIdByProduct(productId);
    if (!activity) return;
    activitySystem.ActPanelReq(activity);
    if (afterPaid && !this.isShown) timer.once(SECOND_PANEL_DELAY, this, this.askPanelAgain, [productId]);
  }

  private delayedQuery(): void {
    this.query();
  }

  private query(): void {
    if (!this.order || this.isQuerying || !this.link.isOpen || this.attempts >= QUERY_ORDER_MAX_ATTEMPTS) return;
    this.attempts++;
    this.isQuerying = true;
    this.link.send(ApiMsgEnum.QueryOrderReq, { order_id: this.order.orderId }, () => this.endQuery());
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.endQuery);
  }

  private endQuery(): void {
    this.isQuerying = false;
    sdkconst.timer.clear(this, this.endQuery);
  }

  private onQueryOrderAck({ data }: MsgEnvelope<Answers['cproto.QueryOrderAck']>): void {
    this.endQuery();
    const { order_id, status } = data.ack;
    if (!this.order || (order_id && order_id !== this.order.orderId)) return;
    if (Number(status) === PayOrderStatus.Paid) this.onPaid(this.order);
    else if (ENDED.includes(Number(status))) this.clear();
  }

  /** The order was paid while the line was down. The player is told as of a present, and the sign-in has refreshed what he owns. */
  private onArrived({ data }: MsgEnvelope<Answers['cproto.GiftArriveAck']>): void {
    const { order_id } = data.ack;
    if (!this.order || order_id !== this.order.orderId) return;
    this.settled.add(order_id);
    this.clear();
    this.stopAwaitingPanel();
  }

  private onPaid({ orderId, productId }: PendingChannelOrder): void {
    this.settled.add(orderId);
    this.clear();
    this.paidAt = sdkconst.timer.currTimer;
    this.refreshAssets(productId, true);
    showToast('支付成功，奖励已到账');
  }

  /** The server may have handed over the goods before any query told that the order is paid. */
  private softRefresh(): void {
    if (!this.order) return;
    const { productId } = this.order;
    this.refreshAssets(productId, false);
    if (resolveActivityIdByProduct(productId) && !this.isShown) this.awaitPanel(productId);
  }

  private clear(): void {
    this.clearTicks();
    this.endQuery();
    this.attempts = 0;
    this.order = null;
  }

  private clearTicks(): void {
    for (const tick of [this.query, this.softRefresh, this.delayedQuery]) sdkconst.timer.clear(this, tick);
  }

  // --- what was bought

  private askPanelAgain(productId: string): void {
    if (this.isShown) return;
    this.awaitPanel(productId);
    sdkconst.activitySystem.ActPanelReq(resolveActivityIdByProduct(productId));
  }

  private awaitPanel(productId: string): void {
    this.awaitedProduct = productId;
    sdkconst.msgCenter.on(ApiMsgEnum.ActPanelAck, this, this.onActPanelAck);
    sdkconst.timer.once(PANEL_TIMEOUT, this, this.stopAwaitingPanel);
  }

  private stopAwaitingPanel(): void {
    this.awaitedProduct = '';
    sdkconst.msgCenter.off(ApiMsgEnum.ActPanelAck, this, this.onActPanelAck);
  }

  private onActPanelAck({ data }: MsgEnvelope<Answers['cproto.ActPanelAck']>): void {
    if (this.isShown) return this.stopAwaitingPanel();
    const { activity_id: activityId, ack } = data.ack;
    if (!this.awaitedProduct || activityId !== resolveActivityIdByProduct(this.awaitedProduct)) return;
    const panel = ack as PaidPanel;
    const place = packageOf(this.awaitedProduct);
    const bought = Array.isArray(panel.packages) ? panel.packages.find(({ id }, index) => (id ?? index + 1) === place) : panel;
    if (!bought) return;
    const isPurchased = bought.purchased === true || bought.purchased === 1;
    if (!isPurchased && this.order) return;
    const goods = bought.vals ?? bought.items;
    if (typeof goods !== 'object' || goods === null) return;
    this.stopAwaitingPanel();
    this.isShown = true;
    this.showRewards(goods);
    const ackData = { '@type': AnyTypeUrlPrefix + 'cproto.PurchaseResp', items: goods };
    sdkconst.msgCenter.notify(ACTIVITY_REWARD_CLAIMED, { activityId, fromPayReconcile: true, ackData });
  }

  private showRewards(goods: Goods): void {
    const rewards = Object.entries(goods)
      .map(([id, amount]) => ({ dtId: Number(id), cbMount: Number(amount), rsId: 0 as const }))
      .filter(({ dtId, cbMount }) => dtId && cbMount)
      .sort((a, b) => a.dtId - b.dtId);
    if (rewards.length > 0) openWindow('CommonAwardTips.prefab', { rewards });
  }

  private onActivityRewardClaimed({ ackData }: RewardClaimed): void {
    if (!ackData || ackData['@type'] === AnyTypeUrlPrefix + ApiMsgEnum.NeedPayAck) return;
    if (ackData.items || ackData.goods || ackData.vals) this.onShownElsewhere();
  }

  /** The activity service shows every pack and membership that arrives by itself. */
  private onShownElsewhere(): void {
    if (this.order || this.awaitedProduct || sdkconst.timer.currTimer - this.paidAt < REWARD_PERIOD) this.isShown = true;
  }
}
