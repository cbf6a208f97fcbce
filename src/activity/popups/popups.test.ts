import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { LoadingCover } from '../../framework/ui/LoadingCover';
import { mount } from '../../framework/ui/testing/mount';
import { UIStateType } from '../../framework/ui/UIEnum';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityShareParamMgr } from '../ActivityShareParamMgr';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import bankruptGift from '../packs/activity_bankrupt_gift.prefab';
import { ActivityPopupMgr } from './ActivityPopupMgr';

const NOTICE = 'noticeView.prefab';
const SIGN_IN = 'welfare_seven_day_sign.prefab';
const DRAW = 'welfare_lucky_sign.prefab';
const GUIDE = 'welfare_red_pocket_guide.prefab';
const BANK = 'activity_piggy_bank.prefab';
const GIFT = 'activity_bankrupt_gift.prefab';

let client: ReturnType<typeof startClient>;
let missing: string[];
let launchQuery: Record<string, string>;
let nextPlayer = 1;

const popups = () => ActivityPopupMgr.getInstance();
const shown = () => client.opened.map(view => view.name).filter(name => name !== 'toastView.prefab');
const asked = (name: string) => client.sent.filter(sent => sent.name === `cproto.${name}`).length;
const close = (prefabName: string) => sdkconst.msgCenter.notify(UIStateType.Close, { prefabName });
/** The player has this window open, or none. */
const lookAt = (window: string) =>
  vi.spyOn(sdkconst.uiManager, 'hasWindow').mockImplementation((others = []) => window !== '' && !others.includes(window));
const notices = (...texts: string[]) =>
  client.say('cproto.LoginNoticeAck', { notices: texts.map(text => ({ text, image: text && 'a.png' })) });
const list = (acts: Partial<Record<ActivityId, ActivityStatus>>, end_ts = '') =>
  client.say('cproto.ActsListAck', { acts: Object.entries(acts).map(([id, status]) => ({ activity_id: Number(id), status, end_ts })) });
const packet = (status: number) => client.say('cproto.ActPanelAck', { activity_id: ActivityId.SHARE_RED_PACKET, ack: { status } });
const startMatch = () =>
  client.tell('cproto.StartClientAck', { match_id: 201, table_id: 5, game_type: 'mjhzxl', match_type: 'island', server_id: 's' });

