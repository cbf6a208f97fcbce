import { lateTable } from '../../../table/testing/lateTable';
import { openSichuan } from '../../testing/openSichuan';
import { HZXLFan } from '../def/HZXLFanDef';
import { HZXL } from '../HZXL';

export default lateTable(HZXL, shown => {
  openSichuan(shown);
  shown.table.suggestFan = [HZXLFan.WIN_TYPE_QIN_YI_SE];
});
