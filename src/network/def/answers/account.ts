import { answer, flag, list, map, number, record, text } from './schema';

/** The player, as its own answer and inside every login answer. */
const playerInfo = answer({
  uid: text,
  nickname: text,
  /** An address, or the number of a built-in head picture. */
  avatar: text,
  /** item id to amount */
  items: map(number),
  /** decoration category to decoration id */
  equipped: map(number),
});

const backpackEntry = record({ item_id: number, amount: number, category: number, name: text, desc: text });
const decoItem = record({ id: number, category: number, is_default: flag, sort: number, state: number, expire_at: number });
const notice = answer({ id: number, text, image: text });
const memberType = record({ type: number, price: number, purchase_bonus: map(number), daily_reward: map(number) });

const login = answer({ player_info: playerInfo, entries: map(number), token: text, main_game_type: text });
const items = answer({ items: map(number) });
const order = answer({ id: number, st: number });
const equipped = answer({ equipped: map(number) });

/** Answers about accounts, shop, items, decorations, VIP, customer service and notices. */
export const accountAnswers = {
  'cproto.ErrorAck': answer({ code: number, message: text, detail: text }),

  'cproto.RegisterAck': answer({ player_info: playerInfo, award: map(number), entries: map(text), main_game_type: text, token: text }),
  'cproto.LoginAck': login,
  'cproto.OppoLoginAck': login,
  'cproto.HwLoginAck': login,
  'cproto.VivoLoginAck': login,
  'cproto.HonorLoginAck': login,
  'cproto.MiLoginAck': login,
  'cproto.WxLoginAck': answer({
    session_key: text,
    player_info: playerInfo,
    openid: text,
    unionid: text,
    is_register_user: flag,
    entries: map(number),
    main_game_type: text,
  }),
  'cproto.WxAppLoginAck': answer({
    player_info: playerInfo,
    openid: text,
    unionid: text,
    is_register_user: flag,
    entries: map(number),
    token: text,
    main_game_type: text,
  }),
  'cproto.AppleLoginAck': answer({
    player_info: playerInfo,
    sub: text,
    is_register_user: flag,
    main_game_type: text,
    entries: map(number),
    token: text,
  }),
  'cproto.AlipayLoginAck': answer({
    player_info: playerInfo,
    user_id: text,
    is_register_user: flag,
    main_game_type: text,
    entries: map(text),
    token: text,
  }),
  'cproto.PlayerInfoAck': playerInfo,

  /** `shop_info` is the JSON text of the goods. */
  'cproto.ShopAck': answer({ shop_type: number, shop_info: text }),
  'cproto.PurchaseAck': answer({ shop_type: number, goods: map(number) }),
  'cproto.ItemsAck': items,
  'cproto.ExchangeAck': items,
  'cproto.BackpackAck': answer({ items: list(backpackEntry) }),
  'cproto.VirtOrdSubmitAck': order,
  'cproto.PhysOrdSubmitAck': order,
  'cproto.ExchangeRateAck': answer({ fromid: number, toid: number, base: number, bonus: number }),

  'cproto.DecoInfoAck': answer({ items: list(decoItem) }),
  'cproto.EquipDecoAck': equipped,
  'cproto.UnequipDecoAck': equipped,

  'cproto.CsTokenAck': answer({
    identifier: text,
    identifier_hash: text,
    nickname: text,
    avatar: text,
    channel: text,
    email: text,
    h5_url: text,
  }),
  'cproto.LoginNoticeAck': answer({ notices: list(notice) }),
  'cproto.MemberInfoAck': answer({ type: number, expire_time: number, types: list(memberType) }),
  'cproto.BuyMemberAck': answer({ type: number, expire_time: number, bonus: map(number) }),
  /** `config` is the JSON text of the VIP levels. */
  'cproto.VipConfigAck': answer({ config: text }),
  'cproto.VipRewardAck': answer({ vip_level: number, rewards: map(number) }),
};
