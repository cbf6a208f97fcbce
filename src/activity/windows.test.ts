import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { Button, director, Label, type Node, type Prefab, ProgressBar, RichText, Sprite } from '../engine';
import { installSpriteLoading } from '../framework/asset/spriteLoading';
import { sdkconst } from '../framework/sdkconst';
import type { BaseView } from '../framework/ui/BaseView';
import { mount } from '../framework/ui/testing/mount';
import { type HeadlessHost, host } from '../host';
import { AnyTypeUrlPrefix } from '../network/def/ApiMsgEnum';
import activityCentre from './centre/activityview.prefab';
import welfareCentre from './centre/welfareview.prefab';
import dailyTasks from './daily/activity_dailytask_view.prefab';
import luckyWheel from './daily/activity_lucky_wheel.prefab';
import luckySign from './daily/welfare_lucky_sign.prefab';
import sevenDaySign from './daily/welfare_seven_day_sign.prefab';
import { ActivityId, ActivityStatus } from './def/ActivityDef';
import bankruptGift from './packs/activity_bankrupt_gift.prefab';
import oneYuanGift from './packs/activity_ice_break_view.prefab';
import specialGift from './packs/activity_special_giftpack.prefab';
import piggyBank from './piggybank/activity_piggy_bank.prefab';
import inviteGift from './sharing/activity_invite_gift.prefab';
import redPacket from './sharing/welfare_red_pocket.prefab';
import redPacketGuide from './sharing/welfare_red_pocket_guide.prefab';
import superMember from './vip/activity_super_member.prefab';
import memberAgreement, { type SuperMemberPrivacyOpenData } from './vip/activity_super_member_privacy.prefab';
import vipConfig from './vip/vipConfigView.prefab';
import newUserLogin from './welcome/activity_new_user_login.prefab';
import newUserGift from './welcome/newUserGiftView.prefab';
import newUserWelfare from './welcome/newUserWelfareView.prefab';

let client: ReturnType<typeof startClient>;
const asked = (name: string) => client.sent.filter(sent => sent.name === `cproto.${name}`).map(({ fields }) => fields);

const open = (prefab: Prefab<BaseView>): Node => mount(prefab).node;
const press = (window: Node, path: string) => window.findChild(path)!.emit('click');
const read = (window: Node, label: string) => window.findChild(label)!.getComponent(Label)!.string;

