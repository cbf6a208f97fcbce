import { sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { isMeant } from '../../../framework/ui/meant';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { AIDiscardMgr } from '../../model/AIDiscardMgr';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { type ClientRequestPayload, MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import type { TingInfoLayerWidget } from '../../table/widgets';
import type { tree } from './tingInfoLayer.prefab';
import { TIP_WINDOW } from './TingView';

const { ACTION_TYPE_DISCARD, ACTION_TYPE_GANG } = MahjongDef.Action;
const { UNTRUST, OFFLINE_BACK } = MahjongDef.OfflineType;

/** Middle of the panel, if nothing stands in its way. */
const PANEL_X = -60;
const GAP = 10;

/** Tells the user what he waits for: after the discard he looks at, and once his hand is ready. */
export class TingInfoLayer extends BaseComponent<typeof tree> implements TingInfoLayerWidget {
  override addEvent(): void {
    super.addEvent();
    const { tingBtn, btn_auto_hu, touchNode } = this.parts;
    this.spend(tingBtn, this.onTingBtn);
    // a finger that slides off the button only closes
    this.onPart(tingBtn, 'touch-cancel', () => this.isOpen && this.onTingBtn());
    this.onPart(btn_auto_hu, 'toggle', this.OnClickAutoHu);
    this.onPart(touchNode, 'touch-start', this.onTouchBeside);
    this.listen(Event.MJE_SERVER_REQUEST_ACTION, this.onServerRequest);
    this.listen(Event.MJE_CLIENT_REQUEST_ACTION, this.onClientRequest);
    this.listen(Event.MJE_ACTION_TING, ({ seat }) => this.onTing(seat));
    this.listen(Event.MJE_ACTION_WIN, this.onHuAck);
    this.listen(Event.MJE_ACTION_DISCARD, ({ seat }) => this.onDiscard(seat));
    this.listen(Event.GAME_CLEAN_OPERATION, () => {
      // what the user does by hand may have switched it off
      this.parts.btn_auto_hu.isChecked = AIDiscardMgr.Instance.isAIDiscarding;
      if (!currentTable()?.isSelfCalled()) this.closeForTurn();
    });
    this.listen(Event.REFRESH_TINGVIEW, this.refreshTing);
  }

  override reset(): void {
    AIDiscardMgr.Instance.isAIDiscarding = false;
    this.showTingBtn(false);
    this.removeTingView();
    this.parts.tingViewSmall.node.active = false;
  }

  /** The button that opens and closes the panel. A player without coins has nothing to wait for. */
  showTingBtn(isVisible: boolean): void {
    const table = currentTable();
    const isShown = isVisible && !table?.getSelfPlayerInfo()?.isBankruptStage();
    this.parts.tingBtn.node.active = isShown;
    // once it is on, the user can switch it off at any time
    this.showAutoHuBtn((isShown && table?.canAutoWin() === true) || AIDiscardMgr.Instance.isAIDiscarding);
  }

  /** The tiles that a declared hand waits for. */
  refreshTingInfo(): void {
    this.parts.tingViewSmall.showTiles();
  }

  showTingView(): void {
    const { tingView, tingBtn, btn_auto_hu } = this.parts;
    tingView.showTiles();
    // a wide panel makes room for the buttons that stay beside it
    const buttons = [tingBtn.node, btn_auto_hu.node].filter(({ active }) => active);
    const end = Math.max(...buttons.map(({ x, anchorX, width, scaleX }) => x + (1 - anchorX) * width * scaleX));
    tingView.node.x = Math.max(PANEL_X, end + GAP + tingView.node.width / 2);
    this.updateTouchNode();
  }

  removeTingView(): void {
    this.parts.tingView.node.active = false;
    sdkconst.uiManager.hideByName(TIP_WINDOW);
    this.updateTouchNode();
  }

  // --- automatic wins

  showAutoHuBtn(isVisible: boolean): void {
    this.parts.btn_auto_hu.node.active = isVisible;
    this.parts.btn_auto_hu.isChecked = AIDiscardMgr.Instance.isAIDiscarding;
  }

  /** It answers at once what the user is asked, which he has to have seen. */
  OnClickAutoHu(): void {
    const { btn_auto_hu } = this.parts;
    if (btn_auto_hu.isChecked) btn_auto_hu.isChecked = isMeant();
    AIDiscardMgr.Instance.isAIDiscarding = btn_auto_hu.isChecked;
  }

  // --- touches

  private onTingBtn(): void {
    tell(Event.GAME_JIPAIQI_STATE, false);
    const requestId = this.isOpen ? Request.MJE_REQ_CANCEL_CHECK_TING : Request.MJE_REQ_CHECK_TING;
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId });
  }

  /** Null: a touch beside the panel leaves it open. */
  protected getTouchHideRequestId(): string | null {
    return currentTable()?.isSelfTing() ? Request.MJE_REQ_CANCEL_CHECK_TING : Request.MJE_REQ_CANCEL;
  }

  private onTouchBeside(): void {
    const requestId = this.getTouchHideRequestId();
    if (requestId) tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId });
  }

  /** While the user chooses his discard, the touches belong to his tiles. */
  private updateTouchNode(): void {
    const table = currentTable();
    const isOwnDiscard =
      table?.getActiveSeat() === table?.selfSeat && !table?.isSelfCalled() && table?.hasActionPermission(ACTION_TYPE_DISCARD);
    this.parts.touchNode.active = this.isOpen && !isOwnDiscard;
  }

  // --- what happens at the table

  private get isOpen(): boolean {
    return this.parts.tingView.node.active;
  }

  private onServerRequest(): void {
    const table = currentTable();
    if (!table || table.getActiveSeat() !== table.selfSeat) return;
    this.closeForTurn();
    // he is looking for the discard that declares his hand already
    if (table.mustDeclareTing()) this.showTingView();
  }

  /** A winner goes on looking at what he waits for, unless he has a kong to think about. */
  private closeForTurn(): void {
    const table = currentTable();
    if (!table || table.getSelfWinCount() === 0 || table.hasActionPermission(ACTION_TYPE_GANG)) this.removeTingView();
    else this.updateTouchNode();
  }

  private onClientRequest({ requestId, tingTileId }: ClientRequestPayload): void {
    const table = currentTable();
    if (!table) return;
    switch (requestId) {
      case Request.MJE_REQ_CHECK_TING:
        if (tingTileId !== undefined) table.getMyCallData().setMyCallTileId(tingTileId);
        if (!table.isSelfTing()) this.showTingBtn(false);
        this.showTingView();
        break;
      case Request.MJE_REQ_CANCEL:
      case Request.MJE_REQ_CANCEL_CHECK_TING:
        if (!table.isResultStage()) this.showTingBtn(table.needsWaitsButton());
        this.removeTingView();
        break;
      case Request.MJE_REQ_REFRESH_VISUAL_TILE_POOL:
        this.refreshTing();
        if (table.isSelfCalled() && table.getWinSeats().length === 0) this.showTingBtn(true);
        break;
      default:
    }
  }

  private onTing(seat: number): void {
    const table = currentTable();
    if (seat !== table?.selfSeat || !table.getIsShowSmallTileView()) return;
    this.removeTingView();
    this.refreshTingInfo();
  }

  protected onHuAck(): void {
    if (currentTable()?.shouldResetTingInfoOnHu()) this.reset();
  }

  private onDiscard(seat: number): void {
    const table = currentTable();
    if (!table || seat !== table.selfSeat) return;
    this.refreshTing();
    const trust = table.getSelfPlayerInfo()?.getTrustType() ?? UNTRUST;
    if (trust === UNTRUST || (FdSystem.instance.isFdTable() && trust === OFFLINE_BACK)) this.showTingBtn(table.isSelfTing());
  }

  /** Tiles were seen, or there is something else to wait for. */
  private refreshTing(): void {
    if (this.isOpen) this.showTingView();
    if (this.parts.tingViewSmall.node.active) this.refreshTingInfo();
  }
}
