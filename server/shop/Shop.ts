import { randomBytes } from 'node:crypto';
import { PayChannel, PayOrderStatus, type WxProductId } from '../../src/services/def/PayDef';
import { ShopType } from '../../src/services/def/ShopDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import type { Items } from '../activity/Activity';
import { isMemberProduct } from '../activity/membership';
import type { Send } from '../answers';
import type { Clock } from '../clock';
import type { Order, Player } from '../lobby/Player';
import { Refusal, RefusalCode } from '../lobby/Refusal';
import type { Log } from '../log';
import type { Records } from '../store/Database';
import type { Fields } from '../transport/Connection';
import { cashierParams } from './cashierParams';
import { COIN_GOODS, priceOf, productOf, SYCEE_GOODS } from './catalogue';
import type { PaymentStore } from './TestStore';
import { trade } from './trade';

/** What the shop needs of the lobby. */
export interface ShopLobby {
  readonly log: Log;
  readonly accounts: { all(): Iterable<Player>; changed(player: Player): void };
  find(uid: string): Player | undefined;
  isOnline(uid: string): boolean;
  send: Send;
  /** Saves the player. He hears nothing more until it is on disk. */
  save(player: Player): void;
  /** Resolves once these players and all that has changed before are on disk; rejects when that can't be. */
  saved(...players: Player[]): Promise<void>;
  readonly activities: {
    needPay(product: string): Fields;
    /** Whether the player may order a product now: an activity offers its own only at times, and not while one `isOrdered`. */
    sells(player: Player, product: string, isOrdered: boolean): boolean;
    /** Hands over what belongs to an activity or is a membership, and answers it; nothing for other products. */
    paid(player: Player, product: string): Items | undefined;
    /** Gives items and tells the new totals. */
    give(player: Player, items: Record<string, number>): void;
  };
}

interface OrderRequest {
  product: string;
  price: number;
  channel: number;
  /** As the demand for payment gave it. */
  serverId: string;
}

/** How long it takes until an order without a cashier counts as paid. */
const FREE_ORDER_DELAY = 2000;
const UNPAID_ORDER_LIFE = 2 * 3600_000;
/** Unpaid orders that are kept for each player. */
const MAX_UNPAID = 100;
const COIN_SERVER = /^shop-coins-(\d+)$/;

const isPaid = ({ paidAt }: Order) => paidAt !== undefined;
/** Waits for no cashier: it will count as paid. */
const isFree = (order: Order) => order.channel === PayChannel.UNKNOWN && !isPaid(order);
/** The uid that an order's id begins with. */
const ownerOf = (orderId: string) => orderId.split('-')[0]!;
const unknown = () => new Refusal(RefusalCode.payment, 'record not found');

/**
 * Sells for sycee and for money. What costs money is handed over when a store says that its order was paid. The order leaves its
 * player's record with the same save that brings the goods: a crash can't keep the one and lose the other, and nothing is given twice.
 */
export class Shop {
  private lobby!: ShopLobby;
  private isClosed = false;

  constructor(
    private readonly clock: Clock,
    private readonly store: PaymentStore,
    /** Kept for ever: a store may ask after any of them again. They are looked up on disk. */
    private readonly paidOrders: Pick<Records<Order>, 'get' | 'changed'>,
  ) {}

  attach(lobby: ShopLobby): void {
    this.lobby = lobby;
    // earlier versions left paid orders with their players
    for (const player of lobby.accounts.all()) this.putAwayPaid(player);
    this.store.onPaid(orderId => {
      const found = this.findOrder(orderId);
      if (found) this.handOver(found.player, found.order);
    });
    // what was ordered shortly before the server ended
    for (const player of lobby.accounts.all()) for (const order of player.orders ?? []) if (isFree(order)) this.countAsPaid(player, order);
  }

  close(): void {
    this.isClosed = true;
  }

  /** The demand for payment. With `coinGoods` the sycee is turned into these coins as soon as it is paid. */
  needPay(product: WxProductId, coinGoods = 0): Fields {
    return { ...this.lobby.activities.needPay(product), ...(coinGoods && { server_id: `shop-coins-${coinGoods}` }) };
  }

  /** Goods for sycee. Returns what the player gets. */
  async buyCoins(player: Player, goodsId: number): Promise<Record<string, number>> {
    const goods = COIN_GOODS.find(({ id }) => id === goodsId);
    if (!goods) throw new Refusal(RefusalCode.badRequest, '该商品已下架');
    if ((player.items[EnumItem.SYCEE] ?? 0) < goods.sycee) throw new Refusal(RefusalCode.payment, '元宝不足');
    const bought = { [EnumItem.COIN]: goods.coins };
    await trade(this.lobby, player, { [EnumItem.SYCEE]: goods.sycee }, bought);
    return bought;
  }

