import { tableScene } from '../../table/GameTable';
import { horseTable } from '../horses/horseTable';
import { DZSeats } from './DZSeats';

export default tableScene('mahjongDZScene', horseTable('zhongpai', DZSeats));
