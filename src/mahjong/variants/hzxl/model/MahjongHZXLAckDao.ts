import type { Answers } from '../../../../network/def/answers';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { BloodFlowAckDao } from '../../../model/msg/BloodFlowAckDao';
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
