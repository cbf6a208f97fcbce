import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ClassicLevel } from 'classic-level';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Route } from '../../src/services/def/GameDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import { PayChannel, PayOrderStatus } from '../../src/services/def/PayDef';
import { ShopType } from '../../src/services/def/ShopDef';
import { type RunningServer, startServer } from '../server';
import { ManualClock } from '../testing/ManualClock';
import { RawClient } from '../testing/RawClient';
import { TestStore } from './TestStore';

let server: RunningServer;
let dataDir: string;
let clock: ManualClock;
let store: TestStore;
let client: RawClient;
const log: string[] = [];

beforeEach(async () => {
  log.length = 0;
  dataDir = await mkdtemp(join(tmpdir(), 'shop-'));
  clock = new ManualClock();
  store = new TestStore();
  server = await startServer({ port: 0, dataDir, clock, store, log: (_area, text) => log.push(text) });
  client = await signIn('buyer');
});
afterEach(async () => {
  await server.close();
  await rm(dataDir, { recursive: true });
});

async function restart(): Promise<void> {
  await server.close();
  server = await startServer({ port: 0, dataDir, clock, store, log: (_area, text) => log.push(text) });
  client = await RawClient.connect(server.port);
  await account('Login', { account: 'buyer', password: 'secret-1' });
}

async function signIn(account: string): Promise<RawClient> {
  const fresh = await RawClient.connect(server.port);
  await fresh.ask(Route.account, 'cproto.RegisterReq', { account, password: 'secret-1', avatar: '1', invite_code: '' });
  return fresh;
}

const account = (name: string, fields: object = {}) => client.ask(Route.account, `cproto.${name}Req`, fields);
const pay = (name: string, fields: object = {}) => client.ask(Route.pay, `cproto.${name}Req`, fields);

async function owned(): Promise<Record<string, number>> {
  const { items } = (await account('Backpack')).ack as { items: { item_id: number; amount: number }[] };
  return Object.fromEntries(items.map(({ item_id, amount }) => [item_id, amount]));
}

/** From the wish to buy to the order, as the client goes on from the server's demand. */
async function order(purchase: object, channel: PayChannel, changed: object = {}, name = 'Purchase') {
  const { server_id, session_id, product_id, price } = (await account(name, purchase)).ack;
  return pay('CreatePayOrder', { server_id, session_id: String(session_id), product_id, price, pay_channel: channel, ...changed });
}

const SYCEE_30 = { shop_type: ShopType.Sycee, id: 201, to_coin: false };

it('sells coins for sycee, and for money to who lacks sycee', async () => {
  const before = await owned();
  expect((await account('Purchase', { shop_type: ShopType.Coin, id: 102, to_coin: false })).ack.goods).toEqual({ 1000: 12_500 });
  expect((await account('Purchase', { shop_type: ShopType.Coin, id: 102, to_coin: false })).name).toBe('cproto.ErrorAck');
  const after = await owned();
  expect([after[1000]! - before[1000]!, after[1001]! - before[1001]!]).toEqual([12_500, -120]);

  await order({ shop_type: ShopType.Sycee, id: 102, to_coin: true }, PayChannel.UNKNOWN);
  clock.advance(2000);
  const { ack } = await client.heard(({ id, name }) => name === 'cproto.PurchaseAck' && id === 0);
  expect(ack.goods).toEqual({ 1000: 12_500 });
  expect(await owned()).toMatchObject({ 1000: after[1000]! + 12_500, 1001: after[1001] });
  expect(log.join('\n')).toContain('takes no money');
});

it('keeps no order and no purchase that can’t be saved', async () => {
  const before = await owned();
  const full = vi.spyOn(ClassicLevel.prototype, 'batch').mockRejectedValue(new Error('disk full'));
  expect((await order(SYCEE_30, PayChannel.UNKNOWN)).name).toBe('cproto.ErrorAck');
  expect((await account('Purchase', { shop_type: ShopType.Coin, id: 102, to_coin: false })).name).toBe('cproto.ErrorAck');
  full.mockRestore();
  clock.advance(10_000);
  expect(await owned()).toEqual(before);
  await restart();
  clock.advance(10_000);
  expect(await owned()).toEqual(before);
});

