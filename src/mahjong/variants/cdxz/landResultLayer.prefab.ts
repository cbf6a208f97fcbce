import { comp, node, SafeArea, Widget } from '../../../engine';
import { closeWindows, openWindow } from '../../../framework/helpers/openWindow';
import { UIUtil } from '../../../framework/helpers/UIUtil';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { button, picture } from '../../../framework/ui/kit';
import { view } from '../../../framework/ui/view';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import { ErrorCode } from '../../../network/def/ErrorCode';
import { EventId } from '../../../network/def/EventDef';
import type { ErrorCodeHandler } from '../../../network/ErrorSystem';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { askToContinue } from '../../../services/game/continueGame';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import type { ScoreChangeAnswer } from '../../model/state/records';
import type { ExtraWidget } from '../../table/widgets';

/** Fits between the largest own hand and the end of the right one. */
const tree = () =>
  node('landResultLayer', { size: [1280, 720], comps: [comp(SafeArea)] }, [
    node('waysOn', { size: [272, 104], active: false, comps: [comp(Widget, { right: 20, bottom: 158 })] }, [
      picture('tip', 'land_result_tip.png', { y: 37 }),
      button('continueBtn', '下一局', { kind: 'red', size: [240, 68], y: -18 }),
    ]),
  ]);

/** The user has won and the others play on without him: in a coin match he may go on at the next table at once. */
class LandResultLayer extends BaseComponent<typeof tree> implements ExtraWidget {
  private readonly onQuestion: ErrorCodeHandler = (code, tips) => askToContinue(code, tips, () => {});

  override addEvent(): void {
    super.addEvent();
    this.spend(this.parts.continueBtn, this.goOn);
    this.listen(Event.MJE_SCORE_CHANGE, this.onScoreChange);
    this.listen(Event.MJE_RESULT, this.reset);
    this.listen(ApiMsgEnum.ErrorAck, () => this.isOpen && this.stay());
    this.listen(EventId.PLAYER_BALANCE_HIGH_MSG, () => this.isOpen && this.leave());
  }

  override removeEvent(): void {
    super.removeEvent();
    this.reset();
  }

  private get isOpen(): boolean {
    return this.parts.waysOn.active;
  }

  override reset(): void {
    sdkconst.timer.clearAll(this);
    sdkconst.errorSystem.unregisterErrorHandler(ErrorCode.ConfirmContinue, this.onQuestion);
    this.parts.waysOn.active = false;
  }

  refresh(): void {
    this.open();
  }

  /** The money of the user's own win has been seen. */
  private onScoreChange({ score_reason }: ScoreChangeAnswer): void {
    const table = currentTable();
    if (score_reason === MahjongDef.FLOW_TYPE_HU && table && !table.isHeadWin) sdkconst.timer.once(table.look.scoresShown, this, this.open);
  }

  private open(): void {
    const table = currentTable();
    if (!table?.isSelfThrough() || table.isResultStage() || table.isDecided() || FdSystem.instance.isFdTable()) return;
    closeWindows('trustView');
    tell(Event.GAME_CLEAN_OPERATION);
    table.isHeadWin = true;
    tell(Event.SHOW_EXIT_BTN);
    if (!table.isLandMatch() || this.isOpen) return;
    this.parts.waysOn.active = true;
    sdkconst.errorSystem.registerErrorHandler(ErrorCode.ConfirmContinue, this.onQuestion);
  }

  private goOn(): void {
    const { matchinfo, startMatchinfo } = sdkconst.userMatch;
    const match = matchinfo ?? startMatchinfo;
    if (!match?.server_id) return console.error('there is no match to go on with', match);
    this.waitForTable(true);
    UIUtil.showZuzhuoView();
    sdkconst.gameSystem.reqContinueGame(match.matchId, match.server_id);
  }

  /** The server has refused: the table stays. */
  private stay(): void {
    this.waitForTable(false);
    UIUtil.hideZuzhuoView();
    sdkconst.gameSystem.clearContinueGameFlow();
  }

  /** The next table is being put together although this one is still played. */
  private waitForTable(isWaiting: boolean): void {
    const { matchinfo, startMatchinfo } = sdkconst.userMatch;
    for (const match of [matchinfo, startMatchinfo]) if (match) match._keepZuZhuo = isWaiting;
  }

  /** He has too many coins for this match. */
  private leave(): void {
    openWindow('loadingView.prefab', { type: 1, delayTime: 1 });
    sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame();
  }
}

export default view('landResultLayer', LandResultLayer, tree);
