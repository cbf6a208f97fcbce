import { startGame } from '../../model/startGame';
import { TDH } from './TDH';

export default startGame(TDH);
