import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { sdkconst } from '../framework/sdkconst';
import { HeadlessHost, host, setHost } from '../host';
import type { CallbackObjects } from './bridges';
import { HuaweiPlayerVerify } from './huawei/HuaweiPlayerVerify';
import { loginFailTip, type LoginProvider } from './official/failTips';

const usualHost = host;
let client: ReturnType<typeof startClient>;
let posted: string[];
beforeEach(() => {
  const device = new HeadlessHost();
  posted = [];
  device.native = { os: 'harmony', call: () => false };
  device.harmony = { postMessage: (name, text) => void posted.push(text ? `${name} ${text}` : name) };
  setHost(device);
  client = startClient();
});
afterEach(() => {
  setHost(usualHost);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('results of payments', () => {
  const bridges = globalThis as unknown as CallbackObjects;
  const wechat = (result: string) => bridges.WeChatSDKBridge.onPayResult(result);
  const alipay = (result: object) => bridges.AlipaySDKBridge.onPayResult(JSON.stringify(result));
  const honor = (result: object) => bridges.HonorSDKBridge.onPaySuccess(JSON.stringify(result));

  it.each<[string, () => void, unknown[][], string[], boolean?]>([
    ['WeChat paid', () => wechat('{"errCode":0,"orderId":7}'), [['onChannelPaySuccess', '{"errCode":0,"orderId":"7"}']], []],
    ['WeChat cancelled', () => wechat('{"errCode":-2}'), [['onChannelPayFailure', 'wechat', 'user cancelled', -2]], ['已取消支付']],
    [
      'WeChat without a word',
      () => wechat(''),
      [['onChannelPayFailure', 'wechat', 'wechat pay failed', -1]],
      ['支付失败：wechat pay failed'],
    ],
    ['WeChat with nonsense', () => wechat('secret'), [['onChannelPayFailure', 'parseResult', 'invalid pay result', -1]], []],
    [
      'Alipay paid',
      () => alipay({ resultStatus: '9000', orderId: 'a', result: 'r' }),
      [['onChannelPaySuccess', '{"orderId":"a","resultStatus":"9000"}']],
      [],
    ],
    [
      'Alipay paid nothing',
      () => alipay({ resultStatus: '9000' }),
      [['onChannelPayFailure', 'parseResult', 'alipay orderId is empty', -1]],
      [],
    ],
    ['Alipay refused', () => alipay({ resultStatus: '4000', memo: 'm' }), [['onChannelPayFailure', 'pay', 'm', 4000]], []],
    [
      'Honor paid',
      () => honor({ biz_order_no: 'o', purchase_token: 't' }),
      [['ConfirmHonorPayReq', 'o', 't']],
      ['支付成功，到账以服务器为准'],
    ],
    ['Honor without a receipt', () => honor({ orderId: 'o' }), [], ['支付凭证缺失，请联系客服']],
    [
      'Honor with an old purchase',
      () => bridges.HonorSDKBridge.onPayFailure('pay', '', 10406),
      [['requestHonorPurchaseRestore']],
      ['检测到未完成订单，正在补单，请稍后重试购买'],
    ],
    [
      'Honor with an old purchase that the server will never take',
      () => bridges.HonorSDKBridge.onPayFailure('pay', '', 10406),
      [['requestHonorPurchaseRestore']],
      ['有一笔已付款的订单无法到账，请联系客服处理'],
      true,
    ],
    ['Honor cancelled', () => bridges.HonorSDKBridge.onPayFailure('pay', '', 800010), [], []],
    ['Apple paid', () => bridges.AppleIAPBridge.onPaySuccess('{}'), [['onApplePaySuccess', '{}']], []],
    ['Oppo paid', () => bridges.OppoSDKBridge.onPaySuccess('{}'), [['onChannelPaySuccess', '{}']], []],
    ['Apple cancelled', () => bridges.AppleIAPBridge.onPayFailure('cancel', '', 2), [['onApplePayFailure', 'cancel', '', 2]], []],
  ])('%s', (_what, report, told, toasts, isRefused = false) => {
    const heard: unknown[][] = [];
    const paySystem = new Proxy(
      { hasRefusedHonorPurchase: isRefused },
      { get: (known, name) => (name in known ? isRefused : (...args: unknown[]) => void heard.push([name, ...args])) },
    );
    Object.assign(sdkconst, { paySystem });
    report();
    expect([heard, client.toasts]).toEqual([told, toasts]);
  });
});

describe('player verification', () => {
  let verify: HuaweiPlayerVerify;
  let entered: number;
  const enter = () => void entered++;
  beforeEach(() => {
    entered = 0;
    verify = new HuaweiPlayerVerify();
    Object.assign(sdkconst.userinfo, { userId: '7', nickName: '', realname: 'x', idcard: '' });
    verify.startVerifyLocalPlayer();
    verify.gateEntry(enter);
    verify.gateEntry(enter);
  });

  it('lets the player in with the answer, or without one after three seconds', () => {
    expect([entered, posted]).toEqual([0, ['huaweiVerifyLocalPlayer {"thirdOpenId":"7"}']]);
    verify.onVerifyLocalPlayerFailure('verify', 'busy', 5);
    expect([entered, posted[1]]).toEqual([2, 'huaweiSavePlayerRole {"roleId":"7","roleName":"新手7"}']);
    sdkconst.userinfo.userId = '8';
    verify.startVerifyLocalPlayer();
    verify.gateEntry(enter);
    client.wait(2999);
    expect(entered).toBe(2);
    client.wait(1);
    expect(entered).toBe(3);
  });

  it('keeps a minor out whose time is used up, whatever the store says later, until the next login', () => {
    verify.onVerifyLocalPlayerFailure('verify', '', 1002000006);
    verify.onVerifyLocalPlayerFailure('verify', 'busy', 5);
    verify.onVerifyLocalPlayerResult();
    client.wait(5000);
    verify.gateEntry(enter);
    expect([entered, client.opened.at(-1)?.name]).toEqual([0, 'tipWindow.prefab']);
    (client.opened.at(-1)!.data as { okBtnCallback(): void }).okBtnCallback();
    expect(posted.at(-1)).toBe('exitGame');
    verify.startVerifyLocalPlayer();
    verify.onVerifyLocalPlayerResult();
    verify.gateEntry(enter);
    expect(entered).toBe(1);
  });
});

it.each<[LoginProvider, string, string, number, string]>([
  ['wechat', 'install', '', -1, '未安装微信，请先安装微信后重试'],
  ['wechat', 'cancel', '', -2, '已取消微信授权'],
  ['wechat', 'init', 'bad AppID', 2, '微信 AppId 未配置或无效'],
  ['wechat', 'auth', '', -5, '当前微信版本不支持授权登录'],
  ['wechat', 'auth', 'x', 9, '微信授权失败：x（errCode=9）'],
  ['wechat', 'server', 'WxAppLoginAck failed', 1003, '微信登录失败：服务器校验未通过'],
  ['wechat', '', 'why', 7, '微信登录失败 why (code=7)'],
  ['apple', 'x', '', 1001, '已取消 Apple 登录'],
  ['apple', 'server', '已封号', 1001, 'Apple 登录失败：已封号（code=1001）'],
  ['alipay', 'config', '', -1, '支付宝登录参数未配置'],
  ['alipay', 'auth', '', 4, '支付宝授权失败（code=4）'],
  ['alipay', 'timeout', 'late', 4, '支付宝登录失败：late'],
])('tells why a login by %s failed: %s %s %i', (provider, stage, detail, code, text) => {
  expect(loginFailTip(provider, { stage, detail, code })).toBe(text);
});
