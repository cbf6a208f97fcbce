import { sdkconst } from '../../src/framework/sdkconst';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../src/mahjong/model/def/MahjongEventDef';
import { tell } from '../../src/mahjong/model/msg/TableMessages';
import { RandomPlayer } from './RandomPlayer';

const REQUESTS: Readonly<Record<number, string>> = {
  [MahjongDef.REQUEST_TYPE_WIN]: Request.MJE_REQ_HU,
  [MahjongDef.REQUEST_TYPE_GIVEUP]: Request.MJE_REQ_PASS_ACTION,
  [MahjongDef.REQUEST_TYPE_PENG]: Request.MJE_REQ_PENG,
  [MahjongDef.REQUEST_TYPE_GANG]: Request.MJE_REQ_GANG,
  [MahjongDef.REQUEST_TYPE_CHI]: Request.MJE_REQ_CHI,
  [MahjongDef.REQUEST_TYPE_CHITING]: Request.MJE_REQ_CHITING,
  [MahjongDef.REQUEST_TYPE_PENGTING]: Request.MJE_REQ_PENGTNG,
};

/** Plays through the table's views: he does what their buttons and tiles do, once everything has come to rest. */
export class TappingPlayer extends RandomPlayer {
  /** The choice before play that he has made already. */
  private chosen = 0;

  protected override listen(): void {}

  override decide(): void {
    const isBeforePlay = this.table.isExchangeStage() || this.table.isFixmissingStage();
    if (isBeforePlay && this.chosen === this.table.requestid) return;
    super.decide();
  }

  protected override exchange(tiles: readonly number[]): void {
    this.chosen = this.table.requestid;
    this.table.getExchangeTileIds().push(...tiles);
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Event.MJE_REQ_EXCHANGE_SELECT });
  }

  protected override giveUpSuit(color: number): void {
    this.chosen = this.table.requestid;
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Event.MJE_REQ_FIX_MISSING, color });
  }

  protected override discard(tileId: number): void {
    tell(Event.GAME_REQUEST_DISCARD, { tileId });
  }

  protected override act(type: number, tile?: number): void {
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: REQUESTS[type], tileId: tile, gangId: tile, chiId: tile });
  }
}

/** No message waits, and no score waits for the effect that explains it. */
export function isAtRest(): boolean {
  const { msgCenter, msgQueue } = sdkconst;
  return !msgQueue['paused'] && msgQueue['pending'].length === 0 && msgCenter['dispatcher']['pausDic'].size === 0;
}
