import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { director } from '../../engine';
import { ChannelID } from '../../framework/ChannelID';
import { GameConfig } from '../../framework/GameConfig';
import { sdkconst } from '../../framework/sdkconst';
import { HeadlessHost, host, type MiniGameApi, type NativeBridge, setHost } from '../../host';
import { EventId, WssState } from '../../network/def/EventDef';
import { PayChannel, type PayMethodChoice } from '../def/PayDef';

type Fields = Record<string, unknown>;

let client: ReturnType<typeof startClient>;
/** What the stores were asked: the class and method, or the message, with its texts. */
let calls: string[][];

/** Gives back what the first sign-in has led to. */
function runIn(channel: ChannelID, os: NativeBridge['os']): string[][] {
  calls = [];
  const device = new HeadlessHost();
  setHost(device);
  device.native = {
    os,
    call(className, method, _signature, ...args) {
      if (className !== 'JsLogBridge') calls.push([`${className}.${method}`, ...args.map(String)]);
      return undefined;
    },
  };
  device.harmony = { postMessage: (name, text) => void calls.push([name, text]) };
  client = startClient();
  GameConfig.channel_ = channel;
  signIn();
  client.sent.length = 0;
  return calls.splice(0);
}

function signIn(): void {
  sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, { param: WssState.OPEN });
  client.say('cproto.LoginAck', { player_info: { uid: '7' } });
}

const requests = (name: string) => client.sent.filter(request => request.name === `cproto.${name}`);
const answerOrder = (orderId: string, params: Fields | string = {}) =>
  client.say('cproto.CreatePayOrderAck', { order_id: orderId, pay_params: typeof params === 'string' ? params : JSON.stringify(params) });
const lastCall = () => calls.at(-1)?.map((text, i) => (i > 0 && text.startsWith('{') ? JSON.parse(text) : text));

beforeEach(() => vi.spyOn(console, 'error').mockImplementation(() => {}));
afterEach(() => {
  GameConfig.channel_ = null;
  vi.restoreAllMocks();
});

const WX = { appId: 'a', partnerId: 'b', prepayId: 'c', package: 'd', nonceStr: 'e', timeStamp: 'f', sign: 'g' };

