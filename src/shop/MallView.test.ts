import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { director, Label, type Node, Sprite } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import { mount } from '../framework/ui/testing/mount';
import { ShopType } from '../services/def/ShopDef';
import dragonBalls from './dragonballexchange.prefab';
import prefab from './MallView.prefab';

let client: ReturnType<typeof startClient>;

beforeEach(() => {
  client = startClient();
  vi.spyOn(sdkconst.assetManager, 'load').mockImplementation(() => {});
});
afterEach(() => director.canvas.destroyAllChildren());

function openMall(shopType?: ShopType) {
  const { parts, view } = mount(prefab, { shopType });
  const { tabs, coin, sycee } = parts;
  return {
    openAgain: () => view.show(),
    page: () => tabs.chosen,
    choose: (tab: string) => tabs.node.emit('choose', tab),
    offers: (page: { node: Node } = coin) => page.node.findChild('content')!.children.map(cell => cell.findChild('BtnGoods')!),
    sycee,
    packs: () => sycee.node.findChild('content')!.children.map(cell => cell.findChild('textInfo')!.getComponent(Label)!.string),
  };
}

const { BANKRUPT_GIFT, SPECIAL_GIFTPACK } = ActivityId;
const { PARTIALLY_CLAIMED, FULLY_CLAIMED } = ActivityStatus;
const list = (acts: Partial<Record<ActivityId, ActivityStatus>>) =>
  client.say('cproto.ActsListAck', { acts: Object.entries(acts).map(([id, status]) => ({ activity_id: Number(id), status })) });

it('shows a gift that is on sale first, and then moves nobody whose page is still there', () => {
  const mall = openMall(ShopType.Sycee);
  expect(mall.page()).toBe('sycee');
  list({ [BANKRUPT_GIFT]: PARTIALLY_CLAIMED, [SPECIAL_GIFTPACK]: PARTIALLY_CLAIMED });
  expect(mall.page()).toBe('bankrupt');
  list({ [BANKRUPT_GIFT]: FULLY_CLAIMED, [SPECIAL_GIFTPACK]: PARTIALLY_CLAIMED });
  expect(mall.page()).toBe('specialgift');
  mall.choose('exchange');
  list({ [SPECIAL_GIFTPACK]: PARTIALLY_CLAIMED });
  expect(mall.page()).toBe('exchange');
  mall.choose('specialgift');
  list({});
  expect(mall.page()).toBe('sycee');
});

it('leaves a player on the page that he has chosen while a slow line kept the list', () => {
  const mall = openMall();
  mall.choose('exchange');
  list({ [SPECIAL_GIFTPACK]: PARTIALLY_CLAIMED });
  expect(mall.page()).toBe('exchange');
  // known by now
  mall.openAgain();
  expect(mall.page()).toBe('specialgift');
  list({});
});

it('sells for money just what was tapped, and memberships on a page of their own', () => {
  const mall = openMall(ShopType.Sycee);
  const goods = [3, 12, 30].map((Price, i) => ({
    ID: 201 + i,
    Name: `${Price * 10}元宝`,
    Price,
    Sycee: Price * 10,
    Icon: i < 2 ? `sycee_${i + 1}` : 'new',
  }));
  client.say('cproto.ShopAck', { shop_type: ShopType.Sycee, shop_info: JSON.stringify(goods) });
  const [, second, third] = mall.offers(mall.sycee);
  expect([second!.findChild('textCost')!.getComponent(Label)!.string, second!.findChild('imgCost')!.active]).toEqual(['12元', false]);
  const pictures = [second, third].map(offer => offer!.findChild('imgGoods')!.getComponent(Sprite)!.file);
  expect(pictures).toEqual(['store_item_sycee_2.png', 'store_item_sycee_3.png']);
  expect(mall.sycee.node.findChild('empty')!.active).toBe(false);
  client.wait(60_000);
  second!.emit('click');
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.PurchaseReq', fields: { shop_type: ShopType.Sycee, id: 202 } });
  client.say('cproto.ErrorAck', { code: 9, message: '商品已下架' });
  second!.emit('click');
  expect(client.sent.filter(({ name }) => name === 'cproto.PurchaseReq')).toHaveLength(2);
  mall.choose('supervip');
  expect(vi.mocked(sdkconst.assetManager.load).mock.lastCall![0]).toBe('activity_super_member.prefab');
});

it('exchanges what the player has', () => {
  sdkconst.userinfo.dragonball = 1200;
  const mall = openMall();
  mall.choose('exchange');
  client.say('cproto.BackpackAck', { items: [{ item_id: 2004, amount: 2500 }] });
  expect(['grains', 'balls'].map(name => director.canvas.findChild(name)!.getComponent(Label)!.string)).toEqual(['现有 2500', '现有 1200']);
  for (const button of ['grainBtn', 'ballBtn']) director.canvas.findChild(button)!.emit('click');
  const { parts, click } = mount(dragonBalls);
  expect(parts.held.string).toBe('现有龙珠 1200');
  click('ten');
  expect(client.opened.map(({ name, data }) => [name, data])).toEqual([
    ['riceExchangeView.prefab', { count: 2500 }],
    ['dragonballexchange.prefab', undefined],
    ['dragonballexchangedetail.prefab', { count: 1200, steps: 10 }],
  ]);
});

it('sells coins at the prices of the server, and leads to the sycee where it is short', () => {
  const mall = openMall();
  const answer = (shop_type: ShopType, goods: unknown) => client.say('cproto.ShopAck', { shop_type, shop_info: JSON.stringify(goods) });
  answer(ShopType.Sycee, []);
  answer(ShopType.Coin, [{ ID: 101, Name: '3000金币', Sycee: 30, Price: 0, Icon: 'coin_1' }]);
  answer(ShopType.Coin, { broken: true });
  expect(mall.offers().map(offer => offer.findChild('textCost')!.getComponent(Label)!.string)).toEqual(['30']);
  sdkconst.userinfo.sycee = 0;
  mall.offers()[0].emit('click');
  answer(ShopType.Sycee, [{ ID: 201, Name: '60元宝', Price: 6, Icon: 'sycee_1' }]);
  expect([mall.page(), mall.packs()]).toEqual(['sycee', ['60元宝']]);
  client.say('cproto.PurchaseAck', { goods: { 1000: 3000 } });
  expect(client.toasts.at(-1)).toBe('恭喜你获得3000金币');
});
