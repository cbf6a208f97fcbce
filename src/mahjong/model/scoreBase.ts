import { sdkconst } from '../../framework/sdkconst';
import { currentTable } from './currentTable';

/** What a win that counts once is worth at this table. */
export function getScoreBase(): number {
  const { matchinfo, startMatchinfo } = sdkconst.userMatch;
  return (matchinfo ?? startMatchinfo)?.scoreBase || currentTable()?.scoreBase || 1;
}
