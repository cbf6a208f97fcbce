import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { sdkconst } from '../framework/sdkconst';
import { UIStateType } from '../framework/ui/UIEnum';
import { AnyTypeUrlPrefix } from '../network/def/ApiMsgEnum';
import { typedRequest } from '../network/ReqEnvelope';
import { ActivityDataService } from './ActivityDataService';
import { ActivityMgr } from './ActivityMgr';
import { ACTIVITY_REWARD_CLAIMED, ActivityId, ActivityStatus } from './def/ActivityDef';

let client: ReturnType<typeof startClient>;
const service = ActivityDataService.getInstance();
const asked = (name: string) => client.sent.filter(sent => sent.name === `cproto.${name}`);

beforeEach(() => {
  client = startClient();
  client.say('cproto.PlayerInfoAck', { uid: '100482', items: { 1000: 5000 } });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it('asks for the list a frame after each sign-in, once, and knows nothing of the player before', () => {
  service.init();
  client.frames();
  expect(asked('ActsListReq')).toHaveLength(1);
  client.say('cproto.ActsListAck', {
    acts: [
      { activity_id: ActivityId.LUCKY_SIGN, status: 1 },
      { activity_id: 999, status: 3 },
    ],
  });
  const activities = ActivityMgr.getInstance();
  expect([activities.hasRedDot(), activities.getActivityData(ActivityId.LUCKY_SIGN)?.status]).toEqual([true, 1]);
  expect([activities.getActBrief(999)?.status, activities.getActivityData(999)]).toEqual([3, undefined]);
  client.say('cproto.ActsListAck');
  expect([activities.hasRedDot(), activities.getActivityData(ActivityId.LUCKY_SIGN)?.status]).toEqual([false, 1]);

  client.say('cproto.PlayerInfoAck', { uid: '7' });
  expect([activities.hasList, activities.getActivityData(ActivityId.LUCKY_SIGN)]).toEqual([false, undefined]);
});

it('carries operations unchanged and tells each panel to its own window', () => {
  const operation = typedRequest('cproto.LuckyReq', { action: 'free' });
  service.requestActivityReward(ActivityId.LUCKY_SIGN, operation);
  expect(asked('ActRewardReq')[0]).toMatchObject({ route: 'activity.player.message', fields: { activity_id: 8, req: operation } });
  service.fetchActivityDetail(ActivityId.LUCKY_SIGN);
  expect(asked('ActPanelReq')[0]!.fields).toEqual({ activity_id: 8 });

  const heard = client.hear(ActivityDataService.getActPanelAckEventForActivity(ActivityId.LUCKY_SIGN));
  client.say('cproto.ActPanelAck', { activity_id: ActivityId.LUCKY_SIGN, ack: { count: 1, days: [null, { base: 1 }], rewards: null } });
  client.say('cproto.ActPanelAck', { activity_id: ActivityId.PIGGY_BANK });
  client.say('cproto.ActPanelAck', { activity_id: ActivityId.LUCKY_SIGN });
  expect(heard).toEqual([
    { activity_id: 8, panelPayload: { count: 1, days: [{}, { base: 1 }] } },
    { activity_id: 8, panelPayload: {} },
  ]);
});

it('shows what was bought also when the line drops before its window is there', () => {
  client.say('cproto.PurchasePkgAck', { activity_id: ActivityId.BANKRUPT_GIFT, pkg_id: 2, items: { 1000: 80_000 } });
  client.opened[0]!.finishCb!(new Error('closed while it was loading'));
  client.wait(1000);
  expect(client.opened).toMatchObject([1, 2].map(() => ({ name: 'CommonAwardTips.prefab', data: { rewards: [{ cbMount: 80_000 }] } })));
});

it.each<[string, ActivityId, Record<string, unknown>, { coin: number; backpack: number; told: number; toasts: string[] }]>([
  ['takes over totals', 8, { vals: { 1000: 5200 }, items: { 1000: 200 } }, { coin: 5200, backpack: 0, told: 1, toasts: [] }],
  ['never takes a win for a balance', 8, { items: { 1000: 200 } }, { coin: 5000, backpack: 1, told: 1, toasts: [] }],
  [
    'passes on a demand for payment',
    1,
    { '@type': `${AnyTypeUrlPrefix}cproto.NeedPayAck` },
    { coin: 5000, backpack: 0, told: 1, toasts: [] },
  ],
  ['says nothing about an unknown activity', 999 as ActivityId, { vals: { 1000: 9 } }, { coin: 9, backpack: 0, told: 0, toasts: [] }],
  [
    'names what new players get',
    15,
    { items: { 1000: 500, 1001: 0, x: 3 } },
    { coin: 5000, backpack: 1, told: 1, toasts: ['新手福利金币x500已到账'] },
  ],
])('%s', (_name, activity_id, ack, { coin, backpack, told, toasts }) => {
  const heard = client.hear(ACTIVITY_REWARD_CLAIMED);
  client.say('cproto.ActRewardAck', { activity_id, ack });
  expect([sdkconst.userinfo.coin, asked('BackpackReq').length, client.toasts]).toEqual([coin, backpack, toasts]);
  expect(heard).toEqual(told ? [{ activityId: activity_id, ackData: ack }] : []);
});

it('tells a new player in the hall what he has earned at the table', () => {
  client.showScene(true);
  for (const coins of [300, 200]) client.say('cproto.NewbieWelfareArriveAck', { items: { 1000: coins } });
  expect(client.toasts).toEqual([]);
  client.showScene(false);
  sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'hallScene.prefab' });
  expect(client.toasts).toEqual(['新手福利金币x500已到账']);
});

it('asks again after a lost connection for what a window may be waiting for', () => {
  client.say('cproto.PlayerInfoAck', { uid: '55' });
  client.frames();
  service.fetchActivityDetail(ActivityId.LUCKY_SIGN);
  client.say('cproto.PlayerInfoAck', { uid: '55' });
  client.frames();
  expect([asked('ActsListReq').length, asked('ActPanelReq').length]).toEqual([2, 2]);
  client.say('cproto.PlayerInfoAck', { uid: '7' });
  client.frames();
  expect(asked('ActPanelReq')).toHaveLength(2);
});

it('knows when the piggy bank wants to be seen', () => {
  const rule = ActivityMgr.getInstance().getRule(ActivityId.PIGGY_BANK)!;
  const wants = [0, 1, 2, 3].map((status: ActivityStatus) => rule.shouldShowPopup!(status, undefined));
  expect(wants).toEqual([false, false, true, false]);
});
