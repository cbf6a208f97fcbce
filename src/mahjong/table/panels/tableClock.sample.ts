import type { Sample } from '../../../framework/ui/Sample';
import { MahjongDef } from '../../model/def/MahjongDef';
import { TableClock } from './TableClock';

export default {
  play(view) {
    const clock = view.getComponent(TableClock)!;
    clock.setWindEast(MahjongDef.Side.SIDE_BOTTOM);
    clock.setCurrentSide(MahjongDef.Side.SIDE_RIGHT);
    clock.setClockStartCount(15);
    clock.startCount();
  },
} satisfies Sample;