describe('orders', () => {
  it('asks for an order with the values of the demand', () => {
    runIn(ChannelID.Vivo, 'android');
    Object.assign(sdkconst.userinfo, { openId: 'open', sessionKey: 'key' });
    client.say('cproto.NeedPayAck', { server_id: 's', session_id: 5, product_id: 'sycee_1_3', price: 3 });
    client.say('cproto.NeedPayAck');
    const [full, bare] = requests('CreatePayOrderReq');
    expect(full).toMatchObject({
      route: 'pay.player.message',
      fields: {
        server_type: 'pay',
        server_id: 's',
        session_id: '5',
        price: 3,
        product_id: 'sycee_1_3',
        pay_channel: 3,
        session_key: 'key',
        openid: 'open',
      },
    });
    expect(bare!.fields).toMatchObject({ server_type: 'pay', server_id: '', session_id: '0', price: 0, product_id: '' });
  });

  it('names to the server the way in which each store is paid', () => {
    const apps = [
      [ChannelID.Honor, 'android'],
      [ChannelID.Huawei, 'harmony'],
      [ChannelID.Oppo, 'android'],
      [ChannelID.Official, 'ios'],
      [ChannelID.WeChat, 'android'],
    ] as const;
    const ways = apps.map(([channel, os]) => {
      runIn(channel, os);
      client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
      return requests('CreatePayOrderReq')[0]!.fields.pay_channel;
    });
    expect(ways).toEqual([2, 4, 5, 6, 1]);
  });

  const order = { order_id: 'o1', orderId: 'o1' };
  it.each<[string, ChannelID, NativeBridge['os'], Fields, unknown[] | undefined]>([
    ['Vivo', ChannelID.Vivo, 'android', { x: 1 }, ['VivoSDKBridge.pay', { x: 1, orderId: 'o1' }]],
    ['Vivo on trial', ChannelID.Vivo, 'android', { debug: 'true' }, undefined],
    ['Oppo', ChannelID.Oppo, 'android', { x: 1 }, ['OppoSDKBridge.pay', { x: 1, orderId: 'o1' }]],
    ['Oppo on trial', ChannelID.Oppo, 'android', { debug: true }, undefined],
    ['Honor', ChannelID.Honor, 'android', { bizOrderNo: 'b' }, ['HonorSDKBridge.pay', { ...order, bizOrderNo: 'b', biz_order_no: 'b', developer_payload: 'o1' }]], // prettier-ignore
    ['Huawei', ChannelID.Huawei, 'harmony', { product_id: 'p' }, ['huaweiPay', { ...order, product_id: 'p', productId: 'p' }]],
    ['Huawei without a product', ChannelID.Huawei, 'harmony', {}, undefined],
    ['Apple', ChannelID.Official, 'ios', { app_account_token: 't' }, ['AppleIAPBridge.pay:', { productId: 'sycee_1_3', orderId: 'o1', appAccountToken: 't' }]], // prettier-ignore
    ['WeChat', ChannelID.Official, 'android', WX, ['WeChatSDKBridge.pay', { ...WX, orderId: 'o1' }]],
    ['WeChat with a gap', ChannelID.Official, 'android', { ...WX, timeStamp: '' }, undefined],
    ['a browser', ChannelID.Web, 'android', {}, undefined],
  ])('opens the cashier of %s', (_name, channel, os, params, call) => {
    runIn(channel, os);
    client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
    answerOrder('o1', params);
    expect(lastCall()).toEqual(call);
  });

  it('opens the cashier of the mini-game platform, and reports the price of what was paid there', () => {
    const requestMidasPaymentGameItem = vi.fn(({ success }: { success(): void }) => success());
    runIn(ChannelID.WeChat, 'android');
    (host as HeadlessHost).miniGame = { requestMidasPaymentGameItem } as unknown as MiniGameApi;
    const reportPurchase = (sdkconst.paySystem.reportPurchase = vi.fn());
    client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
    const params = { signData: 'a', paySig: 'b', signature: 'c' };
    answerOrder('o1', params);
    expect(requestMidasPaymentGameItem.mock.calls).toEqual([[expect.objectContaining(params)]]);
    expect(reportPurchase).toHaveBeenCalledWith(3);
  });

  it('asks in the official Android app how to pay', () => {
    runIn(ChannelID.Official, 'android');
    client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
    const question = director.canvas.getChildByName('PayMethodSelector');
    expect([question !== null, requests('CreatePayOrderReq')]).toEqual([true, []]);
    question?.destroy();
  });

  it('opens for each of two orders the cashier that the player chose for it', () => {
    runIn(ChannelID.Official, 'android');
    const choices: ((choice: PayMethodChoice) => void)[] = [];
    sdkconst.paySystem.payMethodSelector = { show: onChosen => void choices.push(onChosen) };
    for (const choice of ['alipay', 'wechat', 'cancel'] as const) {
      client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
      choices.at(-1)!(choice);
      choices.at(-1)!(choice);
    }
    expect(requests('CreatePayOrderReq').map(({ fields }) => fields.pay_channel)).toEqual([PayChannel.ALIPAY, PayChannel.WX_APP]);
    expect(client.toasts).toEqual(['已取消支付']);
    answerOrder('o1', 'signed=order');
    answerOrder('o2', WX);
    expect(calls).toEqual([
      ['AlipaySDKBridge.pay', 'o1', 'signed=order'],
      ['WeChatSDKBridge.pay', expect.any(String)],
    ]);
  });

  it('takes no answer for that of an order that was refused or forgotten', () => {
    runIn(ChannelID.Official, 'android');
    let choice: PayMethodChoice = 'alipay';
    sdkconst.paySystem.payMethodSelector = { show: onChosen => onChosen(choice) };
    const order = () => client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
    order();
    client.say('cproto.ErrorAck', { code: 9, message: '商品已下架' });
    expect(sdkconst.paySystem.isOrdering).toBe(false);
    order();
    client.wait(10_000);
    choice = 'wechat';
    order();
    answerOrder('o3', WX);
    expect(calls.map(([name]) => name)).toEqual(['WeChatSDKBridge.pay']);
  });

  it('opens no second cashier for the same answer, but one for the same order when the player asks again', () => {
    runIn(ChannelID.Honor, 'android');
    const order = () => client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
    order();
    client.say('cproto.ErrorAck', { code: 9, message: '商品已下架' });
    for (const cashiers of [1, 2]) {
      order();
      answerOrder('o1');
      answerOrder('o1');
      expect(calls).toHaveLength(cashiers);
    }
    // refused by mistake: the answer names its order
    order();
    client.say('cproto.ErrorAck', { code: 9, message: '别的请求' });
    client.respond(client.sent.length, 'cproto.CreatePayOrderAck', { order_id: 'o1', pay_params: '{}' });
    expect(calls).toHaveLength(3);
  });

  it('tells why there is no order', () => {
    runIn(ChannelID.Vivo, 'android');
    client.say('cproto.NeedPayAck', { product_id: 'sycee_1_3', price: 3 });
    client.respond(1, 'cproto.ErrorAck', { code: 9, message: '商品已下架' });
    expect(client.opened.map(({ name }) => name)).toEqual(['toastView.prefab']);
    expect(client.toasts).toEqual(['建单失败: 商品已下架']);
  });
});

