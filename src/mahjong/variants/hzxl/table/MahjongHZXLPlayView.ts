import type { HuData } from '../../../model/state/records';
import { BloodFlowPlayView } from '../../../table/BloodFlowPlayView';
import { HZXLWinMode, WIN_TYPE_PRIORITY } from '../def/HZXLFanDef';
import { MahjongHZXLDef } from '../model/MahjongHZXLDef';

/** The table of the red-dragon game. */
export class MahjongHZXLPlayView extends BloodFlowPlayView {
  protected readonly modesAtWinner = [HZXLWinMode.WIN_MODE_DIHU, HZXLWinMode.WIN_MODE_QIANGGANG];

  protected winModeOf({ hu_types }: HuData): number | undefined {
    return MahjongHZXLDef.getWinMode(hu_types);
  }

  protected fanOf({ hu_types }: HuData): number | undefined {
    return MahjongHZXLDef.getWinType(hu_types);
  }

  protected priorityOf(fan: number): number {
    return WIN_TYPE_PRIORITY[fan] ?? 0;
  }
}
