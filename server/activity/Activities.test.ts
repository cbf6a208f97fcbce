import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { ActivityId, ActivityStatus, BANKRUPT_GIFT_DURATION, SHARED_EVENT } from '../../src/activity/def/ActivityDef';
import { SIGN_REWARDS } from '../../src/activity/def/SevenSignDef';
import { AnyTypeUrlPrefix } from '../../src/network/def/ApiMsgEnum';
import { DecoCategory } from '../../src/services/def/DecoDef';
import { gameRoute, Route } from '../../src/services/def/GameDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import type { Player } from '../lobby/Player';
import { RefusalCode } from '../lobby/Refusal';
import { type RunningServer, startServer } from '../server';
import { ManualClock } from '../testing/ManualClock';
import { RawClient } from '../testing/RawClient';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
/** Monday at noon in Beijing. */
const NOON = Date.parse('2024-03-04T12:00:00+08:00');

let server: RunningServer;
let dataDir: string;
let clock: ManualClock;
let client: RawClient;
let player: Player;

const start = () => startServer({ port: 0, dataDir, clock, random: () => 0, log: () => {}, botDelay: () => 0 });

async function signUp(account: string, invite_code = ''): Promise<[RawClient, Player]> {
  const newcomer = await RawClient.connect(server.port);
  const { ack } = await newcomer.ask(Route.account, 'cproto.RegisterReq', { account, password: 'secret-1', avatar: '1', invite_code });
  return [newcomer, server.lobby.accounts.find((ack.player_info as { uid: string }).uid)!];
}

beforeEach(async () => {
  dataDir = await mkdtemp(join(tmpdir(), 'activities-'));
  clock = new ManualClock(NOON);
  server = await start();
  [client, player] = await signUp('小榕');
});
afterEach(async () => {
  await server.close();
  await rm(dataDir, { recursive: true });
});

type Inner = Record<string, unknown> & { items?: Record<string, number>; vals?: Record<string, number> };

const ask = async (name: string, fields: object) => (await client.ask(Route.activity, `cproto.${name}`, fields)).ack;
const panel = async (activity_id: number) => (await ask('ActPanelReq', { activity_id })).ack as Inner;
const request = (activity_id: number, name: string, fields: object = {}) =>
  ask('ActRewardReq', { activity_id, req: { '@type': `${AnyTypeUrlPrefix}cproto.${name}`, ...fields } });
const claim = async (activity_id: number, name: string, fields: object = {}) => (await request(activity_id, name, fields)).ack as Inner;
const statusIn = (list: Record<string, unknown>, id: number) =>
  (list.acts as { activity_id: number; status: number }[]).find(act => act.activity_id === id)?.status;
const status = async (id: number) => statusIn(await ask('ActsListReq', {}), id);
const play = (hands: number, hand = { won: false, isBroke: false }) => {
  for (let i = 0; i < hands; i++) server.lobby.activities.handPlayed(player, hand);
};

/** What came without being asked for. */
const gifts = () => client.answers.filter(({ name }) => name === 'cproto.GiftArriveAck').map(({ ack }) => ack.items);

