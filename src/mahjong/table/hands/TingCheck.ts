import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { type ClientRequestPayload, MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { HIDDEN_TILE } from '../../model/tiles/Tile';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import type { OwnHandView } from './OwnHandView';

const { ACTION_TYPE_DISCARD } = MahjongDef.Action;
const { TING_SIGN_TYPE_NONE } = MahjongDef.TING_SIGN;

/**
 * The look ahead at what a discard would wait for: signs on the tiles, and the ting check, in which the user goes through his
 * discards. The ting button begins it, or simply lifting a tile.
 */
export class TingCheck {
  /** The check was begun by lifting a tile, not by the button. */
  private isByTap = false;

  constructor(private readonly hand: OwnHandView) {}

  /** The user has asked by the button for a discard that leaves him ready. */
  get isChoosing(): boolean {
    return currentTable()?.getCheckTingFlag() === true && !this.isByTap;
  }

  /** What the user means while he chooses and has put the tile down again: the last one that he touched, else the recommended one. */
  get chosenTileId(): number | undefined {
    const id = currentTable()?.getMyCallData().getMyCallTileId();
    return this.isChoosing && id !== HIDDEN_TILE ? id : undefined;
  }

  /** Marks the discards that leave the hand ready; of several copies the first. */
  showTingSign(isOn: boolean): void {
    const callData = currentTable()?.getMyCallData();
    const views = this.hand.tileViewList_;
    const signs = new Map(isOn ? callData?.getCallSignTypes() : []);
    const isAllWild = views.every(view => view.getTileId() === MahjongDef.HONGZHONGHUN_TILE_ID);
    if (!isAllWild) signs.delete(MahjongDef.HONGZHONGHUN_TILE_ID);
    for (const view of views) {
      const id = view.getTileId();
      view.showTingSign(signs.get(id) ?? TING_SIGN_TYPE_NONE);
      signs.delete(id);
    }
    const recommended = isOn && this.recommended;
    if (!recommended || this.hand.isDoubleClickState()) return;
    const { x, y } = recommended.node;
    tell(Event.GAME_TINGPAITIP_STATE, { pos: { x, y } });
  }

  /** Lifting a tile shows what its discard would wait for. */
  lookAhead(view: MahjongTileNode): void {
    const table = currentTable()!;
    if (table.getSelfWinCount() > 0 || !table.hasActionPermission(ACTION_TYPE_DISCARD)) return;
    const tingTileId = view.getTileId();
    // a declared hand goes on waiting for the same tiles
    if (!table.isSelfCalled() && table.getMyCallData().isCanCallTile(tingTileId)) {
      table.getMyCallData().setMyCallTileId(tingTileId);
      this.ask({ requestId: Request.MJE_REQ_CHECK_TING, tingTileId, noAction: !this.isChoosing });
    } else if (table.getCheckTingFlag()) this.ask({ requestId: Request.MJE_REQ_CANCEL_CHECK_TING });
  }

  /** The finger rests on the lifted tile: where a discard leaves the hand ready, the user goes on choosing one as after the button. */
  keepLooking(): void {
    const table = currentTable()!;
    const mayLook = table.hasActionPermission(ACTION_TYPE_DISCARD) && table.checkShowTing();
    if (!this.isChoosing && (table.getCheckTingFlag() || mayLook)) this.ask({ requestId: Request.MJE_REQ_CHECK_TING });
  }

  /** No tile is lifted any more: what lifting one has shown goes, too. */
  endLookAhead(): void {
    if (this.isByTap && currentTable()?.getCheckTingFlag()) this.ask({ requestId: Request.MJE_REQ_CANCEL_CHECK_TING });
  }

  onClientRequestAction({ requestId, tingTileId, noAction }: ClientRequestPayload): void {
    const table = currentTable();
    if (!table || table.getSelfWinCount() > 0) return;
    if (requestId === Request.MJE_REQ_CHECK_TING) {
      this.doCheckTing(tingTileId);
      this.isByTap = noAction === true;
    }
    if (requestId === Request.MJE_REQ_CANCEL_CHECK_TING || requestId === Request.MJE_REQ_CANCEL) this.cancelCheckTing();
    if (requestId === Request.MJE_REQ_CANCEL) this.hand.choose(undefined);
  }

  /**
   * Without a tile only the discards that leave the hand ready stay bright, also when the player has lifted one of them before. Else the
   * recommended one is lifted.
   */
  private doCheckTing(tingTileId: number | undefined): void {
    const table = currentTable()!;
    if (this.isChoosing) return;
    table.setCheckTingFlag(true);
    if (tingTileId !== undefined || !table.hasActionPermission(ACTION_TYPE_DISCARD)) return;
    const callData = table.getMyCallData();
    const lifted = this.hand.getSelectedTileId();
    const hasChosen = lifted !== undefined && callData.isCanCallTile(lifted);
    callData.setMyCallTileId(hasChosen ? lifted : callData.getRecommendCallTildId());
    for (const view of this.hand.tileViewList_) {
      const id = view.getTileId();
      // a server may also tell what the hand would wait for without a tile that has to stay
      const isCandidate = callData.isCanCallTile(id) && table.mayDiscard(id);
      view.setTouchEnable(isCandidate);
      if (isCandidate) view.unTileMask();
      else view.setTileMask(Layout.MASK_TYPE_ENABLE);
    }
    if (!hasChosen) this.hand.choose(this.recommended);
  }

  cancelCheckTing(): void {
    const table = currentTable();
    this.isByTap = false;
    table?.setDeclaringTing(false);
    if (!table?.getCheckTingFlag()) return;
    table.setCheckTingFlag(false);
    this.hand.refreshMarks();
  }

  onCleanOperation(): void {
    this.cancelCheckTing();
    this.showTingSign(false);
  }

  private get recommended(): MahjongTileNode | undefined {
    const id = currentTable()?.getMyCallData().getRecommendCallTildId();
    return this.hand.tileViewList_.find(view => view.getTileId() === id);
  }

  private ask(request: ClientRequestPayload): void {
    tell(Event.MJE_CLIENT_REQUEST_ACTION, request);
  }
}
