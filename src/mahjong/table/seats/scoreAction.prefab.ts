import { view } from '../../../framework/ui/view';
import { ScoreAction } from './ScoreAction';
import { tree } from './scoreActionTree';

export default view('scoreAction', ScoreAction, tree);
