import { lateTable } from '../../../table/testing/lateTable';
import { openSichuan } from '../../testing/openSichuan';
import { HZXL } from '../HZXL';

export default lateTable(HZXL, openSichuan);
