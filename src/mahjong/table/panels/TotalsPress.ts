import { sdkconst } from '../../../framework/sdkconst';
import type { TimerHandle } from '../../../framework/timer/Timer';
import { currentTable } from '../../model/currentTable';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';

/** How long the cloth is pressed before it shows everybody's total, in ms. */
const LONG_PRESS = 350;

/** After a hand a long press on the cloth, or on the result over it, shows everybody's total until the finger leaves. */
export class TotalsPress {
  private pressing: TimerHandle | null = null;
  private isShown = false;

  begin(): void {
    this.stop();
    if (!currentTable()?.isResultStage()) return;
    this.pressing = sdkconst.timer.once(LONG_PRESS, this, () => {
      this.isShown = true;
      tell(MahjongEventDef.MJE_SHOW_TOTAL_SCORE, { show: true });
    });
  }

  end(): void {
    this.stop();
    if (this.isShown) tell(MahjongEventDef.MJE_SHOW_TOTAL_SCORE, { show: false });
    this.isShown = false;
  }

  private stop(): void {
    sdkconst.timer.clearHandler(this.pressing);
    this.pressing = null;
  }
}
