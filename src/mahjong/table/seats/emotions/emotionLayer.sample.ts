import type { Sample } from '../../../../framework/ui/Sample';
import { CharacterEmotionDef } from '../../../model/def/CharacterEmotionDef';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { EmotionLayerView } from './EmotionLayerView';

const { SIDE_LEFT, SIDE_RIGHT } = MahjongDef.Side;

export default {
  play: view => view.getComponent(EmotionLayerView)!.playMagicEmotion(CharacterEmotionDef.MAGIC_EMOTION_ID_KISS, SIDE_LEFT, SIDE_RIGHT),
} satisfies Sample;
