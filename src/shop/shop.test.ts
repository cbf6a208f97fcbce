import { beforeEach, describe, expect, it } from 'vitest';
import { startClient } from '../../test/support/client';
import { touch } from '../engine/testing';
import { sdkconst } from '../framework/sdkconst';
import { mount } from '../framework/ui/testing/mount';
import type { TipsData } from '../framework/ui/UIEnum';
import { MahjongEventDef } from '../mahjong/model/def/MahjongEventDef';
import { FaceMgr } from '../mahjong/table/FaceMgr';
import { DecoCategory, DecoState } from '../services/def/DecoDef';
import { EnumItem } from '../services/def/ItemDef';
import { bagEntries } from './bag';
import { DecoBridge } from './deco/DecoBridge';
import { DecoMgr } from './deco/DecoMgr';
import { DRAGONBALL_RULE, RICE_RULE } from './def/RedeemDef';
import dragonBalls from './dragonballexchangedetail.prefab';
import { buyCoins, buySycee, parseShopInfo, purchaseToast } from './goods';
import { ItemExchange } from './ItemExchange';
import { RedeemForm } from './RedeemForm';
import rice from './riceExchangeView.prefab';

let client: ReturnType<typeof startClient>;
/** Runs on from test to test, as the gate for double taps does. */
let now = Date.parse('2027-01-15T12:00:00+08:00');

beforeEach(() => {
  client = startClient((now += 120_000));
  client.wait(60_000);
});

const requests = (name: string) => client.sent.filter(request => request.name === `cproto.${name}`).map(({ fields }) => fields);
const entry = (item_id: number, amount: number) => ({ item_id, amount, category: 0, name: '', desc: '' });

describe('goods', () => {
  const coins = { ID: 102, Name: '12500金币', Sycee: 120, Icon: 'coin_2' };
  const smaller = { ID: 201, Name: '30元宝', Price: 3, Icon: 'sycee_1' };
  const pack = { ID: 202, Name: '120元宝', Price: 12, Icon: 'sycee_2' };
  const agree = () => {
    const { tips, okBtnCallback } = client.opened.at(-1)!.data as TipsData;
    okBtnCallback?.();
    okBtnCallback?.();
    return tips;
  };

  it.each([
    [120, [pack], '是否花费120元宝购买12500金币？', { shop_type: 0, id: 102, to_coin: false }],
    [119, [smaller, pack], '是否支付¥12购买120元宝？\n购买后元宝自动兑换为12500金币', { shop_type: 1, id: 102, to_coin: true }],
  ])('sells coins to who has %i sycee, once for a double tap', (sycee, packs, question, request) => {
    sdkconst.userinfo.sycee = sycee;
    buyCoins(coins, packs, () => {});
    expect([agree(), requests('PurchaseReq')]).toEqual([question, [request]]);
  });

  it('sells nothing twice over a line that brings no answer, for as long as that goes unnoticed', () => {
    sdkconst.userinfo.sycee = 240;
    for (const pause of [7500, 0]) {
      buyCoins(coins, [], () => {});
      agree();
      client.wait(pause);
    }
    expect(requests('PurchaseReq')).toHaveLength(1);
  });

  it('asks for no second yes while the first purchase is on its way', () => {
    sdkconst.userinfo.sycee = 240;
    buyCoins(coins, [], () => {});
    agree();
    client.wait(900);
    const answers = [() => {}, () => client.say('cproto.PurchaseAck', { goods: {} })];
    const opens = answers.map(answer => {
      answer();
      buyCoins(coins, [], () => {});
      return client.opened.at(-1)!.name;
    });
    expect(opens).toEqual(['toastView.prefab', 'tipWindow.prefab']);
  });

  it('leads to the sycee page where no pack has the price', () => {
    let isShown = false;
    buyCoins(coins, [], () => (isShown = true));
    expect([isShown, client.toasts.length, requests('PurchaseReq')]).toEqual([true, 1, []]);
    buySycee(pack);
    expect(requests('PurchaseReq')).toEqual([{ shop_type: 1, id: 202, to_coin: false }]);
  });

  it('makes one order of two taps, however long the server takes', () => {
    const buy = () => buySycee(pack);
    buy();
    client.wait(1700);
    buy();
    client.say('cproto.NeedPayAck', { product_id: 'sycee_2_12', price: 12 });
    client.wait(4000);
    buy();
    expect([requests('PurchaseReq').length, requests('CreatePayOrderReq').length]).toEqual([1, 1]);
    client.respond(client.sent.length, 'cproto.CreatePayOrderAck', { order_id: 'o1' });
    client.wait(500);
    buy();
    expect(requests('PurchaseReq')).toHaveLength(1);
    client.wait(2000);
    buy();
    expect(requests('PurchaseReq')).toHaveLength(2);
  });

  it('reads a catalogue, and nothing else', () => {
    expect([parseShopInfo('[]'), parseShopInfo('null'), parseShopInfo(''), parseShopInfo('{}')]).toEqual([[], [], null, null]);
    expect(parseShopInfo('[null,{"Bundle":7},{"ID":201}]')).toEqual([{ ID: 201 }]);
    expect(purchaseToast({ 1001: 5, 1000: 7 })).toBe('恭喜你获得7金币');
  });
});

