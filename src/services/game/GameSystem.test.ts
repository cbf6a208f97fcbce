import { beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient, TestGame } from '../../../test/support/client';
import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { Json2Base64 } from '../../framework/utils/StringUtil';
import { GameState } from '../data/GameData';
import { MatchInfo } from '../data/MatchInfo';
import { GameType } from '../def/GameDef';
import { FdSystem } from '../fdroom/FdSystem';
import { FriendRoomSystem } from '../fdroom/FriendRoomSystem';

describe('game system', () => {
  let client: ReturnType<typeof startClient>;
  let game: TestGame;

  beforeEach(() => {
    client = startClient();
    client.showScene(true);
    sdkconst.userinfo.userId = '57';
    const match = (sdkconst.userMatch.startMatchinfo = new MatchInfo());
    Object.assign(match, { matchId: 5, server_id: 's1', tableid: 7, gameTypeString: 'mjdz', matchTypeString: 'fdtable' });
    game = new TestGame();
    sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJDZ, game);
    sdkconst.gameSystemMgr.setCurGameSystem(GameType.MJDZ);
    game.enterGame({ matchId: 5, gameType: GameType.MJDZ, tourneyId: -1, productId: 7 });
    client.tell('cproto.EnterGameAck', { game_count: 4, player_count: 4, creator: '58', desn: '4局,换三张', fdproperty: { liangmen: 1 } });
  });

  const table = () => game.gameData!;
  const sit = (uid: string, seat: number, ready = true) => client.tell('cproto.TablePlayerAck', { uid, seat, ready, nickname: `友${uid}` });
  const ready = () => table().roomData!.sitPlayerList.map(player => player.ready);

  it('seats the players and knows the room', () => {
    sit('58', 0);
    sit('57', 2);
    sit('57', 2, false);
    expect(table().selfSeat).toBe(2);
    expect(table().playerInfoMap.map(player => player.userId)).toEqual([58, 57]);
    expect(table().roomData).toMatchObject({ hostUid: '58', roomId: 7, totalGameCount: 4 });
    expect([FdSystem.instance.isFdTable(), FriendRoomSystem.Instance.getRoomRuleArray()]).toEqual([true, ['4局', '换三张']]);
    expect(FriendRoomSystem.Instance.isLiangFang()).toBe(true);
    expect(client.opened.filter(view => view.name === 'friendroomgameview.prefab')).toHaveLength(1);
  });

  it('keeps the ready marks from hand to hand', () => {
    for (const [uid, seat] of [
      ['57', 0],
      ['58', 1],
      ['59', 3],
    ] as const)
      sit(uid, seat, false);
    client.tell('cproto.GameReadyAck', { seat: 1, ready: true });
    expect(ready()).toEqual([false, true, false]);
    client.tell('cproto.GameBeginAck', { cur_game_count: 1 });
    expect(ready()).toEqual([false, false, false]);
    expect(table()).toMatchObject({ gameState: GameState.InGame, gameStart: true, isNormalState: true });
    expect(sdkconst.userMatch.matchinfo).toMatchObject({ curGameCount: 1, isPlaying: true });
    client.tell('cproto.GameOverAck', { cur_game_count: 2, ready: [true, false, false, true] });
    expect(ready()).toEqual([true, false, true]);
    expect(sdkconst.userMatch.matchinfo).toMatchObject({ curGameCount: 2, isPlaying: false });
  });

  it.each([[['cproto.GameBeginAck']], [['cproto.HisBeginAck', 'cproto.HisEndAck']]])(
    'waits for no more players once %j has come',
    messages => {
      openWindow('zuZhuo.prefab');
      for (const name of messages) client.say(name);
      client.frames();
      expect(sdkconst.uiManager.getUIDataByName('zuZhuo.prefab')).toBeNull();
    },
  );

  it('shows a player who comes back to his room only who is there now, and ready', () => {
    for (const [seat, uid] of ['57', '58', '59'].entries()) sit(uid, seat);
    client.tell('cproto.EnterGameAck', { game_count: 4, player_count: 4 });
    for (const [uid, seat] of [['57', 0], ['60', 2]] as const) sit(uid, seat, false); // prettier-ignore
    client.tell('cproto.GameReadyAck', { seat: 2, ready: true });
    expect(table().roomData!.sitPlayerList).toMatchObject([{ uid: '57', ready: false }, { uid: '60', ready: true }]); // prettier-ignore
  });

  it('leaves the table with its own player only', () => {
    const leave = vi.spyOn(game, 'exitToHallFromGame');
    const told = client.hear('view:cproto.GameExitAck');
    sit('58', 0);
    client.tell('cproto.GameExitAck', { uid: '58' });
    expect([leave.mock.calls.length, told.length, table().roomData!.sitPlayerList.length]).toEqual([0, 1, 0]);
    expect(client.toasts).toEqual(['有玩家友58离开房间']);
    client.tell('cproto.GameExitAck', { uid: '57' });
    expect(leave).toHaveBeenCalledWith(true, null, false);
    expect(told).toHaveLength(1);
  });

  it.each([
    ['this table', false, 1],
    ['the table before, which comes late', true, 0],
  ])('leads away on the answer to a wish to leave %s', (_table, isNext, times) => {
    const told = client.hear('view:cproto.ExitMatchAck');
    sdkconst.gameSystem.reqExitMatch();
    if (isNext) game.enterGame({ matchId: 6, gameType: GameType.MJDZ, tourneyId: -1, productId: 8 });
    client.tell('cproto.ExitMatchAck');
    // he had tapped twice
    if (isNext) client.tell('cproto.ExitMatchAck');
    expect(told).toHaveLength(times);
  });

  it('leads away from a table only on an answer that is about it, or when the server lets the player go by itself', () => {
    const told = client.hear('view:cproto.ExitMatchAck');
    const timesAfter = (...requestIds: number[]) => {
      for (const id of requestIds) client.respond(id, 'cproto.ExitMatchAck');
      client.frames(requestIds.length);
      return told.length;
    };
    // he has left a match by its rest window before he came here
    const late = timesAfter(90);
    sdkconst.gameSystem.reqExitMatch();
    const asked = timesAfter(91);
    game.enterGame({ matchId: 6, gameType: GameType.MJDZ, tourneyId: -1, productId: 8 });
    expect([late, asked, timesAfter(92), timesAfter(0)]).toEqual([0, 1, 1, 2]);
  });

  it('tells who was called to a table that has ended since', () => {
    const leave = vi.spyOn(game, 'exitToHallFromGame');
    game.enterGame({ matchId: 6, gameType: GameType.MJDZ, tourneyId: -1, productId: 8 });
    client.tell('cproto.GameExitAck', { uid: '57' });
    (leave.mock.calls[0]![1] as () => void)();
    expect(client.toasts).toEqual(['房间已解散，或您的座位已让出']);
  });

  it('asks whoever wants to leave a room that stays silent whether he goes to the hall, but nobody who is there by then', () => {
    const isAskedAt = (isAtTable: boolean) => {
      if (!isAtTable) game.clear();
      const before = client.opened.length;
      FriendRoomSystem.Instance.askToLeave();
      client.wait(5001);
      return client.opened.length > before;
    };
    expect([isAskedAt(true), isAskedAt(false)]).toEqual([true, false]);
  });

  it('asks a host nothing more while the answer to his wish to leave is on its way', () => {
    sdkconst.userinfo.userId = '58';
    sit('58', 0);
    const questionsAfterTap = () => {
      FriendRoomSystem.Instance.askToLeave();
      return client.opened.filter(({ name }) => name === 'tipWindow.prefab');
    };
    const [question] = questionsAfterTap();
    (question!.data as { okBtnCallback(): void }).okBtnCallback();
    expect([questionsAfterTap().length, client.toasts]).toEqual([1, ['正在处理，请稍候']]);
    client.tell('cproto.GameExitAck', { uid: '58' });
    expect(questionsAfterTap()).toHaveLength(2);
  });

  it('tells a player who is still signing in each time that he has no line, and lets him leave when he has', () => {
    for (const isSigningIn of [true, true, false]) {
      sdkconst.networkMgr.isLoginMissing = isSigningIn;
      FriendRoomSystem.Instance.askToLeave();
      client.frames(2);
    }
    expect(client.toasts).toEqual(Array(2).fill('网络已断开，正在重新连接…'));
    expect(client.sent.map(({ name }) => name)).toEqual(['cproto.ExitMatchReq']);
  });

  it('tells players with long ids apart', () => {
    const leave = vi.spyOn(game, 'exitToHallFromGame');
    const [own, other] = ['90071992547409931', '90071992547409932'];
    expect(Number(own)).toBe(Number(other));
    sdkconst.userinfo.userId = own;
    sit(own, 1);
    sit(other, 2);
    expect([table().selfSeat, table().roomData!.sitPlayerList.length]).toEqual([1, 2]);
    client.tell('cproto.GameExitAck', { uid: other });
    expect(leave).not.toHaveBeenCalled();
    expect(table().roomData!.sitPlayerList.map(player => player.uid)).toEqual([own]);
  });

  it('tells emotions at once, also while a view holds the queue', () => {
    const told = client.hear('view:cproto.EmoteAck');
    sdkconst.msgQueue.pauseMsg(4);
    client.say('cproto.EmoteAck', { emote_id: 3, from_seat: 1 });
    expect(told).toMatchObject([{ emote_id: 3, from_seat: 1, to_seat: 0 }]);
  });

  it('ends a hand whose result was in the history', () => {
    const over = client.hear('view:cproto.GameOverAck');
    client.say('cproto.HisBeginAck');
    vi.spyOn(table(), 'isResultDataStage').mockReturnValue(true);
    client.tell('cproto.HisEndAck');
    expect(over).toEqual([undefined]);
    expect(table()).toMatchObject({ gameState: GameState.GameOver, isInHistory: false });
  });

  it('marks the last hand of a friend room', () => {
    sit('57', 0);
    client.tell('cproto.FDRoundResultAck', { cur_game_count: 3 });
    expect(table().flagFdFinal).toBe(false);
    client.tell('cproto.FDRoundResultAck', { cur_game_count: 4 });
    expect(table().flagFdFinal).toBe(true);
  });

  it('keeps the vote on the end of a friend room, and tells its outcome', () => {
    const keep = vi.spyOn(table(), 'setDissolveInfo');
    const forget = vi.spyOn(table(), 'clearDissolve');
    const told = client.hear('view:cproto.GameDissolveResultAck');
    client.tell('cproto.GameDissolveAck', { seat: 1, agreed: { 1: true } });
    for (const dissovle of [true, false]) client.tell('cproto.GameDissolveResultAck', { dissovle });
    expect([keep.mock.calls, told]).toEqual([[[expect.objectContaining({ seat: 1, agreed: { 1: true } })]], [true, false]]);
    expect(forget).toHaveBeenCalledTimes(2);
  });

  it('lets nothing that is still to be shown keep a player who goes on to the next table', () => {
    const told = client.hear('view:continue_ack_msg');
    sdkconst.msgQueue.pauseMsg(4);
    client.tell('cproto.ContinueAck', {}, { param: 1 });
    expect(told).toEqual([]);
    client.tell('cproto.ContinueAck');
    expect(told).toHaveLength(1);
  });

  it('asks the service that runs the match for its ranking', () => {
    sdkconst.gameSystem.RankListReq();
    const scope = { matchid: 5, serverid: 's1' };
    expect(client.sent).toEqual([{ route: 'fdtable.player.message', name: 'cproto.RankListReq', fields: {}, scope }]);
  });

  it('asks what the player is still signed up for when his tournament is over', () => {
    client.tell('cproto.StageOverAck', { rank: 5 });
    expect(client.sent.map(({ name }) => name)).toEqual(['cproto.MySignupReq']);
  });

  it('rests at the table or in a window of its own', () => {
    const rest = client.hear('view:rest_ack_msg');
    client.tell('cproto.RestAck', {}, { matchid: 5, serverid: 's1' });
    expect(rest).toMatchObject([{ matchid: 5, serverid: 's1' }]);
    client.showScene(false);
    client.tell('cproto.RestAck', {}, { matchid: 5, serverid: 's1' });
    // goes out again with the player's next request
    expect(client.opened.at(-1)).toEqual({ name: 'restView.prefab', data: { matchid: 5, serverid: 's1' } });
  });

  it.each([
    ['nothing', '', false],
    ['no Base64', '*', false],
    ['null', Json2Base64(null), false],
    ['a 1 for true', Json2Base64({ enabled: 1, self: { 1: 10 } }), false],
    ['prices', Json2Base64({ enabled: true, self: { 1: 10 }, other: { 1: 20 } }), true],
  ])('reads the prices of emotions from %s', (_name, emote_conf, hasPrices) => {
    client.tell('cproto.EnterGameAck', { emote_conf });
    const prices = [true, false, undefined].map(isSelf => table().getEmotionCost(isSelf)[1]);
    expect(prices).toEqual(hasPrices ? [10, 20, 20] : [undefined, undefined, undefined]);
  });

  it('ignores what belongs to a table once there is none', () => {
    game.clear();
    const names = ['cproto.GameBeginAck', 'cproto.RankListAck', 'cproto.StageProgressAck', 'cproto.KnockoutCutoffAck'];
    const told = names.map(name => client.hear('view:' + name));
    for (const name of names) client.tell(name);
    expect(told.map(heard => heard.length)).toEqual([0, 1, 1, 1]);
    expect(FdSystem.instance.isFdTable()).toBe(false);
  });
});
