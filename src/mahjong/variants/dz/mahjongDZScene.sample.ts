import { lateTable } from '../../table/testing/lateTable';
import { DZ } from './DZ';

export default lateTable(DZ, ({ table }) => (table.horseCounts = [2, 1, 3, 12]));
