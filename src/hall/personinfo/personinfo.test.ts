import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { director, instantiate, type Prefab } from '../../engine';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { host } from '../../host';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import redeemPrefab from '../../shop/recvAddConfirmView.prefab';
import nicknamePrefab from './modifyNicknameView.prefab';
import personPrefab from './PersonInfoView.prefab';

let client: ReturnType<typeof startClient>;

beforeEach(() => {
  installSpriteLoading();
  host.storage.clear();
  client = startClient();
  client.wait(60_000);
  vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connected);
  client.say('cproto.LoginAck', { player_info: { uid: '7', nickname: '阿榕', avatar: '5', equipped: { 1: 1, 2: 1, 3: 1 } } });
});
afterEach(() => director.canvas.destroyAllChildren());

function open(prefab: Prefab, data?: unknown) {
  const root = instantiate(prefab);
  const view = root.getComponent<BaseView>(BaseView)!;
  view.setData(data);
  director.canvas.addChild(root);
  const find = (name: string) => root.findChild(name)!;
  return { parts: view.parts as Record<string, any>, find, tap: (name: string) => find(name).emit('click') };
}
const requests = (name: string) => client.sent.filter(request => request.name === `cproto.${name}`).map(({ fields }) => fields);

it('keeps every switch, and mends all but the accounts of this device', () => {
  host.storage.set('web_account_unique_id', 'guest');
  const person = open(personPrefab, { tab: 'setting' });
  const toggle = (name: string) => {
    const at = person.find(name).getComponent<{ isChecked: boolean }>('Toggle')!;
    at.isChecked = !at.isChecked;
    person.find(name).emit('toggle', at);
  };
  const state = () => [sdkconst.audioMgr.isMusicPause, sdkconst.audioMgr.isEffectPause, host.storage.get('mahjong_double_click')];
  for (const name of ['ToggerBGM', 'ToggerFX', 'ToggerDoubleClick']) toggle(name);
  expect(state()).toEqual([true, true, '0']);
  toggle('ToggerFX');
  expect(state()).toEqual([true, false, '0']);
  person.tap('BtnFix');
  expect([...state(), host.storage.get('web_account_unique_id')]).toEqual([false, false, null, 'guest']);
});

it('wears what the player holds, once for a double tap, and offers no more', () => {
  const person = open(personPrefab, { tab: 'bag' });
  person.find('bagTabs').emit('choose', 'paizhuo');
  const deco = (id: number, state: number) => ({ category: 2, id, state, sort: id });
  client.say('cproto.DecoInfoAck', { items: [deco(1, 2), deco(2, 1)] });
  const page = person.find('bagPages').getChildByName('paizhuo')!;
  const choose = (place: number) => page.findChild('content')!.children[place].findChild('checked')!.emit('click');
  const equip = page.findChild('equip')!;
  choose(1);
  equip.emit('click');
  equip.emit('click');
  expect(requests('EquipDecoReq')).toEqual([{ deco_id: 2, category: 2 }]);
  client.say('cproto.EquipDecoAck', { equipped: { 1: 1, 2: 2, 3: 1 } });
  equip.emit('click');
  expect(requests('UnequipDecoReq')).toEqual([{ category: 2 }]);
  choose(2);
  equip.emit('click');
  expect([requests('EquipDecoReq').length, client.opened.at(-1)!.name]).toEqual([1, 'vipConfigView.prefab']);
});

it('asks for a new name once, and keeps what was typed when it is refused', () => {
  const { parts, tap } = open(nicknamePrefab);
  parts.nickname.string = '  雀圣 ';
  tap('okBtn');
  expect(requests('UpdateAccountReq')).toEqual([{ nickname: '雀圣', avatar: '5' }]);
  expect(parts.okBtn.interactable).toBe(false);
  client.say('cproto.ErrorAck', { code: 1, message: '' });
  expect([parts.okBtn.interactable, parts.nickname.string]).toEqual([true, '  雀圣 ']);
  parts.nickname.string = '<b>';
  tap('okBtn');
  expect(requests('UpdateAccountReq')).toHaveLength(1);
});

it('keeps the entries of an order that was refused, and sends it again only then', () => {
  const { parts, tap } = open(redeemPrefab, { item_id: 2003, amount: 2, itemName: '1袋大米' });
  Object.assign(parts.phone, { string: '13912345678' });
  Object.assign(parts.receiver, { string: '王小榕' });
  tap('okBtn');
  expect([requests('PhysOrdSubmitReq').length, client.toasts.length]).toEqual([0, 1]);
  Object.assign(parts.address, { string: '杭州市西湖区文三路1号' });
  tap('okBtn');
  tap('okBtn');
  expect(requests('PhysOrdSubmitReq')).toHaveLength(1);
  client.say('cproto.ErrorAck', { code: 1, message: '' });
  expect(parts.address.string).not.toBe('');
  tap('okBtn');
  expect(requests('PhysOrdSubmitReq')).toHaveLength(2);
});

it('lets no order without an answer be sent again, nor leaves the player waiting for one', () => {
  const { parts, tap } = open(redeemPrefab, { item_id: 2001, amount: 1, itemName: '5元京东卡' });
  for (const field of [parts.phone, parts.phoneAgain]) field.string = '13912345678';
  tap('okBtn');
  client.say('cproto.LoginAck', { player_info: { uid: '7', nickname: '阿榕', avatar: '5' } });
  tap('okBtn');
  expect([requests('VirtOrdSubmitReq').length, client.toasts.length]).toEqual([1, 1]);

  const name = open(nicknamePrefab);
  name.parts.nickname.string = '雀圣';
  name.tap('okBtn');
  client.say('cproto.LoginAck', { player_info: { uid: '7', nickname: '雀圣', avatar: '5' } });
  expect(client.toasts.at(-1)).toBe('昵称修改成功');
});
