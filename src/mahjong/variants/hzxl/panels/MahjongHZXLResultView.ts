import type { MahjongPlayerInfo } from '../../../model/state/MahjongPlayerInfo';
import { MahjongCommonResultView, NO_WIN_TYPE } from '../../../table/seats/MahjongCommonResultView';
import { HZXLNoWin, SLOT_NAME } from '../def/HZXLFanDef';

export class MahjongHZXLResultView extends MahjongCommonResultView {
  protected readonly SKIN_NAME = SLOT_NAME;
  protected readonly SKIN_PRE = 'hz_txt_';

  /** Paying for a hand that wasn't ready has had its own effect, and who is bankrupt has lost enough. */
  protected override getDisplayWinTypeForResult(player: MahjongPlayerInfo, winType: number): number {
    const isQuiet = winType === HZXLNoWin.WIN_TYPE_WEITING || (winType === HZXLNoWin.WIN_TYPE_HUAZHU && player.isBankrupt());
    return isQuiet ? NO_WIN_TYPE : winType;
  }
}
