import { MahjongSoundDef } from '../../../model/def/MahjongSoundDef';
import { emotionView } from './EmotionEffectView';

export default emotionView('emotionEffectSlingView_v2', 'emotion_sling.json', [
  { at: 'start', animName: 'aim', duration: 0.6, sound: MahjongSoundDef.EMOTION_SLING },
  { at: 'way', animName: 'fly', duration: 0.3 },
  { at: 'end', animName: 'hit' },
]);
