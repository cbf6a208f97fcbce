import { view } from '../../../../framework/ui/view';
import { GamingReliveState, tree } from './GamingReliveState';

export default view('gamingRelive', GamingReliveState, tree);
