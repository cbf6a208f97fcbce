import { afterEach, expect, it, vi } from 'vitest';
import { Label, Sprite } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { skipEffects } from '../../effects/testing/skipEffects';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef as Table } from '../../model/def/MahjongEffectDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { SELF_DRAWN } from '../../table/play/WinShow';
import { DazhongFan } from '../dz/fanIds';
import { HarbinWay } from '../haeb/fanIds';
import { PushDownFan } from '../tdh/fanIds';
import { type GameName, games } from './games';
import { openScene } from './openScene';

const { SIDE_BOTTOM, SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT } = MahjongDef.Side;

afterEach(() => vi.restoreAllMocks());

function openHand(name: GameName) {
  const { client, deal, say, root, player } = openScene(name);
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.wait(1000);
  client.wait(1000);
  return { client, say, root, player };
}

const winner = (seat: number, ...hu_types: number[]) => ({ seat, hu_types, multi: 1 });

it.each<[GameName, string, ReturnType<typeof winner>[], [effect: number, side: number][]]>([
  ['mjhaeb', 'a discard', [winner(2, HarbinWay.PLAIN)], [[Table.EFFECT_HU, SIDE_OPPOSITE]]],
  ['mjhaeb', 'a discard that two win on', [winner(2, HarbinWay.PLAIN), winner(3, HarbinWay.PLAIN)], [[Table.EFFECT_HU, SIDE_OPPOSITE], [Table.EFFECT_HU, SIDE_LEFT]]], // prettier-ignore
  ['mjdz', 'a robbed kong', [winner(2, 0, 5)], [[Id.EF_MODE_QiangGang, SIDE_OPPOSITE]]],
  ['mjhzxl', 'the dealer’s first discard', [winner(2, 37, 49, 9)], [[Id.EF_FAN_DiHu, SIDE_OPPOSITE]]],
  ['mjsc', 'a robbed kong', [winner(2, 20, 5)], [[Id.EF_MODE_QiangGang, SIDE_OPPOSITE]]],
])('%s calls a win on %s at its winner', (name, _tile, wins, called) => {
  const { client, say } = openHand(name);
  const play = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockReset();
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: wins });
  client.wait(100);
  expect(play.mock.calls.map(([effect, side]) => [effect, side])).toEqual(called);
});

it.each<[GameName, from: number, types: number[], effects: number[]]>([
  ['mjtdh', SELF_DRAWN, [PushDownFan.ONE_SUIT, PushDownFan.TRIPLETS], [Id.EF_MODE_ZiMo, Id.EF_FAN_PengPengHu]],
  ['mjdz', SELF_DRAWN, [DazhongFan.ONE_SUIT, DazhongFan.PAIRS], [Id.EF_MODE_ZiMo, Id.EF_FAN_QiDui]],
  ['mjhaeb', SELF_DRAWN, [HarbinWay.MIDDLE, HarbinWay.BAO], [Table.EFFECT_ZIMO, Id.EF_MODE_MoBao]],
  ['mjhaeb', 1, [HarbinWay.MIDDLE, HarbinWay.TAKEN_BAO], [Table.EFFECT_HU, Id.EF_MODE_LouBao]],
])('%s shows how a hand was won (by %i), then the dearest of %j', (name, pao_seat, hu_types, effects) => {
  const { client, say } = openHand(name);
  const play = skipEffects();
  say('pbmj.MJHuAck', { pao_seat, tile: tile('1w'), hu_data: [winner(2, ...hu_types)] });
  client.wait(100);
  expect(play.mock.calls.map(([effect, side]) => [effect, side])).toEqual(effects.map(effect => [effect, SIDE_OPPOSITE]));
});

it('stops the clock at a win, also for who comes back to it', () => {
  const { client, say, root } = openHand('mjtdh');
  const clock = root.findChild('countdown')!.getComponent(Label)!;
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  client.wait(1000);
  say('pbmj.MJDrawAck', { seat: 1, tile: -1 });
  const before = clock.string;
  say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('1w'), hu_data: [winner(1)] });
  const after = clock.string;
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  expect([before, after, clock.string]).toEqual(['14', '', '']);
});

it.each<[GameName, types: number[], picture: string, hasList: boolean]>([
  ['mjtdh', [PushDownFan.ONE_SUIT, PushDownFan.TRIPLETS], 'cdxl_txt_pph.png', true],
  ['mjdz', [], 'cdxl_txt_ph.png', false],
  ['mjhaeb', [HarbinWay.SELF_DRAWN, HarbinWay.BAO], 'haeb_txt_mobao.png', false],
])('%s names %j beside the final scores as %s, and lists who has paid whom: %s', (name, hu_types, picture, hasList) => {
  const { client, say, root } = openHand(name);
  skipEffects();
  const hu_data = [winner(2, ...hu_types)];
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data });
  say('pbmj.MJScoreChangeAck', { scores: [0, -1, 1, 0], pao_seat: 1, hu_data });
  client.run(3);
  expect(root.findChild('btnFlow')!.active).toBe(hasList);
  say('pbmj.MJResultAck', { player_results: [] });
  client.run(2);
  const shown = root.findChild('winTypes')!.children.filter(({ active }) => active);
  expect(shown.map(node => node.getComponent(Sprite)!.file)).toEqual([picture]);
});

