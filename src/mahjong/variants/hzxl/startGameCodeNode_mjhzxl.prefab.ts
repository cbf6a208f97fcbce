import { comp, node, prefab } from '../../../engine';
import { StartGameCodeNodeHZXL } from './StartGameCodeNodeHZXL';

export default prefab('startGameCodeNode_mjhzxl', () => node('startGameCodeNode', { comps: [comp(StartGameCodeNodeHZXL)] }));
