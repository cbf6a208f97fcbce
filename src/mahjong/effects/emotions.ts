/*
 * Pairs an emotion's skeleton animation with its sound, by emotion id. `EffectManager` plays both
 * at the sender's seat; an id without a row shows nothing and finishes at once.
 */
import { CharacterEmotionDef as Emotion } from '../model/def/CharacterEmotionDef';
import { MahjongSoundDef as Sound } from '../model/def/MahjongSoundDef';
import type { SpineEffect } from './def/EffectConfig';

interface EmotionEffect {
  look: SpineEffect;
  sound: string;
}

/**
 * `scale` is relative: `EffectManager` multiplies it by 0.6, so 1.2 is passed on as 0.72.
 */
const row = (url: string, anime: string, sound: string, scale = 1): EmotionEffect => ({ look: { url, anime, scale }, sound });

/** Emotions that play on their sender's own seat. */
export const SEAT_EMOTIONS: Readonly<Record<number, EmotionEffect | undefined>> = {
  [Emotion.EMOTION_ID_ANGRY]: row('majiangzai1.json', 'fennu', Sound.EMOTION_FENNU),
  [Emotion.EMOTION_ID_COLD_SWEAT]: row('majiangzai1.json', 'weiqu', Sound.EMOTION_WEIQU, 1.2),
  [Emotion.EMOTION_ID_VICTORY]: row('majiangzai1.json', 'gaoxing', Sound.EMOTION_GAOXING, 1.2),
  [Emotion.EMOTION_ID_SHAOXIANG]: row('shaoxiang_baifo01.json', 'animation', Sound.EMOTION_SHAOXIANG),
  [Emotion.EMOTION_ID_ZHAXIN]: row('mjzzzhuangche.json', 'mjzz_zhuangche', Sound.EMOTION_ZHAXIN, 0.8),
};
