import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { PlayPart } from '../../table/play/PlayPart';
import { rootsEffect } from './look';

const FEWEST_ROOTS = 2;

/** Both Sichuan tables tell of many roots in a won hand. */
export class SichuanMoments extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_ACTION_WIN, ({ hu_data }) => {
      for (const { gen, seat } of hu_data) if (gen >= FEWEST_ROOTS) this.play.playEffect(rootsEffect(gen), seat, () => {});
    });
  }
}
