import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { Label, type Node, Skeleton, Sprite } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { mount } from '../../framework/ui/testing/mount';
import { GameType } from '../../services/def/GameDef';
import { TourneyManager } from '../../services/match/TourneyManager';
import { sampleRoom } from '../testing/sampleTable';
import vote from './fdchoosedismissview.prefab';
import fdTotalResult from './fdTotalResult.prefab';

let client: ReturnType<typeof startClient>;
beforeEach(() => {
  client = startClient();
  sdkconst.userinfo.userId = '100';
});

/** Who stands on the podium from the left, with his marks. */
function podium(...scores: number[]): string[] {
  const own = sdkconst.userinfo.userId;
  const players = scores.map((score, i) => {
    const userId = i === 0 ? own : String(i);
    return { userId, nickName: 'ABCD'[i]!, avatar: '', figureId: 1, score, counts: {} };
  });
  const result = { tableId: 1, gameType: GameType.MJXL, hands: 4, ownerId: '1', endedAt: 0, players };
  const window = mount(fdTotalResult, { result, isLive: true });
  window.run(1);
  expect(window.parts.players.children.every(({ opacity }) => opacity === 255)).toBe(true);
  const shown = window.parts.players.children.map(place => {
    const marks = { me: '*', isCreator: '!', isBigWin: '+' };
    const shownMarks = Object.entries(marks).flatMap(([name, mark]) => (place.findChild(name)!.active ? [mark] : []));
    return place.findChild('who')!.getComponent(Label)!.string + shownMarks.join('');
  });
  window.close();
  return shown;
}

it('puts the winner left of the middle and marks the user, the room’s maker and one big winner', () => {
  expect(podium(-26, 74, -40, -8)).toEqual(['A*', 'B!+', 'D', 'C']);
  expect(podium(20, 20, -40)).toEqual(['C', 'A*+', 'B!']);
  expect(podium(0, 0, 0, 0)).toEqual(['C', 'A*', 'B!', 'D']);
});

it.each([
  ['refuseBtn', false],
  ['agreeBtn', true],
] as const)('tells the others what the player thinks of closing the room: %s', (button, agree) => {
  const table = sampleRoom({ friends: 4, hands: 2 }).gameData!;
  const asked = { '@type': '', starttime: 0, endtime: Date.now() / 1000 + 95, seat: 1, agreed: { 1: true } };
  table.setDissolveInfo(asked);
  const { click } = mount(vote);
  client.run(1);
  click(button);
  expect(client.sent).toMatchObject([{ name: 'cproto.GameDissolveReq', fields: { agree } }]);
  table.setDissolveInfo({ ...asked, agreed: { 0: true, 1: true } });
  const { parts } = mount(vote);
  const read = (node: Node) => node.getComponent(Label)!.string;
  const votes = parts.players.children.map(player => `${read(player.findChild('who')!)} ${read(player.findChild('said')!)}`);
  expect(votes).toEqual(['阿榕 已同意', '雨巷 申请解散', '不打七筒 未选择', '老白茶 未选择']);
  expect([parts[button].node.active, read(parts.left.node)]).toEqual([false, '01:34']);
});

it('takes a vote on closing the room away after two minutes, though nobody tells how it ended, but no sooner by a clock that is wrong', () => {
  const hide = vi.spyOn(BaseView.prototype, 'hide');
  const table = sampleRoom({ friends: 4, hands: 2 }).gameData!;
  table.setDissolveInfo({ '@type': '', starttime: 0, endtime: Date.now() / 1000 - 300, seat: 1, agreed: { 1: true } });
  mount(vote);
  const isGone = [119, 2].map(seconds => {
    client.run(seconds);
    return hide.mock.calls.length > 0;
  });
  expect(isGone).toEqual([false, true]);
});

it.each([
  ['what the game counts', { zimocount: 3, jiepaocount: 1, dianpaocount: 0, gangcount: 2 }, ['自摸 3', '接炮 1', '点炮 0', '杠牌 2']],
  ['the usual, where the game counts nothing of its own', { hu: 4, pon: 1 }, ['胡牌 4', '点炮 0', '碰牌 1', '杠牌 0']],
])('tells of a player %s', (_case, counts, told) => {
  const player = { userId: '100', nickName: 'A', avatar: '', figureId: 1, score: 8, counts };
  const result = { tableId: 1, gameType: GameType.MJXL, hands: 4, ownerId: '1', endedAt: 0, players: [player] };
  const { gameDesc, players, host } = mount(fdTotalResult, { result, isLive: true }).parts;
  expect(host.getComponent(Skeleton)!.defaultAnimation).toBe('win_idle');
  expect(gameDesc.string).toMatch(/^血流麻将 +共4局 +/);
  expect(players.children[0]!.findChild('head')!.getComponent(Sprite)!.file).toBe('head_1.png');
  expect(players.children[0]!.findChild('score')!.getComponent(Label)!.string).toBe('+8');
  const words = players.children[0]!.findChild('counts')!.children.map(({ children }) =>
    children.map(child => child.getComponent(Label)!.string),
  );
  expect(words.map(([number, caption]) => `${caption} ${number}`)).toEqual(told);
});

it('leads to the room to meet in, and offers it again when it could not be found', async () => {
  sampleRoom();
  TourneyManager.getInstance().setTourneys([]);
  const result = { tableId: 1, gameType: GameType.MJHZXL, hands: 4, ownerId: '1', endedAt: 0, players: [] };
  const { parts, click } = mount(fdTotalResult, { result, isLive: true });
  click('btnContinue');
  expect(parts.btnContinue.interactable).toBe(false);
  client.wait(5001);
  await new Promise(setImmediate);
  expect([parts.btnContinue.interactable, client.toasts]).toEqual([true, ['房间信息获取失败，请稍后再试']]);
  client.say('cproto.TouneyListAck', { tounreys: [{ id: 490, game_type: 'mjhzxl', match_type: 'fdtable', serverid: 'f' }] });
  click('btnContinue');
  await new Promise(setImmediate);
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.JoinRoomReq', fields: { tableid: 482913 } });
});
