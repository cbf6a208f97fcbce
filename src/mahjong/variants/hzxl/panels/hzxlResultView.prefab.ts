import { view } from '../../../../framework/ui/view';
import { tree } from '../../../table/seats/resultViewTree';
import { MahjongHZXLResultView } from './MahjongHZXLResultView';

export default view('hzxlResultView', MahjongHZXLResultView, tree);