beforeEach(() => {
  client = startClient();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  missing = [];
  launchQuery = {};
  vi.spyOn(sdkconst.assetManager, 'has').mockImplementation(name => !missing.includes(name));
  vi.spyOn(sdkconst.matchSystem, 'enterMatch').mockImplementation(() => {});
  vi.spyOn(sdkconst.sdkMgr.channel, 'getLanchOption').mockImplementation(() => ({ query: launchQuery, scene: 0 }));
  client.showScene(false);
  client.say('cproto.PlayerInfoAck', { uid: String(nextPlayer++) });
  list({ [ActivityId.WEEKLY_CHECKIN]: 1, [ActivityId.LUCKY_SIGN]: 1 });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('the popups of the hall', () => {
  it('come one after another, notices first, each once a day', () => {
    popups().checkAndShowPopups();
    popups().checkAndShowPopups();
    expect(asked('LoginNoticeReq')).toBe(1);
    notices('一', '', '二');
    expect(client.opened.map(view => view.data)).toEqual([{ text: '一', image: 'a.png' }]);
    close(NOTICE);
    close(NOTICE);
    expect(shown()).toEqual([NOTICE, NOTICE, SIGN_IN]);
    // the window's own report and its close event count as one
    popups().onPopupClosed(ActivityId.WEEKLY_CHECKIN);
    close(SIGN_IN);
    close(DRAW);
    expect(shown()).toEqual([NOTICE, NOTICE, SIGN_IN, DRAW]);

    popups().checkAndShowPopups();
    expect([asked('LoginNoticeReq'), shown().length]).toEqual([1, 4]);
    client.wait(24 * 3_600_000);
    popups().checkAndShowPopups();
    notices();
    expect([asked('LoginNoticeReq'), shown().at(-1)]).toEqual([2, SIGN_IN]);
  });

  it('end with the gift for a new player, which leads him to his first game', () => {
    list({ [ActivityId.NEW_USER_GIFT]: 1, [ActivityId.LUCKY_SIGN]: 1 });
    popups().checkAndShowPopups();
    notices();
    close('newUserGiftView.prefab');
    expect(shown()).toEqual(['newUserGiftView.prefab', 'newUserForceGuideView.prefab']);
  });

  it('offer that gift once to who has played before he could see it', () => {
    sdkconst.userinfo.exp = 20;
    list({ [ActivityId.NEW_USER_GIFT]: 1, [ActivityId.WEEKLY_CHECKIN]: 3 });
    popups().checkAndShowPopups();
    notices();
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'newUserGiftView.prefab' });
    close('newUserGiftView.prefab');
    expect(shown()).toEqual(['newUserGiftView.prefab']);
    client.wait(24 * 3_600_000);
    popups().checkAndShowPopups();
    notices();
    expect(shown().at(-1)).toBe(DRAW);
  });

  it('offer a full piggy bank once a day, not in every hall', () => {
    list({ [ActivityId.WEEKLY_CHECKIN]: 3, [ActivityId.LUCKY_SIGN]: 3, [ActivityId.PIGGY_BANK]: 2 });
    popups().checkAndShowPopups();
    notices();
    close(BANK);
    popups().checkAndShowPopups();
    expect(shown()).toEqual([BANK]);
  });

  it.each<[string, () => void]>([
    ['notices that never come', () => client.wait(5000)],
    ['a notice window that is missing', () => void (missing.push(NOTICE), notices('一'))],
    ['a notice window that fails to load', () => void (notices('一'), client.opened[0]!.finishCb!(new Error('lost')))],
    ['an activity window that is missing', () => void (missing.push(SIGN_IN), notices())],
    ['an activity window that fails to load', () => void (notices(), client.opened[0]!.finishCb!(new Error('lost')))],
    ['an activity window that closes without a word', () => void (notices(), close(SIGN_IN))],
  ])('are not stopped by %s', (_name, obstacle) => {
    popups().checkAndShowPopups();
    obstacle();
    if (shown().at(-1) === SIGN_IN) close(SIGN_IN);
    expect(shown().at(-1)).toBe(DRAW);
  });

  it('wait for the list of activities, but not for ever', () => {
    ActivityMgr.getInstance().forgetPlayer();
    popups().checkAndShowPopups();
    notices();
    expect(shown()).toEqual([]);
    list({ [ActivityId.LUCKY_SIGN]: 1 });
    expect(shown()).toEqual([DRAW]);
  });

  it('give way to a match, and to a table', () => {
    popups().checkAndShowPopups();
    notices();
    startMatch();
    for (const name of [NOTICE, SIGN_IN]) expect(sdkconst.uiManager.hideByName).toHaveBeenCalledWith(name);
    close(SIGN_IN);
    popups().checkAndShowPopups();
    expect(shown()).toEqual([SIGN_IN]);
    client.showScene(true);
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'table.prefab' });
    popups().checkAndShowPopups();
    startMatch();
    expect(shown()).toEqual([SIGN_IN]);
    client.showScene(false);
    popups().checkAndShowPopups();
    expect(shown()).toEqual([SIGN_IN, DRAW]);
  });

  it('wait for the player to close what he has opened himself', () => {
    lookAt('PersonInfoView.prefab');
    popups().checkAndShowPopups();
    notices('一');
    close('toastView.prefab');
    expect(shown()).toEqual([]);
    lookAt('');
    close('PersonInfoView.prefab');
    close(NOTICE);
    close(SIGN_IN);
    expect(shown()).toEqual([NOTICE, SIGN_IN, DRAW]);
  });

  it('tell the news over a match list that has come with the hall, until the player chooses a match there', () => {
    lookAt('matchview.prefab');
    popups().checkAndShowPopups();
    notices('一', '二');
    sdkconst.uiManager.taps.touched({ x: 0, y: 0 }, 0);
    close(NOTICE);
    expect(shown()).toEqual([NOTICE]);
    lookAt('');
    close('matchview.prefab');
    expect(shown()).toEqual([NOTICE, NOTICE]);
  });

  it('come in the next hall when a table called the player away before he could see them', () => {
    lookAt('createroomview.prefab');
    popups().checkAndShowPopups();
    notices('一', '二');
    lookAt('');
    close('createroomview.prefab');
    // the first was still loading
    startMatch();
    client.opened.pop()!.finishCb!(new Error('closed'));
    client.showScene(true);
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'table.prefab' });
    lookAt('');
    close('createroomview.prefab');
    expect(shown()).toEqual([]);
    client.showScene(false);
    popups().checkAndShowPopups();
    close(NOTICE);
    close(NOTICE);
    expect([shown(), asked('LoginNoticeReq')]).toEqual([[NOTICE, NOTICE, SIGN_IN], 1]);
  });

  it('come in the next hall, too, when a table called the player away before the server had named them', () => {
    popups().checkAndShowPopups();
    startMatch();
    notices('一');
    expect(shown()).toEqual([]);
    client.showScene(true);
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'table.prefab' });
    client.showScene(false);
    popups().checkAndShowPopups();
    expect(shown()).toEqual([NOTICE]);
  });

  it('are nobody else’s who signs in after the player', () => {
    lookAt('MallView.prefab');
    const signIn = (uid: string) => {
      client.say('cproto.PlayerInfoAck', { uid });
      list({});
      popups().checkAndShowPopups();
    };
    signIn('a');
    notices();
    popups().cancelPendingLoginNotice();
    signIn('b');
    notices('一');
    client.say('cproto.GiftArriveAck', { reason: '今天的金币', items: { 1000: 500 } });
    popups().cancelPendingLoginNotice();
    lookAt('');
    signIn('a');
    expect(shown()).toEqual([]);
  });

  it('wait for the window that is still loading, as it may close them', () => {
    const opening = {};
    LoadingCover.hold(opening);
    popups().checkAndShowPopups();
    notices();
    client.wait(1000);
    expect(shown()).toEqual([]);
    LoadingCover.release(opening);
    client.wait(1000);
    expect(shown()).toEqual([SIGN_IN]);
    // this time it was there first, but behind the cover
    LoadingCover.hold(opening);
    client.opened.at(-1)!.finishCb?.(null);
    close(SIGN_IN);
    LoadingCover.release(opening);
    client.wait(1000);
    expect(shown()).toEqual([SIGN_IN, SIGN_IN]);
  });

  it('offer dinner to who has seen lunch', () => {
    const MEAL = 'welfare_meal_checkin.prefab';
    list({ [ActivityId.WEEKLY_CHECKIN]: 3, [ActivityId.LUCKY_SIGN]: 3, [ActivityId.MEAL_CHECKIN]: 1 });
    for (const [hour, times] of [
      ['12:00', 1],
      ['13:00', 1],
      ['19:30', 2],
    ] as const) {
      vi.setSystemTime(Date.parse(`2024-03-05T${hour}:00+08:00`));
      popups().checkAndShowPopups();
      notices();
      close(MEAL);
      expect(shown().filter(name => name === MEAL)).toHaveLength(times);
    }
  });

  it('let presents of the house come first, one by one, but not to a table', () => {
    const REWARD = 'CommonAwardTips.prefab';
    const give = (reason: string) => client.say('cproto.GiftArriveAck', { reason, items: { 1000: 500 } });
    client.showScene(true);
    give('一');
    give('二');
    expect(shown()).toEqual([]);
    client.showScene(false);
    popups().checkAndShowPopups();
    const present = () => client.opened.at(-1)!.data as { tips: string; cb(): void };
    const go = () => {
      sdkconst.uiManager.hideByName(REWARD);
      close(REWARD);
    };
    expect(present()).toMatchObject({ rewards: [{ dtId: 1000, cbMount: 500 }], tips: '一' });
    // the match list has closed it
    go();
    expect(present().tips).toBe('一');
    present().cb();
    go();
    expect(present().tips).toBe('二');
    // something else closes while he reads the last one
    lookAt(REWARD);
    close('toastView.prefab');
    present().cb();
    lookAt('');
    expect(go).not.toThrow();
    expect(shown()).toHaveLength(3);
  });

  it('let a present wait behind the shop, but not what the player has paid for there', () => {
    lookAt('MallView.prefab');
    client.say('cproto.GiftArriveAck', { reason: '今天的金币', items: { 1000: 500 } });
    client.say('cproto.GiftArriveAck', { reason: '到账', items: { 1000: 60 }, order_id: 'o1' });
    const tips = () => client.opened.map(({ data }) => (data as { tips: string; cb(): void }).tips);
    expect(tips()).toEqual(['到账']);
    (client.opened[0]!.data as { cb(): void }).cb();
    sdkconst.uiManager.hideByName('CommonAwardTips.prefab');
    close('CommonAwardTips.prefab');
    expect(tips()).toEqual(['到账']);
    lookAt('');
    close('MallView.prefab');
    expect(tips()).toEqual(['到账', '今天的金币']);
  });

  it('stay away from the login scene', () => {
    popups().checkAndShowPopups();
    notices();
    sdkconst.sceneManager.setCurScene('loginScene.prefab', false);
    close(SIGN_IN);
    expect(shown()).toEqual([SIGN_IN]);
  });

  it('forget notices when the hall is left', () => {
    popups().checkAndShowPopups();
    popups().cancelPendingLoginNotice();
    notices('一');
    client.wait(5000);
    expect(shown()).toEqual([]);
  });
});

