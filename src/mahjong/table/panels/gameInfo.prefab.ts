import { view } from '../../../framework/ui/view';
import { GameInfoView } from './GameInfoView';
import { tree } from './gameInfoTree';

export default view('gameInfo', GameInfoView, tree);
