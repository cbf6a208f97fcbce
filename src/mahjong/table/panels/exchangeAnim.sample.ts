import type { Sample } from '../../../framework/ui/Sample';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { shownTable } from '../../model/testing/shownTable';

const TILES = [1, 2, 3];

export default {
  prepare() {
    const { table } = shownTable(TILES);
    for (const player of table.playerInfoMap) player.setExchangeSelectOver(TILES.length);
  },
  play() {
    for (const seat of [0, 1, 2, 3]) tell(MahjongEventDef.MJE_EXCHANGE_SELECTE_OVER, { seat });
  },
} satisfies Sample;
