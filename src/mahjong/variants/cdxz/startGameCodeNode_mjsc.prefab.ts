import { startGame } from '../../model/startGame';
import { CDXZ } from './CDXZ';

export default startGame(CDXZ);
