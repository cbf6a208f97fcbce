import { ChannelID } from '../../framework/ChannelID';
import { GameConfig } from '../../framework/GameConfig';
import { sdkconst } from '../../framework/sdkconst';
import { host } from '../../host';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId, LoadingState, type LoadingStateChange } from '../../network/def/EventDef';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import { PayChannel, type PayMethodChoice, PayOrderStatus } from '../def/PayDef';
import { BaseSystem } from '../system/BaseSystem';
import { callAndroid, callIos, postToHarmony } from './bridge';
import { ConfirmLine } from './ConfirmLine';
import { OrderWatch } from './OrderWatch';
import { PayLink } from './PayLink';
import { type Fields, parseList, parseRecord, textOf } from './reports';
import { APPLE_BRIDGE, applePurchase, HONOR_BRIDGE, honorPurchase, huaweiPurchase, stores } from './stores';

declare module '../../framework/sdkconst' {
  interface Services {
    paySystem: PaySystem;
  }
}

/** What the server wants to be paid. */
type Demand = Omit<Answers['cproto.NeedPayAck'], 'session_id'> & { session_id: string | number };

/** An order that the server has been asked for. */
interface OrderRequest {
  /** Game time in ms */
  askedAt: number;
  channel: PayChannel;
  price: number;
  productId: string;
}

/** Asks the player how he wants to pay. A new question takes the place of an open one. */
export interface PayMethodSelector {
  show(onChosen: (choice: PayMethodChoice) => void): void;
}

const CHANNELS: Partial<Record<ChannelID, PayChannel>> = {
  [ChannelID.WeChat]: PayChannel.WX_MINIGAME,
  [ChannelID.Honor]: PayChannel.HONOR,
  [ChannelID.Vivo]: PayChannel.VIVO,
  [ChannelID.Oppo]: PayChannel.OPPO,
  [ChannelID.Huawei]: PayChannel.HUAWEI,
};

const WX_APP_PARAMS = ['appId', 'partnerId', 'prepayId', 'package', 'nonceStr', 'timeStamp', 'sign'];
/** The order text of a pay service that is being tried out. */
const ALIPAY_DEBUG = '{"debug":true}';
const RESTORE_DELAY = 2000;
/** Longest time in ms that a lost answer keeps the player from ordering again. */
const ORDER_TIMEOUT = 10_000;
/** Time in ms that a cashier takes to cover the goods: a tap until then is still meant for the same purchase. */
const CASHIER_OPENS = 2000;

/** An answer that takes longer hardly comes. */
const isAwaited = ({ askedAt }: OrderRequest): boolean => sdkconst.timer.currTimer - askedAt < ORDER_TIMEOUT;

const isDebug = ({ debug }: Fields): boolean => debug === true || debug === 'true';

/**
 * Turns the server's demand for payment into an order and opens the store's cashier for it. The server alone decides what costs
 * money and hands over what was bought; `ConfirmLine` and `OrderWatch` see to it that it hears of the payment.
 */
export class PaySystem extends BaseSystem {
  /** Set by whoever builds the chooser. Without one the official Android app pays with WeChat. */
  payMethodSelector: PayMethodSelector | null = null;
  /** To the mini-game platform's attribution, with the price; set by its channel. */
  reportPurchase: ((price: number) => void) | null = null;

  private readonly link = new PayLink(
    isFresh => this.onSignedIn(isFresh),
    () => this.onConnectionLost(),
  );
  private readonly honor = new ConfirmLine(stores.honor, this.link);
  private readonly huawei = new ConfirmLine(stores.huawei, this.link);
  private readonly apple = new ConfirmLine(stores.apple, this.link);
  private readonly lines = [this.honor, this.huawei, this.apple];
  private readonly watch = new OrderWatch(this.link);

  /** Held while the player chooses how to pay. */
  private pendingNeedPay: Demand | null = null;
  /** Orders without an answer by request id, the oldest first. */
  private readonly requested = new Map<number, OrderRequest>();
  /** ms on the timer's clock */
  private lastOrderAt = 0;
  private lastProductId = '';
  /** The order whose cashier was opened last. */
  private lastOrderId = '';
  /** The product whose Apple cashier is open. */
  private appleLaunchingProductId = '';
  private hasRestoredHonor = false;

  constructor() {
    super();
    this.init();
  }