describe('the red packet of a card', () => {
  it.each<[string, Record<string, string>, number, string[], string[]]>([
    ['comes first when it can be opened', { send_id: '9' }, 1, [GUIDE], []],
    ['is left out when it was opened', { send_id: '9' }, 3, [SIGN_IN], ['今日红包已领取']],
    ['is not asked for on another day', { send_id: '9', share_time: '1700000000' }, 1, [SIGN_IN], []],
  ])('%s', (_name, query, status, expected, toasts) => {
    launchQuery = query;
    popups().checkAndShowPopups();
    notices();
    packet(status);
    client.wait(5000);
    expect([shown(), client.toasts]).toEqual([expected, toasts]);
    if (expected[0] !== GUIDE) return;
    expect(client.opened[0]!.data).toMatchObject({ activityConfig: { id: 7 }, send_id: '9' });
    expect(client.sent.find(({ name }) => name === 'cproto.ActPanelReq')!.fields).toMatchObject({
      activity_id: 7,
      req: { sender_uid: '9' },
    });
  });

  it('is asked for again when the line was lost in the background', () => {
    popups().onShow({ query: ActivityShareParamMgr.getRedPacketParams() });
    for (let signIn = 0; signIn < 2; signIn++) {
      client.say('cproto.PlayerInfoAck', { uid: sdkconst.userinfo.userId });
      packet(1);
    }
    expect([asked('ActPanelReq'), shown()]).toEqual([2, [GUIDE]]);
  });

  it('waits for the end of a table when the app comes back with it', () => {
    client.showScene(true);
    popups().onShow({ query: ActivityShareParamMgr.getRedPacketParams() });
    packet(1);
    client.wait(800);
    // once more, this time by itself
    popups().onShow({ query: {} });
    expect(shown()).toEqual([]);
    client.showScene(false);
    client.wait(800);
    client.wait(800);
    expect(shown()).toEqual([GUIDE]);
  });
});

