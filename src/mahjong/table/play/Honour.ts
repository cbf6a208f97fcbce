import { closeWindows } from '../../../framework/helpers/openWindow';
import { convertMsg2ViewMsg } from '../../../framework/sdkconst';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import { ensureHonorUpgradeBaseline, markHonorUpgradeRoundStart, notifyHonorExpChanged } from '../../effects/honour/honourRound';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { PlayPart } from './PlayPart';

/** Follows the player's honour through the hands. */
export class Honour extends PlayPart {
  override onEnable(): void {
    super.onEnable();
    ensureHonorUpgradeBaseline();
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_GAME_BEGIN, markHonorUpgradeRoundStart);
    this.listen([ApiMsgEnum.ItemsAck, ApiMsgEnum.BackpackAck].map(convertMsg2ViewMsg), notifyHonorExpChanged);
  }

  override onDestroy(): void {
    closeWindows('honorUpgradeView');
  }
}
