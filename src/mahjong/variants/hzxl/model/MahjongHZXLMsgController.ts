import { MahjongMsgDef } from '../../../model/def/MahjongMsgDef';
import { ExchangeMsgController } from '../../../model/msg/ExchangeMsgController';
import { MahjongHZXLAckDao } from './MahjongHZXLAckDao';
import type { MahjongHZXLData } from './MahjongHZXLData';

export class MahjongHZXLMsgController extends ExchangeMsgController<MahjongHZXLData> {
  declare protected readonly ackDao: MahjongHZXLAckDao;

  override initAckDao(): MahjongHZXLAckDao {
    return new MahjongHZXLAckDao();
  }

  override registerMsgHandle(): void {
    super.registerMsgHandle();
    this.hear(MahjongMsgDef.HZXLOutZhongAck, (data, answer) => this.ackDao.handleOutZhongAck(data, answer));
  }
}
