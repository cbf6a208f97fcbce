import { lateTable } from '../../table/testing/lateTable';
import { openSichuan } from '../testing/openSichuan';
import { CDXL } from './CDXL';

export default lateTable(CDXL, openSichuan);