describe('a claim', () => {
  it.each<[string, ActivityId, string, object]>([
    ['the sign-in', ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'base', day: 1 }],
    ['the free draw', ActivityId.LUCKY_SIGN, 'LuckyReq', { action: 'free' }],
    ['lunch', ActivityId.MEAL_CHECKIN, 'MealtimeReq', { action: 'lunch' }],
    ['the gift for new players', ActivityId.NEW_USER_GIFT, 'NewUserGiftReq', {}],
    ['the gift of the day', ActivityId.NEW_USER_LOGIN, 'NewUserLoginReq', { action: 'video' }],
    ['a finished task', ActivityId.DAILY_TASK, 'DailyTaskRewardReq', { task_id: 1 }],
    ['a turn of the wheel', ActivityId.LUCKY_WHEEL, 'EngageRewardReq', { action: 'wheel' }],
  ])('pays %s once, however often it is asked for', async (_name, id, name, fields) => {
    play(5);
    expect(await status(id)).toBe(ActivityStatus.CAN_CLAIM_REWARD);
    const before = { ...player.items };
    const asked = [request(id, name, fields), request(id, name, fields), request(id, name, fields)];
    const [first, ...others] = await Promise.all(asked);
    const { items, vals } = first!.ack as Inner;
    const [[item, count]] = Object.entries(items!) as [[string, number]];
    expect(count).toBeGreaterThan(0);
    expect(vals).toEqual({ [item]: (before[item] ?? 0) + count });
    expect(others.map(answer => answer.code)).toEqual([RefusalCode.nothingToClaim, RefusalCode.nothingToClaim]);
    expect(player.items[item]).toBe(vals![item]);
    // a window that lost the first answer sees that it has been paid
    expect(client.answers.filter(answer => answer.id === 0 && answer.name === 'cproto.ActPanelAck')).toHaveLength(2);
    expect(await status(id)).not.toBe(ActivityStatus.CAN_CLAIM_REWARD);

    await server.close();
    server = await start();
    expect(server.lobby.activities.list(server.lobby.accounts.find(player.uid)!).acts).toContainEqual(
      expect.objectContaining({ activity_id: id, status: expect.not.toBeOneOf([ActivityStatus.CAN_CLAIM_REWARD]) }),
    );
  });

  it.each<[string, ActivityId, string, object]>([
    ['another day', ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'base', day: 2 }],
    ['a video before the sign-in', ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'video', day: 1 }],
    ['a box too early', ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'milestone' }],
    ['dinner at noon', ActivityId.MEAL_CHECKIN, 'MealtimeReq', { action: 'dinner' }],
    ['an unfinished task', ActivityId.DAILY_TASK, 'DailyTaskRewardReq', { task_id: 1 }],
    ['a wheel that was not earned', ActivityId.LUCKY_WHEEL, 'EngageRewardReq', { action: 'video' }],
    ['an empty piggy bank', ActivityId.PIGGY_BANK, 'ActPurchaseReq', { package_id: 1 }],
    ['a gift for somebody else', ActivityId.BANKRUPT_GIFT, 'ActPurchaseReq', { package_id: 1 }],
    ['a name that every object has', ActivityId.LUCKY_SIGN, 'constructor', {}],
    ['an activity that there is not', 12 as ActivityId, 'LuckyReq', {}],
  ])('is refused for %s', async (_name, id, name, fields) => {
    const before = { ...player.items };
    expect((await request(id, name, fields)).code).toBeGreaterThan(9000);
    expect(player.items).toEqual(before);
  });
});

it('shows the new day and the open meal to a client that stays', async () => {
  await ask('ActsListReq', {});
  await claim(ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'base', day: 1 });
  await panel(ActivityId.WEEKLY_CHECKIN);
  const pushed = (name: string) => client.answers.filter(answer => answer.id === 0 && answer.name === `cproto.${name}`);
  clock.advance(2000);
  const turn = async (hours: number) => {
    clock.advance(hours * HOUR - 10_000);
    await ask('ActsListReq', {});
    client.answers.length = 0;
    // for a client that signed in over a slow line it is a little earlier
    clock.advance(9000);
    await ask('ActsListReq', {});
    expect(pushed('ActsListAck')).toHaveLength(0);
    clock.advance(1000);
    await client.heard(answer => answer.name === 'cproto.ActPanelAck');
    return pushed('ActsListAck').at(-1)!.ack;
  };
  expect(statusIn(await turn(7), ActivityId.MEAL_CHECKIN)).toBe(ActivityStatus.CAN_CLAIM_REWARD);
  expect(statusIn(await turn(5), ActivityId.WEEKLY_CHECKIN)).toBe(ActivityStatus.CAN_CLAIM_REWARD);
  expect(pushed('ActPanelAck').at(-1)!.ack.ack).toMatchObject({ today_weekday: 2, signed_days: 1 });
});

it('opens the boxes of a week in order and begins anew on Monday', async () => {
  const sign = (day: number) => claim(ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'base', day });
  await sign(1);
  clock.advance(DAY);
  expect((await sign(2)).panel).toMatchObject({ signed_days: 2, milestone_mask: 0 });
  const open = () => claim(ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'milestone' });
  expect(await open()).toMatchObject({ panel: { milestone_mask: 1 }, items: { [EnumItem.COIN]: 200 } });
  expect(await open()).toBeUndefined();
  clock.advance(DAY);
  await sign(3);
  clock.advance(5 * DAY);
  expect(await panel(ActivityId.WEEKLY_CHECKIN)).toMatchObject({ today_weekday: 1, signed_days: 0, milestone_mask: 0 });
  // the second box was earned and not opened
  await panel(ActivityId.WEEKLY_CHECKIN);
  expect(gifts()).toEqual([{ [EnumItem.COIN]: 500 }]);
});

