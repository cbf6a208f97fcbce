import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { ResultState } from '../channel/BaseChannel';
import { advance } from '../engine/testing';
import { sdkconst } from '../framework/sdkconst';
import { Mgr } from '../hall/Mgr';
import { host, type HeadlessHost, type ShareOutcome } from '../host';
import { EventId, WssState } from '../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../network/NetworkNewManager';
import { ActivityAdShareMgr } from './ActivityAdShareMgr';
import { type ShareParams, ShareTypeDef } from './def/ShareDef';
import { ShareMgr } from './ShareMgr';
import { checkUpdatableMessage, onShareMenuClick, ShareEvent } from './shareMenu';

let client: ReturnType<typeof startClient>;
let isOpen: boolean;
beforeEach(() => {
  client = startClient();
  isOpen = true;
  vi.spyOn(networkNewMgr, 'getState').mockImplementation(() => (isOpen ? NetworkState.Connected : NetworkState.Disconnected));
  vi.spyOn(networkNewMgr, 'onShow').mockImplementation(() => {});
  sdkconst.networkMgr.isTryconnecting = false;
  sdkconst.userinfo.userId = '100001';
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});
const loseLine = () => {
  isOpen = false;
  sdkconst.networkMgr.onClose();
  sdkconst.msgCenter.notify('wssstatechange', { param: 2 });
};
const reconnect = () => {
  isOpen = true;
  sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, { param: WssState.OPEN });
};

describe('rewarded ads', () => {
  let finish: (result: ResultState) => void;
  let told: string[];
  const watch = (ads: ActivityAdShareMgr, name = 'ad') =>
    ads.showRewardAd('unit', {
      onSuccess: () => told.push(`${name} pays`),
      onCancel: () => told.push(`${name} cancelled`),
      onFail: reason => told.push(`${name} fails: ${reason}`),
    });
  let ads: ActivityAdShareMgr;

  beforeEach(() => {
    told = [];
    ads = new ActivityAdShareMgr();
    const { channel } = sdkconst.sdkMgr;
    vi.spyOn(channel, 'hasRewardAd').mockReturnValue(true);
    vi.spyOn(channel, 'showRewardAd').mockImplementation((_unit, callback) => void (finish = callback));
  });

  it('pay once when watched to the end, and can be repeated after a cancelled or failed one', () => {
    for (const result of [ResultState.NO, ResultState.FAIL_CUSTOM, ResultState.YES]) {
      watch(ads);
      watch(ads, 'second');
      finish(result);
      client.wait(400);
    }
    client.wait(30_000);
    const refused = 'second fails: 广告正在播放';
    expect(told).toEqual([refused, 'ad cancelled', refused, 'ad fails: 广告播放失败: FAIL_CUSTOM', refused, 'ad pays']);
    expect(sdkconst.sdkMgr.channel.showRewardAd).toHaveBeenLastCalledWith('unit', finish);
  });

  it('pay after the next login when the line is lost meanwhile, each of them', () => {
    watch(ads, 'first');
    loseLine();
    finish(ResultState.YES);
    watch(ads, 'second');
    finish(ResultState.YES);
    client.wait(5000);
    reconnect();
    client.wait(5000);
    expect(told).toEqual([]);
    client.say('cproto.LoginAck', { player_info: { uid: '100001' } });
    client.frames(2);
    expect(told).toEqual(['first pays', 'second pays']);
  });

  it('give up when nobody signs in again in time', () => {
    watch(ads);
    loseLine();
    reconnect();
    finish(ResultState.YES);
    client.wait(300);
    client.wait(20_000);
    expect([told, client.toasts.at(-1)]).toEqual([['ad fails: 网络重连超时，无法领取奖励'], '网络异常，奖励领取失败，请稍后重试']);
  });

  it('are refused where the channel has none', () => {
    vi.spyOn(sdkconst.sdkMgr.channel, 'hasRewardAd').mockReturnValue(false);
    watch(ads);
    ads.showRewardAd('unit');
    expect([told, client.toasts]).toEqual([['ad fails: 当前环境不支持激励视频广告'], ['当前环境不支持激励视频广告']]);
  });
});

