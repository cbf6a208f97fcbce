import { node } from '../../../../engine';
import { view } from '../../../../framework/ui/view';
import { EmotionLayerView } from './EmotionLayerView';

export default view('emotionLayer', EmotionLayerView, () => node('emotionLayer'));