  override init(): void {
    const { msgCenter } = sdkconst;
    msgCenter.on(ApiMsgEnum.NeedPayAck, this, this.onNeedPayAck);
    msgCenter.on(ApiMsgEnum.CreatePayOrderAck, this, this.onCreatePayOrderAck);
    msgCenter.on(ApiMsgEnum.ErrorAck, this, ({ id }: MsgEnvelope) => id || this.onUnnamedError());
    const confirmed = [
      [ApiMsgEnum.ConfirmHonorPayAck, this.honor],
      [ApiMsgEnum.ConfirmHuaweiPayAck, this.huawei],
      [ApiMsgEnum.ConfirmApplePayAck, this.apple],
    ] as const;
    for (const [name, line] of confirmed) {
      msgCenter.on(name, line, ({ id }: MsgEnvelope) => line.onCredited(id));
    }
    msgCenter.on(ApiMsgEnum.QueryOrderAck, this.lines, ({ data }: MsgEnvelope<Answers['cproto.QueryOrderAck']>) => {
      const { order_id, status } = data.ack;
      if (Number(status) === PayOrderStatus.Paid) for (const line of this.lines) line.onOrderPaid(order_id);
    });
    msgCenter.on(EventId.LOADING_STATE_CHANGE, this, ({ state }: LoadingStateChange) => {
      if (state === LoadingState.LOGIN_SUCCESS && this.paysWithApple) this.requestApplePurchaseRestore();
    });
    for (const name of [ApiMsgEnum.AppleLoginAck, ApiMsgEnum.WxAppLoginAck]) msgCenter.on(name, this.apple, () => this.restoreAppleSoon());
    host.on('show', () => this.watch.querySoon());
  }

  /** An order is on its way, and its cashier about to open: another purchase has to wait. */
  get isOrdering(): boolean {
    return sdkconst.timer.currTimer - this.lastOrderAt < CASHIER_OPENS || [...this.requested.values()].some(isAwaited);
  }

  // --- from the demand to the cashier

  /** Pays for something, in the running store or as the player chooses where there are two ways. */
  CreatePayOrderReq(demand: Demand): void {
    const asks = GameConfig.Channel === ChannelID.Official && host.native?.os === 'android';
    if (!asks || !this.payMethodSelector) return this.sendCreatePayOrderReq(demand, this.getPayChannel());
    this.pendingNeedPay = demand;
    this.payMethodSelector.show(choice => this.onPayMethodSelected(choice));
  }

  getPayChannel(): PayChannel {
    if (GameConfig.Channel !== ChannelID.Official) return CHANNELS[GameConfig.Channel] ?? PayChannel.UNKNOWN;
    if (PaySystem.isNativeIos()) return PayChannel.APPLE;
    return host.native?.os === 'android' ? PayChannel.WX_APP : PayChannel.UNKNOWN;
  }

  static isNativeIos(): boolean {
    return host.native?.os === 'ios';
  }

  private onNeedPayAck({ data }: MsgEnvelope<Answers['cproto.NeedPayAck']>): void {
    this.CreatePayOrderReq({ ...data.ack, session_id: String(data.ack.session_id) });
  }

  private onPayMethodSelected(choice: PayMethodChoice): void {
    const demand = this.pendingNeedPay;
    this.pendingNeedPay = null;
    if (!demand) return;
    if (choice === 'cancel') this.showToast('已取消支付');
    else this.sendCreatePayOrderReq(demand, choice === 'alipay' ? PayChannel.ALIPAY : PayChannel.WX_APP);
  }

  private sendCreatePayOrderReq({ server_id, session_id, price, product_id, server_type }: Demand, channel: PayChannel): void {
    const { sessionKey, openId } = sdkconst.userinfo;
    const fields = {
      server_type: server_type || 'pay',
      server_id,
      session_id,
      price,
      product_id,
      pay_channel: channel,
      session_key: sessionKey,
      openid: openId,
    };
    const id = this.link.send(ApiMsgEnum.CreatePayOrderReq, fields, ({ reason }) => {
      this.requested.delete(id);
      this.showToast(`建单失败: ${reason}`);
    });
    // without a connection there is no order, and no answer to wait for
    if (id) this.requested.set(id, { askedAt: sdkconst.timer.currTimer, channel, price, productId: product_id });
    this.lastProductId = product_id;
  }

  /** It may be the refusal of the oldest order: the player may order again, and only that order's own answer still finds it. */
  private onUnnamedError(): void {
    const oldest = [...this.requested.values()].find(isAwaited);
    if (oldest) oldest.askedAt = -Infinity;
  }

  /** A push doesn't say which request it answers: those come in order. */
  private takeRequest(id: number): OrderRequest {
    const keys = [...this.requested.keys()];
    const key = id || (keys.find(each => isAwaited(this.requested.get(each)!)) ?? keys.at(-1)!);
    const request = this.requested.get(key);
    this.requested.delete(key);
    return request ?? { askedAt: -Infinity, channel: this.getPayChannel(), price: 0, productId: '' };
  }

