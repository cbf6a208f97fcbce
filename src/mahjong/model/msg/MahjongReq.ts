import { ApiMsgEnum, type MessageName } from '../../../network/def/ApiMsgEnum';
import { logNetSend } from '../../../network/NetMessageLog';
import { innerTableRequest } from '../../../network/ReqEnvelope';
import { sendTableRequest } from '../../../services/requests';
import { currentMatch } from '../../../services/data/UserMatch';

/** Sends what the user does at the table. The server's reaction comes as an answer to everybody. */
class MahjongReq {
  /**
   * A single bit of the offer `offerId`. The tile is left out where the action needs none.
   */
  sendMahjongRequest(seat: number, offerId: number, requestType: number, tile?: number): void {
    const fields = { seat, request_type: requestType, requestid: offerId, tile };
    logNetSend('===>SendMessage(MJ):', fields, `seat=${seat} reqType=${requestType} reqId=${offerId}`);
    this.reqGame(ApiMsgEnum.MJRequestReq, fields);
  }

  /** Lets the server play for the user, or takes over again. */
  sendMahjongTrust(seat: number, trust: boolean): void {
    this.reqGame(ApiMsgEnum.TrustReq, { seat, trust });
  }

  sendMahjongExchangeSelect(requestid: number, tiles: readonly number[]): void {
    this.reqGame(ApiMsgEnum.MJSwapTilesReq, { requestid, tiles });
  }

  sendMahjongFixmissing(requestid: number, color: number): void {
    this.reqGame(ApiMsgEnum.MJDingQueReq, { requestid, color });
  }

  /** The user has seen everything that came before the server's mark. */
  sendMahjongAnimationReq(seat: number, requestid: number): void {
    this.reqGame(ApiMsgEnum.AnimationReq, { seat, requestid });
  }

  private reqGame(name: MessageName, fields: Record<string, unknown>): void {
    const match = currentMatch();
    if (match) sendTableRequest(ApiMsgEnum.TableMsgReq, match, { msg: innerTableRequest(name, fields) }, name);
  }
}

export const mahjongReq = new MahjongReq();
