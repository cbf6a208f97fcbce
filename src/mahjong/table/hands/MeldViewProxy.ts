import { KonType } from '../../model/def/TableNumbers';
import type { Meld } from '../../model/tiles/Meld';
import { MahjongLayoutDef } from '../MahjongLayoutDef';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import type { MahjongContainer } from './MahjongContainer';
import { type RowTile, TileRow } from './TileRow';

/** The views of one meld. */
export class MeldItem {
  constructor(private readonly views: readonly MahjongTileNode[]) {}

  getTileViews(): readonly MahjongTileNode[] {
    return this.views;
  }
}

const FOURTH_TILES = 12;

/** A seat's melds. */
export class MeldViewProxy {
  private readonly row: TileRow;
  private sizes: readonly number[] = [];

  constructor(
    container: MahjongContainer,
    private readonly side: number,
  ) {
    this.row = new TileRow(container);
  }

  refreshTiles(melds: readonly Meld[]): void {
    this.sizes = melds.map(meld => meld.getSize());
    this.row.show(melds.flatMap((meld, place) => this.tilesOf(meld, place)));
  }

  getMeldItems(): MeldItem[] {
    let next = 0;
    return this.sizes.map(size => new MeldItem(this.row.views.slice(next, (next += size))));
  }

  /** The fourth tile of a kong lies on the middle one and bears its arrow. */
  private tilesOf(meld: Meld, place: number): RowTile[] {
    const isConcealed = meld.isAnGang();
    const marked = meld.isGang() ? 3 : 1;
    return meld.getTiles().map((tile, i) => ({
      id: tile.id,
      side: this.side,
      index: i < 3 ? place * 3 + i : FOURTH_TILES + place,
      state: MahjongLayoutDef.TILE_STATE_SHOWGROUP,
      isAnGang: isConcealed,
      isAfterBugang: meld.getMeldType() === KonType.AFTER_BU,
      fromSide: i === marked && !isConcealed ? meld.fromSide : undefined,
    }));
  }
}
