import { tileId } from '../../model/def/MahjongDef';
import { lateTable } from '../../table/testing/lateTable';
import { HAEB } from './HAEB';

export default lateTable(HAEB, ({ table }) => (table.baoTileID = tileId(2, 8)));
