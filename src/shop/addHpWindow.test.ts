import { beforeEach, expect, it, vi } from 'vitest';
import { ActivityMgr } from '../activity/ActivityMgr';
import { ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { startClient } from '../../test/support/client';
import { sdkconst } from '../framework/sdkconst';
import { mount } from '../framework/ui/testing/mount';
import type { TipsData } from '../framework/ui/UIEnum';
import addHpWindow from './addHpWindow.prefab';
import { buyCoins } from './goods';

let client: ReturnType<typeof startClient>;
let now = Date.now();
beforeEach(() => {
  // so much later that nothing is on order any more
  client = startClient((now += 60_000));
});

it('offers the smallest pack that lets the player sit down, and sells it', () => {
  Object.assign(sdkconst.userinfo, { coin: 6000, sycee: 500 });
  const { parts, click, close } = mount(addHpWindow, { needed: 20_000 });
  expect(parts.pack.node.active).toBe(false);
  const sell = (shop_type: number, goods: object[]) => client.say('cproto.ShopAck', { shop_type, shop_info: JSON.stringify(goods) });
  sell(1, [{ ID: 201, Name: '120元宝', Price: 12, Icon: 'sycee_1' }]);
  sell(
    0,
    ['3,000', '7.5万', '1.4万'].map((coins, i) => ({ ID: 101 + i, Name: `${coins}金币`, Sycee: 30 * (i + 1), Icon: 'coin_1' })),
  );
  expect([parts.name.string, parts.icon.file]).toEqual(['1.4万金币', 'store_item_coin_1.png']);
  click('buyBtn');
  (client.opened.at(-1)!.data as { okBtnCallback(): void }).okBtnCallback();
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.PurchaseReq', fields: { shop_type: 0, id: 103 } });
  client.say('cproto.ItemsAck', { items: { 1000: 7000 } });
  expect([parts.needed.string, parts.coins.string]).toEqual(['20,000', '7,000']);
  click('goBtn');
  expect(client.opened.at(-1)).toMatchObject({ name: 'MallView.prefab', data: { shopType: 0 } });
  close();
});

it('says what a player still lacks after the largest pack, and then offers one that is enough', () => {
  Object.assign(sdkconst.userinfo, { coin: 300_000, sycee: 0 });
  const { parts, close } = mount(addHpWindow, { needed: 800_000 });
  const goods = ['390000', '145000'].map((coins, i) => ({ ID: 101 + i, Name: `${coins}金币`, Sycee: 3280, Icon: 'coin_1' }));
  client.say('cproto.ShopAck', { shop_type: 0, shop_info: JSON.stringify(goods) });
  const offered = () => [parts.name.string, parts.pitch.string];
  const first = offered();
  client.say('cproto.ItemsAck', { items: { 1000: 690_000 } });
  const second = offered();
  client.say('cproto.ShopAck', { shop_type: 0, shop_info: JSON.stringify([{ ...goods[0], Name: '新春礼包' }]) });
  expect([first, second, offered()]).toEqual([
    ['390000金币', '买后还差110,000金币'],
    ['145000金币', '补充后接着打'],
    // nobody knows
    ['新春礼包', ''],
  ]);
  close();
});

it('keeps nobody from buying more once he has enough', () => {
  Object.assign(sdkconst.userinfo, { coin: 0, sycee: 500 });
  const { view, click, close } = mount(addHpWindow, { needed: 1000 });
  vi.spyOn(view, 'hide').mockImplementation(close);
  const goods = { ID: 101, Name: '3000金币', Sycee: 30, Icon: 'coin_1' };
  client.say('cproto.ShopAck', { shop_type: 0, shop_info: JSON.stringify([goods]) });
  const agree = () => (client.opened.at(-1)!.data as TipsData).okBtnCallback!();
  click('buyBtn');
  agree();
  client.say('cproto.ItemsAck', { items: { 1000: 3000, 1001: 470 } });
  client.say('cproto.PurchaseAck', { goods: { 1000: 3000 } });
  buyCoins(goods, [], () => {});
  agree();
  expect(client.sent.filter(({ name }) => name === 'cproto.PurchaseReq')).toHaveLength(2);
});

it('leads to the packs for a bankrupt player while they are on sale', () => {
  client.say('cproto.PlayerInfoAck', { uid: '7' });
  const brief = { activity_id: ActivityId.BANKRUPT_GIFT, name: '', status: ActivityStatus.PARTIALLY_CLAIMED, end_ts: '' };
  client.say('cproto.ActsListAck', { acts: [brief] });
  const { click } = mount(addHpWindow, { needed: 20_000 });
  click('buyBtn');
  expect(client.opened.at(-1)).toMatchObject({ name: 'activity_bankrupt_gift.prefab', data: { needed: 20_000 } });
  ActivityMgr.getInstance().forgetPlayer();
});
