import { view } from '../view';
import { LoadingView, waitCover } from './LoadingView';

export default view('loadingView', LoadingView, () => waitCover('正在加载...'));
