import { sdkconst } from '../../../framework/sdkconst';
import { Living } from '../../../framework/ui/BaseView';
import { currentTable } from '../../model/currentTable';
import type { MahjongData } from '../../model/state/MahjongData';
import type { MahjongPlayView } from '../MahjongPlayView';

/** A part of the play view that hears its events by itself. A game's scene says which of them its table has. */
export abstract class PlayPart extends Living {
  play!: MahjongPlayView;

  /** The table is shown anew, as its state has it. */
  refresh(): void {}

  /** The user's clock has run out. */
  timeIsOver(): void {}

  override onDisable(): void {
    super.onDisable();
    sdkconst.timer.clearAll(this);
  }

  protected get table(): MahjongData | null {
    return currentTable();
  }
}
