import { startGame } from '../../model/startGame';
import { DZ } from './DZ';

export default startGame(DZ);
