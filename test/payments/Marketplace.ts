import { vi } from 'vitest';
import { ManualClock } from '../../server/testing/ManualClock';
import type { Order, Player } from '../../server/lobby/Player';
import { Refusal } from '../../server/lobby/Refusal';
import { Shop, type ShopLobby } from '../../server/shop/Shop';
import { shopRequests } from '../../server/shop/shopRequests';
import { TestStore } from '../../server/shop/TestStore';
import type { CallbackObjects } from '../../src/channel/bridges';
import { ChannelID } from '../../src/framework/ChannelID';
import { GameConfig } from '../../src/framework/GameConfig';
import { sdkconst } from '../../src/framework/sdkconst';
import { HeadlessHost, host } from '../../src/host';
import { AnyTypeUrlPrefix, type MessageName } from '../../src/network/def/ApiMsgEnum';
import { EventId, WssState } from '../../src/network/def/EventDef';
import { networkNewMgr, NetworkState } from '../../src/network/NetworkNewManager';
import { handleServerResponse } from '../../src/network/normalise';
import { PayChannel, type WxProductId } from '../../src/services/def/PayDef';
import { startClient } from '../support/client';

type Fields = Record<string, unknown>;

const UID = '100001';
const newPlayer = (): Player => ({
  uid: UID,
  account: 'buyer',
  password: { salt: '', key: '' },
  tokens: [],
  nickname: '',
  avatar: '1',
  mainGame: '',
  items: {},
  equipped: {},
});

interface StoreKind {
  channel: ChannelID;
  os: 'android' | 'ios' | 'harmony';
  pays: PayChannel;
  /** How the cashier reports a purchase to the client. */
  report(receipt: string, orderId: string): Fields;
  paid(report: Fields): void;
  /** Stores that keep a purchase until the client finishes it. */
  restored?(reports: Fields[]): void;
}

const json = JSON.stringify;
/** Through these the stores' cashiers report. */
const bridges = globalThis as unknown as CallbackObjects;

export const STORES = {
  Honor: {
    channel: ChannelID.Honor,
    os: 'android',
    pays: PayChannel.HONOR,
    report: (receipt, orderId) => ({ orderId, purchaseToken: receipt }),
    paid: report => bridges.HonorSDKBridge.onPaySuccess(json(report)),
    restored: reports => bridges.HonorSDKBridge.onPayRestore(json(reports)),
  },
  Huawei: {
    channel: ChannelID.Huawei,
    os: 'harmony',
    pays: PayChannel.HUAWEI,
    report: (receipt, developerPayload) => ({ developerPayload, purchaseToken: receipt, purchaseOrderId: `store-${receipt}` }),
    paid: report => bridges.HuaweiSDKBridge.onPaySuccess(json(report)),
    restored: reports => bridges.HuaweiSDKBridge.onPayRestore(json(reports)),
  },
  Apple: {
    channel: ChannelID.Official,
    os: 'ios',
    pays: PayChannel.APPLE,
    report: (receipt, orderId) => ({ orderId, transactionId: receipt, jwsRepresentation: receipt }),
    paid: report => bridges.AppleIAPBridge.onPaySuccess(json(report)),
    restored: reports => bridges.AppleIAPBridge.onPayRestore(json(reports)),
  },
  ...Object.fromEntries(
    (
      [
        [
          'WeChat',
          ChannelID.Official,
          PayChannel.WX_APP,
          (report: Fields) => bridges.WeChatSDKBridge.onPayResult(json({ errCode: 0, ...report })),
        ],
        ['Oppo', ChannelID.Oppo, PayChannel.OPPO, (report: Fields) => bridges.OppoSDKBridge.onPaySuccess(json(report))],
        ['Vivo', ChannelID.Vivo, PayChannel.VIVO, (report: Fields) => bridges.VivoSDKBridge.onPaySuccess(json(report))],
      ] as const
    ).map(
      ([name, channel, pays, paid]) =>
        [
          name,
          {
            channel,
            os: 'android',
            pays,
            report: (_receipt, orderId) => ({ orderId }),
            paid,
          },
        ] satisfies [string, StoreKind],
    ),
  ),
} as Record<string, StoreKind>;

