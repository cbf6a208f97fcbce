import { openWindow } from '../../../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import { EventId } from '../../../network/def/EventDef';
import { matchAtTable } from '../../../services/data/UserMatch';
import { MatchType } from '../../../services/def/GameDef';
import { currentTable } from '../../model/currentTable';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { MahjongUIEvent } from '../../model/def/MahjongUIEvent';
import { tell } from '../../model/msg/TableMessages';
import type { GameInfoWidget, TableBackgroundWidget } from '../widgets';
import type { tree } from './gameInfoTree';

const TOURNAMENTS: readonly MatchType[] = [MatchType.SCHEDULE, MatchType.BUS, MatchType.DIY];

/** The corner buttons, and what there is to know about the match and the tile exchange. */
export class GameInfoView extends BaseComponent<typeof tree> implements GameInfoWidget {
  private tableBackground: TableBackgroundWidget | null = null;

  override addEvent(): void {
    super.addEvent();
    const { btn_menu, btn_exit, btnFlow } = this.parts;
    this.tap(btn_menu, () => openWindow('MahjongButtonTools.prefab'));
    this.spend(btn_exit, this.exitGame);
    this.tap(btnFlow, () => openWindow('flowView.prefab'));
    this.listen(MahjongEventDef.MJE_SCORE_CHANGE, this.onScores);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.RankListAck), ({ self }) => this.showRank(self.rank));
    this.listen(MahjongEventDef.SHOW_EXIT_BTN, this.showExitBtn);
    this.listen([EventId.BEGIN_HAND_ACK, EventId.HISTORY_BEGIN_ACK].map(convertMsg2ViewMsg), () => this.showExit(false));
    this.showButtons();
  }

  /** The cloth shows how many tiles are left. */
  setTableBackground(background: TableBackgroundWidget): void {
    this.tableBackground = background;
  }

  /** The wall is counted once the tiles are dealt. */
  refreshRemainTileCount(): void {
    const table = currentTable();
    this.showFlowButton();
    this.showExchange();
    const isPlaying = sdkconst.userMatch.startMatchinfo?.isPlaying || table?.isResultDataStage();
    if (!table || !isPlaying) this.tableBackground?.clearRemainTiles();
    else if (table.hasOpenDoor() && table.getLeftTileCount() <= table.look.longestWall) this.tableBackground?.refreshRemainTileCount();
  }

  showExchange(): void {
    this.parts.strip.refresh();
  }

  override reset(): void {
    this.parts.strip.reset();
    this.parts.btnFlow.node.active = false;
  }

  setVisible(isVisible: boolean): void {
    this.node.active = isVisible;
    tell(MahjongUIEvent.REFRESH_GAME_PROMOTION, { bShow: isVisible });
  }

  refreshGameInfoView(): void {
    this.node.active = true;
  }

  /** The player's rank in a tournament. */
  setPlayerCount(): void {
    const { stageResult } = sdkconst.userMatch;
    const match = matchAtTable();
    const { lbl_rank } = this.parts;
    lbl_rank.node.active = match !== null && TOURNAMENTS.includes(match.matchType);
    if (!lbl_rank.node.active || !stageResult) return;
    this.showRank(stageResult.stage_info.rank);
  }

  private showRank(rank: number): void {
    const stage = sdkconst.userMatch.stageResult?.stage_info;
    if (!stage || !rank) return;
    const { player_count, group } = stage;
    this.parts.lbl_rank.string = `排名：${rank}/${player_count}${group ? `（${group}）` : ''}`;
  }

  /** Points move the player up and down in the middle of a hand. */
  private onScores(): void {
    this.showFlowButton();
    if (this.parts.lbl_rank.node.active) sdkconst.gameSystem.RankListReq();
  }

  /** Who is through with a coin match may leave in the middle of the hand. */
  showExitBtn(): void {
    this.showExchange();
    this.showFlowButton();
    if (sdkconst.userMatch.matchinfo?.isZyzMatch()) this.showExit(true);
  }

  /** There is something to read about once coins have changed hands. */
  private showFlowButton(): void {
    const table = currentTable();
    const hasFlows = table?.look.hasScoreFlow === true && table.playerInfoMap.some(player => player.getFlows().length > 0);
    this.parts.btnFlow.node.active = hasFlows;
  }

  private showButtons(): void {
    const table = currentTable();
    const isThrough = table?.isHeadWin || table?.getSelfPlayerInfo()?.isBankruptStage() || false;
    // the table may still be that of the match before: out of a tournament, which he would lose, only the menu leads
    this.showExit(isThrough && matchAtTable()?.isZyzMatch() === true);
  }

  /** The way out takes the menu's place in the middle of play. */
  private showExit(isThrough: boolean): void {
    this.parts.btn_exit.active = isThrough;
    this.parts.btn_menu.node.active = !isThrough;
  }

  /** His seat is free at once, so that the rest of the hand no longer concerns him. */
  private exitGame(): void {
    sdkconst.gameSystem.reqExitMatch();
    openWindow('loadingView.prefab', { type: 1, delayTime: 1 });
    sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame();
  }
}
