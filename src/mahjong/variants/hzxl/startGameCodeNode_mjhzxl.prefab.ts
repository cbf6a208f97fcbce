import { startGame } from '../../model/startGame';
import { HZXL } from './HZXL';

export default startGame(HZXL);
