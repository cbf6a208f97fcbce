import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { HorseSeats } from '../horses/HorseSeats';
import type { DZData } from './DZData';

/** Tiles that hit for a winner. Every kong turns over one more, and a triplet of which the server says so. */
export class DZSeats extends HorseSeats {
  protected readonly badge = 'zhong_count.png';
  /** Has made a kong that may still be robbed. */
  private kongSeat = -1;

  /** Without the rule there is nothing to count. The table hears of it as its hand begins. */
  override refresh(): void {
    if (this.table?.hasGameBegin() && this.turnsTiles) super.refresh();
  }

  private get turnsTiles(): boolean {
    return (this.table as DZData | null)?.turnsTiles ?? false;
  }

  protected textOf(count: number): string {
    return `x ${count}`;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_GAME_BEGIN, this.refresh);
    this.listen(Event.MJE_ACTION_PENG, ({ seat, jiama }) => jiama && this.showAtMeld(seat));
    this.listen(Event.MJE_ACTION_GANG, ({ seat }) => (this.kongSeat = seat));
    this.listen(Event.MJE_ACTION_WIN, () => (this.kongSeat = -1));
    this.listen(Event.MJE_ACTION_DRAWING, ({ seat }) => {
      if (seat === this.kongSeat && this.turnsTiles) this.showAtMeld(seat);
      this.kongSeat = -1;
    });
  }
}
