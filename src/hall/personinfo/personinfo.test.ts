import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { director, Label, Sprite } from '../../engine';
import { tap } from '../../engine/testing';
import { ChannelID } from '../../framework/ChannelID';
import { GameConfig } from '../../framework/GameConfig';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { host } from '../../host';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';
import { MahjongSoundDef } from '../../mahjong/model/def/MahjongSoundDef';
import { CustomerService } from '../../services/cs/CustomerService';
import { VIP_LEVEL_POINTS, VipDef } from '../../services/def/VipDef';
import settingsPrefab from '../../mahjong/table/settings/GameSettingView.prefab';
import { DecoMgr } from '../../shop/deco/DecoMgr';
import redeemPrefab from '../../shop/recvAddConfirmView.prefab';
import { Mgr } from '../Mgr';
import honourPrefab from './honourDetailView.prefab';
import nicknamePrefab from './modifyNicknameView.prefab';
import personPrefab from './PersonInfoView.prefab';
import vipPrefab from './vipDescDetailView.prefab';

const usualLevels = VIP_LEVEL_POINTS;
let client: ReturnType<typeof startClient>;

beforeEach(() => {
  host.storage.clear();
  VipDef.agreeOn(usualLevels);
  Object.assign(DecoMgr.Instance, new DecoMgr());
  client = startClient();
  client.wait(60_000);
  vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connected);
  client.say('cproto.LoginAck', { player_info: { uid: '7', nickname: '阿榕', avatar: '5', equipped: { 1: 1, 2: 1, 3: 1 } } });
});
afterEach(() => {
  director.canvas.destroyAllChildren();
  vi.restoreAllMocks();
});

const requests = (name: string) => client.sent.filter(request => request.name === `cproto.${name}`).map(({ fields }) => fields);

it('keeps every switch, and mends all but the accounts of this device', () => {
  host.storage.set('web_account_unique_id', 'guest');
  const person = mount(personPrefab, { tab: 'setting' }).node;
  const toggle = (name: string) => {
    const at = person.findChild(name)!.getComponent<{ isChecked: boolean }>('Toggle')!;
    at.isChecked = !at.isChecked;
    person.findChild(name)!.emit('toggle', at);
  };
  const state = () => [sdkconst.audioMgr.isMusicPause, sdkconst.audioMgr.isEffectPause, host.storage.get('mahjong_double_click')];
  MahjongSoundProxy.Instance.playBg(MahjongSoundDef.BG_LOBBY);
  const play = vi.spyOn(sdkconst.audioMgr, 'playMusic');
  for (const name of ['ToggerBGM', 'ToggerFX', 'ToggerDoubleClick']) toggle(name);
  expect(state()).toEqual([true, true, '0']);
  expect(play.mock.calls).toEqual([[MahjongSoundDef.BG_LOBBY]]);
  toggle('ToggerFX');
  expect(state()).toEqual([true, false, '0']);
  const again = mount(personPrefab, { tab: 'setting' }).node;
  const isOn = (name: string) => again.findChild(name)!.getComponent<{ isChecked: boolean }>('Toggle')!.isChecked;
  expect(['ToggerBGM', 'ToggerFX', 'ToggerDoubleClick'].map(isOn)).toEqual([false, true, false]);
  const openPanel = vi.spyOn(Mgr.debugMgr, 'clickToOpen').mockImplementation(() => {});
  person.findChild('TextVerArea')!.emit('click');
  expect(openPanel).toHaveBeenCalledOnce();
  person.findChild('BtnFix')!.emit('click');
  expect([...state(), host.storage.get('web_account_unique_id')]).toEqual([false, false, null, 'guest']);
});

it('wears what the player holds, and offers no more', () => {
  const person = mount(personPrefab, { tab: 'bag' }).node;
  person.findChild('bagTabs')!.emit('choose', 'paizhuo');
  expect([requests('BackpackReq').length, requests('DecoInfoReq')]).toEqual([1, [{ category: 2 }]]);
  const deco = (id: number, state: number) => ({ category: 2, id, state, sort: id });
  client.say('cproto.DecoInfoAck', { items: [deco(1, 2), deco(2, 1)] });
  const page = person.findChild('bagPages')!.getChildByName('paizhuo')!;
  const choose = (place: number) => page.findChild('content')!.children[place].findChild('checked')!.emit('click');
  const equip = page.findChild('equip')!;
  choose(1);
  expect(page.findChild('preview')!.findChild('time')!.getComponent(Label)!.string).toBe('有效期：永久');
  equip.emit('click');
  expect(requests('EquipDecoReq')).toEqual([{ deco_id: 2, category: 2 }]);
  client.say('cproto.EquipDecoAck', { equipped: { 1: 1, 2: 2, 3: 1 } });
  equip.emit('click');
  expect(requests('UnequipDecoReq')).toEqual([{ category: 2 }]);
  client.say('cproto.UnequipDecoAck', { equipped: { 1: 1, 3: 1 } });
  expect(page.findChild('content')!.children.map(cell => cell.findChild('mark')!.active)).toEqual([true, false, false, false]);
  choose(2);
  equip.emit('click');
  expect([requests('EquipDecoReq').length, client.opened.at(-1)!.name]).toEqual([1, 'vipConfigView.prefab']);
});

