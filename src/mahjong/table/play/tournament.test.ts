import { expect, it, vi } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import { EventId } from '../../../network/def/EventDef';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { MahjongCommonScene } from '../MahjongCommonScene';
import { dealBeforeEach, game, isOpen, playView, root, say } from '../testing/dealtHand';
import { MatchEvents } from './MatchEvents';

dealBeforeEach('schedule');

const stage = (result: number, format = 'swiss') => ({ stage_info: { result, round: 0, rounds: [{ format }] } });

const enterStage = (result: object) => void (sdkconst.userMatch.stageResult = result as typeof sdkconst.userMatch.stageResult);

it('tells how a tournament is played once the words that open it have gone', () => {
  const { client } = game;
  enterStage(stage(0));
  client.tell('cproto.GameBeginAck');
  sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
  client.wait(3000);
  expect(client.toasts).toEqual([]);
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.wait(1000);
  expect(client.toasts).toEqual(['第1轮，共1轮，瑞士移位']);
  // the second hand of the round has no such words
  client.tell('cproto.GameBeginAck');
  expect(isOpen('matchBeginView')).toBe(false);
});

it('tells how many hands of a stage with a fixed number are played', () => {
  const { client } = game;
  const match = sdkconst.userMatch.startMatchinfo!;
  Object.assign(match, { gameCount: 8, curGameCount: 2 });
  enterStage(stage(0, 'fix_score'));
  client.tell('cproto.GameBeginAck', { cur_game_count: 3 });
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.run(3);
  expect(client.toasts).toEqual(['第3局， 共8局']);
});

const RANKING = 'promoteResultWaitNew.prefab';

it.each<[string, message: string, fields: object, told: string]>([
  ['goes on', 'cproto.StageResultAck', stage(1), RANKING],
  ['is out', 'cproto.StageResultAck', stage(3), RANKING],
  ['has lost all his points', 'cproto.StageResultAck', stage(3, 'knockout'), RANKING],
  ['plays on in the same round', 'cproto.StageResultAck', stage(6), '组桌中, 请稍等......'],
  ['waits until all hands count together', 'cproto.StageResultAck', stage(2, 'fix_score'), '待定，请稍等......'],
  ['sits out a round', 'cproto.StageResultAck', stage(4), '你本轮轮空'],
  ['has nobody left to play against', 'cproto.StageProgressAck', { state: 1 }, '你本轮轮空'],
  ['may be out after this hand', 'cproto.KnockoutCutoffAck', {}, '比赛已到达截止人数，本局结束以后将确定是否晋级'],
])('tells a player that he %s', (_case, message, fields, told) => {
  const { client } = game;
  client.tell(message, { ...fields });
  client.run(0.5);
  const { name } = client.opened.at(-1)!;
  expect(name === 'toastView.prefab' ? client.toasts : [name]).toEqual([told]);
});

it('leaves the ranking on top when another table finishes', () => {
  const { client } = game;
  client.tell('cproto.StageResultAck', stage(2));
  client.tell('cproto.StageResultAck', stage(2));
  expect(client.opened.filter(({ name }) => name === RANKING)).toHaveLength(1);
});

it('leaves the way out open to a player who is led back while others play the round', () => {
  sdkconst.userMatch.startMatchinfo!.tableid = 0;
  sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
  expect(root.findChild('gameInfo')!.active).toBe(true);
});

it('tells a player who is led back between two rounds of the next one, at its table', () => {
  const { client } = game;
  const told = [0, 1].map(round => {
    enterStage({ stage_info: { ...stage(0).stage_info, round } });
    sdkconst.userMatch.startMatchinfo!.tableid = round;
    sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
    client.run(3);
    return [...client.toasts];
  });
  expect(told).toEqual([[], ['第2轮，共1轮，瑞士移位']]);
});

it('leads to the hall when the server has let the player go', () => {
  game.client.tell('cproto.ExitMatchAck');
  expect(game.client.opened.at(-1)?.name).toBe('hallScene.prefab');
});

