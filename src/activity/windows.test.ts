import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { Button, director, Label, type Node, type Prefab } from '../engine';
import { installSpriteLoading } from '../framework/asset/spriteLoading';
import { sdkconst } from '../framework/sdkconst';
import type { BaseView } from '../framework/ui/BaseView';
import { mount } from '../framework/ui/testing/mount';
import { AnyTypeUrlPrefix } from '../network/def/ApiMsgEnum';
import { ActivityId } from './def/ActivityDef';
import bankruptGift from './packs/activity_bankrupt_gift.prefab';
import oneYuanGift from './packs/activity_ice_break_view.prefab';
import specialGift from './packs/activity_special_giftpack.prefab';
import piggyBank from './piggybank/activity_piggy_bank.prefab';
import superMember from './vip/activity_super_member.prefab';
import vipConfig from './vip/vipConfigView.prefab';

let client: ReturnType<typeof startClient>;
const asked = (name: string) => client.sent.filter(sent => sent.name === `cproto.${name}`).map(({ fields }) => fields);

const open = (prefab: Prefab<BaseView>): Node => mount(prefab).node;
const press = (window: Node, path: string) => window.findChild(path)!.emit('click');
const read = (window: Node, label: string) => window.findChild(label)!.getComponent(Label)!.string;

