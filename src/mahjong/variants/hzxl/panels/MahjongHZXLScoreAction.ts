import { ScoreAction } from '../../../table/seats/ScoreAction';

export class MahjongHZXLScoreAction extends ScoreAction {
  protected override getScoreActionDuration(): number {
    return 800;
  }
}