  private onCreatePayOrderAck({ id, data }: MsgEnvelope<Answers['cproto.CreatePayOrderAck']>): void {
    const { order_id, pay_params } = data.ack;
    const isAnswer = this.requested.has(id);
    const request = this.takeRequest(id);
    // the same answer once more: some stores would take the money twice
    if (!isAnswer && order_id && order_id === this.lastOrderId && !isAwaited(request)) return;
    this.lastOrderId = order_id;
    this.lastOrderAt = sdkconst.timer.currTimer;
    if (request.channel === PayChannel.ALIPAY) return this.launchAlipayPay(order_id, pay_params, request.productId);
    const params = parseRecord(pay_params, 'parameters of the cashier');
    if (params) this.openCashier(order_id || textOf(params, 'order_id', 'orderId'), params, request);
  }

  private openCashier(orderId: string, params: Fields, request: OrderRequest): void {
    const productId = request.productId || textOf(params, 'productId', 'product_id');
    switch (GameConfig.Channel) {
      case ChannelID.WeChat:
        return this.launchMiniGamePay(params, request.price);
      case ChannelID.Vivo:
        return this.launchWatchedPay('VivoSDKBridge', orderId, params, productId);
      case ChannelID.Oppo:
        return this.launchWatchedPay('OppoSDKBridge', orderId, params, productId);
      case ChannelID.Honor:
        return this.launchHonorPay(orderId, params);
      case ChannelID.Huawei:
        return this.launchHuaweiPay(orderId, params);
      case ChannelID.Official:
        if (PaySystem.isNativeIos()) return this.launchApplePay(orderId, params, productId);
        if (host.native?.os === 'android') return this.launchWxAppPay(orderId, params, productId);
    }
    console.warn(`[PaySystem] no cashier in ${ChannelID[GameConfig.Channel]}`);
  }

  // --- the cashiers

  private launchMiniGamePay(params: Fields, price: number): void {
    host.miniGame?.requestMidasPaymentGameItem?.({
      signData: params.signData,
      paySig: textOf(params, 'paySig'),
      signature: textOf(params, 'signature'),
      success: () => this.reportPurchase?.(price),
      fail: () => console.warn('[PaySystem] the platform reports no payment'),
    });
  }

  private launchWatchedPay(className: string, orderId: string, params: Fields, productId: string): void {
    if (isDebug(params)) return console.warn('[PaySystem] the pay service is being tried out: no cashier');
    this.watch.mark(orderId, productId);
    callAndroid(className, 'pay', JSON.stringify({ ...params, orderId }));
  }

  launchWxAppPay(orderId: string, params: Fields, productId = this.lastProductId): void {
    if (!orderId) return console.error('[PaySystem] WeChat: a cashier without an order');
    const missing = WX_APP_PARAMS.find(name => !textOf(params, name));
    if (missing) return this.onChannelPayFailure('params', `missing ${missing}`, -1);
    this.watch.mark(orderId, productId);
    const isCalled = callAndroid('WeChatSDKBridge', 'pay', JSON.stringify({ ...params, orderId }));
    if (!isCalled) this.onChannelPayFailure('nativeCall', '', -1);
  }

  launchAlipayPay(orderId: string, orderString: string, productId = this.lastProductId): void {
    if (orderString === ALIPAY_DEBUG) return console.warn('[PaySystem] the pay service is being tried out: no cashier');
    if (!orderId || !orderString) return this.onChannelPayFailure('params', 'missing alipay orderId or orderStr', -1);
    this.watch.mark(orderId, productId);
    if (!callAndroid('AlipaySDKBridge', 'pay', orderId, orderString)) this.onChannelPayFailure('nativeCall', '', -1);
  }

  private launchHonorPay(orderId: string, params: Fields): void {
    const order = {
      ...params,
      orderId,
      order_id: orderId,
      biz_order_no: textOf(params, 'biz_order_no', 'bizOrderNo') || orderId,
      developer_payload: textOf(params, 'developer_payload', 'developerPayload') || orderId,
    };
    callAndroid(HONOR_BRIDGE, 'pay', JSON.stringify(order));
  }

  launchHuaweiPay(orderId: string, params: Fields): void {
    const productId = textOf(params, 'productId', 'product_id');
    if (!productId) return console.error('[PaySystem] Huawei: a cashier without a product');
    postToHarmony('huaweiPay', JSON.stringify({ ...params, orderId, order_id: orderId, productId }));
  }

