import { view } from '../view';
import { WaitCover, waitCover } from './LoadingView';

export default view('connectWaitView', WaitCover, () => waitCover('网络不稳定，正在重新连接...'));
