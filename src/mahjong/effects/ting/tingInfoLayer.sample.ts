import type { Sample } from '../../../framework/ui/Sample';
import { currentTable } from '../../model/currentTable';
import { tileId } from '../../model/def/MahjongDef';
import { parseCallData } from '../../model/state/MyCallData';
import { shownTable } from '../../model/testing/shownTable';
import { TingInfoLayer } from './TingInfoLayer';

const DISCARD = tileId(1, 6);

export default {
  prepare() {
    shownTable([DISCARD, tileId(0, 3), tileId(0, 4)]);
    const call_tiles = { [tileId(0, 2)]: { multi: 8, hu_types: [23] }, [tileId(0, 5)]: { multi: 1, hu_types: [1] } };
    const waits = currentTable()!.getMyCallData();
    waits.setCallTilesAndHuResult(parseCallData({ [DISCARD]: { call_tiles } }));
    waits.setMyCallTileId(DISCARD);
  },
  play(view) {
    const layer = view.getComponent(TingInfoLayer)!;
    layer.showTingBtn(true);
    layer.showTingView();
  },
} satisfies Sample;
