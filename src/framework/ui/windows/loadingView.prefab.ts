import { prefab } from '../../../engine';
import { LoadingView } from './LoadingView';
import { waitCover } from './waitKit';

export default prefab('loadingView', () => waitCover('loadingView', '正在加载...', LoadingView));
