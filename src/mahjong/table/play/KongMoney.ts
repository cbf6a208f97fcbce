import { MahjongEffectDef } from '../../model/def/MahjongEffectDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { ScoreReason } from '../../model/def/TableNumbers';
import { PlayPart } from './PlayPart';

const TOLD: Readonly<Record<number, number | undefined>> = {
  [ScoreReason.REFUND]: MahjongEffectDef.EFFECT_TUIYU,
  [ScoreReason.TRANSFER]: MahjongEffectDef.EFFECT_ZHUANYI,
};

/** Says at the seat that pays why money of a kong leaves it again. */
export class KongMoney extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_SCORE_CHANGE, ({ score_reason, scores }) => {
      const effect = TOLD[score_reason];
      if (effect) scores.forEach((change, seat) => change < 0 && this.play.playEffect(effect, seat, () => {}));
    });
  }
}
