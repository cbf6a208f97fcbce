import { lateTable } from '../../table/testing/lateTable';
import { TDH } from './TDH';

export default lateTable(TDH, ({ table }) => (table.horseCounts = [2, 1, 3, 12]));
