import { expect, it, vi } from 'vitest';
import { director, Label, Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { skipEffects } from '../../effects/testing/skipEffects';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef as Effect } from '../../model/def/MahjongEffectDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { ScoreReason } from '../../model/def/TableNumbers';
import { tell } from '../../model/msg/TableMessages';
import { tile } from '../../model/testing/redDragonTable';
import type { CharacterInfo } from '../seats/CharacterInfo';
import { dealBeforeEach, game, isOpen, playView, root, say } from '../testing/dealtHand';

const { SIDE_BOTTOM, SIDE_RIGHT } = MahjongDef.Side;

dealBeforeEach();

it('lets everybody see at his own seat what he wins or loses, hear it, and read it again', () => {
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  game.say('pbmj.MJScoreChangeAck', { score_reason: 1, scores: [30, -5, -10, -15], pao_seat: -1, hu_data: [] });
  const labels = playView.widgets.scoreAction!.node.findChild('labels')!.children;
  const shown = labels.map(label => label.getComponentsInChildren(Label).map(({ string }) => string).join('')); // prettier-ignore
  expect(shown).toEqual(['-15', '-10', '-5', '+30']);
  expect(heard).toHaveBeenCalledWith(MahjongSoundDef.EFFECT_SCORECHANGE);
  expect(root.findChild('btnFlow')!.active).toBe(true);
});

it('says at the seat that pays why money of a kong leaves it again', () => {
  const shown = skipEffects();
  game.say('pbmj.MJScoreChangeAck', { score_reason: ScoreReason.REFUND, scores: [30, -30, 0, 0] });
  game.client.run(0.2);
  expect(shown.mock.calls.map(([effect, side]) => [effect, side])).toEqual([[Effect.EFFECT_TUIYU, SIDE_RIGHT]]);
});

it('points out who pays because his hand isn’t ready, but no winner, and then moves the money', () => {
  const { client } = game;
  const shown = skipEffects();
  game.say('pbmj.MJHuAck', { pao_seat: 3, tile: tile('1w'), hu_data: [{ seat: 1, hu_types: [20], multi: 1 }] });
  client.run(2);
  shown.mockClear();
  game.say('pbmj.MJScoreChangeAck', { score_reason: 5, scores: [-30, -30, 60, 0], pao_seat: -1 });
  const money = () => root.findChild('scoreAction')!.getComponentsInChildren(Label).map(({ string }) => string).join(''); // prettier-ignore
  const before = money();
  expect(shown.mock.calls.map(([effect, side]) => [effect, side])).toEqual([[Effect.EFFECT_WEITING, SIDE_BOTTOM]]);
  client.run(1.7);
  expect([before, money()]).toEqual(['', '+60-30-30']);
});

it('stamps a player without coins until kong money comes back to him', () => {
  const isStamped = () => root.getChildByName('bankrupt')!.getChildByName('1')!.active;
  const seat = game.table.getSeatBySide(1);
  say('pbbase.BankruptAck', { seat, score: '0' });
  expect(isStamped()).toBe(true);
  const scores = [0, 0, 0, 0].with(seat, 800).with((seat + 1) % 4, -800);
  say('pbmj.MJScoreChangeAck', { score_reason: 4, scores, tile: -1, pao_seat: -1, hu_data: [] });
  expect(isStamped()).toBe(false);
});

it('lets a player without coins leave in the middle of the hand, and frees his seat', () => {
  const { client } = game;
  say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  tell(Event.SHOW_EXIT_BTN);
  client.run(1);
  const [sent, opened] = [client.sent.length, client.opened.length];
  tap(root.findChild('btn_exit')!);
  const done = [...client.sent.slice(sent), ...client.opened.slice(opened)].map(({ name }) => name);
  expect(done).toEqual(['cproto.ExitMatchReq', 'loadingView.prefab', 'hallScene.prefab']);
});

it.each([
  ['offers a bankrupt player another table, also when the hand is shown anew', 'island', true],
  ['offers no other table to a player who has no points left in a tournament', 'schedule', false],
])('%s', (_name, matchTypeString, isOne) => {
  sdkconst.userMatch.matchinfo!.matchTypeString = matchTypeString;
  const isOffered = () => isOpen('halfLandResult');
  game.say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  // he is to see first what took his last coins
  expect(isOffered()).toBe(false);
  game.client.wait(2000);
  expect(isOffered()).toBe(isOne);
  playView.refreshView();
  expect(isOffered()).toBe(isOne);
});