it('shows on the player’s page his number, what he owns and how far he has come', () => {
  const labels = mount(personPrefab).node.getComponentsInChildren(Label);
  client.say('cproto.ItemsAck', { items: { 1000: 128_400, 1001: 360, 1004: 3000, 1005: 5200 } });
  const shown = labels.filter(({ node }) => node.activeInHierarchy).map(({ string }) => string);
  expect(shown).toEqual(expect.arrayContaining(['UID:7', '128,400', '360', 'VIP4', '账号等级', '白银5星', '总经验值', '5200']));
});

it('leads from the player’s page to his name, his levels and what he can exchange', () => {
  const person = mount(personPrefab).node;
  const sync = vi.spyOn(sdkconst.sdkMgr.channel.getLogin()!, 'syncUserInfo').mockImplementation(() => {});
  person.findChild('wechatsync')!.emit('click');
  expect(sync).toHaveBeenCalledOnce();
  for (const button of ['btnModifyNickname', 'vipCard', 'honourCard', 'lzexchange']) person.findChild(button)!.emit('click');
  const windows = ['modifyNicknameView', 'vipDescDetailView', 'honourDetailView', 'dragonballexchange'];
  expect(client.opened.map(({ name }) => name)).toEqual(windows.map(name => `${name}.prefab`));
});

it('brings his name and picture up to date from his platform', () => {
  const sync = vi.spyOn(sdkconst.sdkMgr.channel.getLogin()!, 'syncUserInfo');
  mount(personPrefab).node.findChild('wechatsync')!.emit('click');
  expect(sync).toHaveBeenCalledOnce();
});

it('puts the player’s number on the clipboard', async () => {
  const copied = vi.spyOn(host, 'copyText');
  const person = mount(personPrefab, { tab: 'mine' }).node;
  person.findChild('BtnUIDCopy')!.emit('click');
  await copied.mock.results[0].value;
  expect(client.toasts).toEqual(['复制成功']);
  // those who help ask for it, too
  person.findChild('tabs')!.emit('choose', 'gm');
  person.findChild('copyId')!.emit('click');
  expect(copied.mock.calls).toEqual([['7'], ['7']]);
});

it('leads the player to those who help by the way of his app', () => {
  const openPage = vi.spyOn(CustomerService, 'open').mockImplementation(() => {});
  const askPlatform = vi.spyOn(sdkconst.sdkMgr.channel, 'openCustomerService').mockImplementation(() => {});
  const person = mount(personPrefab).node;
  person.findChild('tabs')!.emit('choose', 'gm');
  const asked = [ChannelID.Official, ChannelID.WeChat].map(channel => {
    GameConfig.channel_ = channel;
    person.findChild('BtnWeChat')!.emit('click');
    return [openPage.mock.calls.length, askPlatform.mock.calls.length];
  });
  GameConfig.channel_ = null;
  expect(asked).toEqual([[1, 0], [1, 1]]); // prettier-ignore
});

it.each([
  ['frame', 'frame', 'headbox_xiarihaitan.png', 'headbox_xiarihaitan.png'],
  ['paizhuo', 'picture', 'face_3_play_bg_table_m.png', 'face_3_play_bg_table_s.png'],
])('shows before it is worn how a %s looks', (tab, name, file, small) => {
  const person = mount(personPrefab, { tab: 'bag' }).node;
  person.findChild('bagTabs')!.emit('choose', tab);
  const page = person.findChild('bagPages')!.getChildByName(tab)!;
  const look = page.findChild('preview')!.findChild(name)!.getComponent(Sprite)!;
  const cell = page.findChild('content')!.children[1];
  cell.findChild('checked')!.emit('click');
  expect([look.node.activeInHierarchy, look.file, cell.findChild('img')!.getComponent(Sprite)!.file]).toEqual([true, file, small]);
  const [title, worn] = [cell, page.findChild('preview')!].map(place => place.findChild('title')!.getComponent(Label)!.string);
  expect(title).toBe(worn);
});

