import { MahjongSoundDef } from '../../../model/def/MahjongSoundDef';
import { emotionView } from './EmotionEffectView';

export default emotionView('emotionEffectLashView', 'emotion_lash.json', [
  { at: 'end', animName: 'daji_2_3', duration: 0.4, sound: MahjongSoundDef.EMOTION_LASH },
  { at: 'end', animName: 'baozha_13_23', duration: 0.7 },
  { at: 'end', animName: 'chuxian_13_23_43' },
]);