it('makes no order with a price, product or channel of the client', async () => {
  for (const changed of [
    { price: 1 },
    { product_id: 'sycee_6_328' },
    { product_id: 'constructor' },
    { pay_channel: 99 },
    { server_id: 'shop-coins-106' },
  ]) {
    expect((await order(SYCEE_30, PayChannel.UNKNOWN, changed)).name, JSON.stringify(changed)).toBe('cproto.ErrorAck');
  }
  clock.advance(10_000);
  expect((await owned())[1001]).toBe(200);
});

it('sells what is offered once only once, and nothing that is not on offer, whoever asks past the window', async () => {
  const buy = (product_id: string, price: number) =>
    pay('CreatePayOrder', { server_id: 'pay-1', product_id, price, pay_channel: PayChannel.UNKNOWN });
  const { [EnumItem.COIN]: before } = await owned();
  expect((await buy('act_discount_1_6', 6)).name).toBe('cproto.CreatePayOrderAck');
  expect((await buy('act_discount_1_6', 6)).name).toBe('cproto.ErrorAck');
  clock.advance(2000);
  expect((await buy('act_discount_1_6', 6)).name).toBe('cproto.ErrorAck');
  expect((await buy('act_piggybank_1_6', 6)).name).toBe('cproto.ErrorAck');
  clock.advance(2000);
  expect((await owned())[EnumItem.COIN]).toBe(before! + 10_000);
});

it('hands over what was bought in a browser right before the server ended', async () => {
  await order(SYCEE_30, PayChannel.UNKNOWN);
  await restart();
  clock.advance(2000);
  expect((await owned())[EnumItem.SYCEE]).toBe(230);
  await restart();
  clock.advance(2000);
  expect((await owned())[EnumItem.SYCEE]).toBe(230);
});

it('tells a player once, also after a restart, what came while he was away', async () => {
  const gifts = () => client.answers.filter(({ name }) => name === 'cproto.GiftArriveAck').map(({ ack }) => ack);
  const orderIds = [];
  for (const purchase of [SYCEE_30, { shop_type: ShopType.Sycee, id: 102, to_coin: true }])
    orderIds.push((await order(purchase, PayChannel.UNKNOWN)).ack.order_id);
  orderIds.push((await order({ type: 1 }, PayChannel.UNKNOWN, {}, 'BuyMember')).ack.order_id);
  server.lobby.cut('100001');
  while (server.lobby.isOnline('100001')) await new Promise(setImmediate);
  clock.advance(2000);
  await restart();
  await owned();
  expect(gifts()).toMatchObject([
    { order_id: orderIds[0], reason: '您购买的商品已到账', items: { [EnumItem.SYCEE]: 30 } },
    { order_id: orderIds[1], reason: '您购买的商品已到账', items: { [EnumItem.COIN]: 12_500 } },
    { order_id: orderIds[2], reason: '购买会员成功', items: { [EnumItem.COIN]: 15_000 } },
  ]);
  await restart();
  await order(SYCEE_30, PayChannel.UNKNOWN);
  clock.advance(2000);
  await client.heard(({ name }) => name === 'cproto.PurchaseAck');
  await restart();
  await owned();
  expect(gifts()).toEqual([]);
});

it('hands over for a receipt of the store once, also after a restart', async () => {
  const orderId = (await order(SYCEE_30, PayChannel.HUAWEI)).ack.order_id as string;
  const confirm = (receipt: string, name = 'ConfirmHuaweiPay') => pay(name, { order_id: orderId, purchase_token: receipt });
  expect((await confirm('made-up')).name).toBe('cproto.ErrorAck');
  expect((await pay('QueryOrder', { order_id: orderId })).ack.status).toBe(PayOrderStatus.Pending);
  const receipt = store.pay(PayChannel.HUAWEI, orderId);
  expect((await confirm(receipt, 'ConfirmHonorPay')).name).toBe('cproto.ErrorAck');
  expect((await owned())[1001]).toBe(200);
  expect((await confirm(receipt)).name).toBe('cproto.ConfirmHuaweiPayAck');

  await restart();
  expect((await confirm(receipt)).name).toBe('cproto.ConfirmHuaweiPayAck');
  expect(await owned()).toMatchObject({ [EnumItem.SYCEE]: 230, [EnumItem.VIP]: 30 });
  expect((await pay('QueryOrder', { order_id: orderId })).ack.status).toBe(PayOrderStatus.Paid);
  expect(server.lobby.find('100001')!.orders).toEqual([]);
  client = await signIn('stranger');
  expect((await pay('QueryOrder', { order_id: orderId })).name).toBe('cproto.ErrorAck');
  expect(log.join('\n')).not.toContain(receipt);
});

