import { MahjongDef } from '../../model/def/MahjongDef';
import { HorseEvent } from '../horses/events';
import { HorseSeats } from '../horses/HorseSeats';
import { HORSE_TILE } from '../horses/horseTiles';
import { hold, letGo } from '../../table/play/holds';

const { HOLD_BIT_DISCARD_TILE } = MahjongDef.HoldMsg;

/** Horses that a seat has beside those that are bought: drawn ones, and one for each kong and some pengs. */
export class TDHSeats extends HorseSeats {
  protected readonly badge = 'horse_count.png';
  /** A drawn horse has been shown already. */
  private isShown = false;

  protected textOf(count: number): string {
    return `X ${count}`;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(HorseEvent.SET_ASIDE, ({ seat }) => this.setAside(seat));
    this.listen(HorseEvent.COUNT, ({ seat }) => {
      if (!this.isShown) this.showAtMeld(seat);
      this.isShown = false;
    });
  }

  /** The horse leaps out of the hand, and the next tile waits until that has been seen. */
  private setAside(seat: number): void {
    const hand = this.play.mahjongBoard_.getHandView(this.table!.getSideBySeat(seat));
    // nobody sees which of another seat's tiles it is
    const horse = hand?.tileViewList_.find(view => view.getTileId() === HORSE_TILE) ?? hand?.tileViewList_[0];
    if (!hand || !horse) return;
    const place = horse.node.convertToWorldSpaceAR();
    hand.refreshHandTiles();
    this.isShown = true;
    hold(HOLD_BIT_DISCARD_TILE);
    this.showAdded(seat, place, () => letGo(HOLD_BIT_DISCARD_TILE));
  }
}