it.each([
  ['another player’s, with his name below', 2, '阿强'],
  ['the user’s own', 0, undefined],
])('shows a grand fan in the middle of the table: %s', (_whose, seat, named) => {
  const { client, say, root, player } = openHand('mjhzxl');
  player(seat).nickName = '阿强';
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: [winner(seat, 23)] });
  client.wait(100);
  const [fan, owner] = root.getComponentInChildren(EffectManager)!.node.children;
  expect([Math.hypot(fan.x, fan.y) < 50, owner?.getComponentInChildren(Label)!.string]).toEqual([true, named]);
});

it.each<[GameName, sounds: number, _case: string, ReturnType<typeof winner>[]]>([
  ['mjhzxl', 1, 'one wins', [winner(2, 23)]],
  ['mjhzxl', 1, 'several win on one discard', [winner(2, 20), winner(3, 20)]],
  ['mjxl', 0, 'several win on one discard', [winner(2, 20), winner(3, 20)]],
])('%s sounds %i times when %s', (name, times, _case, hu_data) => {
  const { client, say } = openHand(name);
  skipEffects();
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  const said = vi.spyOn(MahjongSoundProxy.Instance, 'playVoiceById');
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data });
  client.wait(100);
  expect(said.mock.calls.flat().includes(MahjongSoundDef.VOICE_YIPAODUOXIANG)).toBe(hu_data.length > 1);
  expect(heard.mock.calls.filter(([file]) => file === 'm_basewin.mp3')).toHaveLength(times);
});

it.each(Object.keys(games) as GameName[])('%s moves the money when it has shown that several win on one discard', name => {
  const { client, say } = openHand(name);
  const shown: (() => void)[] = [];
  skipEffects().mockImplementation((_effect, _side, done) => void shown.push(() => done?.()));
  const moved = client.hear(Event.MJE_SCORE_CHANGE);
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: [winner(2), winner(3)] });
  say('pbmj.MJScoreChangeAck', { scores: [0, -2, 1, 1], pao_seat: 1 });
  while (shown.length > 0) {
    client.wait(100);
    expect(moved).toHaveLength(0);
    shown.shift()!();
  }
  client.wait(100);
  expect(moved).toHaveLength(1);
});

it('moves the money of a win no sooner than that has been shown', () => {
  const { client, say } = openHand('mjhzxl');
  const play = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockReset();
  const moved = client.hear(Event.MJE_SCORE_CHANGE);
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: [winner(2, 23)] });
  say('pbmj.MJScoreChangeAck', { scores: [0, -8, 8, 0], pao_seat: 1 });
  client.wait(100);
  const soFar = moved.length;
  play.mock.lastCall![2]!();
  client.wait(100);
  expect([soFar, moved.length]).toEqual([0, 1]);
});

it('shows beside each winner on one discard what he holds, where the server has told it', () => {
  const { client, say } = openHand('mjtdh');
  const play = skipEffects();
  say('pbmj.MJHuAck', { pao_seat: 0, tile: tile('1w'), hu_data: [winner(1, PushDownFan.PAIRS), winner(2), winner(3, PushDownFan.PLAIN)] });
  client.wait(100);
  expect(play.mock.calls.map(([effect, side]) => [effect, side])).toEqual([
    [Id.EF_MODE_YiPaoDuoX, SIDE_BOTTOM],
    [Id.EF_FAN_QiDui, SIDE_RIGHT],
    [Id.EF_FAN_PingHu, SIDE_LEFT],
  ]);
});

it('mjtdh shows of two wins on one discard only the four kongs, and moves the money after them', async () => {
  const { client, say, root } = openHand('mjtdh');
  const play = skipEffects();
  const moved = client.hear(Event.MJE_SCORE_CHANGE);
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: [winner(2, PushDownFan.PLAIN), winner(3, PushDownFan.FOUR_KONGS)] });
  say('pbmj.MJScoreChangeAck', { scores: [0, -17, 1, 16], pao_seat: 1 });
  const show = root.findChild('fourKongs')!;
  const [player, name, owner] = show.children;
  await vi.waitFor(() => expect([show.opacity, player.width > 0, name.width > 0]).toEqual([255, true, true]));
  const places = [player.x, name.x].map(Math.sign);
  client.run(0.6);
  expect([places, player.x, name.x, owner?.name, moved.length]).toEqual([[-1, 1], 0, 0, 'owner', 0]);
  client.run(0.8);
  expect([show.isValid, moved.length, play.mock.calls.length]).toEqual([false, 1, 1]);
});