beforeEach(() => {
  installSpriteLoading();
  client = startClient(1_800_000_000_000);
  client.say('cproto.PlayerInfoAck', { uid: '100482', items: { 1000: 5000, 1004: 320 } });
});
afterEach(() => {
  director.canvas.destroyAllChildren();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('gifts for a bankrupt player', () => {
  const packs = (...bought: boolean[]) => bought.map((purchased, i) => ({ id: i + 1, purchased, vals: { 1000: 100 } }));
  const tell = (ack: object) => client.say('cproto.ActPanelAck', { activity_id: ActivityId.BANKRUPT_GIFT, ack });
  const now = () => Math.floor(Date.now() / 1000);

  it.each<[string, () => object, string, boolean[]]>([
    [
      'seconds left',
      () => ({ active: true, packages: packs(false, true, false), remaining_seconds: 600 }),
      '00:10:00',
      [true, false, true],
    ],
    ['milliseconds left', () => ({ active: true, packages: packs(false), remaining_seconds: 600_000 }), '00:10:00', [true, false, false]],
    ['a start', () => ({ packages: packs(false), remaining_seconds: 0, trigger_time: now() - 3600 }), '01:00:00', [true, false, false]],
    ['a start long ago', () => ({ packages: packs(false), trigger_time: now() - 90_000 }), '已过期', [false, false, false]],
    ['no time at all', () => ({ packages: packs(false, true) }), '', [true, false, false]],
    ['nothing left to buy', () => ({ packages: packs(true, true, true), remaining_seconds: 5 }), '已售罄', [false, false, false]],
    ['no offer', () => ({ active: false, packages: packs(false) }), '活动未触发', [false, false, false]],
  ])('shows %s', (_, panel, text, canBuy) => {
    const window = open(bankruptGift);
    tell(panel());
    const buttons = ['pack1', 'pack2', 'pack3'].map(pack => window.findChild(pack)!.findChild('buyBtn')!.getComponent(Button)!);
    expect([read(window, 'left'), buttons.map(button => button.interactable)]).toEqual([text, canBuy]);
  });

  it('end with their time while the window is open', () => {
    const window = open(bankruptGift);
    tell({ active: true, packages: packs(false), remaining_seconds: 2 });
    vi.advanceTimersByTime(2500);
    director.tick(0.1);
    const button = window.findChild('pack1')!.findChild('buyBtn')!.getComponent(Button)!;
    expect([read(window, 'left'), button.interactable]).toEqual(['00:00:00', false]);
  });

  it('are paid for once, whoever else shows them, and what was bought is shown once', () => {
    const pay = vi.spyOn(sdkconst.paySystem, 'CreatePayOrderReq').mockImplementation(() => {});
    const [page, popup] = [open(bankruptGift), open(bankruptGift)];
    tell({ active: true, packages: packs(false, false), remaining_seconds: 600 });
    press(page.findChild('pack1')!, 'buyBtn');
    client.wait(1000);
    press(popup.findChild('pack2')!, 'buyBtn');
    expect(asked('ActRewardReq').map(({ req }) => (req as { package_id: number }).package_id)).toEqual([1, 2]);
    const demand = { server_type: 'pay', server_id: 'pay-1', session_id: 7, product_id: 'act_bankrupt_2_30', price: 30 };
    for (let answer = 0; answer < 2; answer++) {
      const ack = { '@type': `${AnyTypeUrlPrefix}cproto.NeedPayAck`, ...demand };
      client.say('cproto.ActRewardAck', { activity_id: ActivityId.BANKRUPT_GIFT, ack });
    }
    expect(pay.mock.calls).toEqual([[expect.objectContaining(demand)]]);

    client.say('cproto.PurchasePkgAck', { activity_id: ActivityId.BANKRUPT_GIFT, pkg_id: 2, items: { 1000: 80_000 } });
    const shown = client.opened.filter(({ name }) => name === 'CommonAwardTips.prefab');
    expect(shown.map(({ data }) => data)).toEqual([{ rewards: [{ dtId: 1000, cbMount: 80_000, rsId: 0 }] }]);
  });
});

it.each<[Prefab<BaseView>, ActivityId, object, string, string]>([
  [bankruptGift, ActivityId.BANKRUPT_GIFT, { packages: [{ id: 1, items: { 1000: 500, 2002: 1 } }] }, 'amount', '500金币 10元京东卡'],
  [specialGift, ActivityId.SPECIAL_GIFTPACK, { packages: [{ id: 1 }] }, 'amount', '10000金币'],
  [oneYuanGift, ActivityId.ICE_BREAKER, { vals: { 1000: 500 } }, 'count', 'x500'],
  [oneYuanGift, ActivityId.ICE_BREAKER, { items: { 1000: 500 } }, 'count', 'x500'],
])('sells no pack without telling what it holds (%#)', (prefab, activity_id, ack, label, contents) => {
  const window = open(prefab);
  client.say('cproto.ActPanelAck', { activity_id, ack });
  const pack = window.findChild('pack1') ?? window;
  expect(read(pack, label)).toBe(contents);
  press(pack, 'buyBtn');
  expect(asked('ActRewardReq')).toMatchObject([{ activity_id, req: { package_id: 1 } }]);
});

it('opens the piggy bank for money once it is full', () => {
  const window = open(piggyBank);
  const canOpen = (can_purchase: boolean) => {
    client.say('cproto.ActPanelAck', { activity_id: ActivityId.PIGGY_BANK, ack: { can_purchase, current_package: 2 } });
    return window.findChild('btn_open')!.getComponent(Button)!.interactable;
  };
  expect([false, true].map(canOpen)).toEqual([false, true]);
  press(window, 'btn_open');
  expect(asked('ActRewardReq')).toMatchObject([{ activity_id: ActivityId.PIGGY_BANK, req: { package_id: 2 } }]);
});

it('sells a membership only to who accepts the agreement', () => {
  const window = open(superMember);
  const types = [1, 2, 3].map(type => ({ type, price: type * 10, purchase_bonus: { 1000: type }, daily_reward: {} }));
  client.say('cproto.MemberInfoAck', { type: 0, types });
  press(window, 'toggleBj');
  expect(read(window, 'num')).toBe('2jb');
  press(window, 'btnBuy');
  expect(asked('BuyMemberReq')).toEqual([]);
  const { name, data } = client.opened.at(-1)!;
  expect(name).toBe('activity_super_member_privacy.prefab');
  (data as { onAgreeCallback(): void }).onAgreeCallback();
  press(window, 'btnBuy');
  expect(asked('BuyMemberReq')).toEqual([{ type: 2 }]);
  client.wait(5000);
  press(window, 'btnBuy');
  expect(asked('BuyMemberReq')).toEqual([{ type: 2 }, { type: 2 }]);

  client.say('cproto.BuyMemberAck', { type: 3, expire_time: 1_893_500_000, bonus: { 1000: 150_000 } });
  expect(client.opened.find(({ name }) => name === 'CommonAwardTips.prefab')!.data).toMatchObject({ rewards: [{ cbMount: 150_000 }] });
  client.say('cproto.MemberInfoAck', { type: 3, expire_time: 1_893_500_000, types });
  press(window, 'toggleDy');
  expect([read(window, 'memberStatus'), window.findChild('btnBuy')!.getComponent(Button)!.interactable]).toEqual(['当前会员：年卡', false]);
});

it('asks for the membership again after a new sign-in, since the answer may have been lost with the line', () => {
  open(superMember);
  client.say('cproto.PlayerInfoAck', { uid: '100482' });
  expect(asked('MemberInfoReq')).toHaveLength(2);
});

it('gives the reward of each VIP level that was reached, and marks where another one waits', () => {
  const window = open(vipConfig);
  const gifts = [60, 300, 1000].map((points, i) => ({ level: i + 1, vals: { 3001: 1, 1000: 500 }, condition: { 1004: points } }));
  const vip_levels = [null, ...gifts];
  client.say('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels }) });
  const state = () => ['btn_lq', 'btn_ylq', 'btn_wdd', 'leftDot', 'rightDot'].filter(name => window.findChild(name)!.active);
  expect([read(window, 'lblaward1'), read(window, 'lblaward2'), read(window, 'tip')]).toEqual([
    '金币x500',
    '夏日海滩3日',
    '再充值68元，即可升级到VIP3',
  ]);
  expect(state()).toEqual(['btn_lq', 'leftDot']);
  press(window, 'btn_lq');
  expect(asked('VipRewardReq')).toEqual([{ vip_level: 2 }]);
  client.say('cproto.ItemsAck', { items: { 1006: 2 } });
  client.say('cproto.VipRewardAck', { vip_level: 2, rewards: { 1000: 500 } });
  expect(client.opened.at(-1)!.name).toBe('CommonAwardTips.prefab');
  expect(state()).toEqual(['btn_ylq', 'leftDot']);
  press(window, 'rightarrow');
  press(window, 'leftarrow');
  expect(state()).toEqual(['btn_ylq', 'leftDot']);
  press(window, 'rightarrow');
  expect(state()).toEqual(['btn_wdd', 'leftDot']);
  client.say('cproto.VipConfigAck', { config: 'no levels' });
  expect(state()).toEqual(['btn_wdd', 'leftDot']);
  // the server may ask for more than this client knows of
  const higher = [0, 500, 1000].map((points, level) => ({ level, condition: { 1004: points } }));
  client.say('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels: higher }) });
  expect(read(window, 'tip')).toBe('再充值18元，即可升级到VIP1');
});
