import { expect, it } from 'vitest';
import { ActivityMgr } from '../activity/ActivityMgr';
import { ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { startClient } from '../../test/support/client';
import { sdkconst } from '../framework/sdkconst';
import { mount } from '../framework/ui/testing/mount';
import addHpWindow from './addHpWindow.prefab';

it('offers the smallest pack that lets the player sit down, and sells it', () => {
  const client = startClient();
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

it('leads to the packs for a bankrupt player while they are on sale', () => {
  const client = startClient();
  client.say('cproto.PlayerInfoAck', { uid: '7' });
  const brief = { activity_id: ActivityId.BANKRUPT_GIFT, name: '', status: ActivityStatus.PARTIALLY_CLAIMED, end_ts: '' };
  client.say('cproto.ActsListAck', { acts: [brief] });
  const { click } = mount(addHpWindow, { needed: 20_000 });
  click('buyBtn');
  expect(client.opened.at(-1)!.name).toBe('activity_bankrupt_gift.prefab');
  ActivityMgr.getInstance().forgetPlayer();
});