/** All that stands in a window: words, pictures, and how full its bars are. */
const seen = (window: Node): string[] => {
  const isSeen = ({ node }: { node: Node }) => node.activeInHierarchy;
  return [
    ...[...window.getComponentsInChildren(Label), ...window.getComponentsInChildren(RichText)].filter(isSeen).map(({ string }) => string),
    ...window
      .getComponentsInChildren(Sprite)
      .filter(isSeen)
      .map(({ file }) => file),
    ...window
      .getComponentsInChildren(ProgressBar)
      .filter(isSeen)
      .map(bar => `${Math.round(bar.progress * 100)}%`),
  ];
};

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

  it('lie over the result of the hand that was lost, and say which of them are too small to go on there', () => {
    const atTable = { fromBankruptFlow: true, bankruptPopupScene: 'game', needed: 150_000 } as const;
    const [popup, page] = [atTable, undefined].map(data => mount(bankruptGift, data));
    expect(popup!.view.layerIndex).toBeGreaterThan(page!.view.layerIndex);
    const packages = [20_000, 80_000, 360_000].map((coins, i) => ({ id: i + 1, vals: { 1000: coins } }));
    tell({ active: true, packages, remaining_seconds: 600 });
    const { cheer, pack1, pack2, pack3 } = popup!.parts;
    expect([cheer.string, ...[pack1, pack2, pack3].map(({ node }) => read(node, 'lacking'))]).toEqual([
      '这一桌需要150,000金币',
      '买后还差125,000金币',
      '买后还差65,000金币',
      '',
    ]);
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

    client.sent.length = 0;
    client.say('cproto.PurchasePkgAck', { activity_id: ActivityId.BANKRUPT_GIFT, pkg_id: 2, items: { 1000: 80_000 } });
    expect(asked('ActPanelReq')).not.toEqual([]);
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

const task = (name: string) => ({ tasks: [{ task_id: 1, name, progress: 1, target: 4, rewards: { 1000: 88 } }] });
const packages = [1, 2, 3].map(id => ({ id, purchased: id === 2 }));
const newbieTask = { day: 1, task_id: 2, goal: 4, progress: 1, granted: false, rewards: { 1000: 300 }, points: 40 };
const milestones = [{ rewards: { 1001: 900 } }];
const wheel = [{ items: { 1000: 88 } }, { items: { 1001: 30 } }];
const prizes = { wheel, goal: 8, cur_count: 3, prize_records: [{ nickname: '榕', items: { 1000: 88 } }] };

it.each<[string, Prefab<BaseView>, ActivityId, object, string[]]>([
  ['rescue packs', bankruptGift, ActivityId.BANKRUPT_GIFT, { packages }, ['6元', '已购买', '128元', 'store_item_coin_2.png']],
  ['special packs', specialGift, ActivityId.SPECIAL_GIFTPACK, { packages }, ['6元', '已购买', '98元', '原价40元']],
  ['the gift for one yuan', oneYuanGift, ActivityId.ICE_BREAKER, { packages }, ['1元购买']],
  ['a piggy bank', piggyBank, ActivityId.PIGGY_BANK, { target: 900, progress: 180, current_package: 2 }, ['900j', '存满900即可开启, 现在已存180金币', '20%', 'piggy_bank_btn_text_18ykq_n.png']],
  ['a guest', inviteGift, ActivityId.INVITE_GIFT, { rewards: { 1000: 70 }, friends: [{ uid: '9', nickname: '喜', avatar: '1', received: true }] }, ['每邀请1位新朋友，得70金币', '喜', '已领取']],
  ['the wheel', luckyWheel, ActivityId.LUCKY_WHEEL, prizes, ['完成8局对局获得1次抽奖机会', '(3/8)', '<color=#35270B>榕</color>抽中<color=#8B313C>88金币</color>\n', '30元宝', 'lucky_wheel_1001.png']],
  ['draws', luckySign, ActivityId.LUCKY_SIGN, { left_count: 2, next_action: 'free' }, ['免费抽签', '今日还可以抽签']],
  ['a week', sevenDaySign, ActivityId.WEEKLY_CHECKIN, { today_weekday: 4, days: [], signed_days: 2, milestone_mask: 15 }, ['2', '已领取', 'seven_day_sign_icon_2day_n.png', 'check_on.png', '100%']],
  ['tasks', dailyTasks, ActivityId.DAILY_TASK, task('打完1局'), ['打完1局', '1/4', '25%', '1000.png', 'x88']],
  ['a task without what is 0', dailyTasks, ActivityId.DAILY_TASK, { tasks: [{ task_id: 9, name: '新任务' }] }, ['新任务', '0/0']],
  ['a task for an item that is new here', dailyTasks, ActivityId.DAILY_TASK, { tasks: [{ task_id: 9, name: '新任务', rewards: { 987: 2 } }] }, ['1006.png', 'x2']],
  ['a winner without a name', luckyWheel, ActivityId.LUCKY_WHEEL, { ...prizes, prize_records: [{ nickname: null, items: { 1000: 88 } }] }, ['<color=#35270B></color>抽中<color=#8B313C>88金币</color>\n']],
  ['a prize that is new here', luckyWheel, ActivityId.LUCKY_WHEEL, { ...prizes, wheel: [{ items: { 987: 2 } }] }, ['lucky_wheel_1006.png']],
  ['a new player for whom there is nothing', newUserWelfare, ActivityId.NEWBIE_BONUS, { day: 1, points: null, expire_at: 9e9, tasks: [{ ...newbieTask, goal: null }], milestones: null }, ['0', '0%', '1/0']],
  ['a gift', newUserGift, ActivityId.NEW_USER_GIFT, { rewards: { 1000: 700 }, deco_days: 3 }, ['x700', '牌桌3天', '头像框3天', '牌背3天']],
  ['a gift of the day', newUserLogin, ActivityId.NEW_USER_LOGIN, { day: 3, rewards: { 1000: 500 } }, ['新手第3天，今天的礼物是', '500金币']],
  ['a new player', newUserWelfare, ActivityId.NEWBIE_BONUS, { day: 1, points: 450, expire_at: 9e9, tasks: [newbieTask], milestones }, ['450', '45%', '完成任意麻将玩法对局3局', '1/4', '25%', 'x300', 'x40', 'x900', '1000.png', '1001.png']],
])('shows what the server tells of %s', (_what, prefab, activity_id, ack, expected) => {
  const window = open(prefab);
  client.say('cproto.ActPanelAck', { activity_id, ack });
  expect(seen(window)).toEqual(expect.arrayContaining(expected));
}); // prettier-ignore

it.each<[string, Prefab<BaseView>, ActivityId, object, string, string]>([
  ['to a game for a task', dailyTasks, ActivityId.DAILY_TASK, task('打完3局'), 'btn_qwc', 'matchview'],
  ['to sharing for another', dailyTasks, ActivityId.DAILY_TASK, task('分享游戏'), 'btn_qwc', 'welfare_red_pocket'],
  ['to a game for a mission', newUserWelfare, ActivityId.NEWBIE_BONUS, { day: 1, expire_at: 9e9, tasks: [newbieTask] }, 'btnqwc', 'matchview'],
  ['to his own packet', redPacket, ActivityId.SHARE_RED_PACKET, { status: 1 }, 'btn_get', 'welfare_red_pocket_guide'],
  ['to how the wheel works', luckyWheel, ActivityId.LUCKY_WHEEL, {}, 'btn_tips', 'luckyWheelTipsView'],
  ['to how the piggy bank works', piggyBank, ActivityId.PIGGY_BANK, {}, 'question', 'piggyBankExplainView'],
  ['to the shop for a higher level', vipConfig, ActivityId.SUPER_MEMBER, {}, 'btn_charge', 'MallView'],
])('leads the player %s', (_way, prefab, activity_id, ack, button, file) => {
  const window = open(prefab);
  client.say('cproto.ActPanelAck', { activity_id, ack });
  const place = window.findChild('task1') ?? window;
  expect(place.findChild(button)!.getComponent(Button)!.interactable).toBe(true);
  press(place, button);
  expect(client.opened.at(-1)!.name).toBe(`${file}.prefab`);
}); // prettier-ignore

it.each<[string, Prefab<BaseView>, ActivityId, object, string, RegExp]>([
  ['an invitation', inviteGift, ActivityId.INVITE_GIFT, { friends: [] }, 'btn_invite', /&invite_code=100482&/],
  ['his packet', redPacket, ActivityId.SHARE_RED_PACKET, { status: 0 }, 'btn_share', /&send_id=100482&share_time=\d+&/],
])('sends %s in the name of the player', (_what, prefab, activity_id, ack, button, query) => {
  const window = open(prefab);
  client.say('cproto.ActPanelAck', { activity_id, ack });
  press(window, button);
  expect((host as HeadlessHost).shared.at(-1)!.query).toMatch(query);
});

it.each<[string, Prefab<BaseView>, ActivityId, object, string, object]>([
  ['InviteRewardReq', inviteGift, ActivityId.INVITE_GIFT, { friends: [{ uid: '9', nickname: '喜', avatar: '1' }] }, 'btn_get', {}],
  ['NewUserGiftReq', newUserGift, ActivityId.NEW_USER_GIFT, {}, 'btn_lq', {}],
  ['NewUserLoginReq', newUserLogin, ActivityId.NEW_USER_LOGIN, {}, 'btn_lq', { action: 'base' }],
  ['RedpacketRcvReq', redPacketGuide, ActivityId.SHARE_RED_PACKET, {}, 'btn_open', { sender_uid: '9' }],
])('collects by %s', (name, prefab, activity_id, ack, button, fields) => {
  const window = mount(prefab, { send_id: '9' }).node;
  client.say('cproto.ActPanelAck', { activity_id, ack });
  press(window, button);
  expect(asked('ActRewardReq')).toEqual([{ activity_id, req: { '@type': `${AnyTypeUrlPrefix}cproto.${name}`, ...fields } }]);
});

describe('the centres', () => {
  const acts = [
    [ActivityId.DAILY_TASK, ActivityStatus.PARTIALLY_CLAIMED],
    [ActivityId.LUCKY_WHEEL, ActivityStatus.CAN_CLAIM_REWARD],
  ].map(([activity_id, status]) => ({ activity_id, status }));

  it('show the activity that the player chooses, first the one with something to collect', () => {
    const load = vi.spyOn(sdkconst.assetManager, 'load').mockImplementation(() => {});
    const centre = open(activityCentre);
    client.say('cproto.ActsListAck', { acts });
    const waiting = centre.findChild('tabs')!.children.filter(tab => tab.active && tab.getChildByName('redDot')!.active);
    expect(waiting.map(tab => tab.name)).toEqual(['activity_lucky_wheel.prefab']);
    centre.findChild('tabs')!.emit('choose', 'activity_dailytask_view.prefab');
    expect(load.mock.calls.map(([file]) => file)).toEqual(['activity_lucky_wheel.prefab', 'activity_dailytask_view.prefab']);
  });

  it('lead to free coins, first to those that wait', () => {
    const centre = open(welfareCentre);
    client.say('cproto.ActsListAck', { acts });
    press(centre.findChild('content')!.children[0]!, 'goBtn');
    expect(client.opened.at(-1)).toMatchObject({ name: 'activity_lucky_wheel.prefab', data: { fromWelfareCenter: true } });
    centre.findChild('tabs')!.emit('choose', 'jkgy');
    expect(seen(centre)).toContain('联系客服');
  });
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
  const types = [30, 78, 298].map((price, i) => ({
    type: i + 1,
    price,
    purchase_bonus: { 1000: i + 1 },
    daily_reward: { 1000: (i + 1) * 100 },
  }));
  client.say('cproto.MemberInfoAck', { type: 0, types });
  for (const [tab, type, price, bonus] of [['toggleBn', 3, 298, 150_000], ['toggleBj', 2, 78, 45_000]] as const) {
    press(window, tab);
    expect(seen(window)).toEqual(expect.arrayContaining([`${type}jb`, `每天再领金币x${type}00`, `ui_super_member_btn_${price}.png`, `ui_super_member_text_coin_${bonus}.png`]));
  } // prettier-ignore
  press(window, 'btnBuy');
  expect(asked('BuyMemberReq')).toEqual([]);
  const { name, data } = client.opened.at(-1)!;
  expect(name).toBe('activity_super_member_privacy.prefab');
  mount(memberAgreement, data as SuperMemberPrivacyOpenData).click('agreeBtn');
  press(window, 'btnBuy');
  expect(asked('BuyMemberReq')).toEqual([{ type: 2 }]);
  // a line that brings no answer may still have brought the first tap to the server
  client.wait(7500);
  press(window, 'btnBuy');
  expect(asked('BuyMemberReq')).toHaveLength(1);
  client.say('cproto.ErrorAck', { code: 9, message: '请稍后再试' });
  press(window, 'btnBuy');
  expect(asked('BuyMemberReq')).toEqual([{ type: 2 }, { type: 2 }]);

  client.say('cproto.BuyMemberAck', { type: 3, expire_time: 1_893_500_000, bonus: { 1000: 150_000 } });
  expect(client.opened.find(({ name }) => name === 'CommonAwardTips.prefab')!.data).toMatchObject({
    rewards: [{ cbMount: 150_000 }],
    tips: '购买会员成功',
  });
  client.say('cproto.MemberInfoAck', { type: 3, expire_time: 1_893_500_000, types });
  expect(read(window, 'lblexpire')).toMatch(/^到期时间：2030年1月/);
  press(window, 'pp');
  expect(mount(memberAgreement, client.opened.at(-1)!.data as SuperMemberPrivacyOpenData).parts.agreeBtn.node.active).toBe(false);
  press(window, 'toggleDy');
  expect([read(window, 'memberStatus'), window.findChild('btnBuy')!.getComponent(Button)!.interactable]).toEqual(['当前会员：年卡', false]);
});

it('asks how things stand once the last second of a membership is over', () => {
  mount(superMember);
  client.say('cproto.MemberInfoAck', { type: 1, expire_time: Date.now() / 1000 + 60 });
  const questions = [60_000, 1000].map(ms => {
    client.wait(ms);
    return asked('MemberInfoReq').length;
  });
  expect(questions).toEqual([1, 2]);
});

it('tells what a membership costs now where the server has changed its price', () => {
  const { view, node: window } = mount(superMember);
  const shown = [30, 28].map(price => {
    client.say('cproto.MemberInfoAck', { type: 0, types: [{ type: 1, price }] });
    return ['btnBuy', 'btnNewPrice'].filter(name => window.findChild(name)!.active);
  });
  expect([shown, read(window.findChild('btnNewPrice')!, 'des')]).toEqual([[['btnBuy'], ['btnNewPrice']], '28元开通']);
  view.show();
  expect(window.findChild('btnNewPrice')!.getComponent(Button)!.interactable).toBe(false);
});

it('gives the reward of each VIP level that was reached, and marks where another one waits', () => {
  const window = open(vipConfig);
  const gifts = [60, 300, 1000].map((points, i) => ({ level: i + 1, vals: { 3001: 1, 1000: 500 }, condition: { 1004: points } }));
  const vip_levels = [null, ...gifts];
  client.say('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels }) });
  const state = () => ['btn_lq', 'btn_ylq', 'btn_wdd', 'leftDot', 'rightDot'].filter(name => window.findChild(name)!.active);
  expect(['lblaward1', 'lblaward2', 'tip', 'lblvipexp'].map(label => read(window, label))).toEqual([
    '金币x500',
    '夏日海滩3日',
    '再充值68元，即可升级到VIP3',
    '320/1000',
  ]);
  expect(state()).toEqual(['btn_lq', 'leftDot']);
  expect(seen(window)).toEqual(expect.arrayContaining(['vip_badge_1.png', 'vip_level_2.png', '1000.png', '3001.png', '32%']));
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
  expect(['leftarrow', 'rightarrow'].map(name => window.findChild(name)!.getComponent(Button)!.interactable)).toEqual([true, false]);
  client.say('cproto.VipConfigAck', { config: 'no levels' });
  expect(state()).toEqual(['btn_wdd', 'leftDot']);
  // the server may ask for more than this client knows of
  const higher = [0, 500, 1000].map((points, level) => ({ level, condition: { 1004: points } }));
  client.say('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels: higher }) });
  expect(read(window, 'tip')).toBe('再充值18元，即可升级到VIP1');
});
