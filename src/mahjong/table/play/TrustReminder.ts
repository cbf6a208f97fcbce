import { isLineOpen } from '../../../services/account/isSignedIn';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { MahjongDef } from '../../model/def/MahjongDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { PlayPart } from './PlayPart';

/** While the server plays for the user his time doesn't run out. Where it does all the same, the server is told again. */
export class TrustReminder extends PlayPart {
  override timeIsOver(): void {
    const { table } = this;
    if (FdSystem.instance.isFdTable() || !table?.isSelfTrust() || !isLineOpen()) return;
    if (table.hasActionPermission(MahjongDef.Action.ACTION_TYPE_DISCARD)) mahjongReq.sendMahjongTrust(table.selfSeat, true);
  }
}
