import { expect, it, vi } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import { dealBeforeEach, game, say } from '../testing/dealtHand';
import { EventId } from '../../../network/def/EventDef';

dealBeforeEach('schedule');

const stage = (result: number, format = 'swiss') => ({ stage_info: { result, round: 0, rounds: [{ format }] } });

it('tells how a tournament is played once the words that open it have gone', () => {
  const { client } = game;
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  sdkconst.userMatch.stageResult = { stage_info: { round: 0, rounds: [{ format: 'swiss' }] } } as typeof sdkconst.userMatch.stageResult;
  client.tell('cproto.GameBeginAck');
  sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
  client.wait(3000);
  expect(client.toasts).toEqual([]);
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.wait(1000);
  expect(client.toasts).toEqual(['第1轮，共1轮，瑞士移位']);
  // the second hand of the round has no such words
  client.tell('cproto.GameBeginAck');
  expect(sdkconst.uiManager.getUIDataByName('matchBeginView.prefab')).toBeNull();
});

it('tells how many hands of a stage with a fixed number are played', () => {
  const { client } = game;
  const match = sdkconst.userMatch.startMatchinfo!;
  Object.assign(match, { gameCount: 8, curGameCount: 2 });
  sdkconst.userMatch.stageResult = stage(0, 'fix_score') as unknown as typeof sdkconst.userMatch.stageResult;
  client.tell('cproto.GameBeginAck', { cur_game_count: 3 });
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.run(3);
  expect(client.toasts).toEqual([`第${match.curGameCount}局， 共8局`]);
});

it.each([
  ['goes on', 'swiss', 1, 'promoteResultWaitNew.prefab'],
  ['is out', 'swiss', 3, 'promoteResultWaitNew.prefab'],
  ['has lost all his points', 'knockout', 3, 'promoteResultWaitNew.prefab'],
  ['plays on in the same round', 'swiss', 6, 'toastView.prefab'],
  ['waits until all hands count together', 'fix_score', 2, 'toastView.prefab'],
])('tells a player of a tournament that he %s (%s, %i)', (_case, format, result, shown) => {
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  game.client.tell('cproto.StageResultAck', { stage_info: { result, rounds: [{ format }] } });
  expect(game.client.opened.at(-1)?.name).toBe(shown);
});

it.each<[string, message: string, fields: object, told: string]>([
  ['nobody is left to play against', 'cproto.StageProgressAck', { state: 1 }, '你本轮轮空'],
  ['he sits out a round', 'cproto.StageResultAck', stage(4), '你本轮轮空'],
  ['he waits for others', 'cproto.StageResultAck', stage(2, 'fix_score'), '待定，请稍等......'],
  ['the field is cut after this hand', 'cproto.KnockoutCutoffAck', {}, '比赛已到达截止人数，本局结束以后将确定是否晋级'],
])('tells a player of a tournament that %s', (_case, message, fields, told) => {
  const { client } = game;
  client.tell(message, { ...fields });
  client.run(0.5);
  expect(client.toasts).toEqual([told]);
});

it.each<[string, message: string, fields: object, window: string]>([
  ['how he stands after a round', 'cproto.StageResultAck', stage(1), 'promoteResultWaitNew.prefab'],
  ['the hall when he has left', 'cproto.ExitMatchAck', {}, 'hallScene.prefab'],
])('shows a player of a tournament %s', (_case, message, fields, window) => {
  const { client } = game;
  client.tell(message, { ...fields });
  client.run(0.5);
  expect(client.opened.at(-1)?.name).toBe(window);
});

it('tells a player of a tournament what his hand has changed while the next table is put together', () => {
  const { client } = game;
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  say('pbmj.MJResultAck', { player_results: [{ seat: 0, win_score: -300 }] });
  client.tell('cproto.StageResultAck', { stage_info: { result: 6, rank: 3, rounds: [{ format: 'knockout' }] } });
  client.run(4);
  expect(client.toasts).toEqual(['组桌中, 请稍等......', '上一局输了300分，目前第3名']);
});

it('gives a player his diploma once he has read the ranking', () => {
  const { client } = game;
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  const isReading = vi.spyOn(sdkconst.uiManager, 'hasInView').mockReturnValue(true);
  const diploma = () => client.opened.find(({ name }) => name === 'tournamentResultNew.prefab')?.data;
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.run(4);
  expect(diploma()).toBeUndefined();
  isReading.mockReturnValue(false);
  client.run(0.6);
  expect(diploma()).toMatchObject({ result: { rank: 5 } });
});
