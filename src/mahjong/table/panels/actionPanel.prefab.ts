import { view } from '../../../framework/ui/view';
import { ActionPanel } from './ActionPanel';
import { tree } from './actionPanelTree';

export default view('actionPanel', ActionPanel, tree);
