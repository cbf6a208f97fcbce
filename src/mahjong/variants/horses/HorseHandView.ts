import { MahjongDef } from '../../model/def/MahjongDef';
import { OwnHandView } from '../../table/hands/OwnHandView';

/** The own hand with wild dragons, which never leave it while there is another tile. */
export class HorseHandView extends OwnHandView {
  override refreshMarks(): void {
    super.refreshMarks();
    const isWild = (tileId: number) => tileId === MahjongDef.HONGZHONGHUN_TILE_ID;
    const views = this.tileViewList_;
    const hasOther = views.some(view => !isWild(view.getTileId()));
    if (hasOther) for (const view of views) if (isWild(view.getTileId())) view.setTouchEnable(false);
  }
}
