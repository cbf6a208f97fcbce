import { sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { currentTable } from '../../model/currentTable';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import type { ScoreActionWidget } from '../widgets';
import type { tree } from './scoreActionTree';
import { ScoreLabel } from './ScoreLabel';
import { SIDES } from './seatPlaces';

/** Lets everybody see who pays whom in the middle of a hand. */
export class ScoreAction extends BaseComponent<typeof tree> implements ScoreActionWidget {
  private scores: readonly number[] = [];
  private onDone: (() => void) | null = null;

  override removeEvent(): void {
    this.reset();
  }

  /** By side. Nothing is shown for 0. */
  addScoreLabel(scores: readonly number[]): void {
    this.reset();
    const table = currentTable();
    this.scores = SIDES.map(side => (table?.getSeatBySide(side) === -1 || !Number.isFinite(scores[side]) ? 0 : scores[side]));
    for (const side of SIDES) if (this.scores[side] !== 0) this.labelOf(side).show(this.scores[side]);
  }

  startAction(onDone: () => void): void {
    this.onDone = onDone;
    sdkconst.timer.once(currentTable()?.look.scoresShown ?? 0, this, this.reset);
    if (this.scores.some(score => score !== 0)) sdkconst.audioMgr.playEffect(MahjongSoundDef.EFFECT_SCORECHANGE);
    for (const side of SIDES) if (this.scores[side] !== 0) this.labelOf(side).play(0.5);
  }

  /** Everybody's total, until the next reset. */
  showTotals(totals: readonly number[]): void {
    this.reset();
    const table = currentTable();
    for (const side of SIDES) {
      if (!table?.getPlayerInfoBySide(side)) continue;
      this.labelOf(side).show(totals[side] || 0);
      this.labelOf(side).play();
    }
  }

  /** A callback that still waits runs now: it lets the table's messages go on. */
  override reset(): void {
    sdkconst.timer.clearAll(this);
    for (const side of SIDES) this.labelOf(side).clear();
    const { onDone } = this;
    this.onDone = null;
    onDone?.();
  }

  private labelOf(side: number): ScoreLabel {
    return this.parts.labels.children[side].getComponent(ScoreLabel)!;
  }
}