it.each([
  [-12_300, '上一局输了12,300分，目前第3名'],
  [0, '上一局打平，目前第3名'],
])('tells a player what his hand has changed while the next table is put together: %i', (win_score, told) => {
  const { client } = game;
  say('pbmj.MJResultAck', { player_results: [{ seat: 0, win_score }] });
  client.tell('cproto.StageResultAck', { stage_info: { result: 6, rank: 3, rounds: [{ format: 'knockout' }] } });
  client.run(4);
  expect(client.toasts).toEqual(['组桌中, 请稍等......', told]);
});

it('gives a player his diploma once he has read the ranking', () => {
  const { client } = game;
  const isReading = vi.spyOn(sdkconst.uiManager, 'hasInView').mockReturnValue(true);
  const diploma = () => client.opened.find(({ name }) => name === 'tournamentResultNew.prefab')?.data;
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.run(4);
  expect(diploma()).toBeUndefined();
  isReading.mockReturnValue(false);
  client.run(0.6);
  expect(diploma()).toMatchObject({ result: { rank: 5 } });
});

it.each([
  ['gives up the news of the last round that a slow line still brings, which would come over the diploma', false],
  ['leaves the news of the last round open until the diploma is there', true],
])('%s', (_case, hasCome) => {
  const { client } = game;
  vi.spyOn(sdkconst.uiManager, 'hasInView').mockImplementation(name => name === RANKING && hasCome);
  client.tell('cproto.StageResultAck', stage(3));
  const wasAskedFor = isOpen('promoteResultWaitNew');
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.run(4);
  expect([wasAskedFor, isOpen('promoteResultWaitNew'), isOpen('tournamentResultNew')]).toEqual([true, hasCome, true]);
});

it('opens a tournament with its words, too, for a player who comes from another table of the game', () => {
  const { client } = game;
  enterStage(stage(0));
  client.tell('cproto.GameBeginAck');
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.run(3);
  sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { matchId: 2, tableid: 6, matchTypeString: 'schedule' });
  sdkconst.msgCenter.notify(EventId.MATCH_CHANGED);
  sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
  client.tell('cproto.GameBeginAck');
  expect(isOpen('matchBeginView')).toBe(true);
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.run(3);
  expect(client.toasts.filter(text => text === '第1轮，共1轮，瑞士移位')).toHaveLength(1);
});

it('leaves no diploma over the next tournament, to which the player goes from the table of the one that is over', () => {
  const { client } = game;
  const goOn = (matchId: number) => {
    sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { matchId, tableid: 6, matchTypeString: 'schedule' });
    root.getComponent(MahjongCommonScene)!._updateUIData();
  };
  const isCovered = () => isOpen('tournamentResultNew');
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.run(4);
  const covered = [isCovered()];
  goOn(2);
  covered.push(isCovered());
  // called away before it was there
  client.tell('cproto.StageOverAck', { rank: 7, name: '快速晋级赛' });
  goOn(3);
  client.run(4);
  expect([...covered, isCovered()]).toEqual([true, false, false]);
  expect(client.toasts).toContain('您报名的快速晋级赛已经结束，您是第7名');
});

it('lets no diploma lie over the table that the hall has asked for on the way there', () => {
  sdkconst.uiManager.showInRootAsync({ name: 'tournamentResultNew.prefab' });
  const events = playView.getComponent(MatchEvents)!;
  for (const enabled of [false, true]) events.enabled = enabled;
  expect(isOpen('tournamentResultNew')).toBe(false);
});

it.each([
  ['by a toast while his own goes on', 1, 0, false],
  ['by the diploma of his own, which is on his list no more', 2, 0, true],
  ['by that diploma, too, when the list is late', 1, 3, true],
])('tells a player in a tournament that one has ended %s', (_name, running, result, isShown) => {
  const { client } = game;
  enterStage(stage(result));
  client.say('cproto.MySignupAck', { entries: [{ match_id: running, next_start_ts: 1 }] });
  client.tell('cproto.StageOverAck', { rank: 7, name: '满员淘汰赛' });
  client.run(4);
  expect([isOpen('tournamentResultNew'), client.toasts]).toEqual([isShown, isShown ? [] : ['您报名的满员淘汰赛已经结束，您是第7名']]);
  client.say('cproto.MySignupAck', { entries: [] });
});
