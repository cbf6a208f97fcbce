import { MahjongLayoutDef } from '../MahjongLayoutDef';
import { MahjongTileInfo } from '../MahjongTileInfo';
import type { MahjongTileNode, TileViewData } from '../tiles/MahjongTileNode';
import { TileViewGenerator } from '../tiles/TileViewGenerator';
import type { MahjongContainer } from './MahjongContainer';

export interface RowTile extends TileViewData {
  /** A wild tile. */
  isWild?: boolean;
  /** Others have won on it as well. */
  isShared?: boolean;
  /** Side that a claimed or won tile came from. */
  fromSide?: number;
}

const isSame = (a: RowTile, b: RowTile) => (Object.keys({ ...a, ...b }) as (keyof RowTile)[]).every(key => a[key] === b[key]);

/** Tile views that follow a list. A tile that stays where it was keeps its view, and whatever movement that is in. */
export class TileRow {
  readonly views: MahjongTileNode[] = [];
  private shown: readonly RowTile[] = [];

  constructor(private readonly container: MahjongContainer) {}

  show(tiles: readonly RowTile[]): void {
    for (const view of this.views.splice(tiles.length)) TileViewGenerator.returnTileView(view);
    tiles.forEach((tile, i) => {
      if (this.views[i] && isSame(this.shown[i], tile)) return;
      TileViewGenerator.returnTileView(this.views[i]);
      this.views[i] = this.make(tile);
    });
    this.shown = tiles;
  }

  clear(): void {
    this.show([]);
  }

  private make({ isWild = false, isShared = false, fromSide, ...data }: RowTile): MahjongTileNode {
    const view = TileViewGenerator.newTileView(data);
    view.setMaskHun(isWild);
    if (isShared) view.setRestingMask(MahjongLayoutDef.MASK_TYPE_YIPAOSHUANGXIANG);
    if (fromSide !== undefined) view.updateArrow(fromSide);
    const { side, state, index, isDrawStage = false } = data;
    this.container.parentOf(side, state).addChild(view.node);
    view.updateLayoutInfo(MahjongTileInfo.getTileLayoutInfo(state, side, index, isDrawStage));
    return view;
  }
}