describe('the gift for a bankrupt player', () => {
  const broke = (end: number | string) => list({ [ActivityId.BANKRUPT_GIFT]: ActivityStatus.PARTIALLY_CLAIMED }, String(end));
  const soon = () => Math.floor(Date.now() / 1000) + 3600;

  it('holds the hall up until it has closed, once for each bankruptcy', () => {
    const gift = sdkconst.bankruptGift!;
    const done = vi.fn();
    expect(gift.tryShowPendingOnHall(done)).toBe(false);
    broke(soon());
    expect([gift.tryShowPendingOnHall(done), shown()]).toEqual([true, [GIFT]]);
    expect(done).not.toHaveBeenCalled();
    close(GIFT);
    expect(done).toHaveBeenCalledOnce();
    expect(gift.tryShowPendingOnHall(done)).toBe(false);
    broke(soon() + 60);
    expect(gift.tryShowPendingInGame(150_000)).toBe(true);
    expect(client.opened.at(-1)!.data).toMatchObject({ fromBankruptFlow: true, bankruptPopupScene: 'game', needed: 150_000 });
    startMatch();
    expect(sdkconst.uiManager.hideByName).toHaveBeenCalledWith(GIFT);
    close(GIFT);
  });

  it('waits until nothing lies over the hall, and forgets it when the hall is left', () => {
    const hasWindow = vi.spyOn(sdkconst.uiManager, 'hasWindow').mockReturnValue(true);
    const done = vi.fn();
    broke(soon());
    expect([sdkconst.bankruptGift!.tryShowPendingOnHall(done), shown()]).toEqual([true, []]);
    hasWindow.mockReturnValue(false);
    close('CommonAwardTips.prefab');
    expect(shown()).toEqual([GIFT]);
    close(GIFT);
    broke(soon() + 60);
    hasWindow.mockReturnValue(true);
    sdkconst.bankruptGift!.tryShowPendingOnHall(done);
    sdkconst.bankruptGift!.cancelHallFlow();
    hasWindow.mockReturnValue(false);
    close('CommonAwardTips.prefab');
    expect([shown(), done.mock.calls.length]).toEqual([[GIFT], 1]);
  });

  it('doesn’t come by itself any more to who has found it in the shop meanwhile', () => {
    const done = vi.fn();
    broke(soon());
    lookAt('MallView.prefab');
    sdkconst.bankruptGift!.tryShowPendingOnHall(done);
    mount(bankruptGift);
    lookAt('');
    close('MallView.prefab');
    expect([shown(), done.mock.calls.length]).toEqual([[], 1]);
  });

  it.each(['', '0'])('comes once a day where its end is told as "%s"', end => {
    const comes = () => {
      broke(end);
      const isShown = sdkconst.bankruptGift!.tryShowPendingOnHall(() => {});
      close(GIFT);
      return isShown;
    };
    expect([comes(), comes()]).toEqual([true, false]);
    client.wait(24 * 3_600_000);
    expect(comes()).toBe(true);
  });

  it('is not shown when it is over', () => {
    broke(soon() - 3601);
    expect(sdkconst.bankruptGift!.tryShowPendingOnHall(() => {})).toBe(false);
  });
});
