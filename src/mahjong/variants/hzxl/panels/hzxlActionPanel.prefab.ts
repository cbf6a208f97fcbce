import { view } from '../../../../framework/ui/view';
import { tree } from '../../../table/panels/actionPanelTree';
import { MahjongHZXLActionPanel } from './MahjongHZXLActionPanel';

export default view('hzxlActionPanel', MahjongHZXLActionPanel, tree);