interface Answer {
  at: number;
  id: number;
  name: string;
  fields: Fields;
}

/** A client that buys at one store, the server's shop, and the line between them, which loses, delays and repeats as it is told. */
export class Marketplace {
  client = startClient();
  /** Purchases that the store still counts as unfinished. */
  readonly unfinished = new Map<string, Fields>();
  /** Product of each order that the player has paid for. */
  readonly paid = new Map<string, WxProductId>();
  readonly faults: string[] = [];
  /** ms that an answer takes */
  delay = () => 0;
  /** Whether a request or its answer gets lost, or is refused. */
  luck: () => 'good' | 'lost' | 'unanswered' | 'refused' = () => 'good';
  /** ms until a change is on disk */
  saving = () => 0;
  /** Answers come as pushes, which name no request. */
  pushes = false;
  /** Whether a push arrives a second time. */
  repeats = () => false;
  /** What the server would find after a crash. */
  disk = { player: newPlayer(), paidOrders: new Map<string, Order>() };

  private memory = structuredClone(this.disk);
  private readonly clock = new ManualClock();
  private readonly testStore = new TestStore();
  private shop!: Shop;
  private lobby!: ShopLobby;
  private isConnected = false;
  private nextId = 1;
  private readonly answers: Answer[] = [];
  private readonly cashiers: string[] = [];

  constructor(readonly store: StoreKind) {
    this.startServer();
    this.plug();
    this.connect();
  }

  /** The app is closed and started again. */
  restartClient(): void {
    this.disconnect();
    this.client = startClient();
    this.plug();
    this.connect();
  }

  /** What was not on disk is gone. */
  crashServer(): void {
    this.disconnect();
    this.memory = structuredClone(this.disk);
    this.startServer();
  }

  disconnect(): void {
    this.isConnected = false;
    this.answers.length = 0;
  }

