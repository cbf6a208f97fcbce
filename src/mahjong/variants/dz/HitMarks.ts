import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongLayoutDef } from '../../table/MahjongLayoutDef';
import { PlayPart } from '../../table/play/PlayPart';
import type { HorsesData } from '../horses/HorsesData';

/** When all hands lie open, a winner's tiles that were among the turned ones are tinted. */
export class HitMarks extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    // the hands are laid open as frames have time for it
    this.listen(Event.MJE_RESULT, () => this.play.mahjongBoard_.whenFree(() => this.refresh()));
  }

  override refresh(): void {
    const table = this.table as HorsesData | null;
    if (!table?.isResultStage()) return;
    const hits = table.turned?.hits ?? [];
    for (const player of table.playerInfoMap.filter(each => each.isWin())) {
      const hand = this.play.mahjongBoard_.getHandView(player.getSide())!;
      const melds = hand.meldViewProxy_.getMeldItems().flatMap(meld => meld.getTileViews());
      for (const view of [...hand.tileViewList_, ...hand.huProxy_.getHuTileViews(), ...melds])
        if (hits.includes(view.getTileId())) view.setTileMask(MahjongLayoutDef.MASK_TYPE_HUN);
    }
  }
}
