import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { callAndroid, callIos, postToHarmony } from './bridge';
import type { Purchase, Store, Verdict } from './ConfirmLine';
import { type Fields, textOf } from './reports';

export const HONOR_BRIDGE = 'HonorSDKBridge';
export const APPLE_BRIDGE = 'AppleIAPBridge';

/** The pause outlasts the wait for an answer, so that a late one finds nothing to be taken for. */
const APPLE_PAUSE = 5500;

const CREDITED = ['already paid', '已支付'];

const judgeBy =
  (hopeless: readonly string[]) =>
  (refusal: string): Verdict => {
    const saysOne = (phrases: readonly string[]) => phrases.some(phrase => refusal.includes(phrase));
    if (saysOne(CREDITED)) return 'credited';
    return saysOne(hopeless) ? 'hopeless' : 'again';
  };

const honor: Store<Purchase> = {
  name: 'Honor',
  request: ApiMsgEnum.ConfirmHonorPayReq,
  fields: ({ orderId, receipt }) => ({ order_id: orderId, purchase_token: receipt }),
  judge: judgeBy(['InvalidParam', 'purchase_token is empty', 'order expired']),
  finish: ({ receipt }) => void callAndroid(HONOR_BRIDGE, 'consume', receipt),
  pause: 0,
  leavesGivenUp: false,
};

export interface HuaweiPurchase extends Purchase {
  /** The store's own order id; empty when it gave none. */
  purchaseOrderId: string;
}

// prettier-ignore
const HUAWEI_HOPELESS = [
  'order expired', '订单过期', 'InvalidParam', 'purchase_token is empty', 'order mismatch', 'pay channel mismatch', 'order status invalid',
  'record not found', 'get order failed', 'query order failed',
];

const huawei: Store<HuaweiPurchase> = {
  name: 'Huawei',
  request: ApiMsgEnum.ConfirmHuaweiPayReq,
  fields: ({ orderId, receipt, purchaseOrderId }) => ({
    order_id: orderId,
    purchase_token: receipt,
    ...(purchaseOrderId && { purchase_order_id: purchaseOrderId }),
  }),
  judge: judgeBy(HUAWEI_HOPELESS),
  finish({ receipt, purchaseOrderId }) {
    if (!purchaseOrderId) return console.error("[PaySystem] Huawei: a purchase without the store's order id can't be finished");
    postToHarmony('huaweiPayFinish', JSON.stringify({ purchaseToken: receipt, purchaseOrderId }));
  },
  pause: 0,
  leavesGivenUp: false,
};

export interface ApplePurchase extends Purchase {
  /** The signed transaction, which the server checks. */
  jwsRepresentation: string;
}

const apple: Store<ApplePurchase> = {
  name: 'Apple',
  request: ApiMsgEnum.ConfirmApplePayReq,
  fields: ({ orderId, jwsRepresentation }) => ({ order_id: orderId, signed_transaction: jwsRepresentation }),
  judge: judgeBy(['appAccountToken mismatch', 'token mismatch']),
  finish: ({ receipt }) => void callIos(APPLE_BRIDGE, 'finish:', receipt),
  onHopeless: () => void callIos(APPLE_BRIDGE, 'restorePending'),
  pause: APPLE_PAUSE,
  leavesGivenUp: true,
};

export const stores = { honor, huawei, apple };

// --- the stores' reports; null when what the server needs is missing

const RESTORED_ORDER = 'developerPayload';

const complete = <P extends Purchase>(purchase: P): P | null => (purchase.orderId && purchase.receipt ? purchase : null);

export const honorPurchase = (report: Fields): Purchase | null =>
  complete({
    orderId: textOf(report, 'orderId', 'order_id', 'bizOrderNo', 'biz_order_no', RESTORED_ORDER),
    receipt: textOf(report, 'purchaseToken', 'purchase_token'),
  });

export const huaweiPurchase = (report: Fields): HuaweiPurchase | null =>
  complete({
    orderId: textOf(report, 'orderId', 'order_id', RESTORED_ORDER),
    receipt: textOf(report, 'purchaseToken', 'purchase_token'),
    purchaseOrderId: textOf(report, 'purchaseOrderId', 'purchase_order_id', 'purchaseOrderID'),
  });

export function applePurchase(report: Fields): ApplePurchase | null {
  const jwsRepresentation = textOf(report, 'jwsRepresentation', 'jws_representation');
  const receipt = textOf(report, 'transactionId', 'transaction_id');
  return jwsRepresentation ? complete({ orderId: textOf(report, 'orderId', 'order_id'), receipt, jwsRepresentation }) : null;
}
