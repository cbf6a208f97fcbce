import { formatCoins } from '../../framework/helpers/amounts';
import { openWindow } from '../../framework/helpers/openWindow';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { getStageDisplayCounts, getStageFormat, type StageInfo } from '../../services/data/StageResult';
import { Standing } from '../../services/def/Standing';
import { outlook } from './outlook';
import type { tree } from './promoteResultWaitNew.prefab';

const STATUS: Record<number, string | undefined> = {
  [Standing.ADVANCES]: 'promote_status_advance.png',
  [Standing.PENDING]: 'promote_status_pending.png',
  [Standing.OUT]: 'promote_status_eliminated_light.png',
};

/** Between two tables of a tournament: where the player stands, and who is still playing. */
export class PromoteResultNewView extends BaseView<typeof tree, unknown> {
  /** A kept one would show the round before until the server has answered. */
  override get usePool(): boolean {
    return false;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.rankicon, this.onRankIconClick);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.StageResultAck), this.setStageResult);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.RankListAck), ({ self }) => this.showPoints(self.score));
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => sdkconst.gameSystem.RankListReq());
  }

  override onEnable(): void {
    // who comes back between two tables isn't waiting for a first one
    UIUtil.hideZuzhuoView();
    this.parts.promote_layout.resetPromoteLayout();
    super.onEnable();
  }

  override show(): void {
    this.showPoints(undefined);
    this.setStageResult();
  }

  setStageResult(): void {
    const stage = sdkconst.userMatch.stageResult?.stage_info;
    const { parts } = this;
    sdkconst.gameSystem.RankListReq();
    parts.outlook.string = outlook(stage);
    parts.facts.active = !!stage;
    parts.rank_layout.active = !!stage?.rank;
    this.showRounds(stage);
    if (!stage) return;
    const { rank = 0, remain_tables = 0, result, name } = stage;
    const status = STATUS[result];
    parts.matchStatus.node.active = !!status;
    if (status) parts.matchStatus.setSFAsyncEx(status);
    parts.host.node.active = result !== Standing.OUT;
    parts.comforter.node.active = result === Standing.OUT;
    parts.matchName.string = name ?? '';
    parts.lbl_rank.string = String(rank);
    parts.lbl_remain_tables.string = String(remain_tables);
    parts.tables.active = remain_tables > 0;
  }

  /** A knockout has no rounds to show: what comes next takes their place. */
  private showRounds(stage: StageInfo | undefined): void {
    const { barTitle, promote_layout, outlook } = this.parts;
    const counts = !stage || getStageFormat(stage) === 'knockout' ? [] : getStageDisplayCounts(stage);
    barTitle.node.active = counts.length > 0;
    outlook.node.y = counts.length > 0 ? -176 : -50;
    promote_layout.playPromoteByRound(stage?.round ?? 0, counts, stage?.result ?? 0);
  }

  private showPoints(points: number | undefined): void {
    this.parts.score.active = points !== undefined;
    this.parts.points.string = formatCoins(points ?? 0);
  }

  onRankIconClick(): void {
    openWindow('matchRankView.prefab');
  }
}