it('takes over the orders of earlier versions, which kept the paid ones with their player', async () => {
  const orderIds = [await order(SYCEE_30, PayChannel.APPLE), await order(SYCEE_30, PayChannel.APPLE)].map(({ ack }) =>
    String(ack.order_id),
  );
  const receipts = orderIds.map(orderId => store.pay(PayChannel.APPLE, orderId));
  const player = server.lobby.find('100001')!;
  player.orders![0]!.paidAt = clock.now();
  await server.lobby.saved(player);
  await restart();
  expect(server.lobby.find('100001')!.orders).toMatchObject([{ id: orderIds[1] }]);
  for (const [index, sycee] of [200, 230, 230].entries()) {
    const sent = { order_id: orderIds[index % 2], signed_transaction: receipts[index % 2] };
    expect((await pay('ConfirmApplePay', sent)).name).toBe('cproto.ConfirmApplePayAck');
    expect((await owned())[EnumItem.SYCEE]).toBe(sycee);
  }
});

it('sells memberships, and tells what came with one to who asks after paying', async () => {
  const panel = async () => (await client.ask(Route.activity, 'cproto.ActPanelReq', { activity_id: 104 })).ack.ack;
  expect(await panel()).toMatchObject({ purchased: false });
  await order({ type: 1 }, PayChannel.UNKNOWN, {}, 'BuyMember');
  clock.advance(2000);
  await client.heard(({ name }) => name === 'cproto.BuyMemberAck');
  expect((await account('MemberInfo')).ack.type).toBe(1);
  expect(await panel()).toMatchObject({ purchased: true, vals: { [EnumItem.COIN]: 15_000 } });
});

it('exchanges and redeems only what the player owns, and keeps nobody’s address', async () => {
  const player = server.lobby.find('100001')!;
  Object.assign(player.items, { [EnumItem.RICE_GRAIN]: 5000, [EnumItem.JD_CARD_5]: 1, [EnumItem.DRAGONBALL]: 100 });
  const rice = (count: number) => account('Exchange', { fromid: 2004, toid: 2003, count });
  for (const count of [-1000, 0, 1500, 4000]) expect((await rice(count)).name, String(count)).toBe('cproto.ErrorAck');
  expect((await rice(3000)).ack.items).toEqual({ 2003: 3 });
  expect((await rice(3000)).name).toBe('cproto.ErrorAck');
  expect((await account('Exchange', { fromid: 1002, toid: 1000, count: 100 })).ack.items).toEqual({ 1000: 1000 });

  const phone = '13912345678';
  const form = { phone, items: { 2003: 2 }, recv_name: '王小榕', addr: '杭州市西湖区文三路1号', remark: '' };
  const parcels: object[] = [{ phone: '139' }, { addr: '家' }, { recv_name: '' }, { items: { 2003: 9 } }, { items: { 2003: -1 } }, { items: { 1000: 1 } }, { items: {} }]; // prettier-ignore
  for (const fault of parcels) expect((await account('PhysOrdSubmit', { ...form, ...fault })).name, JSON.stringify(fault)).toBe('cproto.ErrorAck'); // prettier-ignore
  vi.spyOn(server.lobby, 'saved').mockRejectedValueOnce(new Error('disk full'));
  expect((await account('PhysOrdSubmit', form)).name).toBe('cproto.ErrorAck');
  expect((await account('PhysOrdSubmit', form)).name).toBe('cproto.PhysOrdSubmitAck');
  expect((await account('VirtOrdSubmit', { phone, items: { 2001: 1 }, remark: '' })).name).toBe('cproto.VirtOrdSubmitAck');
  expect(await owned()).toMatchObject({ 2003: 1, 2004: 2000, 2001: 0, 1002: 0 });
  const kept = log.join('\n') + JSON.stringify(player);
  for (const secret of [phone, form.recv_name, form.addr]) expect(kept).not.toContain(secret);
});