  connect(): void {
    if (this.isConnected) return;
    this.isConnected = true;
    sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, { param: WssState.OPEN });
    this.client.say('cproto.LoginAck', { player_info: { uid: UID } });
  }

  demand(product: WxProductId): void {
    this.client.say('cproto.NeedPayAck', this.shop.needPay(product));
  }

  /** The player pays at a cashier that has opened. Whether the client hears of it is another matter. */
  payAtCashier(): void {
    const orderId = this.cashiers.shift();
    if (!orderId) return;
    const { player, paidOrders } = this.memory;
    const { product } = player.orders!.find(({ id }) => id === orderId) ?? paidOrders.get(orderId)!;
    const receipt = this.testStore.pay(this.store.pays, orderId);
    this.paid.set(orderId, product);
    const report = this.store.report(receipt, orderId);
    if (this.store.restored) this.unfinished.set(receipt, report);
    this.lastReport = report;
  }

  lastReport: Fields | null = null;

  reportPurchase(): void {
    if (this.lastReport) this.store.paid(this.lastReport);
  }

  restore(): void {
    this.store.restored?.([...this.unfinished.values()]);
  }

  async wait(ms: number): Promise<void> {
    for (let left = ms; left > 0; left -= 200) {
      this.clock.advance(Math.min(200, left));
      this.deliver();
      this.client.wait(Math.min(200, left));
      // what the server does meanwhile
      await new Promise(setImmediate);
    }
    this.deliver();
  }

  /** Sycee that the player would own after a crash. */
  get sycee(): number {
    return this.disk.player.items[1001] ?? 0;
  }

  private startServer(): void {
    const { memory } = this;
    const { player, paidOrders } = memory;
    const save = async () => {
      await new Promise<void>(resolve => this.clock.after(this.saving(), resolve));
      if (memory === this.memory) this.disk = structuredClone(memory);
    };
    this.shop = new Shop(this.clock, this.testStore, {
      changed: (id, order) => void paidOrders.set(id, order),
      get: id => save().then(() => paidOrders.get(id)),
    });
    this.lobby = {
      log: () => {},
      accounts: { all: () => [player], changed: () => {} },
      find: uid => (uid === UID ? player : undefined),
      isOnline: () => this.isConnected,
      send: (_uid, name, fields) => this.answer(0, name, fields),
      save: () => void save(),
      saved: save,
      activities: {
        needPay: product => ({ server_id: 'pay-1', product_id: product, price: Number(product.split('_').at(-1)) }),
        sells: () => true,
        paid: () => undefined,
        give(_player, items) {
          for (const [id, count] of Object.entries(items)) player.items[id] = (player.items[id] ?? 0) + count;
          void save();
        },
      },
    };
    this.shop.attach(this.lobby);
  }

  private plug(): void {
    // the player always takes the first of two ways
    sdkconst.paySystem.payMethodSelector = { show: onChosen => onChosen('wechat') };
    GameConfig.channel_ = this.store.channel;
    const device = host as HeadlessHost;
    device.native = { os: this.store.os, call: (_class, method, _signature, ...args) => this.called(method, String(args[0] ?? '')) };
    device.harmony = { postMessage: (name, text) => this.called(name, text) };
    vi.spyOn(networkNewMgr, 'getState').mockImplementation(() => (this.isConnected ? NetworkState.Connected : NetworkState.Disconnected));
    vi.spyOn(networkNewMgr, 'sendAsyncMessage').mockImplementation((_route, body) => {
      if (!this.isConnected) return 0;
      const { '@type': type, ...fields } = (body as { req: Fields }).req;
      void this.serve(this.nextId, String(type).slice(AnyTypeUrlPrefix.length), fields);
      return this.nextId++;
    });
  }

  /** What the client wants of the store. */
  private called(method: string, text: string): undefined {
    if (method === 'pay' || method === 'pay:' || method === 'huaweiPay') this.cashiers.push(String(JSON.parse(text).orderId));
    if (method === 'consume' || method === 'finish:') this.finish(text);
    if (method === 'huaweiPayFinish') this.finish(String(JSON.parse(text).purchaseToken));
    if (method.startsWith('restore') || method === 'huaweiPayRestore') queueMicrotask(() => this.restore());
  }

  private finish(receipt: string): void {
    const { orderId, developerPayload } = this.unfinished.get(receipt) ?? {};
    const id = orderId ?? developerPayload;
    if (id && !this.disk.paidOrders.has(String(id))) this.faults.push(`${receipt} was finished before its goods were safe`);
    this.unfinished.delete(receipt);
  }

  private async serve(id: number, name: string, fields: Fields): Promise<void> {
    const handler = shopRequests[name as MessageName];
    if (!handler) return;
    const { memory, lobby } = this;
    const luck = this.luck();
    if (luck === 'lost') return;
    let answer: [string, Fields] = ['cproto.ErrorAck', { code: 9006, message: '服务器开小差了' }];
    try {
      const call = {
        lobby: { ...lobby, shop: this.shop },
        player: memory.player,
        fields,
        answer: (ack: string, values: Fields = {}) => (answer = [ack, values]),
      };
      if (luck !== 'refused') await handler.handle(call as never);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      answer = ['cproto.ErrorAck', { code: error.code, message: error.message }];
    }
    if (luck !== 'unanswered' && memory === this.memory) this.answer(id, ...answer);
  }

  private answer(id: number, name: string, fields: Fields): void {
    if (!this.isConnected) return;
    const send = () => this.answers.push({ at: Date.now() + this.delay(), id: this.pushes ? 0 : id, name, fields });
    send();
    if (this.pushes && this.repeats()) send();
  }

  private deliver(): void {
    const due = this.answers.filter(({ at }) => at <= Date.now());
    for (const answer of due) {
      const at = this.answers.indexOf(answer);
      if (at < 0) continue;
      this.answers.splice(at, 1);
      const { id, name, fields } = answer;
      const ack = handleServerResponse(name, { '@type': AnyTypeUrlPrefix + name, ...fields });
      sdkconst.msgCenter.notify(name, { err: false, type: 2, id, route: '', data: { ack }, msgType: name });
    }
  }
}
