import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { director, Label } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import { mount } from '../framework/ui/testing/mount';
import { ShopType } from '../services/def/ShopDef';
import prefab from './MallView.prefab';

let client: ReturnType<typeof startClient>;

beforeEach(() => {
  client = startClient();
  vi.spyOn(sdkconst.assetManager, 'load').mockImplementation(() => {});
});
afterEach(() => director.canvas.destroyAllChildren());

function openMall(shopType?: ShopType) {
  const { tabs, coin } = mount(prefab, { shopType }).parts;
  return {
    page: () => tabs.chosen,
    choose: (tab: string) => tabs.node.emit('choose', tab),
    offers: () => coin.node.findChild('content')!.children.map(cell => cell.findChild('BtnGoods')!),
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

it('sells coins at the prices of the server, and leads to the sycee where it is short', () => {
  const mall = openMall();
  const answer = (shop_type: ShopType, goods: unknown) => client.say('cproto.ShopAck', { shop_type, shop_info: JSON.stringify(goods) });
  answer(ShopType.Sycee, []);
  answer(ShopType.Coin, [{ ID: 101, Name: '3000金币', Sycee: 30, Price: 0, Icon: 'coin_1' }]);
  answer(ShopType.Coin, { broken: true });
  expect(mall.offers().map(offer => offer.findChild('textCost')!.getComponent(Label)!.string)).toEqual(['30']);
  sdkconst.userinfo.sycee = 0;
  mall.offers()[0].emit('click');
  expect(mall.page()).toBe('sycee');
  client.say('cproto.PurchaseAck', { goods: { 1000: 3000 } });
  expect(client.toasts.at(-1)).toBe('恭喜你获得3000金币');
});
