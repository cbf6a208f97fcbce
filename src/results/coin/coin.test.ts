import { beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { ActivityMgr } from '../../activity/ActivityMgr';
import { ActivityId, ActivityStatus } from '../../activity/def/ActivityDef';
import type { NewbieTask } from '../../activity/def/panels';
import { director, Label, type Node, ProgressBar, Sprite } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import type { TipsData } from '../../framework/ui/UIEnum';
import { Mgr } from '../../hall/Mgr';
import { tileRank, tileSuit } from '../../mahjong/model/def/MahjongDef';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { SmallTile } from '../../mahjong/table/panels/SmallTile';
import { GameType } from '../../services/def/GameDef';
import { SignDataManager } from '../../services/match/SignDataManager';
import { mount } from '../../framework/ui/testing/mount';
import { sampleHand } from '../testing/sampleHand';
import { loseAll, SAMPLE_MATCH, sampleMatch } from '../testing/sampleTable';
import type { BonusAnswer } from './AwardCtrl';
import halfLandResult from './halfLandResult.prefab';
import landResult from './landResult.prefab';
import { taskText } from './newbieGuide';
import restView from './restView.prefab';

let client: ReturnType<typeof startClient>;
let leave: ReturnType<typeof vi.fn>;

const scope = { matchid: SAMPLE_MATCH, serverid: 's1' };
const requests = () => client.sent.filter(({ route }) => route.startsWith('island')).map(({ name, fields }) => ({ name, ...fields }));
const tips = () => client.opened.filter(({ name }) => name === 'tipWindow.prefab').map(({ data }) => data as TipsData);

beforeEach(() => {
  client = startClient();
  leave = vi.fn();
  sampleMatch().exitToHallFromGame = leave as never;
  client.showScene(true);
});

describe.each([
  ['the result of a hand', landResult],
  ['the result of a bankrupt player', halfLandResult],
  ['the rest between two games', restView],
])('%s', (_, prefab) => {
  it('goes on, asks again where the server does, and leaves the answers to others once it is closed', () => {
    const window = mount(prefab as typeof landResult, scope);
    // the shop would lie over it
    expect(sdkconst.uiManager.hideByName).toHaveBeenCalledWith('MallView.prefab');
    window.run(1);
    window.click('btn_continue');
    expect(requests()).toEqual([{ name: 'cproto.ContinueReq', confirm: false }]);
    expect(client.sent.at(-1)!.scope).toEqual(scope);

    client.say('cproto.ErrorAck', { code: 2031, message: '仍要继续吗？' });
    expect(tips()).toHaveLength(1);
    tips()[0]!.okBtnCallback!();
    expect(requests().at(-1)).toEqual({ name: 'cproto.ContinueReq', confirm: true });

    window.close();
    client.say('cproto.ErrorAck', { code: 2031, message: '仍要继续吗？' });
    // the usual tip asks nothing
    tips().at(-1)!.okBtnCallback!();
    expect(requests()).toHaveLength(2);
  });
});

it('tells of a hand in which no coins moved, but of none to a player who comes back later', () => {
  const isTold = () => {
    const window = mount(landResult);
    const { active } = window.node.findChild('told')!;
    window.close();
    return active;
  };
  expect(isTold()).toBe(false);
  sampleHand({ base: 0 });
  expect(isTold()).toBe(true);
});

it("keeps a newcomer's task clear of the list of sums, with the largest tiles that a bar for going home leaves room for", () => {
  const scales = [21, 0].map(bottom => {
    director.view.resize(852, 343, 3, { left: 59, right: 59, top: 0, bottom });
    sampleHand({ isDrawn: true });
    const { node, parts, run, close } = mount(landResult);
    run(2);
    const { y, height } = parts.bubble.node.getBoundingBoxToWorld();
    expect(y + height).toBeLessThan(node.findChild('sources')!.getBoundingBoxToWorld().y);
    const { scale } = node.findChild('tiles')!;
    close();
    return scale;
  });
  expect(scales[0]).toBeLessThan(scales[1]);
  director.view.resize(1280, 720, 1);
});

it('tells what everybody has won and lost in a hand, and the dearest win with all that counted', () => {
  sampleHand();
  const window = mount(landResult);
  window.run(1.5);
  const labels = window.node.getComponentsInChildren(Label).filter(({ node }) => node.activeInHierarchy);
  const words = labels.map(({ string }) => string).join(' ');
  for (const told of [
    '返回选场 再来一局 本局赢得 +10,400',
    '胡牌 碰碰胡 清一色 门清 素胡 64倍 +6,400',
    '阿榕 +10,400 胡 2 次 老白茶 -600 胡 1 次',
    '破产 胡牌 +6,400 自摸 +2,400',
  ])
    expect(words).toContain(told);
  window.close();
});

it('shows the dearest win first, and another one when it is tapped', () => {
  sampleHand({ own: 2 });
  const window = mount(landResult);
  window.run(2);
  const shown = () => {
    const tiles = window.node.findChild('tiles')!;
    return [...tiles.children.filter(({ name }) => name === 'tile'), tiles.findChild('won')!].map(tile => {
      const { tileId: id } = tile.getComponentInChildren(SmallTile)!;
      return `${tileRank(id) + 1}${'msp'[tileSuit(id)]}`;
    });
  };
  // seat 0 has drawn its winning tile
  expect(shown().join(' ')).toBe('3m 3m 3m 2m 2m 2m 5m 5m 5m 8m 8m 8m 9m 9m');
  const own = window.node.findChild('cards')!.children.find(card => card.findChild('title')!.getComponent(Label)!.string === '胡牌')!;
  own.emit('click');
  expect(shown().join(' ')).toBe('1m 1m 3m 3m 5s 5s 7s 7s 2p 2p 4p 9p 9p 4p');
  window.close();
});

it('leads back to the rooms of the same game, also a player who can’t go on', () => {
  sdkconst.game.GameType = GameType.MJTDH;
  const window = mount(landResult);
  window.run(1);
  window.click('btn_exit');
  client.say('cproto.ErrorAck', { code: 2013, message: '该场次已关闭' });
  tips()[0]!.okBtnCallback!();
  const led = leave.mock.calls.map(([, next]) => {
    (next as () => void)();
    return [client.opened.at(-1)!.name, sdkconst.game.GameType];
  });
  expect(led).toEqual(Array(2).fill(['matchview.prefab', GameType.MJTDH]));
  client.say('cproto.ErrorAck', { code: 2031, message: '仍要继续吗？' });
  const giveUp = vi.spyOn(sdkconst.gameSystem, 'clearContinueGameFlow');
  tips()[1]!.closeBtnCallback!();
  expect(giveUp).toHaveBeenCalledOnce();
  window.close();
});

it('closes when the next game is coming, and stays when the server refuses', () => {
  const cleared = client.hear(MahjongEventDef.GAME_LAND_RESULT_OPEN);
  const closeOthers = vi.spyOn(sdkconst.uiManager, 'closeOtherWindow');
  const window = mount(landResult);
  expect(cleared).toHaveLength(1);
  const hide = vi.spyOn(window.view, 'hide');
  client.tell('cproto.ContinueAck', {}, { param: 1 });
  expect(hide).not.toHaveBeenCalled();
  client.tell('cproto.ContinueAck');
  expect(hide).toHaveBeenCalledOnce();
  // the notice that a table is put together stays
  expect(closeOthers.mock.calls).toEqual([[['zuZhuo.prefab']]]);
  window.close();
});

it('lets a player out of the room between two games', () => {
  const left = { matchid: 305, serverid: 's2' };
  const cleared = client.hear(MahjongEventDef.GAME_LAND_RESULT_OPEN);
  const window = mount(restView, left);
  expect(cleared).toHaveLength(1);
  const hide = vi.spyOn(window.view, 'hide');
  window.run(1);
  window.click('btn_exit');
  expect(client.sent).toMatchObject([{ route: 'island.player.message', name: 'cproto.ExitMatchReq', scope: left }]);
  expect(hide).toHaveBeenCalledOnce();
  window.close();
});

it('leads a player without enough coins to more of them, and tells that the hall gives him some', () => {
  loseAll();
  const offer = vi.fn(() => true);
  vi.spyOn(sdkconst.bankruptGift!, 'tryShowPendingInGame').mockImplementation(offer);
  const window = mount(landResult);
  // the packs wait until he asks for coins
  expect(offer).not.toHaveBeenCalled();
  const isRelieved = () => window.node.findChild('relief')!.active;
  expect(isRelieved()).toBe(true);
  window.run(1);
  window.click('btn_continue');
  expect(client.opened).toEqual([]);
  offer.mockReturnValue(false);
  client.wait(1000);
  window.click('btn_continue');
  expect(client.opened.at(-1)!.name).toBe('addHpWindow.prefab');
  client.tell('cproto.ItemsAck', { items: { 1000: 5000 } });
  expect(isRelieved()).toBe(false);
  client.wait(1000);
  window.click('btn_continue');
  expect(requests()).toHaveLength(1);

  // another condition that the client doesn't know of
  client.say('cproto.ErrorAck', { code: 2003, message: '余额不足' });
  tips()[0]!.okBtnCallback!();
  expect(leave).toHaveBeenCalledWith(false, { gameType: 2, extraParam: 'insufficientBalance' });
  window.close();
  SignDataManager.instance.setSignLists({ match_signs: [] });
});

it('tells a player who has lost everything in the middle of a hand what took the last coins, and how many the next table asks for', () => {
  sampleHand({ own: 3 });
  loseAll();
  const wayOut = client.hear(MahjongEventDef.SHOW_EXIT_BTN);
  const { needed, loss } = mount(halfLandResult).parts;
  expect([needed.string, loss.string, wayOut.length]).toEqual(['下一桌需要1,000金币，还差1,000', '未听\u00a0-1,600', 1]);
  SignDataManager.instance.setSignLists({ match_signs: [] });
});

it('leads a player who has too many coins for the next table to the hall', () => {
  const window = mount(landResult);
  client.say('cproto.ErrorAck', { code: 2019, message: '金币超出上限' });
  tips()[0]!.okBtnCallback!();
  expect(leave).toHaveBeenCalledOnce();
  window.close();
});

it('promises no coins that the server has not told of, and lets a player go on who would need more for signing up', () => {
  loseAll();
  sdkconst.userMatch.matchinfo!.fdproperty = {};
  const lists = SignDataManager.instance;
  lists.setSignLists({ match_signs: lists.getSignLists()!.map(sign => ({ ...sign, cont_conds: [] })) });
  const window = mount(landResult);
  expect(window.node.findChild('relief')!.active).toBe(false);
  window.run(1);
  window.click('btn_continue');
  expect(requests()).toHaveLength(1);
  window.close();
  lists.setSignLists({ match_signs: [] });
});

it('points a new player to the next game, but not to buying coins for it', () => {
  loseAll();
  Mgr.newUserGuideMgr.isForceGuide = true;
  const window = mount(landResult);
  const isPointing = () => window.node.findChild('finger')!.active;
  expect(isPointing()).toBe(false);
  client.tell('cproto.ItemsAck', { items: { 1000: 5000 } });
  expect(isPointing()).toBe(true);
  window.close();
  Mgr.newUserGuideMgr.isForceGuide = false;
  SignDataManager.instance.setSignLists({ match_signs: [] });
});

it('leads a new player on to his next task as soon as the one before has paid', () => {
  sdkconst.userinfo.coin = 5000;
  const activity_id = ActivityId.NEWBIE_BONUS;
  ActivityMgr.getInstance().setActBriefs([{ activity_id, status: ActivityStatus.PARTIALLY_CLAIMED, name: '', end_ts: '' }]);
  const window = mount(landResult);
  const tasks = (...granted: boolean[]) =>
    granted.map((isGranted, i) => ({ day: 1, task_id: i + 1, goal: 1, granted: isGranted, rewards: { 1000: 100 * (i + 1) } }));
  const questions = () => client.sent.filter(({ name }) => name === 'cproto.ActPanelReq').length;
  expect(questions()).toBe(1);
  client.say('cproto.ActPanelAck', { activity_id, ack: { day: 1, tasks: tasks(false, false) } });
  client.say('cproto.ActRewardAck', { activity_id: ActivityId.DAILY_TASK, ack: { tasks: [] } });
  expect([window.parts.lbl_task.string, questions()]).toEqual(['再玩1局即可获得金币x100', 1]);
  client.say('cproto.ActRewardAck', { activity_id, ack: { tasks: tasks(true, false) } });
  expect([window.parts.lbl_task.string, questions()]).toEqual(['再玩1局即可获得金币x200', 2]);
  window.close();
});

const levels = [5, 10, 20].map(cond => ({ cond, bonus: {} }));
it.each<[string, BonusAnswer, string]>([
  [
    'what was earned',
    { bonus_type: 'streak', bonus: { 1001: 3, 1000: 2000 }, next_cond: 5, next_bonus: { 1000: 1 } },
    '连胜奖励 1000x2,000 1001x3',
  ],
  ['the next award', { bonus_type: 'fixed', cond: 3, next_bonus: { 1000: 9 }, bonus_levels: levels }, '局数奖励 3/5 ■■■□□ 1000x9'],
  ['the end of a scheme', { bonus_type: 'fixed', cond: 25, next_bonus: { 1000: 9 }, bonus_levels: levels }, '局数奖励 20/20 100% 1000x9'],
  [
    'no experience',
    { bonus_type: 'streak', cond: 1, next_cond: 2, bonus: { 1005: 10 }, next_bonus: { 1000: 9, 1005: 10 } },
    '连胜奖励 1/2 ■□ 1000x9',
  ],
  ['ranks without progress', { bonus_type: 'rank', cond: 2, next_bonus: { 1000: 9 } }, '排名奖励 1000x9'],
  ['nothing', { bonus_type: 'fixed', cond: 1 }, ''],
])('shows awards: %s', (_, answer, shown) => {
  sdkconst.gameSystemMgr.curGameSystem!.gameData!.bonusRewards = answer;
  const window = mount(landResult);
  window.run(2);
  const { node } = window.parts.awardContainer;
  const part = (name: string) => node.getChildByName(name)!;
  const isPlayed = (game: Node) => game.getComponent(Sprite)!.file === 'game_played.png';
  const bar = part('gameCountPro');
  const words = [
    part('awardTitle').getComponent(Label)!.string,
    part('lb_num').getComponent(Label)!.string,
    part('games')
      .children.map(game => (isPlayed(game) ? '■' : '□'))
      .join(''),
    bar.active ? `${100 * bar.findChild('pb_dingfu')!.getComponent(ProgressBar)!.progress}%` : '',
    ...part('cells').children.map(cell => {
      const { file } = cell.findChild('sp_icon')!.getComponent(Sprite)!;
      return file.replace('.png', cell.findChild('count')!.getComponent(Label)!.string);
    }),
  ];
  expect(part('cells').children.every(({ opacity }) => opacity === 255)).toBe(true);
  expect(node.active ? words.filter(Boolean).join(' ') : '').toBe(shown);
  window.close();
});

it.each<[string | null, Partial<NewbieTask>, { day?: number; expire_at?: number }?]>([
  ['再玩2局即可获得金币x500、元宝x2', { goal: 5, progress: 3, rewards: { 1001: 2, 1000: 500 } }],
  ['再玩1局即可获得20活跃分', { goal: 3, progress: 3, rewards: {}, points: 20 }],
  ['再胡1局即可获得金币x300', { task_id: 5, rewards: { 1000: 300 } }, { day: 2 }],
  ['完成任意麻将玩法对局1局', { goal: 1, progress: 0, rewards: {} }],
  [null, { granted: true }],
  [null, { goal: 5 }, { expire_at: 0 }],
  [null, { goal: 5 }, { day: 8 }],
])('tells a new player: %s', (text, task, panel = {}) => {
  const tasks = [{ day: panel.day ?? 1, task_id: 1, progress: 0, goal: 1, granted: false, rewards: {}, points: 0, ...task }];
  expect(taskText({ day: 1, ...panel, tasks })).toBe(text);
});
