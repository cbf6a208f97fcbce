import { startGame } from '../../model/startGame';
import { CDXL } from './CDXL';

export default startGame(CDXL);