  /** The order and what its cashier needs. */
  async createOrder(player: Player, request: OrderRequest): Promise<{ order: Order; params: string }> {
    const product = productOf(request.product);
    if (!product || request.price !== product.productPrice) throw new Refusal(RefusalCode.payment, '商品信息已更新，请重新购买');
    if (PayChannel[request.channel] === undefined) throw new Refusal(RefusalCode.badRequest, '请求有误', 'pay_channel');
    const isOrdered = (player.orders ?? []).some(order => order.product === product.productId && isFree(order));
    if (!this.lobby.activities.sells(player, product.productId, isOrdered))
      throw new Refusal(RefusalCode.payment, '该礼包已售罄或尚未开放');
    const order: Order = {
      id: `${player.uid}-${randomBytes(9).toString('hex')}`,
      product: product.productId,
      channel: request.channel,
      coinGoods: coinGoodsFor(product.productId, request.serverId),
      createdAt: this.clock.now(),
    };
    player.orders = [...(player.orders ?? []), order].slice(-MAX_UNPAID);
    try {
      await this.lobby.saved(player);
    } catch (error) {
      player.orders = player.orders.filter(other => other !== order);
      throw error;
    }
    if (isFree(order)) this.countAsPaid(player, order);
    return { order, params: cashierParams(order, player.uid) };
  }

  /** A receipt that a store's cashier gave the client. Resolves when its goods are the player's for good, also when they had been. */
  async confirm(channel: PayChannel, orderId: string, receipt: string): Promise<void> {
    const purchase = this.store.find(receipt);
    if (!purchase) throw unknown();
    if (purchase.channel !== channel) throw new Refusal(RefusalCode.payment, 'pay channel mismatch');
    if (purchase.orderId !== orderId) throw new Refusal(RefusalCode.payment, 'order mismatch');
    // whoever brings it, the goods go to the player who ordered them
    const found = this.findOrder(orderId);
    if (found) this.handOver(found.player, found.order);
    else if (!(await this.paidOrders.get(orderId))) throw unknown();
    await this.lobby.saved();
  }

  async query(player: Player, orderId: string): Promise<Fields> {
    if (ownerOf(orderId) !== player.uid) throw unknown();
    const order = this.findOrder(orderId)?.order ?? (await this.paidOrders.get(orderId));
    if (!order) throw unknown();
    return {
      order_id: order.id,
      status: this.statusOf(order),
      create_time: Math.floor(order.createdAt / 1000),
      pay_time: Math.floor((order.paidAt ?? 0) / 1000),
      total_fee: priceOf(order.product),
    };
  }

  /** Tells a player who has signed in what has come without him. With the order's id a client that follows it needn't tell it again. */
  tellArrived(player: Player): void {
    const { arrived } = player;
    if (!arrived) return;
    delete player.arrived;
    this.lobby.save(player);
    for (const arrival of arrived) this.lobby.send(player.uid, 'cproto.GiftArriveAck', arrival);
  }

  /** An expired order that is paid all the same is handed over like any other. */
  private statusOf(order: Order): PayOrderStatus {
    if (isPaid(order)) return PayOrderStatus.Paid;
    return this.clock.now() - order.createdAt > UNPAID_ORDER_LIFE ? PayOrderStatus.Expired : PayOrderStatus.Pending;
  }

  private countAsPaid(player: Player, order: Order): void {
    this.clock.after(FREE_ORDER_DELAY, () => {
      if (this.isClosed) return;
      this.lobby.log('shop', `order ${order.id} (${order.product}) counts as paid: this server takes no money`);
      this.handOver(player, order);
    });
  }

  /** One that isn't paid yet. */
  private findOrder(id: string): { player: Player; order: Order } | undefined {
    const player = this.lobby.find(ownerOf(id));
    const order = player?.orders?.find(entry => entry.id === id);
    return player && order && { player, order };
  }

  private handOver(player: Player, order: Order): void {
    if (isPaid(order)) return;
    const items = this.lobby.activities.paid(player, order.product) ?? this.giveCurrency(player, order);
    const reason = isMemberProduct(order.product) ? '购买会员成功' : '您购买的商品已到账';
    if (!this.lobby.isOnline(player.uid)) (player.arrived ??= []).push({ order_id: order.id, reason, items });
    order.paidAt = this.clock.now();
    this.putAwayPaid(player);
  }

  private giveCurrency(player: Player, order: Order): Items {
    const coins = COIN_GOODS.find(({ id }) => id === order.coinGoods);
    const { sycee } = SYCEE_GOODS.find(({ product }) => product === order.product)!;
    const goods: Items = coins ? { [EnumItem.COIN]: coins.coins } : { [EnumItem.SYCEE]: sycee };
    this.lobby.activities.give(player, goods);
    this.lobby.send(player.uid, 'cproto.PurchaseAck', { shop_type: coins ? ShopType.Coin : ShopType.Sycee, goods });
    return goods;
  }

  private putAwayPaid(player: Player): void {
    const paid = player.orders?.filter(isPaid) ?? [];
    if (paid.length === 0) return;
    for (const order of paid) this.paidOrders.changed(order.id, order);
    player.orders = player.orders!.filter(order => !isPaid(order));
    this.lobby.accounts.changed(player);
  }
}

/** The coin goods that a demand for payment was made for, if the product holds just their price. */
function coinGoodsFor(product: WxProductId, serverId: string): number {
  const goods = COIN_GOODS.find(({ id }) => id === Number(COIN_SERVER.exec(serverId)?.[1]));
  if (!goods) return 0;
  const pays = SYCEE_GOODS.some(pack => pack.product === product && pack.sycee === goods.sycee);
  if (!pays) throw new Refusal(RefusalCode.payment, '商品信息已更新，请重新购买');
  return goods.id;
}