describe('receipts', () => {
  const huawei = (n: number) => ({ orderId: `o${n}`, purchaseToken: `t${n}`, purchaseOrderId: `s${n}` });
  const finished = () => calls.filter(([name]) => name === 'huaweiPayFinish').map(([, text]) => JSON.parse(text!).purchaseToken);

  it.each(['responses', 'pushes'])('never takes a late answer for that of another purchase (%s)', kind => {
    runIn(ChannelID.Huawei, 'harmony');
    const confirm = (id: number) => client.respond(kind === 'pushes' ? 0 : id, 'cproto.ConfirmHuaweiPayAck');
    sdkconst.paySystem.onHuaweiPayRestore(JSON.stringify([huawei(1), huawei(2), huawei(1)]));
    client.wait(5000);
    client.wait(800);
    const request = { order_id: 'o1', purchase_token: 't1', purchase_order_id: 's1' };
    expect(requests('ConfirmHuaweiPayReq').map(({ fields }) => fields)).toEqual([request, request]);
    confirm(2);
    // a push tells nothing, but the order does
    const tellOrder = (order_id: string, status = 1) => kind === 'pushes' && client.say('cproto.QueryOrderAck', { order_id, status });
    tellOrder('o1');
    expect(finished()).toEqual(['t1']);
    // the answer to the first request comes after the second purchase has been sent
    confirm(1);
    expect(requests('ConfirmHuaweiPayReq')).toHaveLength(3);
    expect(finished()).not.toContain('t2');
    confirm(3);
    tellOrder('o2');
    expect(finished().at(-1)).toBe('t2');
  });

  it.each([
    ['Huawei', 'already paid', true, 1],
    ['Huawei', 'query order failed', false, 1],
    ['Huawei', 'order expired', false, 1],
    ['Huawei', 'busy', false, 12],
    ['Honor', '订单已支付', true, 1],
    ['Honor', 'order expired', false, 1],
    ['Honor', 'busy', false, 12],
    ['Apple', 'already paid', true, 1],
    ['Apple', 'token mismatch', false, 1],
    ['Apple', 'busy', false, 12],
  ])('%s, refused with "%s": finished at the store %s, after %i requests', (store, message, isFinished, count) => {
    const [channel, os] = (
      { Huawei: [ChannelID.Huawei, 'harmony'], Honor: [ChannelID.Honor, 'android'], Apple: [ChannelID.Official, 'ios'] } as const
    )[store as 'Huawei'];
    runIn(channel, os);
    const { paySystem } = sdkconst;
    if (store === 'Huawei') paySystem.onHuaweiPaySuccess(JSON.stringify(huawei(1)));
    if (store === 'Honor') paySystem.ConfirmHonorPayReq('o1', 't1');
    if (store === 'Apple') paySystem.onApplePaySuccess(JSON.stringify({ orderId: 'o1', transactionId: 't1', jwsRepresentation: 'j1' }));
    for (let i = 0; i < 20; i++) {
      if (requests(`Confirm${store}PayReq`).length > i) client.respond(client.sent.length, 'cproto.ErrorAck', { code: 9, message });
      client.wait(60_000);
    }
    expect(requests(`Confirm${store}PayReq`)).toHaveLength(count);
    expect(paySystem.hasRefusedHonorPurchase).toBe(store === 'Honor' && message === 'order expired');
    const endings = calls.filter(([name]) => /Finish|consume|finish:/.test(name!));
    expect(endings).toHaveLength(isFinished ? 1 : 0);
    expect(client.opened.map(({ name }) => name)).not.toContain('tipWindow.prefab');
  });

  const buyFromApple = (receipt: string) =>
    sdkconst.paySystem.onApplePaySuccess(JSON.stringify({ orderId: `o-${receipt}`, transactionId: receipt, jwsRepresentation: receipt }));
  const refuse = (message: string) => client.respond(client.sent.length, 'cproto.ErrorAck', { code: 9, message });

  it('outlasts a pay service that refuses for minutes, and takes up what it gave up after the next sign-in', () => {
    runIn(ChannelID.Official, 'ios');
    buyFromApple('t1');
    let minutes = 0;
    for (; requests('ConfirmApplePayReq').length < 12 && minutes < 60; minutes++) {
      refuse('busy');
      client.wait(60_000);
    }
    refuse('busy');
    expect(minutes).toBe(11);
    buyFromApple('t1');
    client.wait(60_000);
    expect(requests('ConfirmApplePayReq')).toHaveLength(12);
    signIn();
    client.wait(800);
    expect(requests('ConfirmApplePayReq')).toHaveLength(13);
  });

  it('leaves a receipt of somebody else alone until another player signs in', () => {
    runIn(ChannelID.Official, 'ios');
    const buy = () => sdkconst.paySystem.launchApplePay('o1', { product_id: 'p', app_account_token: 't' });
    buyFromApple('foreign');
    refuse('appAccountToken mismatch');
    for (let i = 0; i < 10; i++) {
      buyFromApple('foreign');
      client.wait(6000);
    }
    expect(requests('ConfirmApplePayReq')).toHaveLength(1);
    buy();
    expect(calls.at(-1)![0]).toBe('AppleIAPBridge.pay:');
    client.say('cproto.AppleLoginAck', { player_info: { uid: '8' } });
    buyFromApple('foreign');
    expect(requests('ConfirmApplePayReq')).toHaveLength(2);
    buy();
    expect(client.toasts).toEqual(['有未完成的订单正在补单，请稍后再买']);
  });

  it('waits for a login before it sends, and goes on soon after', () => {
    runIn(ChannelID.Honor, 'android');
    sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, { param: WssState.OPEN });
    sdkconst.paySystem.ConfirmHonorPayReq('o1', 't1');
    client.wait(60_000);
    expect(requests('ConfirmHonorPayReq')).toHaveLength(0);
    client.say('cproto.HonorLoginAck');
    client.wait(799);
    expect(requests('ConfirmHonorPayReq')).toHaveLength(0);
    client.wait(1);
    expect(requests('ConfirmHonorPayReq')).toHaveLength(1);
  });

  it('asks the store after the sign-in for what was paid and never credited', () => {
    expect(runIn(ChannelID.Honor, 'android')).toEqual([['HonorSDKBridge.restorePurchases']]);
    runIn(ChannelID.Official, 'ios');
    client.say('cproto.AppleLoginAck', { player_info: { uid: '7' } });
    client.wait(2000);
    expect(calls).toEqual([['AppleIAPBridge.restorePending']]);
  });

  it('opens no second Apple cashier before the last purchase is settled', () => {
    runIn(ChannelID.Official, 'ios');
    const { paySystem } = sdkconst;
    const buy = () => paySystem.launchApplePay('o1', { product_id: 'p', app_account_token: 't' });
    buy();
    buy();
    expect(calls.map(([name]) => name)).toEqual(['AppleIAPBridge.pay:', 'AppleIAPBridge.restorePending']);
    paySystem.onApplePayFailure('cancel', '', 0);
    buy();
    expect(calls).toHaveLength(3);
    expect(client.toasts).toEqual(['已取消支付']);
    buyFromApple('t1');
    client.respond(client.sent.length, 'cproto.ConfirmApplePayAck');
    buy();
    expect(calls.slice(3).map(([name]) => name)).toEqual(['AppleIAPBridge.finish:', 'AppleIAPBridge.pay:']);
  });
});