  /** Apple delivers one purchase after the other: the next cashier opens when the last purchase has been settled. */
  launchApplePay(launchOrderId: string, params: Fields, lastProductId = this.lastProductId): void {
    const productId = textOf(params, 'product_id', 'productId') || lastProductId;
    const orderId = textOf(params, 'order_id', 'orderId') || launchOrderId;
    const appAccountToken = textOf(params, 'app_account_token', 'appAccountToken');
    if (!appAccountToken) return this.showToast('支付参数缺少 app_account_token，请确认支付服已部署');
    if (!productId || !orderId) return this.showToast('支付参数不完整，无法拉起 Apple 支付');
    if (this.apple.isBusy) {
      this.showToast('有未完成的订单正在补单，请稍后再买');
      return this.apple.flush();
    }
    if (this.appleLaunchingProductId) return this.requestApplePurchaseRestore();
    this.appleLaunchingProductId = productId;
    if (callIos(APPLE_BRIDGE, 'pay:', JSON.stringify({ productId, orderId, appAccountToken }))) return;
    this.appleLaunchingProductId = '';
    this.showToast('无法调用 Apple 支付原生接口');
  }

  // --- what the stores report

  /** A cashier without receipts says that the player has paid. */
  onChannelPaySuccess(json: string): void {
    const report = parseRecord(json, 'report of the cashier') ?? {};
    this.watch.onCashierSuccess(textOf(report, 'orderId', 'order_id', 'cpOrderId'), this.lastProductId);
  }

  /** The message stays out of the log: some stores put the signed order into it. */
  onChannelPayFailure(stage: string, _message: string, code: number): void {
    console.warn(`[PaySystem] payment failed: ${stage} ${code}`);
  }

  ConfirmHonorPayReq(orderId: string, purchaseToken: string): void {
    if (!orderId || !purchaseToken) return console.error('[PaySystem] Honor: a purchase without order or token');
    this.honor.add({ orderId, receipt: purchaseToken });
    this.honor.flush();
  }

  requestHonorPurchaseRestore(): void {
    callAndroid(HONOR_BRIDGE, 'restorePurchases');
  }

  /** Honor sells nothing more before a paid purchase is used up. This one never will be. */
  get hasRefusedHonorPurchase(): boolean {
    return this.honor.isRefused;
  }

  onHonorPayRestore(json: string): void {
    this.take(this.honor, honorPurchase, parseList(json, 'purchases of Honor'));
  }

  onHuaweiPaySuccess(json: string): void {
    const report = parseRecord(json, 'purchase of Huawei');
    if (report) this.take(this.huawei, huaweiPurchase, [report]);
  }

  onHuaweiPayRestore(json: string): void {
    this.take(this.huawei, huaweiPurchase, parseList(json, 'purchases of Huawei'));
  }

  requestHuaweiPurchaseRestore(): void {
    if (host.native?.os === 'harmony') postToHarmony('huaweiPayRestore');
  }

  onApplePaySuccess(json: string): void {
    this.appleLaunchingProductId = '';
    const report = parseRecord(json, 'transaction of Apple');
    if (report) this.take(this.apple, applePurchase, [report]);
  }

  onApplePayRestore(json: string): void {
    this.appleLaunchingProductId = '';
    this.take(this.apple, applePurchase, parseList(json, 'transactions of Apple'));
  }

  onApplePayFailure(stage: string, message: string | undefined, _code: number): void {
    this.appleLaunchingProductId = '';
    if (stage === 'cancel') this.showToast('已取消支付');
    else if (stage === 'product') this.showToast(`商品不可用(${message ?? ''})`);
    else this.showToast(`支付失败[${stage}] ${message ?? ''}`.trim());
  }

  requestApplePurchaseRestore(): void {
    callIos(APPLE_BRIDGE, 'restorePending');
  }

  private take<P extends { orderId: string; receipt: string }>(
    line: ConfirmLine<P>,
    read: (report: Fields) => P | null,
    reports: Fields[],
  ) {
    for (const report of reports) {
      const purchase = read(report);
      if (purchase) line.add(purchase);
      else console.warn('[PaySystem] skipped a purchase without order or receipt');
    }
    line.flush();
  }

  // --- the connection

  private get paysWithApple(): boolean {
    return PaySystem.isNativeIos() && (this.apple.isBusy || GameConfig.Channel === ChannelID.Official);
  }

  private onSignedIn(isFresh: boolean): void {
    for (const line of this.lines) {
      if (isFresh) line.takeUpAgain();
      line.retrySoon();
    }
    this.watch.querySoon();
    // a purchase that was paid just before the app was closed would otherwise wait until the player buys again
    if (GameConfig.Channel !== ChannelID.Honor || this.hasRestoredHonor) return;
    this.hasRestoredHonor = true;
    this.requestHonorPurchaseRestore();
  }

  private onConnectionLost(): void {
    this.requested.clear();
    for (const line of this.lines) line.onConnectionLost();
  }

  private restoreAppleSoon(): void {
    if (PaySystem.isNativeIos()) sdkconst.timer.once(RESTORE_DELAY, this, this.requestApplePurchaseRestore);
  }
}
