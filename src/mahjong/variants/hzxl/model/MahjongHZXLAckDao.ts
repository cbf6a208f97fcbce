import type { Answers } from '../../../../network/def/answers';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { MahjongEventDef } from '../../../model/def/MahjongEventDef';
import { BloodFlowAckDao } from '../../../model/msg/BloodFlowAckDao';
import { EXCHANGE_MESSAGES } from '../../../model/msg/commonMessages';
import { type TableMessages, tell } from '../../../model/msg/TableMessages';
import type { MahjongHZXLData } from './MahjongHZXLData';

export class MahjongHZXLAckDao extends BloodFlowAckDao<MahjongHZXLData> {
  /** A red dragon thrown away: a discard that nobody may claim, and that makes the seat's wins dearer. */
  handleOutZhongAck(data: MahjongHZXLData, { '@type': type, seat, count, multi }: Answers['pbhzxl.HZXLOutZhongAck']): void {
    this.handleDiscardTileData(data, { '@type': type, seat, tile: MahjongDef.HONGZHONGHUN_TILE_ID });
    const player = data.getPlayerInfo(seat);
    if (!player) return;
    player.outZhongCount = count;
    player.outZhongMulti = multi;
  }
}

export const HZXL_MESSAGES: TableMessages<MahjongHZXLData, MahjongHZXLAckDao> = {
  ...EXCHANGE_MESSAGES,
  'pbhzxl.HZXLOutZhongAck': {
    apply: (dao, data, answer) => dao.handleOutZhongAck(data, answer),
    tell: ({ seat }, data) =>
      tell(MahjongEventDef.MJE_ACTION_DISCARD, {
        seat,
        tileId: data.getHunTileId(),
        takenOutTileId: data.getAnsweredTakeOutTile(seat),
        isOutZhong: true,
      }),
  },
};
