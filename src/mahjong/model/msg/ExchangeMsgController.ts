import { MahjongMsgDef as Msg } from '../def/MahjongMsgDef';
import type { MahjongData } from '../state/MahjongData';
import { ExchangeAckDao } from './ExchangeAckDao';
import { MahjongBaseMsgController } from './MahjongBaseMsgController';

/** Adds the answers of the choices before play. */
export class ExchangeMsgController<D extends MahjongData = MahjongData> extends MahjongBaseMsgController<D> {
  declare protected readonly ackDao: ExchangeAckDao<D>;

  override initAckDao(): ExchangeAckDao<D> {
    return new ExchangeAckDao<D>();
  }

  override registerMsgHandle(): void {
    super.registerMsgHandle();
    const dao = this.ackDao;
    this.hear(Msg.MJSwapTilesAck, (data, answer) => dao.handleExchangeSelectData(data, answer));
    this.hear(Msg.MJSwapFinishAck, (data, answer) => dao.handleExchangeSelectOverData(data, answer));
    this.hear(Msg.MJSwapTilesResultAck, (data, answer) => dao.handleExchangeResultData(data, answer));
    this.hear(Msg.MJDingQueAck, (data, answer) => dao.handleFixMissingStart(data, answer));
    this.hear(Msg.MJDingQueFinishAck, (data, answer) => dao.handleFixMissingConfirmData(data, answer));
    this.hear(Msg.MJDingQueResultAck, (data, answer) => dao.handleFixMissingResultData(data, answer));
  }
}