describe('sharing', () => {
  const cards = () => (host as HeadlessHost).shared.splice(0);
  const reports = () => client.sent.filter(({ name }) => name === 'cproto.ActEventReq').map(({ fields }) => fields.event_id);

  it.each<[ShareTypeDef, ShareParams, number, string, string]>([
    [ShareTypeDef.SHARE_FRIEND_INVITE, { shareTitle: '来玩', gameid: 3, tableid: 77 }, 9, '来玩', 'gameid=3&tableid=77&diy_org_id=9&'],
    [ShareTypeDef.INVITE, { invite_code: 'ab' }, 0, '邀请好友得京东卡', 'invite_code=ab&'],
    [ShareTypeDef.SHARE_TOURNAMENT_RESULT, {}, 0, '麻将比赛战绩，快来围观！', ''],
    [ShareTypeDef.SHARE_GROUP, { send_id: 5 }, 0, '分享金币红包，一起拆红包领金币！', 'send_id=5&share_time=&'],
  ])('sends the card of type %i', (type, params, organisation, title, query) => {
    cards();
    new ShareMgr(() => organisation).shareAppMessage(type, params);
    expect(cards()).toEqual([expect.objectContaining({ title, query: `sharetype=${type}&${query}invite_uid=100001` })]);
  });

  it('tells the server of a player who is back from sharing, as soon as he is signed in again', () => {
    const show = (after: number) => {
      client.wait(after);
      (host as HeadlessHost).emit('show');
    };
    show(0);
    Mgr.shareMgr.shareAppMessage(ShareTypeDef.INVITE);
    show(1500);
    expect(reports()).toEqual([]);
    sdkconst.userinfo.userId = '';
    show(1000);
    expect(reports()).toEqual([]);
    client.say('cproto.PlayerInfoAck', { uid: '100001' });
    client.say('cproto.PlayerInfoAck', { uid: '100001' });
    expect(reports()).toEqual([106]);
  });

  it.each<[ShareOutcome, number[], string[]]>([
    ['shared', [106], []],
    ['copied', [106], ['链接已复制，快去发给好友吧']],
    ['cancelled', [], []],
    ['failed', [], ['分享失败']],
    ['unknown', [], []],
  ])('tells the server at once of a share that worked, where the platform says so: %s', async (outcome, reported, toasts) => {
    vi.spyOn(host, 'share').mockResolvedValue(outcome);
    new ShareMgr(() => 0).shareAppMessage(ShareTypeDef.INVITE);
    await new Promise(setImmediate);
    expect([reports(), client.toasts]).toEqual([reported, toasts]);
  });

  it('sends a picture of the screen’s middle along from a mini-game', async () => {
    const device = host as HeadlessHost;
    vi.spyOn(device, 'miniGame', 'get').mockReturnValue({} as never);
    vi.spyOn(device.screen, 'canvas', 'get').mockReturnValue({ width: 1560, height: 720 } as never);
    const savePicture = vi.spyOn(device.screen, 'savePicture').mockResolvedValue('a.png');
    cards();
    const sharing = new ShareMgr(() => 0).cutToShareByType(ShareTypeDef.SHARE_TOURNAMENT_RESULT);
    advance();
    await sharing;
    expect([cards()[0]!.imageUrl, savePicture.mock.lastCall![1].rect]).toEqual(['a.png', { x: 330, y: 0, width: 900, height: 720 }]);
  });

  it('gives the buttons back when the screen could not be captured', async () => {
    const cutcomplete = vi.fn();
    vi.spyOn(console, 'error').mockImplementation(() => {});
    await new ShareMgr(() => {
      throw new Error('no organisation');
    }).cutToShareByType(ShareTypeDef.SHARE_TOURNAMENT_RESULT, { cutcomplete });
    expect(cutcomplete).toHaveBeenCalledOnce();
  });
});

describe("the platform's share menu", () => {
  const { SHARE_GROUP, SHARE_TOURNAMENT_RESULT } = ShareTypeDef;
  const { SHARE_SUCCESS, SHARE_FAIL, SHARE_COMPLETE } = ShareEvent;
  const device = () => host as HeadlessHost;

  it.each([
    ['a red packet', SHARE_GROUP, 1000, SHARE_SUCCESS],
    ['a result for which the player was hardly away', SHARE_TOURNAMENT_RESULT, 1000, SHARE_FAIL],
    ['a result', SHARE_TOURNAMENT_RESULT, 3000, SHARE_SUCCESS],
  ])('has its shares judged once, when the player is signed in again: %s', (_what, type, away, verdict) => {
    const told: string[] = [];
    for (const event of Object.values(ShareEvent)) sdkconst.msgCenter.on(event, told, () => told.push(event));
    device().modals.length = 0;
    onShareMenuClick(type);
    client.wait(away);
    sdkconst.userinfo.userId = '';
    device().emit('show');
    expect(told).toEqual([]);
    client.say('cproto.PlayerInfoAck', { uid: '100001' });
    device().emit('show');
    expect([told, device().modals.length]).toEqual([[verdict, SHARE_COMPLETE], verdict === SHARE_FAIL ? 1 : 0]);
  });

  it('counts the friends on a card while the room has an activity', () => {
    const updateShareMenu = vi.fn();
    vi.spyOn(host, 'miniGame', 'get').mockReturnValue({ updateShareMenu } as never);
    checkUpdatableMessage('a1');
    checkUpdatableMessage();
    expect(updateShareMenu.mock.calls).toEqual([
      [expect.objectContaining({ isUpdatableMessage: true, activityId: 'a1' })],
      [{ isUpdatableMessage: false }],
    ]);
  });
});