it('opens tomorrow again for who came while the clock was weeks ahead, but not today', async () => {
  const draw = async () => (await request(ActivityId.LUCKY_SIGN, 'LuckyReq', { action: 'free' })).ack !== undefined;
  clock.advance(21 * DAY);
  expect(await draw()).toBe(true);
  clock.advance(-21 * DAY);
  expect(await draw()).toBe(false);
  clock.advance(DAY);
  expect(await draw()).toBe(true);
});

it('hands out after midnight what a purchase had earned and nobody collected', async () => {
  await ask('ActsListReq', {});
  await claim(ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'base', day: 1 });
  server.lobby.activities.paid(player, 'sycee_1_3');
  const waiting = async () => ((await panel(ActivityId.WEEKLY_CHECKIN)).days as { recharge: number }[])[0]!.recharge;
  expect(await waiting()).toBe(1);
  clock.advance(DAY);
  expect([await waiting(), await waiting()]).toEqual([0, 0]);
  expect(gifts()).toEqual([SIGN_REWARDS[0]]);
});

it('takes off what was lent for a day at its end, and helps a broke player in the hall', async () => {
  await ask('ActsListReq', {});
  await claim(ActivityId.NEW_USER_GIFT, 'NewUserGiftReq');
  await client.ask(Route.account, 'cproto.EquipDecoReq', { category: 2, deco_id: 2 });
  clock.advance(DAY + 60_000);
  expect(player.equipped[2]).toBe(1);
  await client.heard(({ name }) => name === 'cproto.UnequipDecoAck');

  player.items[EnumItem.COIN] = 420;
  await ask('ActsListReq', {});
  await ask('ActsListReq', {});
  expect([player.items[EnumItem.COIN], gifts()]).toEqual([5000, [{ [EnumItem.COIN]: 4580 }]]);
});

describe('hands', () => {
  it("count for tasks, wheel and piggy bank, and pay a new player's missions by themselves", async () => {
    const coins = player.items[EnumItem.COIN]!;
    play(1, { won: true, isBroke: false });
    const arrived = await client.heard(answer => answer.name === 'cproto.NewbieWelfareArriveAck');
    expect(arrived.ack.items).toEqual({ [EnumItem.COIN]: player.items[EnumItem.COIN]! - coins });
    play(4);
    const bonus = await panel(ActivityId.NEWBIE_BONUS);
    expect(bonus).toMatchObject({ day: 1, points: 140 });
    // as many as the window names
    expect((bonus.tasks as { points: number }[]).reduce((sum, { points }) => sum + points, 0)).toBe(1000);
    expect((await panel(ActivityId.DAILY_TASK)).tasks).toMatchObject([{ progress: 3 }, { progress: 1 }, { progress: 5 }, { progress: 0 }]);
    expect(await panel(ActivityId.LUCKY_WHEEL)).toMatchObject({ cur_count: 5, goal: 5, match_rem: 0 });
    expect(await panel(ActivityId.PIGGY_BANK)).toMatchObject({ progress: 3000, can_purchase: false, current_package: 1 });
    clock.advance(7 * DAY);
    expect(await status(ActivityId.NEWBIE_BONUS)).toBe(ActivityStatus.NOT_ACTIVATED);
  });

  it('count once they were played to the end at a table', async () => {
    const room = { matchid: 202, serverid: 'island-mjhzxl' };
    await client.ask(Route.island, 'cproto.SignupReq', {}, room);
    const { ack } = await client.heard(answer => answer.name === 'cproto.StartClientAck');
    client.request(gameRoute('mjhzxl'), 'cproto.EnterGameReq', {}, { ...room, tableid: ack.table_id });
    await client.heard(answer => answer.name === 'cproto.EnterGameAck');
    // no later than that: the wheel begins anew at midnight
    while (server.lobby.tables.holdsCoinsOf(player.uid)) clock.advance(1000);
    await client.heard(answer => answer.name === 'cproto.RestAck');
    expect(await panel(ActivityId.LUCKY_WHEEL)).toMatchObject({ cur_count: 1 });
  });
});

