import { expect, it, vi } from 'vitest';
import { Label } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { EventId } from '../../../network/def/EventDef';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { CharacterEmotionDef } from '../../model/def/CharacterEmotionDef';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef as Effect } from '../../model/def/MahjongEffectDef';
import { MahjongSoundDef as Sound } from '../../model/def/MahjongSoundDef';
import { KonType, ScoreReason, TableTip } from '../../model/def/TableNumbers';
import { tile } from '../../model/testing/redDragonTable';
import { openScene } from '../../variants/testing/openScene';
import { MahjongTileNode } from '../tiles/MahjongTileNode';

const { SIDE_BOTTOM, SIDE_RIGHT, SIDE_OPPOSITE } = MahjongDef.Side;

/** The user deals; his hand is on the table. */
function openHand(matchTypeString = 'island') {
  const opened = openScene('mjhzxl', matchTypeString);
  opened.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  opened.client.run(2);
  return opened;
}

const skipEffects = () =>
  vi
    .spyOn(EffectManager.prototype, 'playEffectBySide')
    .mockReset()
    .mockImplementation((_effect, _side, done) => done?.());

it.each([
  ['makes a run', 'pbmj.MJChowAck', { left_tile: tile('1w') }, Effect.EFFECT_CHI, Sound.VOICE_CHI],
  ['makes a triplet', 'pbmj.MJPonAck', {}, Effect.EFFECT_PENG, Sound.VOICE_PENG],
  ['makes a kong with a discard', 'pbmj.MJKonAck', { kon_type: KonType.ZHI }, Effect.EFFECT_GANG, Sound.VOICE_GANG],
  ['adds to his triplet', 'pbmj.MJKonAck', { kon_type: KonType.BU }, Effect.EFFECT_GANG, Sound.VOICE_BUGANG],
  ['makes a kong of his own', 'pbmj.MJKonAck', { kon_type: KonType.AN }, Effect.EFFECT_ANGANG, Sound.VOICE_ANGANG],
  ['declares his hand', 'pbmj.MJTingAck', {}, Effect.EFFECT_TING, Sound.VOICE_TING],
])('shows and says that a player %s, and goes on', (_case, message, fields, effect, voice) => {
  const { client, say } = openHand();
  const shown = skipEffects();
  const said = vi.spyOn(MahjongSoundProxy.Instance, 'playVoiceById').mockClear();
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  client.run(1);
  say(message, { seat: 2, from: 1, tile: tile('1w'), ...fields });
  client.run(1);
  expect([shown.mock.lastCall?.slice(0, 2), said.mock.lastCall]).toEqual([[effect, SIDE_OPPOSITE], [voice]]);
  expect(sdkconst.msgQueue['paused']).toBe(false);
});

it('says only once that a player declares his hand with a claim', () => {
  const { client, say } = openHand();
  skipEffects();
  const said = vi.spyOn(MahjongSoundProxy.Instance, 'playVoiceById').mockClear();
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  client.run(1);
  say('pbmj.MJPonAck', { seat: 2, from: 1, tile: tile('1w'), ting: true });
  client.run(1);
  say('pbmj.MJTingAck', { seat: 2, tile: tile('5w') });
  client.run(1);
  expect(said).not.toHaveBeenCalled();
});

it.each([
  ['nobody has won', 'pbmj.MJResultAck', { player_results: [] }, [Effect.EFFECT_LIU_JU, MahjongDef.Side.SIDE_UNKNOW]],
  [
    'kong money goes back',
    'pbmj.MJScoreChangeAck',
    { score_reason: ScoreReason.REFUND, scores: [30, -30, 0, 0] },
    [Effect.EFFECT_TUIYU, SIDE_RIGHT],
  ],
])('tells that %s', (_case, message, fields, told) => {
  const { client, say } = openHand();
  const shown = skipEffects();
  say(message, fields);
  client.run(0.2);
  expect(shown.mock.calls.map(([effect, side]) => [effect, side])).toEqual([told]);
});

it('points out who pays because his hand isn’t ready, but no winner, and then moves the money', () => {
  const { client, say, root } = openHand();
  const shown = skipEffects();
  say('pbmj.MJHuAck', { pao_seat: 3, tile: tile('1w'), hu_data: [{ seat: 1, hu_types: [20], multi: 1 }] });
  client.run(2);
  shown.mockClear();
  say('pbmj.MJScoreChangeAck', { score_reason: 5, scores: [-30, -30, 60, 0], pao_seat: -1 });
  const money = () => root.findChild('scoreAction')!.getComponentsInChildren(Label).map(({ string }) => string).join(''); // prettier-ignore
  const before = money();
  expect(shown.mock.calls.map(([effect, side]) => [effect, side])).toEqual([[Effect.EFFECT_WEITING, SIDE_BOTTOM]]);
  client.run(1.7);
  expect([before, money()]).toEqual(['', '+60-30-30']);
});

it.each([
  ['at its sender', false, [[CharacterEmotionDef.EMOTION_ID_VICTORY, SIDE_RIGHT]]],
  ['to nobody who wants none', true, []],
])('shows an emotion %s', (_case, isQuiet, played) => {
  const { client } = openHand();
  const play = vi.spyOn(EffectManager.prototype, 'playEmotionEffectBySide').mockReset();
  sdkconst.audioMgr.isDuanyuPause = isQuiet;
  client.tell('cproto.EmoteAck', { from_seat: 1, to_seat: -1, emote_id: CharacterEmotionDef.EMOTION_ID_VICTORY });
  sdkconst.audioMgr.isDuanyuPause = false;
  expect(play.mock.calls).toEqual(played);
});

