import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { Label, type Node } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { Standing } from '../../services/def/Standing';
import { sampleStage } from '../testing/sampleTable';
import matchRank from './matchRankView.prefab';
import promoteResultWait from './promoteResultWait.prefab';
import promoteResultWaitNew from './promoteResultWaitNew.prefab';

let client: ReturnType<typeof startClient>;
beforeEach(() => void (client = startClient()));

const rounds = (...counts: number[]) => counts.map(count => ({ format: 'swiss', count, games: 1 }));
const seven = rounds(64, 32, 16, 8, 4, 2, 1);

/** Counts in sight from left to right, and the one below the arrow. */
function barOf(bar: Node): string {
  const slots = bar.children.filter(child => child.name.startsWith('promote') && child.active && child.opacity > 0);
  const arrow = bar.getChildByName('arrow')!;
  const count = (slot: Node) => slot.getChildByName('lbl_promote_count')!.getComponent(Label)!.string;
  return slots
    .sort((a, b) => a.x - b.x)
    .map(slot => (Math.abs(slot.x - arrow.x) < 1 ? `[${count(slot)}]` : count(slot)))
    .join(' ');
}

it.each([
  ['goes on', { result: 1, round: 0, rounds: rounds(16, 8, 4) }, '16 [8] 4'],
  ['waits', { result: 2, round: 2, rounds: rounds(32, 16, 8, 4) }, '32 16 [8] 4'],
  ['has won the last round', { result: 1, round: 2, rounds: rounds(16, 8, 4) }, '16 8 [4]'],
  ['plays one round', { result: 2, round: 0, rounds: rounds(4) }, '[4]'],
  ['goes on to the sixth of seven rounds', { result: 1, round: 4, rounds: seven }, '32 16 8 4 [2]'],
  ['waits in the sixth', { result: 2, round: 5, rounds: seven }, '32 16 8 4 [2]'],
  ['is out in the last', { result: 3, round: 6, rounds: seven }, '16 8 4 2 [1]'],
])('shows the rounds to a player who %s', (_, stage, bar) => {
  sampleStage(stage);
  const window = mount(promoteResultWaitNew);
  window.run(1.2);
  expect(barOf(window.parts.promote_layout.node)).toBe(bar);
  window.close();
});

it('follows every news of the stage while it is open', () => {
  sampleStage({ result: 2, rank: 12, round: 0, remain_tables: 2, rounds: rounds(10, 4) });
  const window = mount(promoteResultWaitNew);
  expect(sdkconst.uiManager.hideByName).toHaveBeenCalledWith('zuZhuo.prefab');
  const { lbl_rank, lbl_remain_tables, matchName, matchStatus, outlook, tables } = window.parts;
  expect(matchName.string).toBe('红中晋级赛');
  const told = () => [lbl_rank.string, tables.active ? lbl_remain_tables.string : '', outlook.string];
  const status = () => matchStatus.node.active && matchStatus.file;
  expect(told()).toEqual(['12', '2', '前 10 名晋级，您还差 2 名，等其他牌桌打完见分晓']);
  expect(status()).toBe('promote_status_pending.png');
  const stage_info = {
    rank: 9,
    player_count: 16,
    round: 0,
    rounds: rounds(10, 4),
    result: 1,
    remain_tables: 0,
    win_count: 1,
    lose_count: 0,
  };
  client.tell('cproto.StageResultAck', { stage_info });
  expect(told()).toEqual(['9', '', '恭喜晋级，第 2 轮马上开始']);
  expect(status()).toBe('promote_status_advance.png');
  // a bye: the others play a whole hand
  client.tell('cproto.StageResultAck', { stage_info: { ...stage_info, remain_tables: 2 } });
  expect(told()[2]).toBe('您已晋级，等其他 2 桌打完这一局，第 2 轮就开始');
  client.tell('cproto.RankListAck', { players: [], self: { rank: 9, score: 3400 } });
  expect(window.parts.points.string).toBe('3,400');
  window.click('rankicon');
  expect(client.opened.at(-1)?.name).toBe('matchRankView.prefab');
  // a knockout has no rounds to show
  client.tell('cproto.StageResultAck', { stage_info: { ...stage_info, rounds: [{ format: 'knockout', count: 4, games: 1 }] } });
  expect(window.parts.promote_layout.node.active).toBe(false);
  // his place isn't known yet
  client.tell('cproto.StageResultAck', { stage_info: { ...stage_info, result: 2, rank: 0 } });
  expect([window.parts.rank_layout.active, told()[2]]).toEqual([false, '前 10 名晋级，等其他牌桌打完见分晓']);
  const { host, comforter } = window.parts;
  expect([host.node.active, comforter.node.active]).toEqual([true, false]);
  client.tell('cproto.StageResultAck', { stage_info: { ...stage_info, result: 3 } });
  expect([host.node.active, comforter.node.active]).toEqual([false, true]);
  window.close();
});

it.each([
  ['far from the next cut', { rank: 40, rounds: rounds(64, 32, 16) }, ['promotion_award_first_1.mp3', 'promotion_award_first_2.mp3']],
  ['safe', { rank: 10, rounds: rounds(64, 32, 16) }, ['promotion_normal_1.mp3', 'promotion_normal_2.mp3']],
  ['before the final', { rank: 40, rounds: rounds(64, 4) }, ['promotion_final_1.mp3', 'promotion_final_2.mp3']],
  ['out', { result: 3, rank: 70, rounds: rounds(64, 32) }, ['promotion_out.mp3']],
])('speaks to a player who is %s, once', (_, stage, files) => {
  const speak = vi.spyOn(sdkconst.audioMgr, 'playEffectRandom').mockImplementation(() => {});
  sampleStage({ result: 1, round: 0, ...stage });
  const window = mount(promoteResultWait);
  vi.setSystemTime(Date.now() + 1500);
  window.run(0.1);
  client.tell('cproto.StageResultAck', { stage_info: sdkconst.userMatch.stageResult!.stage_info });
  expect(speak.mock.calls).toEqual([[files]]);
  window.close();
});

it('shows also in the older layout how a player stands, and the rounds from his own on', () => {
  sampleStage({ round: 1, rounds: rounds(64, 32, 16), win_count: 2, lose_count: 1 });
  const { lb_result, badge, node_stage_item1, node_stage_item2 } = mount(promoteResultWait).parts;
  const words = [node_stage_item1, node_stage_item2].map(stage => stage.getComponentsInChildren(Label).map(({ string }) => string).join(' ')); // prettier-ignore
  expect([lb_result.string, badge.string, ...words]).toEqual(['2胜1负', '5名', '第2轮 前32名', '第3轮 前16名']);
});

it('tells how everybody in the ranking stands, also the player when it ends before him', () => {
  sampleStage();
  sdkconst.userinfo.userId = '7';
  const { parts, run } = mount(matchRank);
  expect(client.sent.at(-1)?.name).toBe('cproto.RankListReq');
  client.tell('cproto.RankListAck', {
    players: [{ rank: 1, uid: '1', nickname: '雨巷', score: 128_000_000, result: 0 }],
    self: { rank: 57, uid: '7', nickname: '阿榕', score: 3400, result: Standing.ADVANCES },
  });
  run(0.1);
  const rows = parts.players.node.findChild('content')!.children;
  expect(rows.map(row => row.getComponentsInChildren(Label).map(({ string }) => string))).toEqual([
    ['1', '雨巷', '1.28亿', '比赛中'],
    ['57', '阿榕', '3,400', '晋级'],
  ]);
  expect(rows.map(row => row.getChildByName('own')!.active)).toEqual([false, true]);
});
