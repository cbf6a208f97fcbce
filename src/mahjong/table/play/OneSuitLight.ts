import { type DiscardPayload, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import TileJudge, { eTypeFanXing } from '../../model/tiles/TileJudge';
import { PlayPart } from './PlayPart';

/** Lights the user's hand once when it is ready with tiles of one suit. */
export class OneSuitLight extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_ACTION_DISCARD, this.onDiscard);
  }

  private onDiscard({ seat, tileId }: DiscardPayload): void {
    const table = this.table!;
    if (tileId < 0 || seat !== table.selfSeat || table.getLeftTileCount() === 0 || table.isShowQYS || !table.isSelfTing()) return;
    if (TileJudge.getCallType(table.getSelfPlayerInfo()!.getHand()) !== eTypeFanXing.eQingyise) return;
    table.isShowQYS = true;
    this.play.widgets.effectManager?.playQysEffect();
  }
}