describe('bag', () => {
  it('lists what is shown nowhere else, dragon balls last', () => {
    sdkconst.userinfo.dragonball = 3;
    const { COIN, BLESSING, RICE, VIP_MARK, RICE_GRAIN, DRAGONBALL } = EnumItem;
    const items = [entry(COIN, 5), entry(BLESSING, 4), entry(RICE, 2), entry(VIP_MARK, 1), entry(RICE_GRAIN, 0)];
    expect(bagEntries(items).map(({ item_id }) => item_id)).toEqual([BLESSING, RICE, DRAGONBALL]);
  });

  it.each([
    // grains, most bags, button for more at the most, and the reason to press it
    [999, 0, false, false],
    [3500, 3, false, false],
    [4000, 3, true, true],
  ])('with %i grains of rice offers %i bags', (grains, bags, canAdd, isAtLimit) => {
    const rice = new ItemExchange(RICE_RULE);
    rice.start(grains);
    expect(rice.current).toBe(Math.min(1, bags));
    rice.slide(1);
    expect([rice.current, rice.canAdd, rice.isAtLimit]).toEqual([bags, canAdd, isAtLimit]);
  });

  it('exchanges once for who taps again, says so, and goes on with what is left', () => {
    const rice = new ItemExchange(RICE_RULE);
    rice.start(5000);
    rice.choose(3);
    rice.exchange();
    rice.exchange();
    expect([requests('ExchangeReq'), client.toasts]).toEqual([[{ fromid: 2004, toid: 2003, count: 3000 }], ['正在处理，请稍候']]);
    rice.onExchanged();
    rice.exchange();
    expect([rice.count, rice.current, client.toasts.length]).toEqual([2000, 2, 1]);
    rice.onBackpack([entry(EnumItem.RICE_GRAIN, 500)]);
    expect([rice.count, rice.current, rice.canExchange]).toEqual([500, 0, false]);

    const balls = new ItemExchange(DRAGONBALL_RULE);
    balls.start(1050);
    balls.slide(1);
    expect([balls.cost, balls.gain]).toEqual([1000, 10_000]);
    balls.choose(1);
    client.wait(1000);
    const tapExchange = () => {
      touch('start', { x: 0, y: 0 });
      balls.exchange();
    };
    tapExchange();
    // the answer came between the two taps, and after another choice
    balls.slide(1);
    balls.onExchanged();
    expect(balls.count).toBe(950);
    balls.onBackpack([entry(EnumItem.DRAGONBALL, 950)]);
    client.wait(300);
    tapExchange();
    expect(requests('ExchangeReq')).toHaveLength(2);
  });

  it.each([
    ['rice', rice, { count: 5000, steps: 3 }, '兑换成功，请到背包里填写收货地址', '米粒 x2000', '1袋大米 x2', '/2000'],
    ['coins', dragonBalls, { count: 1250, steps: 10 }, '兑换成功', '龙珠 x200', '金币 x2000', '/250'],
  ])('tells of an exchange for %s, and offers another for what is left', (_goods, prefab, data, text, cost, gain, left) => {
    const { parts, click } = mount(prefab as typeof rice, data);
    const chosen = parts.cost.string;
    for (const button of ['sub', 'add'] as const) {
      click(button);
      expect(parts.cost.string === chosen).toBe(button === 'add');
    }
    click('btn_exchange');
    client.say('cproto.ExchangeAck', { items: {} });
    expect([client.toasts, parts.cost.string, parts.jbtext.string, parts.slider.progress]).toEqual([[text], cost, gain, 1]);
    expect(parts.lztext.string).toContain(`>${left}<`);
    parts.slider.progress = 0;
    parts.slider.node.emit('slide');
    expect(parts.cost.string).toMatch(/ x0$/);
  });

  it('goes on with dragon balls that the backpack leaves out', () => {
    const balls = new ItemExchange(DRAGONBALL_RULE);
    balls.start(1250);
    client.say('cproto.ItemsAck', { items: { 1002: 1150 } });
    balls.onExchanged();
    balls.onBackpack([entry(EnumItem.RICE_GRAIN, 3)]);
    expect(balls.count).toBe(1150);
  });

  it('looks what is left before it repeats an exchange whose answer was lost', () => {
    const rice = new ItemExchange(RICE_RULE);
    rice.start(5000);
    rice.choose(3);
    rice.exchange();
    client.wait(60_000);
    rice.exchange();
    rice.check();
    rice.exchange();
    rice.onBackpack([entry(EnumItem.RICE_GRAIN, 2000)]);
    client.wait(1000);
    // signed in anew just before
    rice.check();
    rice.exchange();
    rice.onBackpack([entry(EnumItem.RICE_GRAIN, 2000)]);
    rice.exchange();
    expect(requests('ExchangeReq').map(({ count }) => count)).toEqual([3000, 2000]);
  });

  it('sends an order form once, when phone and address are right', () => {
    const phone = '13912345678';
    const good = { phone, name: '王小榕', address: '杭州市西湖区文三路1号' };
    const parcel = new RedeemForm(EnumItem.RICE, 2);
    for (const fault of [{ phone: '12345' }, { name: ' ' }, { address: '12345678' }])
      expect(parcel.submit({ ...good, ...fault })).not.toBe('');
    expect([parcel.submit(good), parcel.submit(good)]).toEqual(['', '']);
    expect(requests('PhysOrdSubmitReq')).toEqual([{ phone, items: { 2003: 2 }, recv_name: '王小榕', addr: good.address, remark: '' }]);
    parcel.onRefused();
    parcel.submit(good);
    expect(requests('PhysOrdSubmitReq')).toHaveLength(2);

    const card = new RedeemForm(EnumItem.JD_CARD_5, 1);
    expect(card.submit({ phone, phoneAgain: '13912345679' })).toBe('两次输入的手机号不一致');
    card.submit({ phone, phoneAgain: phone });
    expect(requests('VirtOrdSubmitReq')).toEqual([{ phone, items: { 2001: 1 }, remark: '' }]);
  });
});

