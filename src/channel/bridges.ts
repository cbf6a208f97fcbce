import { showToast } from '../framework/helpers/toast';
import { sdkconst } from '../framework/sdkconst';
import { CustomerService } from '../services/cs/CustomerService';
import { huaweiPlayerVerify } from './huawei/HuaweiPlayerVerify';
import type { LoginProvider } from './official/failTips';
import { OfficialLogin } from './official/OfficialLogin';
import { textOf, type StoreAnswer } from './StoreLogin';

/*
 * The objects through which the native app answers, each under the name of the native class or store that it belongs to.
 * Successes come as one JSON text, failures as stage, message and code. Their texts hold credentials and receipts: only
 * stages and codes are logged.
 */

type Failure = [stage: string, message: string, code: number];

const login = () => sdkconst.sdkMgr.channel.getLogin();

const storeLogin = {
  onLoginSuccess: (json: string): void => login()?.handleLoginSuccess(json),
  onLoginFailure: (...failure: Failure): void => login()?.handleLoginFailure(...failure),
};

const providerLogin = (provider: LoginProvider) => ({
  onLoginSuccess(json: string): void {
    const unit = login();
    if (unit instanceof OfficialLogin) unit.handleProviderSuccess(provider, json);
  },
  onLoginFailure(...failure: Failure): void {
    const unit = login();
    if (unit instanceof OfficialLogin) unit.handleProviderFailure(provider, ...failure);
  },
});

function readResult(json: string): StoreAnswer | null {
  try {
    const result: unknown = JSON.parse(json || '{}');
    return typeof result === 'object' ? (result as StoreAnswer | null) : null;
  } catch {
    return null;
  }
}

const payFailed = (...failure: Failure): void => {
  console.warn('[pay] failed', failure[0], failure[2]);
  sdkconst.paySystem.onChannelPayFailure(...failure);
};

const numberOf = (value: unknown): number => {
  const number = Number(value ?? NaN);
  return Number.isFinite(number) ? number : -1;
};

function onWeChatPayResult(json: string): void {
  const result = readResult(json);
  if (!result) return payFailed('parseResult', 'invalid pay result', -1);
  const code = numberOf(result.errCode);
  if (code === 0) {
    sdkconst.paySystem.onChannelPaySuccess(JSON.stringify({ ...result, orderId: textOf(result, 'orderId') }));
    return;
  }
  const isCancelled = code === -2;
  const message = isCancelled ? 'user cancelled' : textOf(result, 'errStr') || 'wechat pay failed';
  showToast(isCancelled ? '已取消支付' : `支付失败：${message}`);
  payFailed('wechat', message, code);
}

function onAlipayPayResult(json: string): void {
  const result = readResult(json);
  if (!result) return payFailed('parseResult', 'invalid pay result', -1);
  const orderId = textOf(result, 'orderId');
  const resultStatus = textOf(result, 'resultStatus');
  if (resultStatus === '6001') return payFailed('cancel', 'user cancelled', 6001);
  if (resultStatus !== '9000') return payFailed('pay', textOf(result, 'memo', 'result'), numberOf(resultStatus || undefined));
  if (orderId) sdkconst.paySystem.onChannelPaySuccess(JSON.stringify({ orderId, resultStatus }));
  else payFailed('parseResult', 'alipay orderId is empty', -1);
}

/** Honor: a purchase that was paid and never used up. */
const UNCONSUMED = 10406;

function onHonorPaySuccess(json: string): void {
  const result = readResult(json);
  if (!result) return showToast('支付结果解析失败，请联系客服');
  const orderId = textOf(result, 'orderId', 'order_id', 'bizOrderNo', 'biz_order_no');
  const purchaseToken = textOf(result, 'purchaseToken', 'purchase_token');
  if (!purchaseToken) return showToast('支付凭证缺失，请联系客服');
  if (!orderId) return showToast('订单号缺失，请联系客服');
  sdkconst.paySystem.ConfirmHonorPayReq(orderId, purchaseToken);
  showToast('支付成功，到账以服务器为准');
}

function onHonorPayFailure(stage: string, _message: string, code: number): void {
  console.warn('[HonorSDKBridge] payment failed', stage, code);
  if (code !== UNCONSUMED) return;
  sdkconst.paySystem.requestHonorPurchaseRestore();
  const isRefused = sdkconst.paySystem.hasRefusedHonorPurchase;
  showToast(isRefused ? '有一笔已付款的订单无法到账，请联系客服处理' : '检测到未完成订单，正在补单，请稍后重试购买');
}

/** Oppo, Vivo and Mi report a paid order alike. */
const plainStore = {
  ...storeLogin,
  onPaySuccess: (json: string): void => sdkconst.paySystem.onChannelPaySuccess(json),
  onPayFailure: payFailed,
};

const callbackObjects = {
  WeChatSDKBridge: { ...providerLogin('wechat'), onPayResult: onWeChatPayResult },
  AlipaySDKBridge: { ...providerLogin('alipay'), onPayResult: onAlipayPayResult },
  AppleAuthBridge: providerLogin('apple'),
  AppleIAPBridge: {
    onPaySuccess: (json: string): void => sdkconst.paySystem.onApplePaySuccess(json),
    onPayFailure: (...failure: Failure): void => sdkconst.paySystem.onApplePayFailure(...failure),
    onPayRestore: (json: string): void => sdkconst.paySystem.onApplePayRestore(json),
  },
  OppoSDKBridge: plainStore,
  VivoSDKBridge: plainStore,
  MiSDKBridge: plainStore,
  HonorSDKBridge: {
    ...storeLogin,
    onPaySuccess: onHonorPaySuccess,
    onPayFailure: onHonorPayFailure,
    onPayRestore: (json: string): void => sdkconst.paySystem.onHonorPayRestore(json),
  },
  HuaweiSDKBridge: {
    ...storeLogin,
    onPaySuccess: (json: string): void => sdkconst.paySystem.onHuaweiPaySuccess(json),
    onPayFailure: (stage: string, _message: string, code: number): void => console.warn('[HuaweiSDKBridge] payment failed', stage, code),
    onPayRestore: (json: string): void => sdkconst.paySystem.onHuaweiPayRestore(json),
    onVerifyLocalPlayerResult: (): void => huaweiPlayerVerify.onVerifyLocalPlayerResult(),
    onVerifyLocalPlayerFailure: (...failure: Failure): void => huaweiPlayerVerify.onVerifyLocalPlayerFailure(...failure),
    onSavePlayerRoleResult: (): void => huaweiPlayerVerify.onSavePlayerRoleResult(),
    onSavePlayerRoleFailure: (...failure: Failure): void => huaweiPlayerVerify.onSavePlayerRoleFailure(...failure),
    onOpenExternalUrlFailure: (...failure: Failure): void => CustomerService.onOpenExternalUrlFailure(...failure),
  },
};

export type CallbackObjects = typeof callbackObjects;

/** The native app finds them in the global scope, whichever store it comes from. */
export const registerCallbackObjects = (): void => void Object.assign(globalThis, callbackObjects);
