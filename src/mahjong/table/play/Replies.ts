import { MahjongDef } from '../../model/def/MahjongDef';
import { type ClientRequestPayload, MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { tell } from '../../model/msg/TableMessages';
import { PlayPart } from './PlayPart';

type TileOf = (payload: ClientRequestPayload, discard: number | undefined) => number | undefined;

/** What a tap is sent as, and with which tile. */
const REPLIES: Readonly<Record<string, readonly [type: number, tile?: TileOf]>> = {
  [Request.MJE_REQ_HU]: [MahjongDef.REQUEST_TYPE_WIN],
  [Request.MJE_REQ_PASS_ACTION]: [MahjongDef.REQUEST_TYPE_GIVEUP],
  [Request.MJE_REQ_PENG]: [MahjongDef.REQUEST_TYPE_PENG, ({ tileId }, discard) => tileId ?? discard],
  [Request.MJE_REQ_PENGTNG]: [MahjongDef.REQUEST_TYPE_PENGTING, (_, discard) => discard],
  [Request.MJE_REQ_GANG]: [MahjongDef.REQUEST_TYPE_GANG, ({ gangId }) => gangId],
  [Request.MJE_REQ_CHI]: [MahjongDef.REQUEST_TYPE_CHI, ({ chiId }) => chiId],
  [Request.MJE_REQ_CHITING]: [MahjongDef.REQUEST_TYPE_CHITING, ({ chiId }) => chiId],
};

/** Tells the server what the user says to its offers. Discards are the play view's own work. */
export class Replies extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_CLIENT_REQUEST_ACTION, this.onClientRequest);
    this.listen(Event.MJE_SERVER_REQUEST_ACTION, this.refresh);
  }

  /** After a claim with ting the user looks for the discard that declares his hand. */
  override refresh(): void {
    const { table } = this;
    if (!table?.mustDeclareTing() || !table.hasActionPermission(MahjongDef.Action.ACTION_TYPE_DISCARD)) return;
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CHECK_TING });
  }

  private onClientRequest(payload: ClientRequestPayload): void {
    const { table } = this;
    const { widgets, mahjongBoard_: board } = this.play;
    const { requestId } = payload;
    const wasDeclaring = table?.isDeclaringTing() === true;
    board.own.ting.onClientRequestAction(payload);
    if (requestId in REPLIES) this.reply(payload);
    switch (requestId) {
      case Request.MJE_REQ_CHECK_TING:
        if (payload.isTing) {
          table?.setDeclaringTing(true);
          // a hand may be worth more when it is declared
          tell(Event.REFRESH_TINGVIEW);
        }
        if (!payload.noAction && this.isChoosingTing()) widgets.actionPanel?.showDiscardOrCancel?.(!table?.mustDeclareTing());
        break;
      case Request.MJE_REQ_CLEAR_TILE_POOL:
        board.clearTileHightlight();
        break;
      case Request.MJE_REQ_CANCEL:
        widgets.actionPanel?.showCurServerActionButton();
        break;
      case Request.MJE_REQ_CANCEL_CHECK_TING:
        if (wasDeclaring) widgets.actionPanel?.showCurServerActionButton();
        break;
      default:
    }
  }

  /** The user looks through the discards that would leave him ready. */
  private isChoosingTing(): boolean {
    const { table } = this;
    const isOwnTurn = table?.getActiveSeat() === table?.selfSeat && table?.hasActionPermission(MahjongDef.Action.ACTION_TYPE_DISCARD);
    return isOwnTurn === true && !table!.isSelfTing();
  }

  private reply(payload: ClientRequestPayload): void {
    const { table } = this;
    // an offer that has lapsed under the finger
    if (!table?.getActionRequestId()) return;
    const [type, tileOf] = REPLIES[payload.requestId];
    mahjongReq.sendMahjongRequest(table.selfSeat, table.getActionRequestId(), type, tileOf?.(payload, table.getCurDiscardTileId()));
    this.play.onRequestActionEnd(payload.requestId);
  }
}
