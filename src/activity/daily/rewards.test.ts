import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { Button, director, Label, type Node, type Prefab } from '../../engine';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { sdkconst } from '../../framework/sdkconst';
import { settings } from '../../framework/settings';
import { time } from '../../framework/timer/ZorvTime';
import type { BaseView } from '../../framework/ui/BaseView';
import { mount } from '../../framework/ui/testing/mount';
import { ResultState } from '../../channel/BaseChannel';
import { networkNewMgr } from '../../network/NetworkNewManager';
import { ActivityCfg } from '../ActivityCfg';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { ActivityPopupMgr } from '../popups/ActivityPopupMgr';
import redPacketGuide from '../sharing/welfare_red_pocket_guide.prefab';
import newUserLogin from '../welcome/activity_new_user_login.prefab';
import newUserGift from '../welcome/newUserGiftView.prefab';
import newUserWelfare from '../welcome/newUserWelfareView.prefab';
import dailyTasks from './activity_dailytask_view.prefab';
import luckyWheel from './activity_lucky_wheel.prefab';
import luckySign from './welfare_lucky_sign.prefab';
import mealCheckin from './welfare_meal_checkin.prefab';
import sevenDaySign from './welfare_seven_day_sign.prefab';

let client: ReturnType<typeof startClient>;
/** What the player's videos come to; null: the channel has none. */
let video: ResultState | null;

const open = (prefab: Prefab<BaseView>, data?: object): Node => mount(prefab, data).node;
const press = (window: Node, name: string) => window.findChild(name)!.emit('click');
const read = (window: Node, name: string) => window.findChild(name)!.getComponent(Label)!.string;
const canPress = (window: Node, name: string) => window.findChild(name)!.getComponent(Button)!.interactable;
const shown = (window: Node, ...names: string[]) => names.filter(name => window.findChild(name)!.active);
const tellPanel = (activity_id: ActivityId, ack: object) => client.say('cproto.ActPanelAck', { activity_id, ack });
const pay = (activity_id: ActivityId, ack: object) => client.say('cproto.ActRewardAck', { activity_id, ack });
const claims = () => {
  const sent = client.sent.filter(({ name }) => name === 'cproto.ActRewardReq').map(({ fields }) => fields.req as Record<string, unknown>);
  return sent.map(({ '@type': _, ...fields }) => fields);
};
const gifts = () =>
  client.opened.filter(({ name }) => name === 'CommonAwardTips.prefab').map(({ data }) => (data as { rewards: unknown }).rewards);

