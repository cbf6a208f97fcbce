import type { Sample } from '../../../framework/ui/Sample';
import { currentTable } from '../../model/currentTable';
import { tileId } from '../../model/def/MahjongDef';
import { parseCallData } from '../../model/state/MyCallData';
import { shownTable } from '../../model/testing/shownTable';
import { TingInfoLayer } from './TingInfoLayer';

const DISCARD = tileId(1, 6);

/** Tiles of one suit by their rank from 0, and what a win on each is worth. */
const waitFor = (multis: readonly number[]): Sample => ({
  prepare() {
    shownTable([DISCARD, tileId(0, 3), tileId(0, 4)]);
    const call_tiles = Object.fromEntries(multis.map((multi, rank) => [tileId(0, rank), { multi, hu_types: [23] }]));
    const waits = currentTable()!.getMyCallData();
    waits.setCallTilesAndHuResult(parseCallData({ [DISCARD]: { call_tiles } }));
    waits.setMyCallTileId(DISCARD);
  },
  play(view) {
    const layer = view.getComponent(TingInfoLayer)!;
    layer.showTingBtn(true);
    layer.showTingView();
  },
});

export default { ...waitFor([8, 1]), states: { capped: waitFor([512, 1024, 1, 512, 128, 512, 512, 512, 512]) } } satisfies Sample;
