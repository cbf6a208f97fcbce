import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient, TestGame } from '../../../test/support/client';
import { comp, Component, node, prefab } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { LoadingCover } from '../../framework/ui/LoadingCover';
import { mount } from '../../framework/ui/testing/mount';
import tipWindow from '../../framework/ui/windows/tipWindow.prefab';
import { WssState } from '../../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { GameState } from '../data/GameData';
import { GameType } from '../def/GameDef';
import { TourneyManager } from './TourneyManager';

const start = (fields = {}) => ({
  match_type: 'island',
  game_type: 'mjxl',
  server_id: 's1',
  match_id: 5,
  table_id: 7,
  score_base: '2000',
  tax: '30',
  ...fields,
});

describe('going to a table', () => {
  let client: ReturnType<typeof startClient>;
  let game: TestGame;
  let entered: unknown[];

  beforeEach(() => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    client = startClient();
    vi.spyOn(sdkconst.assetManager, 'loadBundle').mockImplementation((_name, done) => done(null, {} as never));
    game = new TestGame();
    entered = [];
    const enterGame = game.enterGame.bind(game);
    game.enterGame = params => {
      entered.push(params.productId);
      enterGame(params);
    };
    sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJXL, game);
  });

  afterEach(() => vi.restoreAllMocks());

  /** A start answer arrives and whatever it loads is there. */
  async function go(fields = {}): Promise<void> {
    client.tell('cproto.StartClientAck', start(fields));
    await new Promise(setImmediate);
  }

  const match = () => sdkconst.userMatch.startMatchinfo!;

  it('enters the table that the server names', async () => {
    await go({ stage_info: { rank: 3 } });
    expect([entered, LoadingCover.isHeld]).toEqual([[7], false]);
    expect(game.gameData).toMatchObject({ matchId: 5, productId: 7, gameType: GameType.MJXL });
    expect(sdkconst.userMatch.stageResult!.stage_info.rank).toBe(3);
    expect(match()).toMatchObject({ scoreBase: 2000, tax: '30', server_id: 's1', _skipEnterReq: false });
    expect(sdkconst.game.GameRoute).toBe('mjxl.player.message');
  });

  it('asks what the match costs a player whose page was loaded anew at its table, and nobody who has seen its list', async () => {
    const asked = () => client.sent.filter(({ name }) => name === 'cproto.SignListReq').map(({ fields }) => fields);
    client.say('cproto.SignListAck', { match_signs: [{ game_type: 'mjxz', matchid: 3 }] });
    await go();
    client.say('cproto.SignListAck', { match_signs: [{ game_type: 'mjxl', matchid: 5 }] });
    await go();
    expect(asked()).toEqual([{ game_type: 'mjxl' }]);
  });

  it('opens a coin match without a table for the rest view alone', async () => {
    await go({ table_id: 0, score_base: ' ', tax: undefined });
    expect(entered).toEqual([0]);
    expect(match()).toMatchObject({ scoreBase: 0, tax: '', _skipEnterReq: true });
  });

  it('shows the matching view to a player who goes on, and tells the next start answer of it', async () => {
    sdkconst.gameSystem.reqContinueGame(5, 's1');
    await go();
    expect(client.opened.map(view => view.name)).toContain('zuZhuo.prefab');
    expect(match()).toMatchObject({ _showZuZhuoFirst: true, _keepZuZhuo: true });
    expect(sdkconst.gameSystem.isContinueGameFlow()).toBe(false);
    await go({ table_id: 8 });
    expect(match()._showZuZhuoFirst).toBe(true);
  });

  it('ends the way to the next table when the server refuses it', () => {
    sdkconst.gameSystem.reqContinueGame(5, 's1');
    client.say('cproto.ErrorAck', { code: 2031 });
    expect(sdkconst.gameSystem.isContinueGameFlow()).toBe(false);
  });

  it('asks for the state of the table that is already being played', async () => {
    await go();
    game.gameData!.gameState = GameState.InGame;
    client.sent.length = 0;
    await go();
    expect(entered).toEqual([7]);
    expect(client.sent).toMatchObject([{ name: 'cproto.EnterGameReq', scope: { matchid: 5, serverid: 's1', tableid: 7 } }]);
  });

  it('takes another match’s table for no old one, though a server that was started anew has given it the same number', async () => {
    await go();
    game.gameData!.gameState = GameState.InGame;
    await go({ match_id: 6 });
    expect(entered).toEqual([7, 7]);
    expect(game.gameData).toMatchObject({ matchId: 6, productId: 7 });
  });

  it.each([
    ['asks before it leaves for another match', 'island', ['switchMatchView.prefab']],
    ['stays when a friend room calls', 'fdtable', []],
  ])('at a table %s', async (_name, match_type, windows) => {
    await go();
    client.showScene(true);
    client.opened.length = 0;
    await go({ match_id: 6, table_id: 9, match_type });
    expect([entered, client.opened.map(view => view.name)]).toEqual([[7], windows]);
    client.showScene(false);
  });

  it('asks nothing any more about the match that the player has left for another one: a yes would give that up', async () => {
    await go();
    const { parts, view, close } = mount(tipWindow, { tips: '确定离开吗？', okBtnCallback() {}, spends: true });
    view.setData({ tips: '金币不足，周末赛的报名已取消' });
    view.setData({ tips: '确定购买吗？', okBtnCallback() {}, spends: true });
    const hide = vi.spyOn(view, 'hide');
    const shown = () => parts.tipsLabel.string;
    await go({ table_id: 8 });
    const withinMatch = shown();
    await go({ match_id: 6, table_id: 9 });
    expect([withinMatch, shown(), hide.mock.calls.length]).toEqual(['确定离开吗？', '金币不足，周末赛的报名已取消', 0]);
    parts.okBtn.node.emit('click');
    expect(hide).toHaveBeenCalledOnce();
    close();
  });

  it('takes a call back with the line that brought it', async () => {
    const isCalled = () => sdkconst.uiManager.getUIDataByName('switchMatchView.prefab') !== null;
    await go();
    client.showScene(true);
    await go({ match_id: 6, table_id: 9 });
    const before = isCalled();
    sdkconst.msgCenter.notify('wssstatechange', { param: WssState.OPEN });
    expect([before, isCalled()]).toEqual([true, false]);
    client.showScene(false);
  });

  it('goes to a table that was given up only when it is named once more', async () => {
    sdkconst.networkMgr.lostTable = 7;
    await go();
    expect(entered).toEqual([]);
    await go();
    expect(entered).toEqual([7]);
  });

  it('goes only by what the newest line says when a login scene has kept the answer of the one before', async () => {
    sdkconst.msgQueue.pauseMsg();
    await go();
    sdkconst.msgCenter.notify('wssstatechange', { param: WssState.OPEN });
    sdkconst.msgQueue.resumeMsg();
    client.frames();
    await new Promise(setImmediate);
    expect(entered).toEqual([]);
    await go({ table_id: 8 });
    expect(entered).toEqual([8]);
  });

  it.each(['island', 'fdtable'])(
    'leaves a table that has ended without him for where he belongs once the line is back (%s)',
    async match_type => {
      await go();
      client.showScene(true);
      client.opened.length = 0;
      sdkconst.msgCenter.notify('wssstatechange', { param: WssState.OPEN });
      await go({ match_id: 6, table_id: 9, match_type });
      expect([entered, client.opened]).toEqual([[7, 9], []]);
      // he has a table again, and is asked before he leaves it
      await go({ match_id: 8, table_id: 10 });
      expect([entered, client.opened.map(view => view.name)]).toEqual([[7, 9], ['switchMatchView.prefab']]);
      client.showScene(false);
    },
  );

  it.each<[string, string[], number[], boolean]>([
    ['who waits in the match list', ['matchview.prefab'], [], false],
    ['who looks around in the shop', ['MallView.prefab'], [], true],
    ['who would lose another tournament', [], [4], true],
  ])('a tournament calls a player in the hall %s', async (_name, windows, running, asks) => {
    const entries = running.map(match_id => ({ match_id, game_type: 'mjxl', next_start_ts: 1 }));
    client.say('cproto.MySignupAck', { entries });
    client.showScene(false);
    vi.spyOn(sdkconst.uiManager, 'hasWindow').mockImplementation((others = []) => windows.some(name => !others.includes(name)));
    client.opened.length = 0;
    await go({ match_type: 'schedule' });
    expect([entered, client.opened.some(({ name }) => name === 'switchMatchView.prefab')]).toEqual([asks ? [] : [7], asks]);
    // what he has entered is what another call would cost him
    expect(client.sent.some(({ name }) => name === 'cproto.MySignupReq')).toBe(!asks);
    client.say('cproto.MySignupAck', { entries: [] });
  });

  it('does nothing for a game that this client can not play', async () => {
    await go({ game_type: 'mjnew' });
    expect([entered, client.toasts]).toEqual([[], []]);
  });

  it.each([
    ['works at the fifth attempt', 4, [7], []],
    ['gives up after five', 5, [], ['加载玩法资源出错，请清理缓存后再试']],
  ])('loading a game %s', async (_name, failures, tables, toasts) => {
    class StartGame extends Component {
      override onLoad(): void {
        sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJTDH, game);
      }
    }
    const code = prefab('startGameCodeNode_mjtdh', () => node('startGameCodeNode', { comps: [comp(StartGame)] }));
    let attempts = 0;
    vi.spyOn(sdkconst.assetManager, 'load').mockImplementation((file, _type, _progress, done) => {
      expect(file).toBe('startGameCodeNode_mjtdh.prefab');
      if (++attempts <= failures) done(new Error('no network'), null);
      else done(null, code);
    });
    await go({ game_type: 'mjtdh' });
    expect([attempts, entered, client.toasts]).toEqual([5, tables, toasts]);
  });

  it('gives the seat back when the code of the game is missing', async () => {
    vi.spyOn(sdkconst.assetManager, 'load').mockImplementation((_file, _type, _progress, done) => done(new Error('no such file'), null));
    await go({ game_type: 'mjdz' });
    expect(client.sent.at(-1)).toEqual({
      route: 'island.player.message',
      name: 'cproto.ExitMatchReq',
      fields: {},
      scope: { matchid: 5, serverid: 's1' },
    });
    expect([entered, client.toasts]).toEqual([[], ['加载玩法资源出错，请清理缓存后再试']]);
  });

  it('keeps the place in a tournament whose table can not be shown, and tells the hall that he stays there', async () => {
    const tellHall = vi.fn();
    sdkconst.msgCenter.on('table_given_up', {}, tellHall);
    vi.spyOn(sdkconst.assetManager, 'load').mockImplementation((_file, _type, _progress, done) => done(new Error('no such file'), null));
    await go({ game_type: 'mjdz', match_type: 'schedule' });
    expect(client.sent.map(({ name }) => name)).not.toContain('cproto.ExitMatchReq');
    expect([client.toasts, tellHall.mock.calls.length]).toEqual([['加载玩法资源出错，请清理缓存后再试'], 1]);
  });

  it.each(['the code', 'the scene'])('leads from the table before to the hall when %s of the next one is missing', async missing => {
    await go();
    client.showScene(true);
    const next = new TestGame();
    next.enterGame = params => {
      TestGame.prototype.enterGame.call(next, params);
      next['openTableScene']('table.prefab');
      client.opened.at(-1)!.finishCb!(new Error('no such file'));
    };
    if (missing === 'the scene') sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJDZ, next);
    vi.spyOn(sdkconst.assetManager, 'load').mockImplementation((_file, _type, _progress, done) => done(new Error('no such file'), null));
    const left = [game, next].map(system => vi.spyOn(system, 'exitToHallFromGame'));
    await go({ match_id: 6, table_id: 9, game_type: 'mjdz' });
    (client.opened.at(-1)!.data as { go(): void }).go();
    await new Promise(setImmediate);
    expect(left.map(leave => leave.mock.calls.length)).toEqual(missing === 'the code' ? [1, 0] : [0, 1]);
    client.showScene(false);
  });

  it('says nothing when the line is lost on the way: the player is sent there again', async () => {
    vi.spyOn(sdkconst.assetManager, 'load').mockImplementation((_file, _type, _progress, done) => done(new Error('no network'), null));
    vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Disconnected);
    await go({ game_type: 'mjdz' });
    expect([entered, client.toasts]).toEqual([[], []]);
  });
});

