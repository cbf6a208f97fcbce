import type { Tile } from '../../model/tiles/Tile';
import { MahjongLayoutDef } from '../MahjongLayoutDef';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import type { MahjongContainer } from './MahjongContainer';
import { TileRow } from './TileRow';

/** A seat's river. */
export class DiscardTileProxy {
  private readonly row: TileRow;

  constructor(
    container: MahjongContainer,
    private readonly side: number,
  ) {
    this.row = new TileRow(container);
  }

  refreshTiles(river: readonly Tile[]): void {
    const { side } = this;
    this.row.show(
      river.map((tile, index) => ({ id: tile.id, side, index, state: MahjongLayoutDef.TILE_STATE_DISCARD, isWild: tile.isLai() })),
    );
    // a tile that lies already may be declared with later, and stays in its movement
    river.forEach((tile, index) => this.row.views[index].showCallMark(tile.isDiscardCall()));
  }

  getCurrDiscardView(): MahjongTileNode | undefined {
    return this.row.views.at(-1);
  }

  getTileViews(): readonly MahjongTileNode[] {
    return this.row.views;
  }

  setVisible(isVisible: boolean): void {
    for (const view of this.row.views) view.node.active = isVisible;
  }
}
