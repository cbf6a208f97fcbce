import { tableScene } from '../../table/TableSetup';
import { horseTable } from '../horses/horseTable';
import { DZSeats } from './DZSeats';
import { HitMarks } from './HitMarks';

export default tableScene('mahjongDZScene', horseTable('zhongpai', DZSeats, HitMarks));
