import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { assets, Button, director, instantiate, Label, Layout, type Node, Sprite } from '../engine';
import { installSpriteLoading } from '../framework/asset/spriteLoading';
import { AvatarFrameCpnt } from '../framework/components/AvatarFrameCpnt';
import { ChannelID } from '../framework/ChannelID';
import { GameConfig } from '../framework/GameConfig';
import { sdkconst } from '../framework/sdkconst';
import { settings } from '../framework/settings';
import type { BaseView } from '../framework/ui/BaseView';
import { LoadingCover } from '../framework/ui/LoadingCover';
import { mount } from '../framework/ui/testing/mount';
import { UIStateType } from '../framework/ui/UIEnum';
import { host } from '../host';
import { MahjongSoundProxy } from '../mahjong/effects/MahjongSoundProxy';
import { MahjongSoundDef } from '../mahjong/model/def/MahjongSoundDef';
import { MahjongUIEvent } from '../mahjong/model/def/MahjongUIEvent';
import { EventId, LoadingState } from '../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../network/NetworkNewManager';
import tournamentResultNew from '../results/tournament/tournamentResultNew.prefab';
import { GameType } from '../services/def/GameDef';
import { ShopType } from '../services/def/ShopDef';
import { SignDataManager } from '../services/match/SignDataManager';
import { TourneyManager } from '../services/match/TourneyManager';
import guidePrefab from './guide/newUserForceGuideView.prefab';
import type { HallSceneOpenData } from './HallScene';
import hallPrefab from './hallScene.prefab';
import { LauchMgr } from './LauchMgr';
import { Mgr } from './Mgr';

let client: ReturnType<typeof startClient>;
let hall: Node;

const room = (id: number, name: string) => ({ id, name, game_type: 'mjhzxl', match_type: 'island', serverid: 's1' });
const rooms = [room(201, '新手场'), room(202, '初级场')];
const signs = (entries = rooms) => ({
  match_signs: entries.map(({ id }) => ({
    game_type: 'mjhzxl',
    matchid: id,
    sign_conds: [{ name: '', conds: [{ cond_type: 'ge', cond_vals: { 1000: id === 201 ? 1000 : 30_000 } }] }],
    carry_max: id === 201 ? 50_000 : 300_000,
  })),
});

const at = (path: string) => hall.getChildByPath('frame/' + path)!;
const read = (path: string) => at(path).getComponent(Label)!.string;
const requests = (name: string) => client.sent.filter(sent => sent.name === `cproto.${name}`);
const quickPlay = 'column/fastplay';
const tap = (path = quickPlay) => at(path).emit('click');

function openHall(data?: HallSceneOpenData): void {
  hall = mount(hallPrefab, data).node;
}

/** The lists of matches arrive. */
function listMatches(entries = rooms): void {
  client.say('cproto.TouneyListAck', { tounreys: entries });
  if (entries.length > 0) client.say('cproto.SignListAck', signs(entries));
}

beforeEach(() => {
  client = startClient();
  GameConfig.OpenLog = false;
  installSpriteLoading();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(assets, 'load').mockImplementation(() => {});
  TourneyManager.getInstance().setTourneys([]);
  Reflect.set(TourneyManager, 'store', null);
  Reflect.set(SignDataManager, '_instance', null);
  client.say('cproto.PlayerInfoAck', { uid: '100482', nickname: '阿榕', avatar: '3', items: { 1000: 128_400, 1001: 360 } });
});

