import { comp, node, prefab } from '../engine';
import { Main } from './Main';

export default prefab('main', () => node('main', { comps: [comp(Main)] }));
