import { prefab } from '../../../engine';
import { WaitCover } from './LoadingView';
import { waitCover } from './waitKit';

export default prefab('connectWaitView', () => waitCover('connectWaitView', '网络不稳定，正在重新连接...', WaitCover));