beforeEach(() => {
  installSpriteLoading();
  client = startClient();
  client.showScene(false);
  client.say('cproto.PlayerInfoAck', { uid: '100482', items: { 1000: 5000 } });
  vi.spyOn(networkNewMgr, 'wssState').mockReturnValue(true);
  sdkconst.networkMgr.isTryconnecting = false;
  ActivityMgr.getInstance().forgetPlayer();
  video = null;
  settings.rewardAdUnit = 'unit';
  const { channel } = sdkconst.sdkMgr;
  vi.spyOn(channel, 'hasRewardAd').mockImplementation(() => video !== null);
  vi.spyOn(channel, 'showRewardAd').mockImplementation((_, done) => done(video!));
});
afterEach(() => {
  director.canvas.destroyAllChildren();
  settings.rewardAdUnit = '';
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('lucky sign', () => {
  it('draws once for a free tap, then after videos that were watched to their end', () => {
    video = ResultState.NO;
    const window = open(luckySign);
    press(window, 'btn_cq');
    expect(claims()).toEqual([]);
    tellPanel(ActivityId.LUCKY_SIGN, { left_count: 2, next_action: 'free' });
    press(window, 'btn_cq');
    press(window, 'btn_cq');
    expect([claims(), canPress(window, 'btn_cq')]).toEqual([[{ action: 'free' }], false]);
    director.tick(0.05);
    expect(window.findChild('tube')!.angle).not.toBe(0);
    pay(ActivityId.LUCKY_SIGN, { left_count: 1, next_action: 'video', items: { 1000: 88 }, vals: { 1000: 5088 } });
    expect([gifts(), shown(window, 'adMark'), canPress(window, 'btn_cq')]).toEqual([
      [[{ dtId: 1000, cbMount: 88, rsId: 0 }]],
      ['adMark'],
      true,
    ]);

    press(window, 'btn_cq');
    expect([claims().length, canPress(window, 'btn_cq')]).toEqual([1, true]);
    video = ResultState.YES;
    press(window, 'btn_cq');
    client.wait(400);
    expect(claims()[1]).toEqual({ action: 'video' });
    client.wait(5100);
    expect(canPress(window, 'btn_cq')).toBe(true);
  });

  it('offers no draw by video where there are none', () => {
    const window = open(luckySign);
    tellPanel(ActivityId.LUCKY_SIGN, { left_count: 2, next_action: 'video' });
    expect(canPress(window, 'btn_cq')).toBe(false);
  });
});

describe('lucky wheel', () => {
  const wheel = [[2000, 1], [1001, 30], [1001, 15], [1001, 10], [1000, 88], [1000, 68], [1000, 38], [1000, 18]].map(([id, count]) => ({ items: { [id!]: count! } })); // prettier-ignore
  const turn = () => {
    for (let i = 0; i < 40; i++) director.tick(0.1);
  };

  it('stops on what was won, turn after turn, and shows the prize only then', () => {
    const window = open(luckyWheel);
    const disc = window.findChild('content')!;
    sdkconst.userinfo.coin = 1000;
    tellPanel(ActivityId.LUCKY_WHEEL, { wheel, goal: 5, cur_count: 7 });
    for (const [cell, { items }] of wheel.entries()) {
      const before = disc.angle;
      press(window, 'btn_lottery_draw');
      client.say('cproto.ItemsAck', { items: { 1000: 1001 + cell } });
      pay(ActivityId.LUCKY_WHEEL, { items });
      director.tick(1);
      expect([gifts().length, canPress(window, 'btn_lottery_draw'), sdkconst.userinfo.coin]).toEqual([cell, false, 1000 + cell]);
      turn();
      expect(sdkconst.userinfo.coin).toBe(1001 + cell);
      expect(Math.round(disc.angle % 360)).toBe(22 + 45 * cell);
      expect(disc.angle - before).toBeGreaterThanOrEqual(4 * 360);
      expect(gifts().length).toBe(cell + 1);
    }
  });

  it('gives the prize also to who closes the window while it turns', () => {
    const window = open(luckyWheel);
    tellPanel(ActivityId.LUCKY_WHEEL, { wheel, goal: 5, cur_count: 5 });
    press(window, 'btn_lottery_draw');
    pay(ActivityId.LUCKY_WHEEL, { items: { 1000: 88 }, match_rem: 1 });
    window.removeFromParent();
    turn();
    expect(gifts().length).toBe(1);
  });

  it('turns once more for a video that was watched to its end', () => {
    video = ResultState.NO;
    const window = open(luckyWheel);
    tellPanel(ActivityId.LUCKY_WHEEL, { wheel, goal: 5, cur_count: 5, match_rem: 1 });
    press(window, 'btn_lottery_draw_ad');
    video = ResultState.YES;
    press(window, 'btn_lottery_draw_ad');
    client.wait(400);
    expect([claims(), client.toasts]).toEqual([[{ action: 'video' }], ['观看完整广告才能获得抽奖机会']]);
    pay(ActivityId.LUCKY_WHEEL, { items: { 1001: 30 }, match_rem: 1, video_rem: 1 });
    turn();
    expect([gifts().length, shown(window, 'btn_lottery_draw_ad', 'drawdisabled')]).toEqual([1, ['drawdisabled']]);
  });

  it.each([
    [{ cur_count: 3 }, null, '(3/5)', ['btn_lottery_draw'], false],
    [{ cur_count: 7 }, null, '(5/5)', ['btn_lottery_draw', 'flag'], true],
    [{ cur_count: 5, match_rem: 1 }, ResultState.YES, '(5/5)', ['btn_lottery_draw_ad', 'flag'], true],
    [{ cur_count: 5, match_rem: 1 }, null, '(5/5)', ['flag', 'drawdisabled'], true],
    [{ cur_count: 5, match_rem: 1, video_rem: 1 }, ResultState.YES, '(5/5)', ['flag', 'drawdisabled'], true],
  ])('offers for %j with videos %s', (panel, videos, count, parts, isUsable) => {
    video = videos;
    const window = open(luckyWheel);
    tellPanel(ActivityId.LUCKY_WHEEL, panel);
    expect(read(window, 'lbl_match_count')).toBe(count);
    expect(shown(window, 'btn_lottery_draw', 'btn_lottery_draw_ad', 'flag', 'drawdisabled')).toEqual(parts);
    expect(canPress(window, 'btn_lottery_draw')).toBe(isUsable);
  });
});

it('asks how things stand after a claim whose answer only tells what was won', () => {
  const window = open(dailyTasks);
  const task = { task_id: 1, name: '打完3局', progress: 3, target: 3 };
  tellPanel(ActivityId.DAILY_TASK, { tasks: [task] });
  press(window, 'btn_get');
  // refused without a word
  client.wait(5000);
  press(window, 'btn_get');
  expect(claims()).toEqual([{ task_id: 1 }, { task_id: 1 }]);
  const questions = () => client.sent.filter(({ name }) => name === 'cproto.ActPanelReq').length;
  const before = questions();
  pay(ActivityId.DAILY_TASK, { reward: { 1000: 200 } });
  expect([gifts().length, questions() - before, shown(window, 'btn_get', 'empty'), canPress(window, 'btn_get')]).toEqual([1, 1, ['btn_get'], false]); // prettier-ignore
  tellPanel(ActivityId.DAILY_TASK, { tasks: [{ ...task, claimed: true }] });
  expect(shown(window, 'btn_get', 'btn_ylq')).toEqual(['btn_ylq']);
  const begun = { ...task, name: '打完9局', target: 9 };
  tellPanel(ActivityId.DAILY_TASK, { tasks: [{ ...task, claimed: true }, begun, { ...task, name: '打完1局' }] });
  expect(window.findChild('content')!.children.map(row => read(row, 'lblName'))).toEqual(['打完1局', '打完9局', '打完3局']);
});

it.each([
  ['his gift of the day', newUserLogin, undefined, ActivityId.NEW_USER_LOGIN, {}],
  ['a packet', redPacketGuide, { send_id: '9' }, ActivityId.SHARE_RED_PACKET, { sender_uid: '9' }],
])('doubles %s for a video', (_what, prefab, data, activity, request) => {
  video = ResultState.YES;
  const window = open(prefab, data);
  tellPanel(activity, { rewards: { 1000: 300 } });
  press(window, 'btn_double');
  client.wait(400);
  expect(claims()).toEqual([{ ...request, action: 'video' }]);
});

it('lets a new player have his gift once, also where the server leaves out what is false', () => {
  const window = open(newUserGift);
  tellPanel(ActivityId.NEW_USER_GIFT, { rewards: { 1000: 1000 } });
  expect(canPress(window, 'btn_lq')).toBe(true);
  press(window, 'btn_lq');
  pay(ActivityId.NEW_USER_GIFT, { items: { 1000: 1000 } });
  expect([gifts().length, canPress(window, 'btn_lq')]).toEqual([1, false]);
});

it('takes a meal only in its own hours', () => {
  const window = open(mealCheckin);
  const [lunch, dinner] = [window.findChild('lunch')!, window.findChild('dinner')!];
  const acts = [{ activity_id: ActivityId.MEAL_CHECKIN, name: '', status: ActivityStatus.CAN_CLAIM_REWARD, end_ts: '' }];
  client.say('cproto.ActsListAck', { acts });
  tellPanel(ActivityId.MEAL_CHECKIN, { lunch: 0, dinner: 0 });
  const parts = ['btn_watch_ad', 'text_not_open', 'lbl_tips', 'adMark'];
  expect([shown(lunch, ...parts), shown(dinner, ...parts)]).toEqual([['btn_watch_ad'], ['text_not_open']]);
  expect([read(dinner, 'time'), read(dinner, 'text_not_open')]).toEqual(['19点~22点', '未到打卡时间']);
  vi.setSystemTime(Date.parse('2027-01-15T19:30:00+08:00'));
  press(lunch, 'btn_watch_ad');
  expect([claims(), client.toasts.at(-1)]).toEqual([[], '当前不在饭点时间内，请在11-14点打卡']);
  tellPanel(ActivityId.MEAL_CHECKIN, { lunch: 1, dinner: 0 });
  press(dinner, 'btn_watch_ad');
  pay(ActivityId.MEAL_CHECKIN, { lunch: 1, dinner: 1, items: { 1000: 200 } });
  expect([claims(), shown(lunch, ...parts), shown(dinner, ...parts)]).toEqual([[{ action: 'dinner' }], ['lbl_tips'], ['lbl_tips']]);
});

it.each([
  [{ base: 0 }, null, 'base', ['figure']],
  [{ base: 1, video: 0 }, ResultState.YES, 'video', ['ylq_bg', 'ylqicon', 'btn_zlyc']],
  [{ base: 1, video: 0 }, null, undefined, ['ylq_bg', 'ylqicon']],
  [{ base: 1, video: 1 }, ResultState.YES, undefined, ['ylq_bg', 'ylqicon']],
  [{ base: 1, video: 1, recharge: 1 }, ResultState.YES, 'recharge', ['figure']],
])('signs in on a day with %j and videos %s by %s', (today, videos, action, parts) => {
  video = videos;
  const window = open(sevenDaySign);
  tellPanel(ActivityId.WEEKLY_CHECKIN, {
    today_weekday: 3,
    days: [{}, { base: 1, recharge: 1 }, today],
    milestone_mask: 1,
    signed_days: 3,
  });
  const day = window.findChild('day3')!;
  expect(shown(day, 'ylq_bg', 'ylqicon', 'btn_zlyc', 'figure')).toEqual(parts);
  expect(canPress(window, 'day3')).toBe(action !== undefined);
  expect(shown(window.findChild('day2')!, 'missed', 'ylqicon')).toEqual(['ylqicon']);
  for (const name of ['day2', 'day3', 'two_day_award']) press(window, name);
  client.wait(400);
  expect(claims()).toEqual(action ? [{ action, day: 3 }] : []);
  client.wait(6000);
  press(window, 'five_day_award');
  expect(client.toasts.at(-1)).toBe('累计签到天数不足，无法领取里程碑奖励');
  press(window, 'three_day_award');
  expect(claims().at(-1)).toEqual({ action: 'milestone' });
});

it("shows a new player's past, present and coming days", () => {
  const window = open(newUserWelfare);
  const task = (day: number, task_id: number, granted: boolean) => ({
    day,
    task_id,
    goal: 2,
    progress: granted ? 2 : 1,
    granted,
    rewards: { 1000: 200 },
    points: 30,
  });
  const tasks = [task(1, 1, false), task(1, 2, true), task(2, 4, true), task(2, 5, false), task(4, 10, false), task(4, 11, false)];
  const tell = (expire_at: number) => tellPanel(ActivityId.NEWBIE_BONUS, { day: 2, points: 1200, expire_at, tasks, milestones: [] });
  tell(time.getCurrentSecond() + 7200);
  const states = () => ['task1', 'task2', 'task3'].map(name => window.findChild(name)!).filter(row => row.active).map(row => shown(row, 'btnqwc', 'btnywc', 'btnygq')); // prettier-ignore
  expect([read(window, 'lblhyf'), read(window, 'lbl_remain_time'), states()]).toEqual([
    '1200',
    '剩余时间：2小时',
    [['btnywc'], ['btnqwc']],
  ]);
  press(window, 'day1');
  expect(states()).toEqual([['btnygq'], ['btnywc']]);
  press(window, 'day4');
  const coming = ['award1', 'award4'].map(slot => read(window.findChild(slot)!, 'lbl_desc'));
  expect([states(), read(window, 'lbl_preview_title'), coming]).toEqual([[], '第4天开启任务，先来看看奖励', ['金币x200', '活跃分x60']]);
  tell(0);
  expect([read(window, 'lbl_remain_time'), states()]).toEqual(['活动已结束', [['btnywc'], ['btnygq']]]);
});

it('lets the popups go on and brings the welfare centre back, but not over a table', () => {
  const closed = vi.spyOn(ActivityPopupMgr.getInstance(), 'onPopupClosed');
  const data = { activityConfig: ActivityCfg.getActivityCfgById(ActivityId.LUCKY_SIGN), fromWelfareCenter: true };
  const comesBack = () => client.opened.filter(({ name }) => name === 'welfareview.prefab').length;
  open(luckySign, data).removeFromParent();
  client.wait(10);
  expect([closed.mock.calls, comesBack()]).toEqual([[[ActivityId.LUCKY_SIGN]], 1]);
  client.showScene(true);
  open(luckySign, data).removeFromParent();
  client.wait(10);
  expect(comesBack()).toBe(1);
});
