import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { director, Label, Sprite } from '../../engine';
import { tap } from '../../engine/testing';
import { mount } from '../../framework/ui/testing/mount';
import { sdkconst } from '../../framework/sdkconst';
import type { TipsData } from '../../framework/ui/UIEnum';
import { Mgr } from '../../hall/Mgr';
import { host } from '../../host';
import { MahjongDef } from '../../mahjong/model/def/MahjongDef';
import { EventId, WssState } from '../../network/def/EventDef';
import { MsgProcessForStackFinish } from '../../services/queue/MsgQueue';
import { sampleRoom } from '../testing/sampleTable';
import board from './friendroomgameview.prefab';

beforeEach(() => {
  startClient();
  sdkconst.userinfo.userId = '100482';
});

/** Friends by seat, the player first: "r" is ready, "u" isn't, "a" is away. */
it.each([
  ['u', '', true],
  ['r', '把房号发给好友吧！最多等3分钟，然后由系统玩家补上', true],
  ['rrr', '都准备好了，空位再等好友10秒，然后由系统玩家补上', true],
  ['rurr', '等雨巷准备', false],
  ['rrau', '等老白茶准备', false],
  ['rrar', '不打七筒离线了，60秒后让出座位', false],
  ['rarr', '房主离线了，等他回来', false],
])('tells the player what the room %s waits for', (friends, note, invites) => {
  const table = sampleRoom({ friends: friends.length }).gameData!;
  for (const player of table.roomData!.sitPlayerList) {
    player.ready = friends[player.seat] === 'r';
    if (friends[player.seat] === 'a') table.getPlayerInfo(player.seat)!.setTrustType(MahjongDef.OfflineType.OFFLINE);
  }
  const { parts } = mount(board);
  expect([parts.note.string, parts.inviteBtn.node.active]).toEqual([note, invites]);
});

it('says that the player is ready, and has a seat for each who may come', () => {
  const client = startClient();
  const table = sampleRoom().gameData!;
  client.tell('cproto.EnterGameAck', { player_count: 3 });
  const { parts, click } = mount(board);
  expect([table.getPlayerCnt(), parts.seats.children.length]).toEqual([3, 3]);
  click('readyBtn');
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.GameReadyReq', fields: { ready: true } });
});

it.each([
  ['asks its maker first', '100482', false, 1, 'cproto.ExitMatchReq'],
  ['lets a guest go', '3001', false, 0, 'cproto.ExitMatchReq'],
  ['lets the others vote once hands are played', '3001', true, 1, 'cproto.GameDissolveReq'],
])('on the way out of the room %s', (_case, hostUid, gameStart, questions, request) => {
  const client = startClient();
  sdkconst.userinfo.userId = '100482';
  const table = sampleRoom().gameData!;
  table.gameStart = gameStart;
  table.roomData!.hostUid = hostUid;
  const { click } = mount(board);
  client.opened.length = 0;
  click('leaveBtn');
  const asked = client.opened.map(({ data }) => data as TipsData);
  for (const { okBtnCallback } of asked) okBtnCallback!();
  expect([asked.length, client.sent.map(({ name }) => name)]).toEqual([questions, [request]]);
});

it.each([
  ['offers the hall to a guest whom the server doesn’t let go', false, null, 1],
  ['offers the hall to a guest whose room is gone', false, 'cproto.ErrorAck', 1],
  ['offers the hall when nobody hears of the vote that he asks for', true, null, 1],
  ['keeps a player who may not ask for a vote yet', true, 'cproto.ErrorAck', 0],
  ['keeps a player whose friends are voting', true, 'cproto.GameDissolveAck', 0],
  ['asks a guest nothing who has left, though his hall is still loading', false, 'cproto.GameExitAck', 0],
  ['keeps a guest whose first hand begins at his tap', false, 'cproto.GameBeginAck', 0],
  ['keeps a player for the room’s result, which waits for the last hand’s scores', true, 'cproto.FDResultAck', 0],
  ['asks a player nothing whose line was lost meanwhile, and who sees his room anew', false, 'cproto.EnterGameAck', 0],
  ['asks a guest nothing whose line was lost with the answer, and who is led to the hall', false, 'cproto.LoginAck', 0],
])('%s', (_case, gameStart, answer, offers) => {
  const client = startClient();
  sdkconst.userinfo.userId = '100482';
  const room = sampleRoom();
  room.gameData!.gameStart = gameStart;
  room.gameData!.roomData!.hostUid = '3001';
  const leave = vi.spyOn(room, 'exitToHallFromGame').mockImplementation(() => {});
  mount(board).click('leaveBtn');
  if (gameStart) (client.opened.at(-1)!.data as TipsData).okBtnCallback!();
  if (answer === 'cproto.FDResultAck') sdkconst.msgQueue.pauseMsg();
  if (answer === 'cproto.LoginAck') sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, { param: WssState.OPEN });
  if (answer) client.tell(answer, { code: 9, message: '不行', uid: '100482' });
  client.opened.length = 0;
  leave.mockClear();
  client.wait(5000);
  for (const { data } of client.opened) (data as TipsData).okBtnCallback!();
  expect([client.opened.length, leave.mock.calls.length]).toEqual([offers, offers]);
});

