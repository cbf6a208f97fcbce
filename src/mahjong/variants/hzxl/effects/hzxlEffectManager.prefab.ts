import { node } from '../../../../engine';
import { view } from '../../../../framework/ui/view';
import { HZXLEffectManager } from './HZXLEffectManager';

export default view('hzxlEffectManager', HZXLEffectManager, () => node('effects'));