it('leaves a bankrupt player in the shop when the next one runs out of coins', () => {
  for (const seat of [0, 2]) {
    game.say('pbbase.BankruptAck', { seat, score: 1000 });
    game.client.wait(2000);
  }
  expect(game.client.opened.filter(({ name }) => name === 'halfLandResult.prefab')).toHaveLength(1);
});

it('tells the player when he is back in the hand, and not of others', () => {
  const told = [
    [1, 0],
    [2, 0],
    [0, 1],
    [0, 0],
  ].map(([seat, status]) => {
    tell(Event.RELIVE_RESULT, { seat, status });
    return game.client.toasts.at(-1);
  });
  expect(told).toEqual([undefined, undefined, undefined, '复活成功']);
});

it('shows for a while what a hand has brought each player', () => {
  const shown = () => playView.widgets.resultView!.node.getComponentsInChildren(Label).flatMap(({ string }) => string || []);
  const player_results = [500, -300, -200, 0].map((win_score, seat) => ({ seat, win_score, cur_score: 1000 + win_score, tiles: [] }));
  const playEffect = vi.spyOn(playView.widgets.effectManager!, 'playEffectBySide');
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect').mockClear();
  game.player(0).setFanType(23);
  game.say('pbmj.MJResultAck', { player_results });
  // nobody has won
  expect(playEffect.mock.calls).toEqual([[Effect.EFFECT_LIU_JU, MahjongDef.Side.SIDE_UNKNOW]]);
  game.client.wait(2100);
  expect(heard.mock.calls).toEqual([[MahjongSoundDef.EFFECT_SCORECHANGE]]);
  const seats = Object.values(playView.widgets.characterInfo!.characterInfoMap_) as CharacterInfo[];
  expect([shown(), seats.map(seat => seat.score_)]).toEqual([
    ['+0', '-200', '-300', '+500'],
    [1000, 800, 700, 1500],
  ]);
  const fans = playView.widgets.resultView!.node.findChild('winTypes')!.children.map(fan => fan.active && fan.getComponent(Sprite)!.file);
  expect(fans).toEqual([false, false, false, 'hz_txt_qys.png']);
  game.client.wait(1600);
  expect(shown()).toEqual([]);
});

it.each([
  ['what it has brought', 'pbmj.MJResultAck', { player_results: [{ seat: 0, win_score: -300 }] }, true],
  ['who pays because his hand isn’t ready', 'pbmj.MJScoreChangeAck', { score_reason: 5, scores: [-300, 100, 100, 100] }, true],
  ['who has paid', 'pbmj.MJScoreChangeAck', { score_reason: 5, scores: [-300, 100, 100, 100] }, false],
])('shows nothing of a hand that has ended while the player was away: %s', (_case, message, fields, hasNextBegun) => {
  const { client } = game;
  game.say(message, fields);
  vi.setSystemTime(Date.now() + 20_000);
  client.sayAtTable('pbmj.MJResultAck', { player_results: [] });
  if (hasNextBegun) {
    client.say('cproto.GameBeginAck');
    client.sayAtTable('pbmj.MJGameStartAck', { banker: 1, scores: [700, 1100, 1100, 1100] });
  }
  director.show();
  client.run(0.2);
  const { resultView, scoreAction } = playView.widgets;
  const told = [resultView!, scoreAction!].flatMap(({ node }) => node.getComponentsInChildren(Label).flatMap(({ string }) => string || []));
  expect(told).toEqual([]);
});

it('calls no hand drawn that somebody has won', () => {
  const shown = skipEffects();
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: [{ seat: 2, hu_types: [20], multi: 1 }] });
  shown.mockClear();
  say('pbmj.MJResultAck', { player_results: [] });
  expect(shown).not.toHaveBeenCalled();
});

it('counts the hands in a row that have brought the player something, also one whose scores he didn’t wait for', () => {
  const { client } = game;
  const streaks = ['500', '500', 'leaves', '500', '-300'].map(end => {
    game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
    client.run(2);
    game.say('pbmj.MJResultAck', { player_results: [{ seat: 0, win_score: end === 'leaves' ? '500' : end }] });
    if (end === 'leaves') {
      vi.setSystemTime(Date.now() + 20_000);
      client.say('cproto.GameBeginAck');
      director.show();
    }
    client.run(2.2);
    const { active } = root.findChild('streak')!;
    client.run(6);
    return active && root.findChild('lblstreak')!.getComponent(Label)!.string;
  });
  expect(streaks).toEqual([false, '2连胜', false, '4连胜', false]);
});