describe('orders without a receipt', () => {
  const PAID = { order_id: 'o1', status: 1 };
  const popups = () => client.opened.filter(({ name }) => name === 'CommonAwardTips.prefab').map(({ data }) => data);

  function openCashier(product: string): void {
    runIn(ChannelID.Oppo, 'android');
    client.say('cproto.NeedPayAck', { product_id: product, price: 6 });
    answerOrder('o1');
    client.sent.length = 0;
  }

  const reportPaid = () => sdkconst.paySystem.onChannelPaySuccess('{"orderId":"o1"}');

  it('asks until the order is paid, then shows once what was bought', () => {
    openCashier('act_discount_1_6');
    reportPaid();
    client.wait(800);
    client.say('cproto.QueryOrderAck', { order_id: 'another', status: 1 });
    // on its way, in words that only the server knows
    client.say('cproto.QueryOrderAck', { order_id: 'o1', status: 7 });
    client.wait(1700);
    client.say('cproto.QueryOrderAck', PAID);
    reportPaid();
    client.say('cproto.QueryOrderAck', PAID);
    expect(requests('QueryOrderReq')).toHaveLength(2);
    expect([requests('BackpackReq').length, requests('ActPanelReq').map(({ fields }) => fields)]).toEqual([1, [{ activity_id: 2 }]]);
    expect(client.toasts).toEqual(['支付成功，奖励已到账']);
    client.wait(2500);
    const panel = { activity_id: 2, ack: { packages: [{ purchased: 1, vals: { 1001: 5, 1000: 10_000, 0: 4, 2004: 0 } }] } };
    client.say('cproto.ActPanelAck', panel);
    client.wait(20_000);
    client.say('cproto.ActPanelAck', panel);
    expect(popups()).toEqual([{ rewards: [{ dtId: 1000, cbMount: 10_000, rsId: 0 }, { dtId: 1001, cbMount: 5, rsId: 0 }] }]); // prettier-ignore
  });

  it('shows the package that was bought, whichever the panel lists first', () => {
    openCashier('act_discount_3_98');
    const panel = (isBought: boolean) => {
      const packages = [10_000, 40_000, 120_000].map((coins, i) => ({
        id: i + 1,
        purchased: i === 0 || (isBought && i === 2),
        vals: { 1000: coins },
      }));
      client.say('cproto.ActPanelAck', { activity_id: 2, ack: { packages } });
    };
    reportPaid();
    client.wait(3000);
    panel(false);
    expect(popups()).toEqual([]);
    panel(true);
    expect(popups()).toEqual([{ rewards: [{ dtId: 1000, cbMount: 120_000, rsId: 0 }] }]);
  });

  it.each([
    ['act_bankrupt_1_6', 1, () => client.say('cproto.PurchasePkgAck', { activity_id: 1, pkg_id: 1, items: { 1000: 5 } })],
    ['member_1_30', 104, () => client.say('cproto.BuyMemberAck', { type: 1, bonus: { 1000: 5 } })],
  ])('leaves the showing of %s to the activities when they have it from the server', (product, activity_id, arrive) => {
    openCashier(product);
    reportPaid();
    arrive();
    client.wait(800);
    client.say('cproto.QueryOrderAck', PAID);
    client.wait(2500);
    client.say('cproto.ActPanelAck', { activity_id, ack: { purchased: true, vals: { 1000: 5 } } });
    expect(popups()).toMatchObject([{ rewards: [{ dtId: 1000, cbMount: 5, rsId: 0 }] }]);
  });

  it('says nothing of an order that the server tells of after the sign-in', () => {
    openCashier('act_discount_1_6');
    client.say('cproto.LoginAck');
    client.say('cproto.GiftArriveAck', { reason: '您购买的商品已到账', items: { 1000: 5 }, order_id: 'o1' });
    reportPaid();
    client.wait(20_000);
    expect([requests('QueryOrderReq'), client.toasts]).toEqual([[], []]);
  });

  it('asks also without a word of the cashier once the player is back from it', () => {
    openCashier('sycee_1_3');
    (host as HeadlessHost).emit('show');
    client.wait(600);
    expect(requests('QueryOrderReq')).toHaveLength(1);
  });

  it('gives up after eight questions', () => {
    openCashier('sycee_1_3');
    for (let i = 0; i < 12; i++) {
      client.say('cproto.LoginAck');
      client.wait(600);
      client.wait(5000);
    }
    expect(requests('QueryOrderReq')).toHaveLength(8);
  });
});

