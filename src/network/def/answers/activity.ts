import { answer, flag, freeObject, list, map, number, record, text } from './schema';

/** `end_ts`: seconds as decimal text */
const activity = record({ activity_id: number, name: text, status: number, end_ts: text });
/** `ack`: what the activity itself answers */
const inner = answer({ activity_id: number, ack: freeObject });
const bare = answer({});

/** Answers about activities and payment. */
export const activityAnswers = {
  'cproto.ActsListAck': answer({ red_dot: flag, acts: list(activity) }),
  'cproto.ActPanelAck': inner,
  'cproto.ActRewardAck': inner,
  'cproto.ActStatusAck': answer({ activity_id: number, status: number }),
  'cproto.NewbieWelfareArriveAck': answer({ items: map(number) }),
  /** What has come without being asked for, and why. `order_id`: it was bought, and paid while the player was away. */
  'cproto.GiftArriveAck': answer({ reason: text, items: map(number), order_id: text }),
  'cproto.ActPurchaseAck': answer({ package_id: number, items: map(number) }),
  'cproto.PurchasePkgAck': answer({ activity_id: number, pkg_id: number, items: map(number) }),
  'cproto.ActEventAck': bare,

  'cproto.NeedPayAck': answer({ server_type: text, server_id: text, session_id: number, product_id: text, price: number }),
  'cproto.CreatePayOrderAck': answer({ order_id: text, pay_params: text }),
  'cproto.QueryOrderAck': answer({ order_id: text, status: number, create_time: number, pay_time: number, total_fee: number }),
  'cproto.CancelOrderAck': bare,
  'cproto.ConfirmHonorPayAck': bare,
  'cproto.ConfirmHuaweiPayAck': bare,
  'cproto.ConfirmApplePayAck': bare,
};