describe('the lobby of matches', () => {
  let client: ReturnType<typeof startClient>;
  const room = { id: 31, name: '好友房', game_type: 'mjdz', match_type: 'fdtable', serverid: 'fd' };

  beforeEach(() => {
    client = startClient();
  });

  it('asks once for a sign-up list, and again when the request was refused or lost', () => {
    const ask = () => sdkconst.matchSystem.SignListReq('mjxl');
    ask();
    ask();
    expect(client.sent).toHaveLength(1);
    client.say('cproto.ErrorAck', { code: 1 });
    ask();
    sdkconst.msgCenter.notify('wssstatechange', { param: 5 });
    ask();
    client.say('cproto.SignListAck', { match_signs: [{ game_type: 'mjxl', matchid: 1 }] });
    ask();
    expect(client.sent).toHaveLength(4);
  });

  it('tells what has become of a sign-up, and asks what the player is signed up for now', () => {
    for (const name of ['cproto.SignupAck', 'cproto.SignoutAck']) client.say(name);
    client.say('cproto.SignupRemindAck', { remain_sec: 60 });
    expect(client.toasts).toEqual(['报名比赛成功', '取消报名比赛成功', '您报名的比赛还有60秒开始']);
    expect(client.sent.map(({ name }) => name)).toEqual(['cproto.MySignupReq', 'cproto.MySignupReq']);
  });

  it('leads a player back to the tournament that he is in, and names the one that begins soon', () => {
    const game_type = 'mjxl';
    const next_start_ts = Math.floor(Date.now() / 1000) + 60;
    client.say('cproto.TouneyListAck', { tounreys: [{ ...room, game_type, id: 41, name: '周末赛' }] });
    client.say('cproto.MySignupAck', { entries: [{ match_id: 40, game_type, next_start_ts: 1 }, { match_id: 41, game_type, next_start_ts }] }); // prettier-ignore
    sdkconst.gameSystem.SignupReq('schedule', 40, 's1');
    client.say('cproto.SignupAck');
    client.say('cproto.SignupRemindAck', { remain_sec: 60 });
    expect(client.toasts).toEqual(['正在回到比赛', '您报名的周末赛还有60秒开始']);
    client.say('cproto.MySignupAck', { entries: [] });
  });

  it.each([
    [200, '赢了200金币'],
    [-300, '输了300金币'],
  ])('tells a player who had left what the hand has brought him: %i', (change, outcome) => {
    client.say('cproto.LeftHandAck', { name: '新手场', change });
    expect(client.toasts).toEqual([`新手场那一局由系统打完了，您离开后${outcome}`]);
  });

  it('asks what the matches of a list demand, and which of them the player is signed up for', () => {
    client.say('cproto.TouneyListAck', { tounreys: [{ ...room, game_type: 'mjxl' }] });
    expect(client.sent).toMatchObject([{ name: 'cproto.SignListReq', fields: { game_type: 'mjxl' } }, { name: 'cproto.MySignupReq' }]);
  });

  it('fetches the list that a friend room needs', async () => {
    const made = sdkconst.matchSystem.CreateRoomReq('mjdz', 'fdtable', 8, '八局', { liangmen: 1 });
    client.say('cproto.TouneyListAck', { tounreys: [{ ...room, game_type: 'mjxl' }] });
    client.say('cproto.TouneyListAck', { tounreys: [room] });
    expect([await made, TourneyManager.getInstance().getByGameType('mjxl').length]).toEqual([true, 1]);
    expect(client.sent.at(-1)).toMatchObject({
      route: 'fdtable.player.message',
      name: 'cproto.CreateRoomReq',
      fields: { game_count: 8, desn: '八局', pay_type: 0, properties: { liangmen: 1 } },
      scope: { matchid: 31, serverid: 'fd' },
    });
  });

  it('closes a room for its maker', async () => {
    client.say('cproto.TouneyListAck', { tounreys: [room] });
    await sdkconst.matchSystem.reqExitRoom('mjdz', 'fdtable', 123456);
    expect(client.sent.at(-1)).toMatchObject({
      route: 'fdtable.player.message',
      name: 'cproto.CancelRoomReq',
      fields: { tableid: 123456 },
      scope: { matchid: 31, serverid: 'fd' },
    });
    client.say('cproto.CancelRoomAck');
    expect(client.toasts).toEqual(['解散房间成功']);
  });

  it('joins a room by its number, and tells the window whichever step is refused', () => {
    client.say('cproto.TouneyListAck', { tounreys: [room] });
    const reasons: string[] = [];
    const join = () => sdkconst.matchSystem.reqQueryTableinfo(123456, ({ reason }) => reasons.push(reason));
    const refuse = (message: string, detail = '') => client.respond(client.sent.length, 'cproto.ErrorAck', { code: 9, message, detail });
    join();
    refuse('没有这个房间');
    join();
    client.say('cproto.FDTableMatchAck', { game_type: 'mjdz', tableid: 123456 });
    expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.JoinRoomReq', fields: { tableid: 123456 }, scope: { matchid: 31 } });
    refuse('房间已满');
    expect([reasons, client.opened]).toEqual([['没有这个房间', '房间已满'], []]);
    sdkconst.matchSystem.reqQueryTableinfo(1);
    refuse('您还在7号房间里', '输入房间号7即可回到房间');
    const told = ['好友房通过tableid获取matchid失败', '您还在7号房间里\n输入房间号7即可回到房间'];
    expect(client.opened).toMatchObject(told.map(tips => ({ data: { tips } })));
  });

  it('refuses a room at once without a connection, over which its match couldn’t be asked for', () => {
    TourneyManager.getInstance().setTourneys([]);
    vi.mocked(networkNewMgr.getState).mockReturnValue(NetworkState.Connecting);
    const onRefused = vi.fn();
    void sdkconst.matchSystem.reqJoinRoom('mjhaeb', 'fdtable', 123456, onRefused);
    client.frames();
    expect([onRefused.mock.calls.length, client.toasts]).toEqual([1, []]);
  });

  it('tells the player when the list does not come, and sends nothing later', async () => {
    TourneyManager.getInstance().setTourneys([]);
    const joined = sdkconst.matchSystem.reqJoinRoom('mjhaeb', 'fdtable', 123456);
    client.wait(5001);
    expect(await joined).toBe(false);
    client.say('cproto.TouneyListAck', { tounreys: [{ ...room, game_type: 'mjhaeb' }] });
    expect(client.sent.map(({ name }) => name)).not.toContain('cproto.JoinRoomReq');
    expect(client.toasts).toHaveLength(1);
  });
});