it('writes no receipt, token or order text into the log', () => {
  const SECRET = 'do-not-tell';
  runIn(ChannelID.Huawei, 'harmony');
  const lines: string[] = [];
  for (const channel of ['log', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, channel).mockImplementation(
      (...args) => void lines.push(args.map(arg => String((arg as Error)?.stack ?? arg)).join(' ')),
    );
  }
  const { paySystem } = sdkconst;
  const device = host as HeadlessHost;
  const refuse = (text: unknown) => {
    throw new Error(String(text));
  };
  device.harmony = { postMessage: (_name, text) => refuse(text) };
  device.native = { os: 'android', call: (_class, _method, _signature, ...args) => refuse(args) };
  for (const text of [`{"purchaseToken":"${SECRET}`, `{"purchaseToken":"${SECRET}"}`, `[{"jwsRepresentation":"${SECRET}"}]`]) {
    paySystem.onHuaweiPaySuccess(text);
    paySystem.onHuaweiPayRestore(text);
    paySystem.onHonorPayRestore(text);
    paySystem.onApplePaySuccess(text);
    paySystem.onApplePayRestore(text);
    paySystem.onChannelPaySuccess(text);
  }
  paySystem.onChannelPayFailure('pay', SECRET, 4000);
  paySystem.launchAlipayPay('o1', SECRET);
  paySystem.launchWxAppPay('o1', { ...WX, sign: SECRET });
  paySystem.launchHuaweiPay('o1', { productId: 'p', sign: SECRET });
  answerOrder('o1', `{"sign":"${SECRET}`);
  expect(lines.length).toBeGreaterThan(10);
  expect(lines.filter(line => line.includes(SECRET))).toEqual([]);
});