it('opens for each thing in the bag the window that makes use of it', () => {
  const person = mount(personPrefab, { tab: 'bag' }).node;
  const isEmpty = () => person.findChild('ware')!.findChild('empty')!.active;
  client.say('cproto.BackpackAck', { items: [] });
  expect(isEmpty()).toBe(true);
  sdkconst.userinfo.dragonball = 150;
  client.say('cproto.BackpackAck', { items: [{ item_id: 2004, amount: 1200 }, { item_id: 2003, amount: 2 }, { item_id: 1100, amount: 1 }] }); // prettier-ignore
  expect(isEmpty()).toBe(false);
  const cells = person.findChild('ware')!.findChild('content')!.children;
  expect(cells.map(cell => cell.findChild('TextCount')!.getComponent(Label)!.string)).toEqual(['x1200', 'x2', 'x1', 'x150']);
  expect(cells[1].findChild('ImgGoods')!.getComponent(Sprite)!.file).toBe('2003.png');
  expect(cells[1].findChild('TextName')!.getComponent(Label)!.string).toBe('1袋大米');
  for (const cell of cells) cell.findChild('BtnGoods')!.emit('click');
  expect(client.opened.map(({ name, data }) => [name, data])).toEqual([
    ['riceExchangeView.prefab', { count: 1200 }],
    ['recvAddConfirmView.prefab', { item_id: 2003, amount: 2, itemName: '1袋大米' }],
    ['toastView.prefab', { tips: '该物品暂不可使用' }],
    ['dragonballexchange.prefab', undefined],
  ]);
  const { length } = requests('BackpackReq');
  client.say('cproto.PhysOrdSubmitAck');
  expect(requests('BackpackReq')).toHaveLength(length + 1);
});

it('lets everybody go back to the first look, also where the server lists only what was won', () => {
  client.say('cproto.EquipDecoAck', { equipped: { 2: 2 } });
  const person = mount(personPrefab, { tab: 'bag' }).node;
  person.findChild('bagTabs')!.emit('choose', 'paizhuo');
  const atTable = mount(settingsPrefab);
  client.say('cproto.DecoInfoAck', { items: [{ category: 2, id: 2, state: 1 }] });
  const page = person.findChild('bagPages')!.getChildByName('paizhuo')!;
  page.findChild('content')!.children[1].findChild('checked')!.emit('click');
  page.findChild('equip')!.emit('click');
  atTable.parts.sets.node.getChildByName('1')!.emit('click');
  expect(requests('UnequipDecoReq')).toEqual([{ category: 2 }, { category: 2 }]);
});

it.each([
  ['taps twice', 0, 300],
  ['goes on tapping until a late answer has come', 900, 1900],
])('puts on a look for a player who %s, and takes it off for one who means that', (_who, late, again) => {
  const person = mount(personPrefab, { tab: 'bag' }).node;
  person.findChild('bagTabs')!.emit('choose', 'paizhuo');
  client.say('cproto.DecoInfoAck', { items: [{ category: 2, id: 2, state: 1 }] });
  const page = person.findChild('bagPages')!.getChildByName('paizhuo')!;
  page.findChild('content')!.children[0].findChild('checked')!.emit('click');
  const asked = () => client.sent.flatMap(({ name }) => /\w+quipDecoReq/.exec(name) ?? []);
  const tapAfter = (ms: number) => {
    director.tick(0);
    client.wait(ms);
    tap(page.findChild('equip')!);
    return asked();
  };
  tapAfter(1000);
  client.wait(late);
  client.say('cproto.EquipDecoAck', { equipped: { 2: 2 } });
  expect([tapAfter(again), tapAfter(1000)]).toEqual([['EquipDecoReq'], ['EquipDecoReq', 'UnequipDecoReq']]);
});

it('asks for a new name once, and keeps what was typed when it is refused', () => {
  const { parts, click } = mount(nicknamePrefab);
  expect(parts.nickname.string).toBe('阿榕');
  parts.nickname.string = '  雀圣 ';
  click('okBtn');
  expect(requests('UpdateAccountReq')).toEqual([{ nickname: '雀圣', avatar: '5' }]);
  expect(parts.okBtn.interactable).toBe(false);
  // not every server answers
  client.wait(5000);
  expect([parts.okBtn.interactable, client.toasts.length]).toEqual([true, 1]);
  click('okBtn');
  client.say('cproto.ErrorAck', { code: 1, message: '' });
  expect([parts.okBtn.interactable, parts.nickname.string]).toEqual([true, '  雀圣 ']);
  parts.nickname.string = '<b>';
  click('okBtn');
  expect(requests('UpdateAccountReq')).toHaveLength(2);
});

