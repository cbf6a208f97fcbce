import { MahjongSoundDef } from '../../../model/def/MahjongSoundDef';
import { EmotionEffectBoxingView } from './EmotionEffectBoxingView';
import { emotionView } from './EmotionEffectView';

const steps = [
  // the glove swings, so that its way belongs to the animation
  { at: 'table', animName: 'a00', duration: 0.55, sound: MahjongSoundDef.EMOTION_BOXING },
  { at: 'end', animName: 'qjst_baozha' },
] as const;

export default emotionView('emotionEffectBoxingView_v2', 'emotion_boxing.json', steps, EmotionEffectBoxingView);
