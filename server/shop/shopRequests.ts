import { randomInt } from 'node:crypto';
import { PayChannel } from '../../src/services/def/PayDef';
import { ShopType } from '../../src/services/def/ShopDef';
import { EXCHANGE_RULES, phoneFault, type Receiver, receiverFault, type RedeemKind, redeemKindOf } from '../../src/shop/def/RedeemDef';
import { number, text } from '../lobby/fields';
import type { Handlers, PlayerCall } from '../lobby/Call';
import { Refusal, RefusalCode } from '../lobby/Refusal';
import type { Fields } from '../transport/Connection';
import { COIN_GOODS, coinPage, SYCEE_GOODS, syceePage } from './catalogue';
import { trade } from './trade';

const ruleOf = (from: number, to: number) => EXCHANGE_RULES.find(rule => rule.from === from && rule.to === to);

/** What a redeem form asks for: items of one kind, in whole numbers. */
function redeemedItems(fields: Fields, kind: RedeemKind): Record<string, number> {
  const items = Object.entries(fields.items ?? {}) as [string, unknown][];
  const isFine = ([id, count]: [string, unknown]) => redeemKindOf(Number(id)) === kind && Number.isInteger(count) && (count as number) > 0;
  if (items.length === 0 || !items.every(isFine)) throw new Refusal(RefusalCode.badRequest, '该物品不可兑换');
  return Object.fromEntries(items) as Record<string, number>;
}

/** Redeems for whom it may concern. Phone, name and address are only looked at: this server sends nothing, so it keeps and logs none. */
async function redeem({ lobby, player, fields, answer }: PlayerCall, kind: RedeemKind, receiver?: Receiver): Promise<void> {
  const fault = phoneFault(text(fields, 'phone')) || (receiver && receiverFault(receiver));
  if (fault) throw new Refusal(RefusalCode.badRequest, fault);
  await trade(lobby, player, redeemedItems(fields, kind));
  const id = randomInt(1, 2 ** 31);
  lobby.log('shop', `order ${id} of ${player.uid}: this server sends neither codes nor parcels`);
  answer(kind === 'card' ? 'cproto.VirtOrdSubmitAck' : 'cproto.PhysOrdSubmitAck', { id, st: 0 });
}

/** What a client buys, exchanges and redeems. */
export const shopRequests: Handlers<PlayerCall> = {
  'cproto.ShopReq': {
    service: 'account',
    handle({ fields, answer }) {
      const type = number(fields, 'shop_type');
      answer('cproto.ShopAck', { shop_type: type, shop_info: JSON.stringify(type === ShopType.Coin ? coinPage : syceePage) });
    },
  },
  'cproto.PurchaseReq': {
    service: 'account',
    async handle({ lobby, player, fields, answer }) {
      const id = number(fields, 'id');
      if (fields.shop_type === ShopType.Coin) {
        return answer('cproto.PurchaseAck', { shop_type: ShopType.Coin, goods: await lobby.shop.buyCoins(player, id) });
      }
      const coins = fields.to_coin === true ? COIN_GOODS.find(goods => goods.id === id) : undefined;
      const sycee = SYCEE_GOODS.find(goods => (coins ? goods.sycee === coins.sycee : goods.id === id));
      if (!sycee) throw new Refusal(RefusalCode.badRequest, '该商品已下架');
      answer('cproto.NeedPayAck', lobby.shop.needPay(sycee.product, coins?.id));
    },
  },
  'cproto.ExchangeReq': {
    service: 'account',
    async handle({ lobby, player, fields, answer }) {
      const count = number(fields, 'count');
      const rule = ruleOf(number(fields, 'fromid'), number(fields, 'toid'));
      const steps = rule ? count / rule.step : 0;
      if (!rule || !Number.isInteger(steps) || steps < 1) throw new Refusal(RefusalCode.badRequest, '兑换数量有误');
      if (rule.maxSteps && steps > rule.maxSteps) throw new Refusal(RefusalCode.badRequest, `一次最多可兑换${rule.maxSteps}份`);
      const items = { [rule.to]: steps * rule.gain };
      await trade(lobby, player, { [rule.from]: count }, items);
      answer('cproto.ExchangeAck', { items });
    },
  },
  'cproto.ExchangeRateReq': {
    service: 'account',
    handle({ fields, answer }) {
      const [fromid, toid] = [number(fields, 'fromid'), number(fields, 'toid')];
      const rule = ruleOf(fromid, toid);
      // how many items come for one
      answer('cproto.ExchangeRateAck', { fromid, toid, base: rule ? rule.gain / rule.step : 0, bonus: 0 });
    },
  },
  'cproto.VirtOrdSubmitReq': {
    service: 'account',
    handle: call => redeem(call, 'card'),
  },
  'cproto.PhysOrdSubmitReq': {
    service: 'account',
    handle: call => redeem(call, 'parcel', { name: text(call.fields, 'recv_name'), address: text(call.fields, 'addr') }),
  },

  'cproto.CreatePayOrderReq': {
    service: 'pay',
    async handle({ lobby, player, fields, answer }) {
      const { order, params } = await lobby.shop.createOrder(player, {
        product: text(fields, 'product_id'),
        price: number(fields, 'price'),
        channel: number(fields, 'pay_channel'),
        serverId: text(fields, 'server_id'),
      });
      answer('cproto.CreatePayOrderAck', { order_id: order.id, pay_params: params });
    },
  },
  'cproto.QueryOrderReq': {
    service: 'pay',
    async handle({ lobby, player, fields, answer }) {
      answer('cproto.QueryOrderAck', await lobby.shop.query(player, text(fields, 'order_id')));
    },
  },
  ...confirmation('Honor', PayChannel.HONOR, 'purchase_token'),
  ...confirmation('Huawei', PayChannel.HUAWEI, 'purchase_token'),
  ...confirmation('Apple', PayChannel.APPLE, 'signed_transaction'),
};

function confirmation(store: string, channel: PayChannel, receipt: string): Handlers<PlayerCall> {
  return {
    [`cproto.Confirm${store}PayReq`]: {
      service: 'pay',
      async handle({ lobby, fields, answer }: PlayerCall) {
        await lobby.shop.confirm(channel, text(fields, 'order_id'), text(fields, receipt));
        answer(`cproto.Confirm${store}PayAck`);
      },
    },
  };
}