it('shows who is there and ready, and brings other friends to the room by its number', () => {
  sampleRoom();
  const share = vi.spyOn(Mgr.shareMgr, 'shareAppMessage').mockImplementation(() => {});
  const copy = vi.spyOn(host, 'copyText');
  const { parts, click } = mount(board);
  const seats = parts.seats.children.map(seat => [seat.findChild('who')!.getComponent(Label)!.string, seat.findChild('ready')!.active]);
  expect(seats.flat()).toEqual(['阿榕', false, '雨巷', true, '不打七筒', false, '等待好友', false]);
  expect(parts.seats.children[1]!.findChild('head')!.getComponent(Sprite)!.file).toBe('head_13.png');
  for (const button of ['inviteBtn', 'copyBtn'] as const) click(button);
  expect([share.mock.calls[0]![1], copy.mock.calls]).toMatchObject([{ tableid: 482913 }, [['482913']]]);
});

it('marks a friend who has gone while the player himself was looking at another app', () => {
  const table = sampleRoom({ friends: 2 }).gameData!;
  const { parts } = mount(board);
  // what has piled up changes the table, and only then the views hear of it
  table.getPlayerInfo(1)!.setTrustType(MahjongDef.OfflineType.OFFLINE);
  sdkconst.msgCenter.notify(MsgProcessForStackFinish);
  expect(parts.seats.children.map(seat => seat.findChild('away')!.active)).toEqual([false, true, false, false]);
});

it('shows how a hand has ended, and the way to the next, also when it opens after that was told', () => {
  const client = startClient();
  sampleRoom({ friends: 4, hands: 1 });
  // what the hand has changed may be missing
  client.tell('cproto.FDRoundResultAck', { cur_game_count: 1, scores: { 3001: -15 }, round_data: 'of another kind' });
  const { parts } = mount(board);
  const caption = parts.readyBtn.node.getComponentInChildren(Label)!.string;
  const score = parts.seats.children[1]!.getChildByName('score')!.getComponent(Label)!.string;
  expect([parts.board.node.active, parts.title.string, caption, score]).toEqual([true, '第1局结束，共8局', '下一局', '-15']);
});

it('has the way to the next hand also for who comes in between two, but not over a hand that is played', () => {
  const client = startClient();
  const table = sampleRoom({ friends: 4, hands: 1 }).gameData!;
  const { parts } = mount(board);
  const shownAfter = (...names: string[]) => {
    for (const name of names) client.tell(`cproto.${name}`, { cur_game_count: 2, ready: [] });
    return parts.board.node.active && parts.readyBtn.node.getComponentInChildren(Label)!.string;
  };
  expect(shownAfter()).toBe('下一局');
  expect([shownAfter('GameBeginAck'), shownAfter('GameOverAck'), shownAfter('FDRoundResultAck')]).toEqual([false, false, '下一局']);
  // he comes back to a hand that is played, and to one that has ended meanwhile
  expect(shownAfter('GameBeginAck', 'EnterGameAck', 'HisBeginAck', 'HisEndAck')).toBe(false);
  vi.spyOn(table, 'isResultDataStage').mockReturnValue(true);
  expect(shownAfter('EnterGameAck', 'HisBeginAck', 'HisEndAck')).toBe('下一局');
  // nothing is told of a hand that he has missed to its end
  client.tell('cproto.GameBeginAck');
  sdkconst.userMatch.startMatchinfo!.isPlaying = false;
  expect(shownAfter('EnterGameAck', 'TablePlayerAck')).toBe('下一局');
  // he comes back to a room that has ended, and its result follows
  for (const name of ['TablePlayerAck', 'FDResultAck']) client.say(`cproto.${name}`, { uid: '3001', seat: 1 });
  expect(shownAfter()).toBe('下一局');
  client.frames();
  expect(shownAfter()).toBe(false);
});

it('breaks a long list of rules between them', () => {
  sampleRoom();
  const rules = [
    '点杠花(自摸)',
    '换三张',
    '天地胡',
    '幺九将对',
    '门清中张',
    '一条龙',
    '夹心五',
    '卡边张',
    '呼叫转移',
    '查大叫',
    '海底捞月',
  ];
  sdkconst.userMatch.matchinfo!.desn = rules.join(',');
  const lines = mount(board).parts.rules.string.split('\n');
  expect(lines).toHaveLength(2);
  expect(lines.flatMap(line => line.split(/ +/)).slice(1)).toEqual(rules);
});

it('keeps the seat of a player who was about to copy the number when the last friend came', () => {
  const client = startClient();
  sampleRoom({ friends: 3 }).gameData!.roomData!.hostUid = '1';
  const { parts, view } = mount(board);
  const pass = (ms: number) => {
    director.tick(0);
    client.wait(ms);
  };
  pass(1000);
  const at = parts.copyBtn.node.convertToWorldSpaceAR({ x: 0, y: 0 });
  sdkconst.userMatch.matchinfo!.playerCount = 3;
  view.show();
  const leaveAfter = (ms: number) => {
    pass(ms);
    tap(at);
    return client.sent.filter(({ name }) => name === 'cproto.ExitMatchReq').length;
  };
  expect([leaveAfter(100), leaveAfter(1000)]).toEqual([0, 1]);
});
