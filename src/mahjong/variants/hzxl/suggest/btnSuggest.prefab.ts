import { view } from '../../../../framework/ui/view';
import { HZXLSuggestCom, tree } from './HZXLSuggestCom';

export default view('btnSuggest', HZXLSuggestCom, tree);