const stage = (result: number, format = 'swiss') => ({ stage_info: { result, round: 0, rounds: [{ format }] } });

it.each<[string, message: string, fields: object, told: string]>([
  ['nobody is left to play against', 'cproto.StageProgressAck', { state: 1 }, '你本轮轮空'],
  ['he sits out a round', 'cproto.StageResultAck', stage(4), '你本轮轮空'],
  ['he waits for others', 'cproto.StageResultAck', stage(2, 'fix_score'), '待定，请稍等......'],
  ['the field is cut after this hand', 'cproto.KnockoutCutoffAck', {}, '比赛已到达截止人数，本局结束以后将确定是否晋级'],
])('tells a player of a tournament that %s', (_case, message, fields, told) => {
  const { client } = openHand('schedule');
  client.tell(message, { ...fields });
  client.run(0.5);
  expect(client.toasts).toEqual([told]);
});

it.each<[string, message: string, fields: object, window: string]>([
  ['how he stands after a round', 'cproto.StageResultAck', stage(1), 'promoteResultWaitNew.prefab'],
  ['the hall when he has left', 'cproto.ExitMatchAck', {}, 'hallScene.prefab'],
])('shows a player of a tournament %s', (_case, message, fields, window) => {
  const { client } = openHand('schedule');
  client.tell(message, { ...fields });
  client.run(0.5);
  expect(client.opened.at(-1)?.name).toBe(window);
});

it.each([
  ['before the first hand', false, '房主提前解散了房间!', true],
  ['later', true, '房间解散成功!', false],
])('when friends have closed their room %s, tells so, and leads to the hall where no result comes', (_case, hasBegun, told, leaves) => {
  const { client, table } = openHand('fdtable');
  client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: 'Ann' });
  table.gameStart = hasBegun;
  client.tell('cproto.GameDissolveResultAck', { dissovle: true });
  const isLeaving = client.opened.some(({ name }) => name === 'hallScene.prefab');
  expect([client.toasts, isLeaving]).toEqual([[told], leaves]);
});

it('closes the vote on a room’s end as soon as a friend is against it, and names him', () => {
  const { client } = openHand('fdtable');
  const isAsked = () => sdkconst.uiManager.getUIDataByName('fdchoosedismissview.prefab') !== null;
  client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: 'Ann' });
  const asked = [{ 0: true }, { 0: true, 1: false }].map(agreed => {
    client.tell('cproto.GameDissolveAck', { starttime: 0, endtime: 120, seat: 0, agreed });
    return isAsked();
  });
  expect([asked, client.toasts]).toEqual([[true, false], ['Ann拒绝解散，牌局继续！']]);
});

it('tells how many hands of a stage with a fixed number are played', () => {
  const { client } = openHand('schedule');
  const match = sdkconst.userMatch.startMatchinfo!;
  Object.assign(match, { gameCount: 8, curGameCount: 2 });
  sdkconst.userMatch.stageResult = stage(0, 'fix_score') as unknown as typeof sdkconst.userMatch.stageResult;
  client.tell('cproto.GameBeginAck', { cur_game_count: 3 });
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.run(3);
  expect(client.toasts).toEqual([`第${match.curGameCount}局， 共8局`]);
});

it('opens with the table’s music', () => {
  const play = vi.spyOn(MahjongSoundProxy.Instance, 'playBg').mockClear();
  openScene('mjhzxl');
  expect(play.mock.calls).toEqual([[Sound.BG_NORAML]]);
});

it.each([
  ['waits for the players of a new table', 'cproto.EnterGameAck', { cur_game_count: 0 }, {}, true],
  ['waits for nobody at one whose hands have begun', 'cproto.EnterGameAck', { cur_game_count: 1 }, {}, false],
  ['waits for the next table when he goes on', 'cproto.ContinueAck', {}, {}, true],
  ['waits for none where the server says that it is over', 'cproto.ContinueAck', {}, { param: 1 }, false],
])('a player %s', (_case, message, fields, beside, isForming) => {
  const { client } = openScene('mjhzxl');
  client.tell(message, { ...fields }, beside);
  expect(sdkconst.uiManager.getUIDataByName('zuZhuo.prefab') !== null).toBe(isForming);
});

it('takes the sign that a table is being put together along when the table closes', () => {
  const { client, root } = openScene('mjhzxl');
  client.tell('cproto.ContinueAck');
  root.destroy();
  expect(sdkconst.uiManager.getUIDataByName('zuZhuo.prefab')).toBeNull();
});

it('clears the last hand away when the player is sent to another table', () => {
  const { root } = openHand();
  const shown = () => root.getComponentsInChildren(MahjongTileNode).filter(({ node }) => node.activeInHierarchy).length;
  const before = shown();
  sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
  expect([before, shown()]).toEqual([53, 0]);
});

it.each([
  [TableTip.PASSED_WIN, '刚放过胡，摸牌后才能再胡'],
  [TableTip.PASSED_PENG, '刚放过碰，摸牌后才能再碰'],
])('tells the player why a discard offers him nothing (%i)', (tip, words) => {
  const { client, say } = openHand();
  say('pbmj.MJTipAck', { seat: 0, tip });
  expect(client.toasts).toEqual([words]);
});
