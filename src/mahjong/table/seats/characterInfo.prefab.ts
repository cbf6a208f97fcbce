import { view } from '../../../framework/ui/view';
import { CharacterManager } from './CharacterManager';
import { tree } from './characterTree';

export default view('characterInfo', CharacterManager, tree);
