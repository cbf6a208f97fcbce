import { PayChannel } from '../../src/services/def/PayDef';
import { priceOf } from './catalogue';
import type { Order } from '../lobby/Player';

const json = JSON.stringify;

/** What each store's cashier is opened with. The signatures are made up: only stand-ins of the cashiers take them. */
export function cashierParams({ id, product, channel }: Order, uid: string): string {
  switch (channel) {
    case PayChannel.WX_MINIGAME:
      return json({
        signData: json({ outTradeNo: id, productId: product, goodsPrice: priceOf(product) * 100 }),
        paySig: 'test',
        signature: 'test',
      });
    case PayChannel.WX_APP:
      return json({
        appId: 'test',
        partnerId: 'test',
        prepayId: id,
        package: 'Sign=WXPay',
        nonceStr: 'test',
        timeStamp: '0',
        sign: 'test',
      });
    case PayChannel.ALIPAY:
      return new URLSearchParams({ out_trade_no: id, subject: product, total_amount: String(priceOf(product)) }).toString();
    case PayChannel.APPLE:
      return json({ product_id: product, app_account_token: uid });
    default:
      return json({ product_id: product });
  }
}