describe('decorations', () => {
  const { MJ_TABLE, MJ_TILE_BACK } = DecoCategory;
  const deco = (category: number, id: number, state = DecoState.UNLOCKED, sort = 0) => ({ category, id, state, sort });
  const held = () => DecoMgr.Instance.items.map(({ category, id, state }) => [category, id, state]);

  it('follows the answers category by category', () => {
    DecoMgr.Instance.forgetRequests();
    client.say('cproto.LoginAck', { player_info: { uid: '7', equipped: { 2: 3 } } });
    client.say('cproto.DecoInfoAck', {
      items: [deco(MJ_TABLE, 1, DecoState.EQUIPPED), deco(MJ_TABLE, 3), deco(MJ_TILE_BACK, 2, DecoState.LOCKED)],
    });
    expect(held()).toEqual([
      [2, 1, DecoState.UNLOCKED],
      [2, 3, DecoState.EQUIPPED],
      [3, 2, DecoState.LOCKED],
    ]);
    client.say('cproto.DecoInfoAck');
    expect(held()).toHaveLength(3);
    DecoBridge.request(MJ_TABLE);
    DecoBridge.request(MJ_TILE_BACK);
    client.say('cproto.DecoInfoAck', { items: [deco(MJ_TILE_BACK, 4)] });
    client.say('cproto.DecoInfoAck');
    // one more than was asked for
    client.say('cproto.DecoInfoAck');
    expect(held()).toEqual([[3, 4, DecoState.UNLOCKED]]);
    expect(DecoMgr.Instance.buildMergedItems(MJ_TILE_BACK).map(({ id, state }) => [id, state])).toEqual([[4, 1], [1, 0], [2, 0], [3, 0]]); // prettier-ignore
  });

  it('puts on at the table what the player wears, and nothing of others', () => {
    const pictures = () => [FaceMgr.Instance.composeSceneFace('play_bg_table.jpg'), FaceMgr.Instance.composeTileFace('tiles.plist')];
    client.say('cproto.LoginAck', { player_info: { uid: '7', equipped: { 2: 1, 3: 1 } } });
    expect(pictures()).toEqual(['face_1_play_bg_table.jpg', 'face_1_tiles.plist']);
    const redrawn = client.hear(MahjongEventDef.REFRESH_PLAYVIEW);
    client.say('cproto.EquipDecoAck', { equipped: { 2: 2, 3: 3 } });
    expect(pictures()).toEqual(['face_3_play_bg_table.jpg', 'face_6_tiles.plist']);
    const sit = (uid: string, equipped: Record<string, number>) =>
      sdkconst.msgCenter.notify('view:cproto.TablePlayerAck', { data: { ack: { uid, equipped } } } as never);
    sit('8', { 2: 4 });
    sit('7', {});
    expect(pictures()).toEqual(['face_3_play_bg_table.jpg', 'face_6_tiles.plist']);
    sit('7', { 2: 4, 3: 3 });
    expect(pictures()).toEqual(['face_4_play_bg_table.jpg', 'face_6_tiles.plist']);
    expect(sdkconst.userinfo.equipped).toEqual({ 2: 4, 3: 3 });
    expect(redrawn).toEqual([true, true]);
  });
});