afterEach(() => {
  hall?.destroy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('quick play', () => {
  const offer = () => [at(quickPlay).getComponent(Button)!.interactable, read(quickPlay + '/lbl_match_name')];

  it.each([
    ['fits the coins', 128_400, rooms, [true, '红中血流-初级场'], 202],
    ['is the cheapest for a player below every floor', 10, rooms, [true, '红中血流-新手场'], 201],
    ['is the dearest for a player above every limit', 9_000_000, rooms, [true, '红中血流-初级场'], 202],
    ['is none while no match is open', 128_400, [], [false, ''], null],
  ])('offers the match that %s', (_name, coin, open, shown, matchid) => {
    sdkconst.userinfo.coin = coin;
    openHall();
    expect(requests('TouneyListReq')).toMatchObject([{ fields: { game_type: 'mjhzxl', zone: '' } }]);
    listMatches(open);
    expect(offer()).toEqual(shown);
    if (!matchid) return;
    tap();
    expect(requests('SignupReq')).toMatchObject([{ route: 'island.player.message', scope: { matchid, serverid: 's1' } }]);
  });

  it('follows the last sign-up and the coins', () => {
    SignDataManager.instance.lastSignGameType = GameType.MJXL;
    openHall();
    expect(requests('TouneyListReq')).toMatchObject([{ fields: { game_type: 'mjxl' } }]);
    SignDataManager.instance.lastSignGameType = GameType.UNKNOWN;
    listMatches();
    client.say('cproto.ItemsAck', { items: { 1000: 2000 } });
    expect(offer()).toEqual([true, '红中血流-新手场']);
  });

  it('follows the coins again once the list of matches has closed', () => {
    openHall();
    listMatches();
    const isOpen = vi.spyOn(sdkconst.uiManager, 'hasInView').mockReturnValue(true);
    client.say('cproto.ItemsAck', { items: { 1000: 2000 } });
    expect(offer()[1]).toBe('红中血流-初级场');
    isOpen.mockReturnValue(false);
    sdkconst.msgCenter.notify(MahjongUIEvent.EVENT_EXIT_MATCHVIEW);
    expect(offer()[1]).toBe('红中血流-新手场');
  });

  it('asks for the matches again after a new sign-in, by which the server knows that the player is in the hall', () => {
    openHall();
    listMatches();
    client.say('cproto.PlayerInfoAck', { uid: '100482' });
    expect(requests('TouneyListReq')).toHaveLength(2);
  });

  it.each<[string, () => void, string[]]>([
    ['a refusal', () => client.say('cproto.ErrorAck', { code: 2003, message: '金币不足' }), []],
    ['a lost connection', () => sdkconst.msgCenter.notify('wssstatechange', { param: 2 }), ['网络已断开，正在重新连接…']],
    ['a server that says nothing', () => client.wait(6001), ['服务器没有回应，请再试一次']],
    ['a table that can not be shown', () => sdkconst.msgCenter.notify(EventId.TABLE_GIVEN_UP), []],
  ])('signs up once however often it is tapped, and again after %s', (_name, end, toasts) => {
    vi.spyOn(sdkconst.networkMgr, 'onClose').mockImplementation(() => {});
    openHall();
    listMatches();
    for (let i = 0; i < 3; i++) tap();
    // of the table that he has just left
    client.say('cproto.ExitMatchAck');
    expect([requests('SignupReq').length, offer()[1]]).toEqual([1, '正在入座…']);
    end();
    expect([client.toasts, offer()]).toEqual([toasts, [true, '红中血流-初级场']]);
    client.wait(1000);
    tap();
    expect(requests('SignupReq')).toHaveLength(2);
  });

  it('waits longer for a table than for the answer, and says when there is one', () => {
    openHall();
    listMatches();
    tap();
    client.say('cproto.SignupAck');
    client.wait(19_999);
    expect(offer()[1]).toBe('正在入座…');
    client.wait(2);
    expect(offer()[1]).toBe('红中血流-初级场');
    sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
    expect(offer()[1]).toBe('正在进入牌桌…');
  });

  it.each([
    [
      'hands are not shaken yet',
      () => void vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connecting),
      '网络已断开，正在重新连接…',
    ],
    ['the matches are not there yet', () => {}, '正在获取场次，请稍后再点'],
    ['no match is open', () => listMatches([]), '现在没有开放的场次，请稍后再来'],
  ])('says why nothing happens when %s', (_name, prepare, toast) => {
    openHall();
    prepare();
    if (at(quickPlay).getComponent(Button)!.interactable) tap();
    else at(quickPlay).emit('touch-end');
    expect([client.toasts, requests('SignupReq')]).toEqual([[toast], []]);
  });
});

it.each([
  ['plays its music once the next table can be opened, and fetches the rare effects behind it', () => {}, [[MahjongSoundDef.BG_LOBBY]]],
  ['leaves the music to the table that the player has gone to meanwhile', () => hall.removeFromParent(), []],
])('%s', async (_name, meanwhile, played) => {
  const fetched: (() => void)[] = [];
  vi.spyOn(sdkconst.assetManager, 'preload').mockImplementation((_file, _type, _onProgress, done) => void fetched.push(done as () => void));
  const playMusic = vi.spyOn(sdkconst.audioMgr, 'playMusic').mockImplementation(() => {});
  const greet = vi.spyOn(MahjongSoundProxy.Instance, 'playWelcomeEffect').mockImplementation(() => {});
  openHall();
  expect(greet).toHaveBeenCalledOnce();
  meanwhile();
  while (fetched.length > 0) {
    fetched.shift()!();
    await new Promise(setImmediate);
  }
  client.wait(5000);
  const isFetching = sdkconst.lazyLoadManager.hasInWaitList('module_mahjong_paixing_effect_new');
  expect([playMusic.mock.calls, isFetching]).toEqual([played, played.length > 0]);
});

describe('the bars', () => {
  it('show the player and what he owns, from each answer on', () => {
    openHall();
    const shown = () =>
      ['ImgName/TextName', 'ImgName/TextID', 'ImgGoldBG/TextGold', 'ImgYuanbaoBG/TextYuanbao'].map(path => read('TopLeft/' + path));
    expect(shown()).toEqual(['阿榕', 'ID: 100482', '128,400', '360']);
    expect([at('TopLeft/ImgName/HeadNode/head').getComponent(AvatarFrameCpnt)!.face.file, read('TextVer')]).toEqual([
      'head_3.png',
      `Ver: ${GameConfig.Version}`,
    ]);
    expect(at('TopLeft/ImgName/vipLevel/redflag').active).toBe(false);
    client.say('cproto.ItemsAck', { items: { 1000: 5, 1004: 300 } });
    expect(shown()[2]).toBe('5');
    expect(at('TopLeft/ImgName/vipLevel').getComponent(Sprite)!.file).toBe('vip_badge_1.png');
    expect(at('TopLeft/ImgName/vipLevel/redflag').active).toBe(true);
  });

  it('show the name and the picture that the player’s platform hands over', () => {
    openHall();
    const userInfo = { nickName: '雨巷', avatarUrl: 'https://a.example/1' };
    const loadPicture = vi.spyOn(at('TopLeft/ImgName/HeadNode/head').getComponent(AvatarFrameCpnt)!.face, 'setRemoteSFAsync');
    sdkconst.msgCenter.notify(EventId.LOADING_STATE_CHANGE, { state: LoadingState.GET_USER_INFO_SUCCESS, userInfo });
    expect([read('TopLeft/ImgName/TextName'), loadPicture.mock.calls[0]![0]]).toEqual(['雨巷', userInfo.avatarUrl]);
  });

  it('move the frame with every decoration, always from the same place', () => {
    openHall();
    const frame = at('TopLeft/ImgName/HeadNode/head/frame');
    const places = [4, 2, 4].map(id => {
      client.say('cproto.EquipDecoAck', { equipped: { 1: id } });
      return [frame.x, frame.y];
    });
    expect(places).toEqual([[0, 7], [0, -1], [0, 7]]); // prettier-ignore
  });

  it.each<[string, Partial<Record<ActivityId, ActivityStatus>>, string[]]>([
    ['nothing', {}, []],
    ['the lucky wheel', { [ActivityId.LUCKY_WHEEL]: 1 }, ['BtnWelfare/redflag', 'BtnActivity/redflag']],
    ['an invitation gift', { [ActivityId.INVITE_GIFT]: 1 }, ['BtnActivity/redflag']],
    ['a first charge begun', { [ActivityId.ICE_BREAKER]: 2 }, ['Btn1yRecharge']],
    ['a first charge done', { [ActivityId.ICE_BREAKER]: 3 }, []],
    ['a new player', { [ActivityId.NEWBIE_BONUS]: 3 }, ['BtnNewUserWelfare']],
    ['a new player not yet welcome', { [ActivityId.NEWBIE_BONUS]: 0 }, []],
  ])('show red dots and entries for %s', (_name, acts, expected) => {
    openHall();
    client.say('cproto.ActsListAck', { acts: Object.entries(acts).map(([id, status]) => ({ activity_id: Number(id), status })) });
    const changing = ['BtnWelfare/redflag', 'BtnActivity/redflag', 'Btn1yRecharge', 'BtnNewUserWelfare'];
    expect(changing.filter(path => at('TopRight/' + path).active)).toEqual(expected);
  });

  it('ask what waits, and again when something has been collected', () => {
    openHall();
    expect(requests('ActsListReq')).toHaveLength(1);
    client.say('cproto.ActRewardAck', { activity_id: ActivityId.LUCKY_SIGN, ack: { items: { 1000: 88 } } });
    expect(requests('ActsListReq')).toHaveLength(2);
  });

  it.each([
    ['the edge', 0],
    ["a mini-game's menu button", 87],
  ])('leave room between the player and %s for every entry', (_name, width) => {
    const menu = { left: 1173, top: 12, right: 1260, bottom: 44, x: 1173, y: 12, width, height: 32 };
    vi.spyOn(host, 'miniGame', 'get').mockReturnValue({ getMenuButtonBoundingClientRect: () => menu } as never);
    openHall();
    for (const entry of at('TopRight').children) entry.active = true;
    at('TopRight').getComponent(Layout)!.updateLayout();
    const sycee = at('TopLeft/ImgYuanbaoBG').getBoundingBoxToWorld();
    const bar = at('TopRight').getBoundingBoxToWorld();
    expect(bar.x).toBeGreaterThan(sycee.x + sycee.width);
    expect(bar.x + bar.width).toBeLessThan(width ? menu.left - 640 : 640);
  });
});

describe('the buttons', () => {
  it.each<[string, string, unknown?]>([
    ['ButtomLeft/BtnMall', 'MallView'],
    ['TopLeft/ImgName/HeadNode', 'PersonInfoView'],
    ['TopLeft/ImgName/headbtn', 'PersonInfoView'],
    ['TopLeft/ImgName/vipLevel', 'vipConfigView'],
    ['TopLeft/ImgGoldBG/btnAddGold', 'MallView', { shopType: ShopType.Coin }],
    ['TopLeft/ImgYuanbaoBG/btnAddYuanbao', 'MallView', { shopType: ShopType.Sycee }],
    ['TopRight/BtnActivity', 'activityview'],
    ['TopRight/BtnWelfare', 'welfareview'],
    ['TopRight/BtnSuperVip', 'activity_super_member'],
    ['TopRight/BtnPiggyBank', 'activity_piggy_bank'],
    ['TopRight/BtnNewUserWelfare', 'newUserWelfareView'],
    ['TopRight/Btn1yRecharge', 'activity_ice_break_view'],
    ['column/GameNode/BtnFD', 'createroomview'],
  ])('%s: opens %s', (path, name, data) => {
    openHall();
    tap(path);
    expect(client.opened.at(-1)).toMatchObject({ name: `${name}.prefab`, data });
  });

  it('lead from each game to its matches', () => {
    openHall();
    // beside each other
    const [game, friends] = ['BtnSmall3', 'BtnFD'].map(name => at('column/GameNode/' + name));
    expect(friends!.x - game!.x).toBeGreaterThan(game!.width);
    const games = ['BtnLarge', 'BtnMiddle1', 'BtnMiddle2', 'BtnSmall1', 'BtnSmall2', 'BtnSmall3'].map(name => {
      tap('column/GameNode/' + name);
      return [client.opened.at(-1)!.name, sdkconst.game.GameType, at('column/GameNode/' + name).getComponent(Sprite)!.file];
    });
    expect(games).toEqual([
      ['matchview.prefab', GameType.MJHZXL, 'hallscene_hzxl_large.png'],
      ['matchview.prefab', GameType.MJXZ, 'hallscene_xzmj_middle.png'],
      ['matchview.prefab', GameType.MJTDH, 'hallscene_tdhmj_middle.png'],
      ['matchview.prefab', GameType.MJDZ, 'hallscene_dzmj_small.png'],
      ['matchview.prefab', GameType.MJXL, 'hallscene_xlmj_small.png'],
      ['matchview.prefab', GameType.MJHAEB, 'hallscene_hebmj_small.png'],
    ]);
  });

  it('lead developers by the version to their panel', () => {
    const open = vi.spyOn(Mgr.debugMgr, 'clickToOpen').mockImplementation(() => {});
    openHall();
    tap('TextVer');
    expect(open).toHaveBeenCalledOnce();
  });

  it('offer no friend rooms in the native app', () => {
    vi.spyOn(host, 'native', 'get').mockReturnValue({ os: 'android' } as never);
    openHall();
    expect(at('column/GameNode/BtnFD').active).toBe(false);
  });

  it.each([
    [ChannelID.WeChat, true],
    [ChannelID.Web, false],
  ])('lead on channel %i to another mini-game: %s', (channel, isOffered) => {
    GameConfig.channel_ = channel;
    settings.partnerAppId = 'partner';
    openHall();
    GameConfig.channel_ = null;
    settings.partnerAppId = '';
    expect(at('TopRight/BtnDdz').active).toBe(isOffered);
  });

  it('silence the news that the player was kicked when he goes to another mini-game, unless he stays', async () => {
    const { errorSystem, sdkMgr } = sdkconst;
    vi.spyOn(sdkMgr.channel, 'navigateToMiniProgram').mockResolvedValue(false);
    openHall();
    tap('TopRight/BtnDdz');
    expect(errorSystem.isNavigate).toBe(true);
    await new Promise(setImmediate);
    expect(errorSystem.isNavigate).toBe(false);
  });
});

it('leads a player on from the link that he came by', () => {
  client.showScene(false);
  Mgr.launchMgr = new LauchMgr();
  vi.spyOn(sdkconst.sdkMgr.channel, 'getLanchOption').mockReturnValue({ query: { tableid: '482913' } } as never);
  openHall();
  client.frames(2);
  expect(requests('FDTableMatchReq')).toMatchObject([{ fields: { tableid: 482913 } }]);
});

it('lets the player’s platform lay its button over it, and takes that along', () => {
  const login = sdkconst.sdkMgr.channel.getLogin()!;
  const comes = vi.spyOn(login, 'requirePrivacyAuthorize');
  openHall();
  expect(comes).toHaveBeenCalledOnce();
  const goes = vi.spyOn(login, 'destroyUserInfoButton');
  hall.removeFromParent();
  expect(goes).toHaveBeenCalled();
});

it('shows a player how a tournament has ended without him, once the match list is there, which would close it, and until he has read it', () => {
  const diplomas = () => client.opened.filter(({ name }) => name === 'tournamentResultNew.prefab').map(({ data }) => data);
  const matchList = {};
  LoadingCover.hold(matchList);
  openHall();
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.frames(5);
  const before = diplomas();
  LoadingCover.release(matchList);
  client.wait(300);
  expect([before, diplomas()]).toMatchObject([[], [{ result: { rank: 5 } }]]);
  // a table has called him away from it
  hall.destroy();
  openHall();
  client.frames(3);
  expect(diplomas()).toHaveLength(2);
  const { diploma: result } = sdkconst.userMatch;
  mount(tournamentResultNew, { result: result! }).parts.btn_exit.node.emit('click');
  hall.destroy();
  openHall();
  const tellAgain = () => {
    client.tell('cproto.StageOverAck', { rank: 5 });
    client.frames(3);
    return diplomas().length;
  };
  // as the server does after a new sign-in
  const again = tellAgain();
  client.say('cproto.SignupAck');
  expect([again, tellAgain()]).toEqual([2, 3]);
});

describe('popups and what a table asks for', () => {
  let steps: string[];
  let closeGift: (() => void) | null;

  beforeEach(() => {
    steps = [];
    closeGift = null;
    sdkconst.bankruptGift = {
      resetRound: () => {},
      tryShowPendingInGame: () => false,
      tryShowPendingOnHall: done => {
        steps.push('gift');
        closeGift &&= done;
        return closeGift !== null;
      },
      cancelHallFlow: () => {},
    };
    sdkconst.activityPopups = { checkAndShowPopups: () => steps.push('activities'), cancelPendingLoginNotice: () => steps.push('cancel') };
  });
  afterEach(() => void Object.assign(sdkconst, { bankruptGift: undefined, activityPopups: undefined }));

  it('come ten frames after the hall, activities once a hall', () => {
    openHall();
    client.frames(9);
    expect(steps).toEqual([]);
    client.frames();
    client.say('cproto.PlayerInfoAck', { uid: '100482' });
    client.frames(10);
    expect(steps).toEqual(['gift', 'activities', 'gift']);
  });

  it('have their turn again when the player comes back to a hall that was kept', () => {
    openHall();
    client.frames(10);
    hall.removeFromParent();
    steps.length = 0;
    director.canvas.addChild(hall);
    client.frames(10);
    expect(steps).toEqual(['gift', 'activities']);
  });

  it('wait for a signed-in player', () => {
    sdkconst.userinfo.userId = '';
    openHall();
    client.frames(20);
    expect(steps).toEqual([]);
    client.say('cproto.PlayerInfoAck', { uid: '100482' });
    client.frames(10);
    expect(steps).toEqual(['gift', 'activities']);
  });

  it.each([
    ['show activities after the gift', () => {}, ['gift', 'activities']],
    ['end with the hall', () => void (hall.active = false), ['gift', 'cancel']],
  ])('%s', (_name, between, expected) => {
    closeGift = () => {};
    openHall();
    client.frames(10);
    client.say('cproto.PlayerInfoAck', { uid: '100482' });
    client.frames(10);
    between();
    closeGift();
    expect(steps).toEqual(expected);
  });

  it('runs what the table handed over, or opens the shop for a player out of coins', () => {
    const openPrefabFunc = vi.fn();
    openHall({ openPrefabFunc });
    client.frames();
    expect(openPrefabFunc).toHaveBeenCalledOnce();
    hall.destroy();
    vi.spyOn(sdkconst.assetManager, 'has').mockReturnValue(true);
    openHall({ openPrefabFunc: { extraParam: 'insufficientBalance' } });
    expect(client.opened.map(view => view.name)).toContain('MallView.prefab');
  });
});

describe('the guide for new players', () => {
  const tell = (state: string, name: string) => sdkconst.msgCenter.notify(state, { prefabName: name + '.prefab' });

  it('follows the gift, and leads to the match list of the main game', () => {
    const { newUserGuideMgr } = Mgr;
    sdkconst.sceneManager.setCurScene('loginScene.prefab', false);
    tell(UIStateType.Close, 'newUserGiftView');
    expect(client.opened.map(view => view.name)).not.toContain('newUserForceGuideView.prefab');
    client.showScene(false);
    // the player has opened it himself
    const data = { fromWelfareCenter: true };
    vi.spyOn(sdkconst.uiManager, 'getUIDataByName').mockReturnValueOnce({ inputParam: { data } } as never);
    tell(UIStateType.Open, 'newUserGiftView');
    tell(UIStateType.Close, 'newUserGiftView');
    expect(client.opened.map(view => view.name)).not.toContain('newUserForceGuideView.prefab');
    tell(UIStateType.Open, 'newUserGiftView');
    expect([newUserGuideMgr.isNewUserGuide, newUserGuideMgr.isForceGuide]).toEqual([true, false]);
    // the player's own choice has closed it
    const hasWindow = vi.spyOn(sdkconst.uiManager, 'hasWindow').mockReturnValue(true);
    tell(UIStateType.Close, 'newUserGiftView');
    expect(client.opened.map(view => view.name)).not.toContain('newUserForceGuideView.prefab');
    hasWindow.mockReturnValue(false);
    tell(UIStateType.Close, 'newUserGiftView');
    expect(client.opened.at(-1)?.name).toBe('newUserForceGuideView.prefab');
    tell(UIStateType.Open, 'newUserForceGuideView');
    expect([newUserGuideMgr.isForceGuide, newUserGuideMgr.returnedFromGame]).toEqual([true, false]);

    sdkconst.userinfo.mainGameType = 'mjhaeb';
    vi.spyOn(sdkconst.assetManager, 'has').mockReturnValue(true);
    hall = instantiate(guidePrefab);
    director.canvas.addChild(hall);
    expect(at('column/GameNode/BtnLarge').getComponent(Sprite)!.file).toBe('hallscene_hebmj_large.png');
    const hide = vi.spyOn(hall.getComponent<BaseView>('BaseView')!, 'hide');
    tap('column/GameNode/BtnLarge');
    expect([sdkconst.game.GameType, client.opened.at(-1)?.name]).toEqual([GameType.MJHAEB, 'matchview.prefab']);
    expect(hide).toHaveBeenCalledOnce();
    sdkconst.msgCenter.notify(MahjongUIEvent.EVENT_FROM_GAME);
    expect(newUserGuideMgr.returnedFromGame).toBe(true);
  });
});
