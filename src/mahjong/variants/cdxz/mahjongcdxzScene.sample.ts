import { lateTable } from '../../table/testing/lateTable';
import { openSichuan } from '../testing/openSichuan';
import { CDXZ } from './CDXZ';

export default lateTable(CDXZ, openSichuan);
