import { expect, it, vi } from 'vitest';
import { director } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { Spine } from '../../../framework/spine/Spine';
import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { skipEffects } from '../../effects/testing/skipEffects';
import { CharacterEmotionDef } from '../../model/def/CharacterEmotionDef';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef as Effect } from '../../model/def/MahjongEffectDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef as Sound } from '../../model/def/MahjongSoundDef';
import { KonType, TableTip } from '../../model/def/TableNumbers';
import { tell } from '../../model/msg/TableMessages';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { EmotionEffectView } from '../seats/emotions/EmotionEffectView';
import { seatPlace } from '../seats/seatPlaces';
import { dealBeforeEach, game, playView, say } from '../testing/dealtHand';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD } = MahjongDef;
const { SIDE_RIGHT, SIDE_OPPOSITE } = MahjongDef.Side;

dealBeforeEach();

it.each([
  ['makes a run', 'pbmj.MJChowAck', { left_tile: tile('1w') }, Effect.EFFECT_CHI, Sound.VOICE_CHI, []],
  ['makes a triplet', 'pbmj.MJPonAck', {}, Effect.EFFECT_PENG, Sound.VOICE_PENG, [Sound.Effect_Peng]],
  ['makes a kong with a discard', 'pbmj.MJKonAck', { kon_type: KonType.ZHI }, Effect.EFFECT_GANG, Sound.VOICE_GANG, [Sound.Effect_Gang]],
  ['adds to his triplet', 'pbmj.MJKonAck', { kon_type: KonType.BU }, Effect.EFFECT_GANG, Sound.VOICE_BUGANG, [Sound.Effect_Gang]],
  ['makes a kong of his own', 'pbmj.MJKonAck', { kon_type: KonType.AN }, Effect.EFFECT_ANGANG, Sound.VOICE_ANGANG, [Sound.Effect_AnGang]],
  ['declares his hand', 'pbmj.MJTingAck', {}, Effect.EFFECT_TING, Sound.VOICE_TING, [Sound.GAME_DISCARD]],
])('shows and says that a player %s, and goes on', (_case, message, fields, effect, voice, sounds) => {
  const { client } = game;
  const shown = skipEffects();
  const said = vi.spyOn(MahjongSoundProxy.Instance, 'playVoiceById').mockClear();
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  client.run(1);
  const heard = vi.spyOn(MahjongSoundProxy.Instance, 'playEffectByName').mockClear();
  game.say(message, { seat: 2, from: 1, tile: tile('1w'), ...fields });
  client.run(1);
  expect([shown.mock.calls.map(([call, side]) => [call, side]), said.mock.calls]).toEqual([[[effect, SIDE_OPPOSITE]], [[voice]]]);
  expect(heard.mock.calls.flat()).toEqual(sounds);
  expect(sdkconst.msgQueue['paused']).toBe(false);
});

it.each([
  ['only once that a player declares his hand with a claim', false, 2, []],
  ['that a player declares his hand also to who was away when another one did', true, 3, [[Sound.VOICE_TING]]],
])('says %s', (_case, wasAway, seat, voices) => {
  const { client } = game;
  skipEffects();
  const said = vi.spyOn(MahjongSoundProxy.Instance, 'playVoiceById').mockClear();
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  client.run(1);
  game.say('pbmj.MJPonAck', { seat: 2, from: 1, tile: tile('1w'), ting: true });
  client.run(1);
  if (wasAway) {
    client.sayAtTable('pbmj.MJTingAck', { seat: 2, tile: tile('5w') });
    director.show();
  }
  game.say('pbmj.MJTingAck', { seat, tile: tile('5w') });
  client.run(1);
  expect(said.mock.calls).toEqual(voices);
});

it('calls out a red dragon that is thrown away', () => {
  const call = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockReset();
  say('pbhzxl.HZXLOutZhongAck', { seat: 1, count: 1, multi: 2 });
  expect(call.mock.calls.map(([effect, side]) => [effect, side])).toEqual([[Id.EF_OP_Gang, SIDE_RIGHT]]);
});

it('names each thrown tile once, the user’s own as he throws it, and lets it be heard on the table', () => {
  const heard = vi.spyOn(MahjongSoundProxy.Instance, 'playEffectByName').mockClear();
  const named = vi.spyOn(MahjongSoundProxy.Instance, 'playTileVoice');
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  expect(named.mock.calls.flat()).toEqual(tiles('8b 1w'));
  expect(heard.mock.calls).toEqual([[Sound.GAME_DISCARD], [Sound.GAME_DISCARD]]);
});

it.each([
  [TableTip.PASSED_WIN, '刚放过胡，摸牌后才能再胡'],
  [TableTip.PASSED_PENG, '刚放过碰，摸牌后才能再碰'],
])('tells the player why a discard offers him nothing (%i)', (tip, words) => {
  const { client } = game;
  game.say('pbmj.MJTipAck', { seat: 0, tip });
  expect(client.toasts).toEqual([words]);
});

it('shows no emotion to a player who wants none', () => {
  const play = vi.spyOn(EffectManager.prototype, 'playEmotionEffectBySide');
  vi.spyOn(sdkconst.audioMgr, 'isDuanyuPause', 'get').mockReturnValue(true);
  game.client.tell('cproto.EmoteAck', { from_seat: 1, to_seat: -1, emote_id: CharacterEmotionDef.EMOTION_ID_VICTORY });
  expect(play).not.toHaveBeenCalled();
});

it('plays at his own seat what a player feels, and lets it be heard', () => {
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  const play = vi.spyOn(Spine.prototype, 'playAnimation').mockClear();
  const { x, y } = seatPlace(SIDE_RIGHT);
  for (const emote_id of CharacterEmotionDef.EMOTION_IDS_CHAT0)
    game.client.tell('cproto.EmoteAck', { from_seat: 1, to_seat: -1, emote_id });
  const shown = playView.widgets.effectManager!.node.children;
  expect(shown.map(emotion => Math.hypot(emotion.x - x, emotion.y - y) < 60)).toEqual([true, true, true, true]);
  expect(heard).toHaveBeenCalledTimes(4);
  game.client.run(0.1);
  expect(play.mock.calls.map(([, animation]) => animation)).toEqual(['gaoxing', 'weiqu', 'fennu', 'animation']);
});

it('throws each emotion from its sender to who gets it', async () => {
  const fly = vi.spyOn(EmotionEffectView.prototype, 'playEmotion').mockImplementation(() => {});
  const { MAGIC_EMOTION_ID_KISS, MAGIC_EMOTION_ID_SLING, MAGIC_EMOTION_ID_CHEER, PAYMENT_EMOTION_ID_BOXING } = CharacterEmotionDef;
  const thrown = [MAGIC_EMOTION_ID_KISS, MAGIC_EMOTION_ID_SLING, MAGIC_EMOTION_ID_CHEER, PAYMENT_EMOTION_ID_BOXING];
  const files: string[] = [];
  for (const emote_id of thrown) {
    game.client.tell('cproto.EmoteAck', { from_seat: 1, to_seat: 3, emote_id });
    await vi.waitFor(() => expect(fly).toHaveBeenCalledTimes(files.length + 1));
    files.push((fly.mock.contexts.at(-1) as EmotionEffectView).file);
  }
  const { startPos, endPos } = fly.mock.lastCall![0];
  expect([startPos.x > 0, endPos.x < 0]).toEqual([true, true]);
  expect(files).toEqual(['emotion_kiss.json', 'emotion_sling.json', 'emotion_cheer.json', 'emotion_boxing.json']);
});
