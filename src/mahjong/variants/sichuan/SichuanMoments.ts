import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef as Sound } from '../../model/def/MahjongSoundDef';
import { PlayPart } from '../../table/play/PlayPart';
import { rootsEffect } from './look';

const FEWEST_ROOTS = 2;

/** Both Sichuan tables tell of many roots in a won hand, and sound when the user has chosen his missing suit. */
export class SichuanMoments extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_ACTION_WIN, ({ hu_data }) => {
      for (const { gen, seat } of hu_data) if (gen >= FEWEST_ROOTS) this.play.playEffect(rootsEffect(gen), seat, () => {});
    });
    this.listen(Event.MJE_CLIENT_REQUEST_ACTION, ({ requestId }) => {
      if (requestId === Event.MJE_REQ_FIX_MISSING) MahjongSoundProxy.Instance.playEffectByName(Sound.HUANPAIYX);
    });
  }
}
