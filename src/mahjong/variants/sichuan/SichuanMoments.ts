import { MahjongEffectDef } from '../../model/def/MahjongEffectDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { ScoreReason } from '../../model/def/TableNumbers';
import { PlayPart } from '../../table/play/PlayPart';
import { rootsEffect } from './look';

const FEWEST_ROOTS = 2;

/** What both Sichuan tables show beside what every table does: many roots in a won hand, and kong money given back. */
export class SichuanMoments extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_ACTION_WIN, ({ hu_data }) => {
      for (const { gen, seat } of hu_data) if (gen >= FEWEST_ROOTS) this.play.playEffect(rootsEffect(gen), seat, () => {});
    });
    this.listen(Event.MJE_SCORE_CHANGE, ({ score_reason, scores }) => {
      if (score_reason !== ScoreReason.REFUND) return;
      scores.forEach((change, seat) => change < 0 && this.play.playEffect(MahjongEffectDef.EFFECT_TUIYU, seat, () => {}));
    });
  }
}
