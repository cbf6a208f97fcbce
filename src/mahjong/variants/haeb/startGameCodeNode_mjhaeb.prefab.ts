import { startGame } from '../../model/startGame';
import { HAEB } from './HAEB';

export default startGame(HAEB);
