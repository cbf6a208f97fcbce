import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { HorseSeats } from '../horses/HorseSeats';

/** Tiles that hit for a winner. Every kong turns over one more. */
export class DZSeats extends HorseSeats {
  protected readonly badge = 'zhong_count.png';
  /** Has made a kong that may still be robbed. */
  private kongSeat = -1;

  protected textOf(count: number): string {
    return `x ${count}`;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_ACTION_GANG, ({ seat }) => (this.kongSeat = seat));
    this.listen(Event.MJE_ACTION_WIN, () => (this.kongSeat = -1));
    this.listen(Event.MJE_ACTION_DRAWING, ({ seat }) => {
      if (seat === this.kongSeat) this.showAtMeld(seat);
      this.kongSeat = -1;
    });
  }
}
