import { MahjongLocalEffectIds } from '../../effects/def/MahjongLocalEffectIds';
import { SELF_DRAWN, WinShow } from '../../table/play/WinShow';

/** The fans of these games don't tell how a hand was won. */
export class HorseWins extends WinShow {
  /** The first win ends the hand: who comes back to it finds nobody's turn. */
  override refresh(): void {
    if (this.table!.getWinSeats().length > 0) this.play.widgets.tableClock?.stop();
  }

  protected override modeOf(huTypes: readonly number[], discarder: number): number | undefined {
    return discarder === SELF_DRAWN ? MahjongLocalEffectIds.EF_MODE_ZiMo : super.modeOf(huTypes, discarder);
  }
}
