import { view } from '../../../../framework/ui/view';
import { tree } from '../../../table/panels/gameInfoTree';
import { HZXLGameInfoView } from './HZXLGameInfoView';

export default view('hzxlGameInfo', HZXLGameInfoView, tree);