describe('what is paid for', () => {
  const buy = (id: ActivityId, package_id: number) => claim(id, 'ActPurchaseReq', { package_id });

  it('rescues a broke player for a while, each pack once', async () => {
    play(1, { won: false, isBroke: true });
    expect(await panel(ActivityId.BANKRUPT_GIFT)).toMatchObject({ active: true, remaining_seconds: BANKRUPT_GIFT_DURATION / 1000 });
    const demand = await buy(ActivityId.BANKRUPT_GIFT, 2);
    expect(demand).toMatchObject({ '@type': `${AnyTypeUrlPrefix}cproto.NeedPayAck`, product_id: 'act_bankrupt_2_30', price: 30 });
    const coins = player.items[EnumItem.COIN]!;
    expect(server.lobby.activities.paid(player, 'act_bankrupt_2_30')).toEqual({ [EnumItem.COIN]: 80_000 });
    const { ack } = await client.heard(answer => answer.name === 'cproto.PurchasePkgAck');
    expect(ack).toMatchObject({ activity_id: ActivityId.BANKRUPT_GIFT, pkg_id: 2, items: { [EnumItem.COIN]: 80_000 } });
    expect(player.items).toMatchObject({ [EnumItem.COIN]: coins + 80_000, [EnumItem.VIP]: 300 });
    expect(await buy(ActivityId.BANKRUPT_GIFT, 2)).toBeUndefined();
    clock.advance(BANKRUPT_GIFT_DURATION);
    expect(await buy(ActivityId.BANKRUPT_GIFT, 1)).toBeUndefined();
    // he paid in time, the store was slow
    expect(server.lobby.activities.paid(player, 'act_bankrupt_1_6')).toEqual({ [EnumItem.COIN]: 20_000 });
    expect(player.items[EnumItem.COIN]).toBe(coins + 100_000);
  });

  it('opens the piggy bank, which then takes more', async () => {
    play(20);
    expect(await status(ActivityId.PIGGY_BANK)).toBe(ActivityStatus.PARTIALLY_CLAIMED);
    expect(await buy(ActivityId.PIGGY_BANK, 1)).toMatchObject({ product_id: 'act_piggybank_1_6' });
    server.lobby.activities.paid(player, 'act_piggybank_1_6');
    expect(await panel(ActivityId.PIGGY_BANK)).toMatchObject({ progress: 0, can_purchase: false, current_package: 2 });
  });

  it('makes a member, who is paid every day, and leads to VIP rewards', async () => {
    const account = async (name: string, fields = {}) => (await client.ask(Route.account, `cproto.${name}Req`, fields)).ack;
    expect(await account('BuyMember', { type: 1 })).toMatchObject({ product_id: 'member_1_30', price: 30 });
    const coins = player.items[EnumItem.COIN]!;
    server.lobby.activities.paid(player, 'member_1_30');
    await client.heard(answer => answer.name === 'cproto.BuyMemberAck');
    expect(await account('MemberInfo')).toMatchObject({ type: 1, expire_time: (NOON + 30 * DAY) / 1000 });
    expect((await account('BuyMember', { type: 3 })).code).toBe(RefusalCode.nothingToClaim);
    expect(player.items[EnumItem.COIN]).toBe(coins + 15_000);
    clock.advance(DAY);
    await ask('ActsListReq', {});
    // the purchase has also earned a second sign-in reward, which he hadn't collected
    expect(player.items[EnumItem.COIN]).toBe(coins + 15_550);
    expect(gifts()).toEqual([{ [EnumItem.COIN]: 500 }, { [EnumItem.COIN]: 50 }]);

    expect(await account('VipReward', { vip_level: 2 })).toMatchObject({ vip_level: 2, rewards: { [EnumItem.COIN]: 5000 } });
    for (const vip_level of [2, 3, 0, 33, 1.5]) expect((await account('VipReward', { vip_level })).code).toBe(RefusalCode.nothingToClaim);
    expect((await account('EquipDeco', { category: 2, deco_id: 2 })).equipped).toMatchObject({ 2: 2 });
  });

  it('gives the VIP frame to whoever has a VIP level', async () => {
    const wear = async () =>
      (await client.ask(Route.account, 'cproto.EquipDecoReq', { category: DecoCategory.AVATAR_FRAME, deco_id: 5 })).ack;
    expect((await wear()).code).toBe(RefusalCode.badRequest);
    server.lobby.activities.paid(player, 'act_bankrupt_1_6');
    expect((await wear()).equipped).toMatchObject({ [DecoCategory.AVATAR_FRAME]: 5 });
  });

  it('opens one more claim of the day it was paid on', async () => {
    const again = () => claim(ActivityId.WEEKLY_CHECKIN, 'SevenSignRewardReq', { action: 'recharge', day: 1 });
    expect(await again()).toBeUndefined();
    expect(server.lobby.activities.paid(player, 'sycee_1_3')).toBeUndefined();
    expect(await again()).toMatchObject({ items: { [EnumItem.COIN]: 50 } });
    expect(await again()).toBeUndefined();
  });
});

