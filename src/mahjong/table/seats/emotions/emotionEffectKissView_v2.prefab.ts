import { MahjongSoundDef } from '../../../model/def/MahjongSoundDef';
import { emotionView } from './EmotionEffectView';

export default emotionView('emotionEffectKissView_v2', 'emotion_kiss.json', [
  { at: 'way', animName: 'fly', duration: 0.5 },
  { at: 'end', animName: 'hit', sound: MahjongSoundDef.EMOTION_KISS },
]);