it('keeps the entries of an order that was refused or never answered, and sends it again only then', () => {
  const rice = { item_id: 2003, amount: 2, itemName: '1袋大米' };
  const { parts, click, run, node, view } = mount(redeemPrefab, rice);
  expect([parts.what.string, parts.againRow.active, parts.addressRow.active]).toEqual(['1袋大米 x2', false, true]);
  Object.assign(parts.phone, { string: '13912345678' });
  Object.assign(parts.receiver, { string: '王小榕' });
  click('okBtn');
  expect([requests('PhysOrdSubmitReq').length, client.toasts.length]).toEqual([0, 1]);
  Object.assign(parts.address, { string: '杭州市西湖区文三路1号' });
  click('okBtn');
  click('okBtn');
  expect(requests('PhysOrdSubmitReq')).toHaveLength(1);
  client.say('cproto.ErrorAck', { code: 1, message: '' });
  expect(parts.address.string).not.toBe('');
  click('okBtn');
  expect(requests('PhysOrdSubmitReq')).toHaveLength(2);
  // whether it has arrived is told by the bag, when nobody answers
  client.wait(5000);
  expect([requests('BackpackReq').length, client.toasts.length]).toEqual([1, 2]);
  click('okBtn');
  expect(requests('PhysOrdSubmitReq')).toHaveLength(3);
  client.wait(5000);
  view.show(rice);
  // late, but it has arrived: nothing is left to confirm, nor in the form that was opened again
  client.say('cproto.PhysOrdSubmitAck');
  run(0.2);
  expect([client.toasts.at(-1), Math.round(node.opacity)]).toEqual(['兑换成功，请留意查收', 0]);
});

it('leaves a form open that the player has begun for something else when an order is answered', () => {
  const form = mount(redeemPrefab, { item_id: 2003, amount: 2, itemName: '1袋大米' });
  client.say('cproto.VirtOrdSubmitAck');
  form.run(0.2);
  expect([client.toasts, form.node.opacity]).toEqual([['兑换成功，请留意查收'], 255]);
});

it('lets no order without an answer be sent again, nor leaves the player waiting for one', () => {
  const { parts, click } = mount(redeemPrefab, { item_id: 2001, amount: 1, itemName: '5元京东卡' });
  for (const field of [parts.phone, parts.phoneAgain]) field.string = '13912345678';
  click('okBtn');
  client.say('cproto.LoginAck', { player_info: { uid: '7', nickname: '阿榕', avatar: '5' } });
  click('okBtn');
  expect([requests('VirtOrdSubmitReq').length, client.toasts.length]).toEqual([1, 1]);

  const name = mount(nicknamePrefab);
  name.parts.nickname.string = '雀圣';
  name.click('okBtn');
  client.say('cproto.LoginAck', { player_info: { uid: '7', nickname: '雀圣', avatar: '5' } });
  expect(client.toasts.at(-1)).toBe('昵称修改成功');
});

it('opens the levels at the player’s own, and leads to any other', () => {
  sdkconst.userinfo.exp = 5200;
  const honour = mount(honourPrefab);
  honour.run(1);
  const marked = () => honour.parts.ranks.node.children.filter(rank => rank.getChildByName('mark')!.active).map(({ name }) => name);
  expect(marked()).toEqual(['silver']);
  honour.parts.ranks.node.getChildByName('mahjong_saint')!.emit('click');
  honour.run(1);
  expect(marked()).toEqual(['mahjong_saint']);

  sdkconst.userinfo.vip = 3000;
  const { parts, run } = mount(vipPrefab);
  run(1);
  const middle = parts.road.viewport.width / 2;
  expect(parts.levels.getChildByName('vip5')!.x - parts.road.getScrollOffset().x).toBeCloseTo(middle);
  const words = () => parts.levels.getChildByPath('vip5/gifts/words')?.getComponent<{ string: string }>('Label')!.string;
  expect(words()).toBeUndefined();
  client.say('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels: Array(11).fill({ level: 5, vals: { 1000: 50_000 } }) }) });
  expect(words()).toBe('金币x50000');
  // the server may have more levels than there are badges, and at other prices
  const vip_levels = Array.from({ length: 13 }, (_, level) => ({ level, condition: { 1004: level * 500 } }));
  client.say('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels }) });
  const price = (level: number) => parts.levels.getChildByPath(`vip${level}/price`)!.getComponent<{ string: string }>('Label')!.string;
  expect([price(1), price(12)]).toEqual(['充值额度 50元', '充值额度 600元']);
});