describe('friends', () => {
  it('who came by an invitation are paid for', async () => {
    await signUp('阿喜', player.uid);
    expect((await panel(ActivityId.INVITE_GIFT)).friends).toMatchObject([{ nickname: '雀友0002', received: false }]);
    expect((await claim(ActivityId.INVITE_GIFT, 'InviteRewardReq')).items).toEqual({ [EnumItem.COIN]: 2000, [EnumItem.JD_CARD_1]: 1 });
    expect(await claim(ActivityId.INVITE_GIFT, 'InviteRewardReq')).toBeUndefined();
  });

  it('are told of as long as an invitation pays for them', async () => {
    await ask('ActsListReq', {});
    const heardOf = async (account: string) => {
      const before = client.answers.length;
      await signUp(account, player.uid);
      await client.ask(Route.account, 'cproto.CsTokenReq');
      return client.answers.length - before - 1;
    };
    const heard: number[] = [];
    for (const account of ['一一', '二二', '三三', '四四', '五五', '六六']) heard.push(await heardOf(account));
    expect(heard).toEqual([1, 1, 1, 1, 1, 0]);
  });

  it('open one red packet a day: that of another, or their own once it was shared', async () => {
    const [, friend] = await signUp('阿喜');
    const look = async (sender_uid: string) => {
      const req = { '@type': `${AnyTypeUrlPrefix}cproto.RedpacketRcvPanelReq`, sender_uid };
      return ((await ask('ActPanelReq', { activity_id: ActivityId.SHARE_RED_PACKET, req })).ack as Inner).status;
    };
    expect([await look(player.uid), await look('nobody'), await look(friend.uid)]).toEqual([0, 0, 1]);
    await ask('ActEventReq', { event_id: SHARED_EVENT, data: '' });
    expect(await look(player.uid)).toBe(1);
    const open = () => claim(ActivityId.SHARE_RED_PACKET, 'RedpacketRcvReq', { sender_uid: friend.uid, action: 'free' });
    expect((await open()).items).toEqual({ [EnumItem.COIN]: 50 });
    expect(await open()).toBeUndefined();
    expect(await look(player.uid)).toBe(2);
  });
});

it('refuses what it can’t read', async () => {
  // turning it into a number or a text throws
  const unreadable = { toString: 1 };
  const req = { '@type': `${AnyTypeUrlPrefix}cproto.RedpacketRcvPanelReq`, sender_uid: unreadable };
  const asked = [
    await client.ask(Route.account, 'cproto.BuyMemberReq', { type: unreadable }),
    await client.ask(Route.activity, 'cproto.ActPanelReq', { activity_id: ActivityId.SHARE_RED_PACKET, req }),
  ];
  expect(asked.map(({ ack }) => ack.code)).toEqual([RefusalCode.badRequest, RefusalCode.badRequest]);
});

it('tells the notices that lie in the data folder', async () => {
  await server.close();
  await writeFile(join(dataDir, 'notices.json'), '[{"text": "今晚维护"}, 5]');
  server = await start();
  [client] = await signUp('阿喜');
  const { ack } = await client.ask(Route.account, 'cproto.LoginNoticeReq');
  expect(ack.notices).toEqual([{ id: 1, text: '今晚维护', image: '' }]);
});
