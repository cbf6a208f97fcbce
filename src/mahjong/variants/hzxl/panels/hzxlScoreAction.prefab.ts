import { view } from '../../../../framework/ui/view';
import { tree } from '../../../table/seats/scoreActionTree';
import { MahjongHZXLScoreAction } from './MahjongHZXLScoreAction';

export default view('hzxlScoreAction', MahjongHZXLScoreAction, tree);
