import { sdkconst } from '../../../framework/sdkconst';
import { currentHonorRoundToken, notifyHonorSettlementScoreEnd } from '../../effects/honour/honourRound';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef } from '../../model/def/MahjongEffectDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { hold, letGo } from './holds';
import { PlayPart } from './PlayPart';

const { HOLD_BIT_RESULT } = MahjongDef.HoldMsg;
/** in ms */
const DRAW_SHOWN = 2000;

/** A hand is over: all tiles are laid open, then everybody sees what he has won or lost. */
export class HandEnd extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_RESULT, this.onResult);
  }

  override refresh(): void {
    if (this.table?.isResultDataStage()) this.play.resultHideProxy.hide();
  }

  private onResult(): void {
    const { table, play } = this;
    if (!table) return;
    play.doResultCleanJob();
    hold(HOLD_BIT_RESULT);
    const hasWinner = table.playerInfoMap.some(player => player.getWinCount() > 0);
    if (!hasWinner) play.widgets.effectManager?.playEffectBySide(MahjongEffectDef.EFFECT_LIU_JU, MahjongDef.Side.SIDE_UNKNOW);
    play.mahjongBoard_.renderResultTileViews();
    sdkconst.timer.once(hasWinner ? table.look.handsShown : DRAW_SHOWN, this, this.showScores);
  }

  private showScores(): void {
    // the next hand has begun while the player was away
    if (!this.table?.isResultStage()) return letGo(HOLD_BIT_RESULT);
    const { resultView, characterInfo, scoreAction } = this.play.widgets;
    scoreAction?.reset();
    resultView?.playResultView();
    for (const player of this.table.playerInfoMap) characterInfo?.setScoreBySide(player.getSide(), player.getScore() ?? 0);
    const hand = currentHonorRoundToken();
    const { scoresShown, finalScoresShown } = this.table.look;
    sdkconst.timer.once(scoresShown, this, () => notifyHonorSettlementScoreEnd(hand));
    sdkconst.timer.once(finalScoresShown, this, () => {
      resultView?.hideResultView();
      letGo(HOLD_BIT_RESULT);
    });
  }
}
