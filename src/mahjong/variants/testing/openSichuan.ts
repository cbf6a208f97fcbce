import { tileId } from '../../model/def/MahjongDef';
import { SwapType } from '../../model/def/TableNumbers';
import type { shownTable } from '../../model/testing/shownTable';

/** Three tiles have been exchanged, and everybody does without a suit. */
export function openSichuan({ say }: Pick<ReturnType<typeof shownTable>, 'say'>): void {
  const tiles = [1, 2, 3].map(rank => tileId(0, rank));
  say('pbmj.MJSwapTilesResultAck', { swap_type: SwapType.CLOCKWISE, swap_tiles: [{ from: 0, to: 3, tiles }, { from: 1, to: 0, tiles }] }); // prettier-ignore
  say('pbmj.MJDingQueResultAck', { colors: [2, 0, 1, 2] });
}
